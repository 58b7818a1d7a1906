/*
 * Plays out the end of a table's life against a scripted server: the final screen, the coins page,
 * practice prizes, the invitation to play for coins, and the many ways to leave. Tests open a
 * table with the fixture's helpers, stand in for the server through call(), or drive the table
 * object directly, and move time on with wait(). They then check what is on stage, what is stored
 * and which calls reached the server or the practice engine. Order matters: the room, the stored
 * values and the scripted replies have to be in place before the step that reads them.
 */
#include "DemoTable.h"
#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/game/TournamentState.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/graphics/social/players/SearchScreen.h"
#include "mobile/graphics/table/BotDificultyDialog.h"
#include "mobile/graphics/web/SitePages.h"
#include "platform/device/Application.h"
#include "platform/display/Bitmap.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedKits.h"
#include "support/platform/ScriptedSite.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::Contains;

// Shares one set of ranking rows and the shortcuts for practice games, so that the tests differ in
// when things arrive and not in their data.
class TableEnd : public DemoTableTest {
protected:
    // Rows are keyed by nick and split by slashes. In ana's row the second field is her position
    // (12), the third her coins (150) and the fifth her points (25). The row "short" has too few
    // fields on purpose: the page must cope with it.
    const Map ranking{
        {"ana", "3/12/150/x/25/120"}, {"bia", "1/40/150/x/25/120"}, {"caio", "0/7/-150/x/-8/0"}, {"duda", "short"}};

    // Ends a practice game straight on the table, with no server call. iWon() has to come before
    // endGame() and is left out unless the score is higher, so 5 to 5 ends as a tie.
    void winPractice(int mine = 1, int theirs = 0) {
        drain();
        if (mine > theirs)
            table().iWon();
        table().endGame(listOf(mine, theirs));
    }

    // The frame label of a level's button tells its state, such as "prize", "locked" or "nocoin",
    // so tests can join labels and compare them in one go.
    std::string level(const char* name) { return showing("levelDialog").child(name).currentLabel(); }
};

// The ranking comes before the end of the game here. Nothing is tapped, so the pages have to move
// on by their own timers.
TEST_F(TableEnd, ShowsTheRankingThenTheCoinsThenCloses) {
    const std::weak_ptr<GameScreen> demo = ref(openRunning("RANKEADAPRO"));
    call("setFinalScreenRankingData", ranking, "x/25");
    call("endGame", listOf(2000, 1500));
    wait(1s);
    shot("table-final-won");
    const Clip& page = showing("finalScreen/panel");
    EXPECT_EQ(page.text("player_0.player_pos").text(), "+25 pts  (12º)");
    EXPECT_EQ(page.text("player_0.player_coins").text(), "+150");
    EXPECT_EQ(page.text("player_2.nick").text(), "caio");
    EXPECT_EQ(page.child("player_2.player_rank").currentFrame(), 2);
    // The last slot belongs to the row without enough fields, so no coin may appear beside it.
    EXPECT_FALSE(page.child("player_3.coin").visible());
    EXPECT_EQ(stored("rating_playedGames"), Value(1));

    // Chat still works on the final page, where words are shown by seat: NORTH goes to msg_north.
    call("userMessage", "bia", "Boa!", "NORTH");
    EXPECT_TRUE(findShowing("finalScreen/msg_north"));

    // Together with the second above, 14 seconds have passed since the end, enough for the coins
    // page to replace the ranking.
    wait(13s);
    shot("table-final-coins");
    EXPECT_TRUE(showsText(tr("youGainCreditsAndPoints", 150, 25)));
    EXPECT_EQ(showing<TextField>("coins_text").text(), "150");
    // The server is told that the game has ended once the coins page is over too, and not when it
    // appears.
    EXPECT_EQ(server.count("onEndGame"), 0);
    call("userMessage", "bia", "Boa!", "NORTH");
    call("userMessage", "ana", "Valeu!", "SOUTH");
    shot("table-final-coins-words");
    EXPECT_FALSE(showsText("Boa!")) << "its speaker is not on this page";

    // A ranked-pro table never starts a second game.
    wait(10.1s);
    EXPECT_EQ(server.count("onEndGame"), 1);
    expectFreed(demo);
}

