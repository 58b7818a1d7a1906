/*
 * Checks which layer is in front when notices, votes, cards, loading screens and tables pile up,
 * and what a back press, a closing screen, a lost link or a turn of the stage does to them. A
 * scripted server supplies the replies, and a test that needs a special one sets it before the app
 * asks. Finding an object or a text shows only that it is displayed; touchable also demands a
 * point where it can be touched, which is how a test tells that a layer is really in front.
 */
#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/component/ConfigScreen.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/component/PhotoEditor.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/MobileRoomScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Application.h"
#include "support/app/PlainScreens.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedKits.h"

namespace kelmora::test {
namespace {

struct StageBandsTest : TableTest {
    // These replies hold for each test of the fixture and are in place before any test body boots
    // the app. The friend "bia" is the one that a later test selects in the friend list.
    StageBandsTest() {
        server.reply("requestPlayerData", listOf(7, 12, 30, true, false));
        server.reply("getAvaibleRooms", listOf());
        server.reply("getTindrelFriends", listOf(listOf("bia"), listOf()));
    }

    // A query that finds nothing gives false, so the pointer is followed only when there is an
    // object.
    bool touchable(std::string_view query) {
        const DisplayObject* object = findShowing(query);
        return object && touchPoint(*object);
    }

    void sendDailyBonus() { Screen::showDailyBonus(100, 2, {100, 200, 300, 400, 500}); }
};

TEST_F(StageBandsTest, TheMandatoryUpdateStaysInFrontOfWhatBackUncovers) {
    boot();
    chooseGame("buraco");
    server.reply("checkNetworkVersion", false);
    server.comeUp();
    waitUntil([this] { return showsText(tr("mandatoryUpdate")); });
    // Three presses close whatever back can close. The OK button must still take a tap afterwards
    // and end the app.
    for (int press = 0; press < 3; ++press)
        pressBack();
    tapText("OK");
    wait(1s);
    EXPECT_TRUE(Application::get().hasExited());
}

TEST_F(StageBandsTest, TheUpdateWarningAndTheBonusStayInFrontOfAPushedRoom) {
    server.reply("checkAppVersion", false);
    boot({.user = "ana"});
    sendDailyBonus();
    activeScreen<GameChoiceScreen>().selectGame("buraco");
    wait(1s);
    // The two taps are the check itself: each button has to be reachable with the room already
    // pushed. The bonus is closed first, then the update warning is put off.
    tap("DailyBonusPopUp/close");
    tapText(tr("later"));
}

TEST_F(StageBandsTest, NothingShowsThroughTheSplashOfASingleGameEdition) {
    launch({.user = "ana", .portrait = true, .edition = "buraco"});
    waitUntil([this] { return server.count("login") > 0; });
    sendDailyBonus();
    // Samples every 50 ms for as long as the splash is up: a touch at this point must land inside
    // it even though the bonus has already arrived. The bonus becomes touchable only after the
    // loop.
    while (AppState::splashOnScreen) {
        ASSERT_TRUE(PointerRouter::targetAt({300, 500}).isInside(showing("NewSplashScreen")));
        wait(50ms);
    }
    EXPECT_TRUE(touchable("DailyBonusPopUp/close"));
}

TEST_F(StageBandsTest, AReconnectionTakesThePanelsOfTheOldScreensAlong) {
    boot();
    tap("userTop/menu");
    tap("language");
    server.comeUp();
    waitUntil([] { return !AppState::offlineMode; });
    // All three must be gone, including the static pointer. A panel left behind would also swallow
    // the next back press, which is expected to raise the exit question at once.
    EXPECT_FALSE(findShowing("ComboBox") || findShowing("ConfigScreen") || ConfigScreen::current);
    pressBack();
    EXPECT_TRUE(showsText(tr("areYouSureExit")));
}

TEST_F(StageBandsTest, ALostLinkLeavesThePhotoButtonAlive) {
    boot({.user = "ana"});
    PhotoEditor::open(Image(400, 400, 0x336699, 1));
    // The link is cut with the editor open. After 20 s the photo button must still bring up its
    // options, so the interrupted edit may not leave it blocked.
    server.cut();
    wait(20s);
    PhotoChange::sendPhoto();
    EXPECT_TRUE(touchable("OverlayThreeButtons/option1"));
}

TEST_F(StageBandsTest, TimedVotesOpenInFrontOfAPlayersCardAndLeaveWithTheTable) {
    boot({.user = "ana"});
    openOnline<GameScreen>("TRUCO", "RANKEADA");
    seatPlayers();
    Areas::get().openPlayerCard("bia");
    wait(1s);
    const Map voters{{"P1", "ana"}, {"P2", "bia"}};
    call("onEndFriendlyPropose", "P2", voters, "P1", "bia");
    EXPECT_TRUE(touchable("anulScreen/accept"));
    shot("shell-vote-over-card");
    pressBack();
    // This vote has to outlast the back press that follows: once the notice time is over, its
    // accept button still takes a tap.
    call("onBetPropose", "P2", voters, "P1", 100);
    pressBack();
    wait(Dialogs::NOTICE_TIME);
    tap("rankeadaBetDialog/acceptButton");
    pressBack();
    EXPECT_TRUE(showsText(tr("areYouSureExit"))) << "a vote that the server never ends does not hold the player";
    // This ends the friendly vote, not the one on the bet, so the bet's dialog stays. It goes when
    // the table is closed.
    call("onEndFriendlyFinished", true);
    EXPECT_TRUE(findShowing("rankeadaBetDialog"));
    table().forceClose();
    EXPECT_FALSE(findShowing("rankeadaBetDialog"));
}

TEST_F(StageBandsTest, TheSearchIsInFrontAgainAfterTheScreensOpenedFromIt) {
    server.reply("getPlayersSearch", listOf("duda:true:false"));
    boot({.user = "ana"});
    tap("LobbyBottomBar/search");
    tap("sc/search");
    settle();
    tap("found_duda/avatar");
    settle();
    tap("showPerformance");
    // A single back press leads from the performance screen to the search, with the player found
    // earlier still there to touch.
    pressBack();
    EXPECT_TRUE(touchable("found_duda/avatar"));
}

TEST_F(StageBandsTest, AMessageWaitsForItsScreenWhileAnotherIsInFront) {
    boot();
    Screen& grid = activeScreen();
    auto& room = grid.push<PlainScreen>();
    Dialogs::showOverlay("Aviso");
    // The message belongs to the room. A second screen pushed on the grid hides the room and its
    // message together, and both return when that screen closes.
    auto& beside = grid.push<PlainScreen>();
    EXPECT_FALSE(showsText("Aviso"));
    beside.close();

    const auto card = make<PlainScreen>();
    // The card is added with the room kept in view, so the message stays visible. The profile
    // pushed from the card covers the room and hides it again.
    room.addScreen(card, true);
    EXPECT_TRUE(showsText("Aviso"));
    auto& profile = card->push<PlainScreen>();
    EXPECT_FALSE(showsText("Aviso"));
    profile.close();
    card->close();
    tap("ConfirmOverlay2/ok");
}

TEST_F(StageBandsTest, BackGivesUpASearch) {
    boot({.user = "ana"});
    tap("LobbyBottomBar/search");
    tap("sc/search");
    // One press must end both the wait for the server and the search screen, even though no answer
    // has come yet.
    pressBack();
    EXPECT_FALSE(Dialogs::hasSimpleLoading() || findShowing("SearchScreen"));
}

TEST_F(StageBandsTest, AChoiceForASearchThatHasEndedMeanwhileDoesNothing) {
    boot({.user = "ana"});
    tap("LobbyBottomBar/search");
    tap("sc/search");
    // Takes the loading away while the request is still open, so that the age choice can be
    // opened. The empty answer then ends the search, and picking an item from the list left over
    // must not disturb the message about it.
    Dialogs::removeSimpleLoading();
    tap("sc/age");
    server.answer("MobileLoginHandler.getPlayersSearch", listOf());
    settle();
    tap("item1");
    EXPECT_TRUE(showsText(tr("noSearchResult")));
}

TEST_F(StageBandsTest, WhatIsOverATableThatClosesTurnsWithTheStage) {
    boot({.user = "ana", .portrait = true});
    openOnline<GameScreen>("TRUCO");
    table().push<FriendListScreen>();
    wait(1s);
    sendDailyBonus();
    Dialogs::showOverlay("Aviso", true);
    // The player had chosen portrait and the table had turned the stage to landscape, so closing
    // it turns the stage back with the friend list, the bonus and the notice still open. Both
    // dialogs must remain usable after that turn.
    table().close();
    wait(0.1s);
    ASSERT_FALSE(Layout::isLandscape());
    EXPECT_EQ(activeScreen().background->currentFrame(), 1);
    EXPECT_TRUE(showsText("Aviso"));
    shot("shell-turned-questions");
    tap("ConfirmOverlay2/ok");
    tap("DailyBonusPopUp/close");
}

TEST_F(StageBandsTest, ATableIsLandscapeAgainAfterATurnOverIt) {
    boot({.user = "ana"});
    openOnline<GameScreen>("TRUCO");
    Areas::get().openPlayerCard("bia");
    wait(1s);
    tap("showPerformance");
    tap("userTop/menu");
    // The turn is made on a screen above the table. Going back to the table forces landscape
    // again, but the choice is remembered and takes effect once the table closes.
    tap("changeOrientation");
    EXPECT_EQ(stage.orientation(), Orientation::Portrait);
    pressBack();
    EXPECT_EQ(stage.orientation(), Orientation::Landscape);
    EXPECT_TRUE(touchable("MenuIcon"));
    Areas::get().openPlayerCard("bia");
    wait(3s);
    table().forceClose();
    EXPECT_EQ(stage.orientation(), Orientation::Portrait) << "as the player has chosen";
}

TEST_F(StageBandsTest, BackClosesOnlyWhatIsInFront) {
    boot();
    tap("userTop/menu");
    // Each entry pairs the symbol to look for with a call that shows it. The lambdas capture
    // nothing, which lets them convert to plain function pointers. ConfirmOverlay2 comes twice
    // because the flag of showOverlay gives a second case.
    const std::pair<const char*, void (*)()> layers[] = {
        {"ConfirmOverlay2", [] { Dialogs::showOverlay("Aviso"); }},
        {"ConfirmOverlay2", [] { Dialogs::showOverlay("Aviso", true); }},
        {"LoadingScreenBase", [] { Dialogs::showSimpleLoading(); }},
        {"GotCoin", [] { activeScreen().onGotCoins(5); }},
        {"Choice2Overlay", [] { activeScreen().showGoToStoreDialog(); }},
    };
    for (const auto& [symbol, show] : layers) {
        SCOPED_TRACE(symbol);
        show();
        EXPECT_TRUE(touchable(symbol));
        pressBack();
        // A layer that stayed would spoil the following rounds, so the test stops here. The
        // settings underneath must survive every press.
        ASSERT_FALSE(findShowing(symbol));
        ASSERT_TRUE(touchable("ConfigScreen/close"));
    }
}

TEST_F(StageBandsTest, TheTilesFollowAChangeOfLanguage) {
    boot();
    tap("userTop/menu");
    tap("language");
    // List items are named by position, counted from zero: the third language in availableLangs
    // would be "item2".
    tap("item" + std::to_string(std::ranges::find(ResourceBundle::availableLangs, "_en_US") -
                                std::begin(ResourceBundle::availableLangs)));
    wait(1s);
    tap("ConfigScreen/close");
    EXPECT_TRUE(findShowing("tileLogo_chess_en_US"));
    EXPECT_FALSE(findShowing("tileLogo_chess_pt_BR"));
}

TEST_F(StageBandsTest, TheProblemReportOfAPortraitRoomSlidesOntoTheScreen) {
    boot({.user = "ana", .portrait = true});
    activeScreen().push<MobileRoomScreen>("buraco", "GALERA").openBugReport();
    // Removes the loading so that it does not cover the report, which then gets 1.5 s to slide in.
    // The tap on cancel succeeds only if the panel has arrived on the stage.
    Dialogs::removeSimpleLoading();
    wait(1.5s);
    shot("shell-report-portrait");
    tap("bugReport/cancelButton");
}

TEST_F(StageBandsTest, PickingAServerThatIsDownLeavesTheGrid) {
    boot();
    for (int count = 0; count < 10; ++count)
        tap("userTop/logo");
    tapText("OFFLINE");
    // Long enough for the attempt to connect to be given up, after which the grid must stand
    // alone.
    wait(60s);
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

TEST_F(StageBandsTest, TheMandatoryUpdateOutlastsTheOfflineRoomsOfASingleGameEdition) {
    server.reply("checkNetworkVersion", false);
    launch({.online = true, .edition = "buraco"});
    waitUntil([this] { return showsText(tr("mandatoryUpdate")); });
    // The server resets the connection that it has refused.
    server.goDown();
    // Raised by hand to imitate the refused connection. The app's reaction to a lost link must not
    // remove or cover the update message.
    QXMESharedController::getInstance().connectionError.emit();
    wait(1s);
    EXPECT_TRUE(showsText(tr("mandatoryUpdate")));
}

TEST_F(StageBandsTest, ScreensThatALostLinkUncoversLeaveNoComplaint) {
    boot({.user = "ana", .portrait = true});
    activeScreen().push<FriendListScreen>();
    wait(1s);
    activeScreen<FriendListScreen>().selectFriend("bia");
    wait(1s);
    // Losing the link closes the stack down to the grid, which briefly uncovers the friend list.
    // Without a connection it must not put up a message of its own.
    server.goDown();
    wait(5s);
    ASSERT_EQ(stack(), "GameChoiceScreen");
    EXPECT_FALSE(findShowing("ConfirmOverlay2"));
}

TEST_F(StageBandsTest, AMessageLeftOnTheRoomDoesNotHoldUpTheTablesQuestions) {
    boot({.user = "ana"});
    activeScreen().push<MobileRoomScreen>("truco", "GALERA");
    createTable("TRUCO", "GALERA", "P1", {});
    // Shown while the table is still on its way, so the message belongs to the room. It must
    // neither delay the table's question nor get lost: it is back once the table closes.
    Dialogs::showOverlay("Aviso");
    waitForTable();
    call("onMyPlayerRemovedDueError", "Removido", "ana", 4, 1, "seed", "P1");
    EXPECT_TRUE(showsText("Removido"));
    shot("shell-removed-from-table");
    EXPECT_EQ(showing("ConfirmOverlay/option2").stageBounds().center().x, stage.stageWidth() / 2);
    Dialogs::onCancelCo();
    table().forceClose();
    EXPECT_TRUE(showsText("Aviso"));
}

TEST_F(StageBandsTest, ThePlayerCanLeaveDuringAVoteOnARaise) {
    boot({.user = "ana"});
    openOnline<GameScreen>("TRUCO", "RANKEADAPRO");
    seatPlayers();
    // The second round puts a player's card over the table, and one back press goes to it before
    // the vote is touched. In both rounds the next press must raise the exit question rather than
    // be held up by the vote.
    for (const bool covered : {false, true}) {
        SCOPED_TRACE(covered);
        if (covered)
            Areas::get().openPlayerCard("bia");
        wait(1s);
        call("onBetPropose", "P2", Map{{"P1", "ana"}, {"P2", "bia"}}, "P1", 100);
        if (covered)
            pressBack();
        EXPECT_TRUE(touchable("rankeadaBetDialog/acceptButton"));
        pressBack();
        ASSERT_TRUE(showsText(tr("areYouSureExit")));
        shot("shell-exit-over-raise");
        // Declining keeps the table open for the second round.
        tapText(tr("no"));
    }
}

TEST_F(StageBandsTest, ADailyBonusThatFollowsATurnIsReportedOnce) {
    auto& analytics = scripted<ScriptedAnalyticsKit>();
    boot({.user = "ana", .portrait = true});
    Screen::showDailyBonus(100, 2, {100, 200}, true);
    openOnline<GameScreen>("TRUCO");
    EXPECT_TRUE(touchable("DailyBonusPopUp/more"));
    // Opening the table turns the stage from portrait to landscape with the bonus on screen.
    // Showing it anew for that turn must not add a second "SHOW" to the list.
    EXPECT_EQ(analytics.actions("DAILYBONUS"), (std::vector<std::string>{"SHOW", "SHOW_PLAY_PC"}));
}

} // namespace
} // namespace kelmora::test