// Here the ranking follows the end of the game, so the final screen is already open and has to
// take the data in late.
TEST_F(TableEnd, ACasualTableGoesBackToWaiting) {
    auto& demo = openRunning();
    call("setGameEndedByTime", true);
    call("endGame", listOf(500, 1500));
    // The second argument says -8 while ana's row says 25. The page must print the row's value, as
    // the check for "+25 pts" shows.
    call("setFinalScreenRankingData", ranking, "x/-8");
    shot("table-final-lost");
    const Clip& score = showing("finalScreen/panel").child("score");
    // "500" is a digit shorter than "1500". Both scores must still be drawn at the same height.
    EXPECT_NEAR(score.text("t1_points").textHeight(), score.text("t2_points").textHeight(), 0.5);
    EXPECT_TRUE(showsText(tr("matchTimeout")));
    EXPECT_TRUE(showsText("+25 pts  (12º)"));
    tap("nextBtn");
    wait(30s);
    EXPECT_EQ(server.count("onEndGame"), 1);
    // Unlike a ranked-pro table, this one stays open: no game is running and seats can be offered
    // again.
    EXPECT_FALSE(demo.gameBegan);
    EXPECT_TRUE(findShowing("InvitePlayerButton"));
}

// Guards against a ranking left over from an earlier game. The second game of each round gets
// none, so any "pts" on its final screen would be stale.
TEST_F(TableEnd, ARankingServesOneGameHoweverLateItComes) {
    openRunning();
    // At 0 seconds the ranking meets an open final screen. 30 seconds is longer than the 24.1
    // after which the first test's table has gone through its pages.
    for (const Seconds lateness : {0s, 30s}) {
        call("endGame", listOf(1, 0));
        wait(lateness);
        call("setFinalScreenRankingData", ranking, "x/25");
        passFinalScreen();
        call("beginDistribution");
        call("endGame", listOf(0, 1));
        EXPECT_FALSE(showsText("pts")) << lateness.count();
        passFinalScreen();
        call("beginDistribution");
    }
}

// With 0 in the coins field, the page after the ranking speaks of points alone. The position shown
// on the first page must not be carried over to it.
TEST_F(TableEnd, TheCreditsPageHasNoRankWithoutCoins) {
    openRunning("RANKEADA");
    call("setFinalScreenRankingData", Map{{"ana", "3/12/0/x/25/0"}}, "x/25");
    call("endGame", listOf(1, 0));
    EXPECT_TRUE(showsText("(12º)"));
    tap("nextBtn");
    shot("table-final-points");
    EXPECT_TRUE(showsText(tr("youGainPoints", 25)));
    EXPECT_FALSE(showsText("(12º)") || findShowing("player_rank"));
}

TEST_F(TableEnd, OnlyATieThatCostsCoinsIsNotCelebrated) {
    // The other side has 1500 each time, so 1500 is a tie and 2000 a win. The page follows the
    // score: a win that costs 5 coins still gets "win", and a tie gets "lose". The text names the
    // points when there are 25, and the lost coins when there are 0.
    const std::tuple<const char*, int, std::string, const char*, std::string> cases[] = {
        {"RANKEADAPRO", 1500, "0", "lose", tr("youLostCredits", 5)},
        {"RANKEADA", 1500, "25", "lose", tr("youGainPoints2", 25)},
        {"RANKEADAPRO", 2000, "0", "win", tr("youLostCredits", 5)},
        {"RANKEADA", 2000, "25", "win", tr("youGainPoints", 25)},
    };
    for (const auto& [room, mine, points, page, told] : cases) {
        // Held weakly, so that expectFreed() can see this table die before the next case opens
        // another.
        const std::weak_ptr<GameScreen> demo = ref(openRunning(room));
        call("setFinalScreenRankingData", Map{{"ana", "3/12/-5/x/" + points + "/0"}}, "x/" + points);
        call("endGame", listOf(mine, 1500));
        tap("nextBtn");
        wait(2s);
        shot("table-final-costly-" + std::to_string(mine) + "-" + points);
        EXPECT_EQ(showing("finalScreen/panel").currentLabel(), page) << mine << " " << points;
        EXPECT_TRUE(showsText(told)) << told;
        EXPECT_FALSE(findShowing("green_bar"));
        table().close();
        expectFreed(demo);
    }
}

TEST_F(TableEnd, KeepsAPictureFromTheSocialNetwork) {
    ScriptedSite site;
    const Bytes picture = Image(20, 30, 0xFF0000, 1).encodePng();
    site.serve("/social/77/picture", {picture.begin(), picture.end()});
    openRunning();
    call("setFacebookId", "bia", "77");
    wait(1s);
    // Has to be exactly one, the picture at the table. Otherwise the count of two below would not
    // prove that the final screen added its own.
    ASSERT_EQ(allShowing<Bitmap>().size(), 1u);
    call("endGame", listOf(1, 0));
    wait(1s);
    EXPECT_EQ(allShowing<Bitmap>().size(), 2u);
}

// In hearts the lowest score wins, so the two players with 30 share the crown, and SOUTH, with 45,
// sees the loss page. Slots do not follow the order of the scores given here: EAST's 52 turns up
// in slot 3.
TEST_F(TableEnd, CrownsTheBestOfFour) {
    auto& demo = openRunning("GALERA", GameType::HEARTS);
    demo.showFinalScreen(MatchResult::singleGameFinal(
        demo.getPlayersByPosition(), {{"SOUTH", 45}, {"NORTH", 30}, {"EAST", 52}, {"WEST", 30}}, demo.gameType));
    wait(0.4s);
    shot("table-final-singles");
    EXPECT_EQ(demo.finalScreen->currentLabel(), "loss_singles");
    for (int slot = 0; slot < 4; ++slot)
        EXPECT_EQ(findShowing("player_winner_" + std::to_string(slot)) != nullptr, slot == 1 || slot == 2);
    EXPECT_EQ(showing("player_3").text("points.points").text(), "52");
}

TEST_F(TableEnd, AnnouncesASharedVictoryOnlyWhenItWasShared) {
    auto& social = scripted<ScriptedSocialKit>();
    social.loggedIn = true;
    openRunning();
    // The failure goes first. After a success, a message still on stage could pass for one wrongly
    // shown on failure.
    for (const bool succeeds : {false, true}) {
        call("endGame", listOf(2, 1));
        tap("fbBtn");
        social.noticed.emit(
            {.kind = succeeds ? SocialKit::Notice::Kind::RequestResponse : SocialKit::Notice::Kind::RequestFailed,
             .path = "me/photos",
             .response = "{}",
             .error = "",
             .records = std::vector<SocialProfile>()});
        EXPECT_EQ(showsText(tr("victory_shared")), succeeds);
        // The loading sign has to go on either outcome, or a failed share would leave it on the
        // table.
        EXPECT_FALSE(Dialogs::hasSimpleLoading());
    }
}

TEST_F(TableEnd, AnEasyWinPaysAndOpensMediumForThatGameAlone) {
    start({.user = "ana"});
    openPractice<DemoTable>("chess");
    shot("table-levels");
    EXPECT_EQ(level("easy") + level("medium") + level("hard"), "prizelockedlocked");
    // A locked level must ignore the tap, which shows in the dialog still being open.
    tap("levelDialog/medium");
    EXPECT_TRUE(findShowing("levelDialog"));
    tap("levelDialog/easy");
    EXPECT_EQ(server.last("selectBotLevel"), listOf(1));

    winPractice();
    // The easy prize is 40, and the game's name is sent in capitals although it was opened as
    // "chess".
    EXPECT_EQ(server.last("incrementUserCash"), listOf(40, "CHESS", "TREINO"));
    wait(0.1s);
    shot("table-final-practice");
    // The first tap leads from the score to the prize page. The second leaves that page, and only
    // then is the engine told of the end.
    tap("nextBtn");
    EXPECT_TRUE(showsText(tr("youGainCredits", 40)));
    tap("nextBtn");
    wait(0.1s);
    EXPECT_THAT(DemoEngine::received, Contains("onEndGame[]"));
    leave();

    // The easy win has moved the prize to medium, while hard stays locked. The next table shows
    // that another game, "damas", gains nothing from it.
    openPractice<DemoTable>("chess");
    EXPECT_EQ(level("medium") + level("hard"), "prizelocked");
    leave();
    openPractice<DemoTable>("damas");
    EXPECT_EQ(level("medium"), "locked");
}

// Covers two ways to lose the link: known to be down before the win, or taking the call without
// answering. Either way the 40 must arrive once, giving 5040 after the first round and 5080 after
// the second.
TEST_F(TableEnd, APrizeThatIsPaidOnTheReconnectionShowsInTheBalance) {
    int balance = 5000;
    server.replyWith("getUserCoins", [&](const Value::List&) { return balance; });
    start({.user = "ana"});
    for (const bool noticed : {true, false}) {
        openPractice<DemoTable>("chess");
        chooseLevel(BotLevel::Easy);
        // A link that has died unnoticed takes the call, and nobody answers.
        noticed ? server.goDown() : server.hold("incrementUserCash");
        winPractice();
        server.goDown();
        leave();
        // Payment is scripted after the table has been left, so the balance can grow only through
        // a prize sent again once the link is back.
        server.replyWith("incrementUserCash", [&](const Value::List& prize) {
            balance += prize.at(0).toInt();
            return prize.at(0);
        });
        server.comeUp();
        waitUntil([&] { return balance == (noticed ? 5040 : 5080); }, 90s, "the prize");
        // Time for the new balance to reach the screen. A prize paid twice would show here as a
        // different total.
        wait(3s);
        EXPECT_TRUE(showsText(noticed ? "5.040" : "5.080"));
    }
}

// The prize is won by ana with the link down, and she logs out before it can be sent. It must not
// follow the connection to bia's account.
TEST_F(TableEnd, APrizeThatWaitsForTheLinkIsNotPaidToTheNextUser) {
    start({.user = "ana"});
    openPractice<DemoTable>("chess");
    chooseLevel(BotLevel::Easy);
    server.goDown();
    winPractice();
    leave();
    activeScreen().logout();
    waitUntil([] { return AppState::offlineMode; });
    server.comeUp();
    acceptLogin("bia");
    activeScreen().addScreen(LoginScreen::getInstance());
    type("loginField", "bia");
    type("passwordField", "pw");
    tap("loginButton");
    waitUntil([] { return QXMEUser::currentAlias() == "bia"; });
    // Gives a prize still waiting the time to go out under the new login before the calls are
    // counted.
    wait(3s);
    EXPECT_EQ(server.count("incrementUserCash"), 0);
}

TEST_F(TableEnd, APracticeTieOrAWinWithNoLoginShowsNoPrize) {
    start({});
    openTable<DemoTable>(GameType::SPADES, "TREINO");
    shot("table-levels-offline");
    EXPECT_EQ(level("easy") + level("medium"), "nocoinnocoin2");
    chooseLevel(BotLevel::Hard);
    // A remembered password without a remembered login is not enough to be paid, so even the win
    // by 6 to 5 gets no prize page.
    Register::getInstance().setValue("lastPassword", "secret");
    // 5 is a tie and 6 a win. In both cases a single tap must close the final screen, as no prize
    // page follows.
    for (const int mine : {5, 6}) {
        winPractice(mine, 5);
        shot("table-final-tie");
        tap("nextBtn");
        EXPECT_FALSE(findShowing("finalScreen")) << mine;
    }
    Register::getInstance().setValue("lastLogin", "ana");
    winPractice();
    tap("nextBtn");
    EXPECT_TRUE(showsText(tr("youGainCredits", 60))) << "paid once the remembered login is back";
}

TEST_F(TableEnd, InvitesAFrequentWinnerToPlayForCoins) {
    // The invitation is due once the count of practice games has reached the threshold, here 3 and
    // 3.
    Register::getInstance().setValue("timePlayWithBot", 3);
    Register::getInstance().setValue("timeToShowOverlay", 3);
    start({.user = "ana"});
    openPractice<DemoTable>("chess");
    shot("table-pro-invitation");
    tap("invitation/checkArea");
    tap("invitation/cancel");
    wait(1s);
    // A separate instance is read instead of the shared one, to check the stored values.
    // Cancelling sets the count to 0, raises the threshold from 3 to 4 and, as the box was ticked,
    // keeps the wish not to be asked again.
    const Register saved;
    EXPECT_EQ(
        listOf(saved.getValue("timePlayWithBot"), saved.getValue("timeToShowOverlay"), saved.getValue("notShowAgain")),
        listOf(0, 4, 1));
    EXPECT_FALSE(findShowing("invitation"));
    EXPECT_TRUE(findShowing("levelDialog"));
}

TEST_F(TableEnd, TheInvitationWaitsForTheServer) {
    Register::getInstance().setValue("timePlayWithBot", 3);
    Register::getInstance().setValue("timeToShowOverlay", 3);
    start({.user = "ana"});
    auto& demo = openPractice<DemoTable>("chess");
    tap("invitation/cancel");
    // The cancel above raised the threshold to 4, so a count of 4 makes the invitation due again.
    // The box was not ticked this time.
    Register::getInstance().setValue("timePlayWithBot", 4);
    // Builds a new dialog and looks inside it without showing it, so the question can be put twice
    // at the same table.
    const auto isInvited = [&] {
        return make<BotDificultyDialog>(demo, demo.own([](BotLevel) {}))->find("invitation");
    };
    EXPECT_TRUE(isInvited());
    server.goDown();
    EXPECT_FALSE(isInvited()) << "practice goes on without it";
    // The count must survive the skipped invitation, so that it is still due when the server is
    // back.
    EXPECT_EQ(stored("timePlayWithBot"), Value(4));
}

TEST_F(TableEnd, AcceptingTheInvitationLeadsToTheRankedProRooms) {
    Register::getInstance().setValue("timePlayWithBot", 4);
    Register::getInstance().setValue("timeToShowOverlay", 4);
    start({.user = "ana"});
    const std::weak_ptr<GameScreen> demo = ref(openPractice<DemoTable>("chess"));
    // The box is ticked and the invitation then accepted: the tick counts with a cancel, so
    // notShowAgain must stay empty.
    tap("invitation/checkArea");
    tap("invitation/confirm");
    expectFreed(demo);
    EXPECT_THAT(stack(), testing::EndsWith("RankeadaProScreen"));
    EXPECT_TRUE(stored("notShowAgain").isNull());
}

// The table exists but is still hidden by the banner when it is told to close. It has to quit
// once, and must not turn the portrait screen to landscape.
TEST_F(TableEnd, ATableClosedBehindTheBannerNeverShows) {
    start({.user = "ana", .portrait = true});
    activeScreen().showGameUserInterface(GameType::SPADES, "P1");
    const std::weak_ptr<GameScreen> demo = ref(table());
    call("errorMessage", "espere...");
    wait(1s);
    call("forceClose");
    expectFreed(demo);
    EXPECT_EQ(server.count("onPropagableAction"), 1);
    EXPECT_FALSE(Layout::isLandscape());
}

TEST_F(TableEnd, KeepsTheRecordOfARunningGameUntilTheUserLeaves) {
    TournamentState::selectedTournamentType = "2";
    openRunning("TORNEIO");
    call("registerGameStart", "seed-1", "P1", 2, 17, "TORNEIO", "SPADES");
    // The record is the six arguments followed by the time, the user and the tournament type set
    // at the top.
    EXPECT_EQ(stored("lastGameData"), Value(listOf("seed-1", "P1", 2, 17, "TORNEIO", "SPADES",
                                                   Scheduler::getInstance().wallClock(), "ana", "2")));
    // Closing the table from code is not the user's choice, so the record stays. leave() at the
    // next table is what clears it.
    table().close();
    EXPECT_TRUE(stored("lastGameData").isList());
    openRunning();
    leave();
    EXPECT_TRUE(stored("lastGameData").isNull());
}

// Back undoes one thing at a time: first the chat, then it raises the question, and a third press
// withdraws the question instead of accepting it.
TEST_F(TableEnd, BackClosesTheChatThenAsksThenTakesTheQuestionBack) {
    auto& demo = openRunning();
    tap("ChatIcon");
    wait(1s);
    pressBack();
    EXPECT_FALSE(demo.chat()->open);
    wait(1s);
    pressBack();
    shot("table-exit");
    EXPECT_TRUE(showsText(tr("areYouSureExit")));
    pressBack();
    EXPECT_FALSE(findShowing("confirmation"));
    EXPECT_FALSE(demo.isClosed());
}

// A question asked under one state of the table must not be answered under another. In the first
// round it is raised before any deal, in the second during game one, and each time a new deal
// comes before the "yes".
TEST_F(TableEnd, AConsentToLeaveFromBeforeTheDealDoesNotLeaveTheGame) {
    open();
    seatPlayers();
    for (int game = 1; game <= 2; ++game) {
        SCOPED_TRACE(game);
        pressBack();
        if (game == 2) {
            call("endGame", listOf(30, 20));
            passFinalScreen();
        }
        call("beginDistribution");
        drain();
        tapText(tr("yes"));
        ASSERT_TRUE(ScreenStack::isTableActive());
        // Clicks the same spot again at once, as a player would who thinks the tap had missed.
        // This must not count as consent either.
        clickAt(showing("confirmation/option2").stageBounds().center());
        ASSERT_TRUE(ScreenStack::isTableActive()) << "the same question again looks as if the tap had missed";
        tapText(tr("no"));
    }
    leave();
}

TEST_F(TableEnd, TheWindowsCloseButtonAsksWhileAGameIsRunning) {
    Application& application = Application::get();
    openRunning();
    application.close();
    EXPECT_TRUE(showsText(tr("areYouSureExit")));
    tap("confirmation/option1");
    wait(5s);
    application.close();
    EXPECT_FALSE(application.hasExited()) << "the player has stayed, and so is asked again";
    // The question stays open while one game ends and the next is dealt, so the first "yes"
    // belongs to the old game and is refused. After NOTICE_TIME the same button works.
    call("endGame", listOf(30, 20));
    call("beginDistribution");
    tap("confirmation/option2");
    EXPECT_FALSE(application.hasExited()) << "the next game has its own stake";
    wait(Dialogs::NOTICE_TIME);
    tap("confirmation/option2");
    settle();
    EXPECT_EQ(server.count("onPropagableAction"), 1);
    EXPECT_TRUE(application.hasExited());
}

TEST_F(TableEnd, TheWindowsCloseButtonAsksInFrontOfWhateverHidesTheTable) {
    openRunning();
    // The plus signs turn the lambdas into plain function pointers. Without them each would have
    // its own type and the list could not be deduced. Nothing removes a cover between rounds, so
    // each opens over the one before.
    for (void (*cover)() : {+[] { FriendListScreen::openConversation("bia"); }, +[] { SitePages::openRules(); },
                            +[] { StageBands::show(*make<SearchScreen>()); }}) {
        cover();
        wait(1s);
        Application::get().close();
        wait(1s);
        // Option 1 means staying. That it can be tapped shows that the question lies in front of
        // the cover.
        tap("confirmation/option1");
        wait(1s);
        EXPECT_FALSE(Application::get().hasExited());
    }
}

// The first question is left unanswered. Closing again must then end the app even after 20
// seconds, whereas a player who has answered "no" is asked anew.
TEST_F(TableEnd, ASecondCloseEndsTheApp) {
    openRunning();
    Application::get().close();
    wait(20s);
    Application::get().close();
    EXPECT_TRUE(Application::get().hasExited());
}

TEST_F(TableEnd, ATournamentTableCannotBeLeftButTheServerCanRemoveTheUser) {
    const std::weak_ptr<GameScreen> demo = ref(openRunning("TORNEIO"));
    pressBack();
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("cantLeaveTournament")));
    Application::get().close();
    EXPECT_FALSE(Application::get().hasExited());

    call("hideHand", "WEST");
    // The seat is given, yet the message must name its player, caio, even with his hand already
    // hidden.
    call("onPlayerKicked", "WEST");
    wait(4s);
    EXPECT_TRUE(showsText(tr("onPlayerKicked", "caio")));
    // SOUTH is the user's own seat. The table stays for at least 2.9 seconds, so the notice can be
    // read, and then closes by itself.
    call("onPlayerKicked", "SOUTH");
    wait(2.9s);
    EXPECT_FALSE(table().isClosed());
    expectFreed(demo);
}

TEST_F(TableEnd, LeavingAtAnyMomentQuitsOnceAndLeavesNothingBehind) {
    const Map voters{{"P1", "ana"}, {"P2", "bia"}};
    // Each entry leaves something different unfinished at the table, such as a seat, a turn timer,
    // a vote, a sound, a menu or a final screen, for the closing to clean up.
    const std::vector<std::function<void()>> moments{
        [] {},
        [&] { call("enterPlayer", "NORTH", "bia", "av01"); },
        [&] { call("beginConfirmation"), wait(1s); },
        [&] { call("beginDistribution"), call("confirmSchedulePlay"), call("onPay", "bia"); },
        [&] { giveTurnTo("NORTH"), call("userMessage", "bia", "oi...", "NORTH"), call("errorMessage", "espere..."); },
        [&] { giveTurnTo("SOUTH"), call("showPlayTime", 20000), call("onAwayMode"), table().showLoadingIcon({}); },
        [&] { call("onEndFriendlyPropose", "P2", voters, "P1", "bia"), call("wannaDraw", "bia"); },
        [&] { call("onBetPropose", "P2", voters, "P1", 100), table().onShowRankeadaProOptions(); },
        [&] { call("onAchievementComplete", "a", "b", Value(), "c"), call("onTimeBonus", 5, 30, 20); },
        [&] { call("onPlayerKicked", "SOUTH"), pressBack(); },
        [&] { tap("MenuIcon"), wait(0.5s), tap("menuModern/bug"); },
        [&] { tap("MenuIcon"), wait(0.5s), tap("menuModern/customise"), tap("tableColor2"); },
        [&] { call("endGame", listOf(1, 0)); },
    };
    // One table is opened and left before anything is measured, so that whatever is created once
    // and kept is already part of the baseline.
    open();
    leave();
    wait(70s);
    const auto endpoints = QXMESharedController::getInstance().getSharedCount();
    const int timers = Scheduler::getInstance().pendingCalls();
    // The link's own notice comes and goes while the server is quiet.
    const auto countOnStage = [this] { return stage.numChildren() - (findShowing("AlertMsg") ? 1 : 0); };
    const int onStage = countOnStage();

    for (std::size_t i = 0; i < moments.size(); ++i) {
        SCOPED_TRACE(i);
        // Held on purpose: a closed table must be silent even while somebody has it.
        auto held = ref(open());
        const std::weak_ptr<Clip> clip = held->gameScreen;
        moments[i]();
        // Clears the calls made while the moment was set up, so the list below holds what the
        // closing itself sends.
        server.forget();
        // Closed twice, once by the server and once directly. The second must do nothing, or
        // "quit" would be sent again.
        call("forceClose");
        held->forceClose();
        // A sound that plays once may run out by itself, but a looping one has to be stopped with
        // the table.
        for (const auto& sound : scripted<ScriptedSpeaker>().played)
            EXPECT_TRUE(!sound->looping || sound->stopped) << sound->name;
        // Long enough for forgotten timers to fire into the closed table, which would show as
        // extra calls.
        wait(70s);
        std::vector<std::string> sent = server.names();
        // Calls to other controllers are unrelated to the table, so they are dropped before the
        // comparison.
        std::erase_if(sent, [](const std::string& name) { return !name.starts_with("Spades"); });
        EXPECT_EQ(sent, std::vector<std::string>{"SpadesController.onPropagableAction"});
        EXPECT_EQ(server.last("onPropagableAction"), listOf("quit", Value()));
        EXPECT_EQ(QXMESharedController::getInstance().getSharedCount(), endpoints);
        // Not an equality: timers counted in the baseline may have run out since, which is no
        // leak.
        EXPECT_LE(Scheduler::getInstance().pendingCalls(), timers);
        EXPECT_LE(countOnStage(), onStage);
        held.reset();
        settle();
        // With the last owner gone the clip must die as well. If it lives on, something else still
        // holds it.
        EXPECT_TRUE(clip.expired());
    }
}

TEST_F(TableEnd, LeavingPracticeTellsTheEngineAndThenTheServer) {
    start({.online = true});
    openPractice<DemoTable>("chess");
    chooseLevel(BotLevel::Easy);
    EXPECT_TRUE(QXMESharedController::getInstance().ignoreConnectionErrors);
    // A call the engine does not know must be logged and dropped, without stopping the ones that
    // follow.
    activeScreen().propagateMethod("noSuchCall");
    leave();
    EXPECT_THAT(DemoEngine::received,
                testing::ElementsAre("onFillWithBots[1]", "noSuchCall[]", R"(onPropagableAction["quit", null])"));
    EXPECT_TRUE(wasLogged("drops the call noSuchCall"));
    EXPECT_EQ(server.last("unregisterUserPlayingOffline"), listOf("CHESS"));
    // In practice the "quit" goes to the engine. The server hears just that the user is no longer
    // playing offline.
    EXPECT_EQ(server.count("onPropagableAction"), 0);
    // While practice runs, connection errors are ignored. This has to be switched back, or later
    // tables would miss a lost link.
    EXPECT_FALSE(QXMESharedController::getInstance().ignoreConnectionErrors);
    EXPECT_EQ(Selection::selectedRoomType, "");
    EXPECT_FALSE(QXMEUser::getInstance());
}

TEST_F(TableEnd, APracticeGameBegunRightAfterAnotherOutlivesALostLink) {
    start({.user = "ana"});
    openPractice<DemoTable>("chess").forceClose();
    wait(0.5s);
    server.forget();
    openPractice<DemoTable>("chess");
    // The first table's unregister arrives after the log was cleared, half a second past its
    // closing. It has to come before the new register, or it would cancel the game just begun.
    std::vector<std::string> sent = server.names();
    std::erase_if(sent, [](const std::string& name) { return !name.ends_with("PlayingOffline"); });
    EXPECT_THAT(sent, testing::ElementsAre("MobileLoginHandler.unregisterUserPlayingOffline",
                                           "MobileLoginHandler.registerUserPlayingOffline"));
    server.cut();
    wait(10s);
    EXPECT_TRUE(ScreenStack::isTableActive());
}

// The practice table is replaced while still opening, so its tolerance of a lost link must not
// pass to the table that takes its place. That one has to go within 2 seconds.
TEST_F(TableEnd, ATableThatReplacesPracticeBehindItsBannerNoticesALostLink) {
    start({.user = "ana"});
    Selection::selectedGameType = "chess";
    activeScreen().playWithBots();
    open();
    server.cut();
    wait(2s);
    EXPECT_FALSE(ScreenStack::isTableActive());
}

} // namespace
} // namespace kelmora::test
