/*
 * Drives the menus, side panels and overlays of a card table with taps, swipes, keys and scripted
 * server calls, and checks what then shows, is stored or is sent. The fixture builds on the shared
 * table fixture and adds the gesture sequences that the tests repeat, with the waits that let a
 * slide finish before the next touch. Several screens take their data from static fields, so those
 * tests fill the fields before they open the table. Server replies and failures are likewise
 * scripted ahead of the tap that asks for them.
 */
#include "DemoTable.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/social/network/FacebookRoomScreen.h"
#include "mobile/graphics/table/GameMenu.h"
#include "mobile/graphics/table/GameMenuModern.h"
#include "mobile/graphics/table/GameTopMenu.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/tournament/TournamentRoundScreen.h"
#include "platform/display/Box.h"
#include "support/platform/ScriptedKits.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::EndsWith;
using State = BuracoScoreboard::State;

class TableMenus : public DemoTableTest {
protected:
    // Expects the menu to be closed. The first wait lets it slide in, so that the entry can be
    // hit, and the second lets the entry's own panel arrive.
    void choose(const std::string& entry) {
        tap("MenuIcon");
        wait(0.6s);
        tap("menuModern/" + entry);
        wait(0.6s);
    }

    // One press moves the scoreboard one step on. A team board goes from closed to half open, open
    // and closed again, while the hearts board goes from closed straight to open.
    void pressTab() {
        tap("scoreboard/closeButton");
        wait(1.1s);
    }

    // Leaves the outcome on the screen, be it a refusal, an error or thanks, for the caller to
    // check. The caller goes back before it reports again.
    void report(const std::string& text) {
        table().openBugReport();
        wait(1s);
        type("inputReport", text);
        shot("table-bug-report");
        tap("sendReportButton");
        wait(1.1s);
    }

    // The menu starts at the right edge of the stage and slides in when its own button is tapped.
    // The active screen holds it, so the reference is good only as long as that screen keeps it.
    GameMenu& openSlideMenu() {
        auto& menu = activeScreen().add<GameMenu>();
        menu.setX(stage.stageWidth());
        menu.setParentScreen(activeScreen());
        tap(menu.child("menuButton"));
        wait(1s);
        return menu;
    }
};

TEST_F(TableMenus, TheMenuSlidesAndLeadsToItsEntries) {
    auto& demo = openRunning();
    tap("MenuIcon");
    // This second toggle arrives while the menu still slides in from the tap, and must not send it
    // back.
    demo.menuModern->openOrCloseMenu();
    wait(0.6s);
    EXPECT_TRUE(demo.menuModern->isOpen());
    shot("table-menu");
    // The entry for quitting has to fit on the stage, or it could not be tapped.
    EXPECT_LE(showing("menuModern/closeApp").stageBounds().bottom(), stage.stageHeight());

    tap("menuModern/closeApp");
    EXPECT_TRUE(showsText(tr("areYouSureQuit")));
    tapText(tr("no"));
    EXPECT_TRUE(demo.menuModern->isOpen());
    // A tap beside the menu closes it, and after the slide it must also be invisible, not just
    // moved away.
    tapAt({100, 300});
    wait(0.6s);
    EXPECT_FALSE(demo.menuModern->visible());

    choose("config");
    shot("table-settings");
    EXPECT_TRUE(findShowing("ConfigScreen"));
    // One press of back closes the settings and nothing more. If it went through to the table as
    // well, the question about leaving would show.
    pressBack();
    EXPECT_FALSE(findShowing("ConfigScreen"));
    EXPECT_FALSE(findShowing("confirmation"));

    choose("chat");
    EXPECT_TRUE(demo.chat()->open);
    pressBack();
    wait(0.6s);

    choose("closeGame");
    tapText(tr("yes"));
    EXPECT_FALSE(ScreenStack::isTableActive());
}

// On three screen sizes, swipes that start between 50% and 83% of the width must leave the chat
// closed, and one that starts 5 from the right edge must open it. On the 960 screen the last one
// runs from 955 to 763.
TEST_F(TableMenus, OnlyASwipeFromTheRightEdgeOpensTheChat) {
    auto& demo = openRunning();
    for (const Size screen : {Size{960, 640}, {1920, 1080}, {1137, 640}}) {
        stage.setScreen(screen, 160);
        Layout::turnTo(true);
        // The table is set up again after each change of size, so that the swipes meet the layout
        // of that screen.
        demo.reinit();
        // Swipes a fifth of the width to the left, at 40% of the height. The wait gives the chat
        // time to open before its state is read, and a chat that did open stays open for the
        // caller to close.
        const auto swipeLeftFrom = [&](double x) {
            dragAt({x, 0.4 * screen.height}, {x - 0.2 * screen.width, 0.4 * screen.height});
            wait(1s);
            return demo.chat()->open;
        };
        for (double x = 0.5; x < 0.85; x += 0.03)
            EXPECT_FALSE(swipeLeftFrom(x * screen.width)) << x << " of " << screen.width;
        EXPECT_TRUE(swipeLeftFrom(screen.width - 5)) << screen.width;
        pressBack();
        wait(1s);
    }
    // The piece lies between 1060 and 1120 on a screen 1137 wide, so dragging it left begins close
    // to the edge. A press that starts a drag belongs to the piece and must not count as a swipe.
    Box& piece = demo.gameScreen->add<Box>(Rect{1060, 240, 60, 60});
    piece.onPress(piece.own([&piece] { piece.startDrag(); }));
    drag(piece, Point{900, 270});
    wait(1s);
    EXPECT_FALSE(demo.chat()->open) << "by a dragged piece";
}

// A felt that the user picked outranks the one that comes with the table type. Picking the same
// colour a second time drops the choice, and the table goes back to the server's felt.
TEST_F(TableMenus, StoresTheChosenFeltForLaterTablesAndGivesItUpAgain) {
    openRunning("RANKEADAPRO");
    choose("customise");
    tap("tableColor3");
    tap("card2");
    shot("table-customisation");
    tap("confirmBtn");
    EXPECT_EQ(table().obj("table").currentLabel(), "red");
    EXPECT_EQ(stored("cardType"), Value("espanhol"));
    // The server names its table type after the choice was made, and red must stay.
    call("setTableType", "RANKEADAPRO_3");
    EXPECT_EQ(table().obj("table").currentLabel(), "red");

    choose("customise");
    // Red is the current choice, so this tap takes it back instead of setting it.
    tap("tableColor3");
    tap("confirmBtn");
    EXPECT_EQ(table().obj("table").currentLabel(), "blue") << "the server's";
    choose("customise");
    tap("tableColor4");
    tap("confirmBtn");
    leave();

    pressBack();
    wait(1s);
    openPractice<DemoTable>("chess");
    EXPECT_EQ(table().obj("table").currentLabel(), "black");
    chooseLevel(BotLevel::Easy);
    drain();
    choose("customise");
    // Black is the stored choice, so this tap would give it up. Leaving with back instead of the
    // confirm button must discard that, and the stored value stays.
    tap("tableColor4");
    pressBack();
    EXPECT_FALSE(findShowing("customGameOverlay"));
    EXPECT_EQ(stored("tableColor"), Value("black"));
}

TEST_F(TableMenus, TheScoreboardStopsHalfOpenForTeams) {
    BuracoScoreboard& board = *openRunning("RANKEADA").scoreboard;
    board.updateScore(1250, -80);
    board.setTableNumber(17);
    // Closed, the board still reaches 44 units into the stage with its bar. Fully open, its own x
    // is 0.
    EXPECT_DOUBLE_EQ(board.child("bar").stageBounds().right(), 44);
    pressTab();
    EXPECT_EQ(board.state(), State::HalfOpen);
    shot("table-scoreboard-half");
    pressTab();
    shot("table-scoreboard");
    EXPECT_EQ(board.x(), 0);
    EXPECT_TRUE(showsText("ana | bia"));
    EXPECT_TRUE(findShowing("scoreboard/anul"));
    pressTab();
    EXPECT_EQ(board.state(), State::Closed);
}

TEST_F(TableMenus, TheMessageStripMakesWayForTheOpenScoreboard) {
    const Clip& board = *openRunning("TORNEIO", GameType::HEARTS).scoreboard;
    const Clip& strip = table().guiLayer->child("errorMessage");
    // Read before the board opens, since this is the height the strip has to return to at the end.
    const double home = strip.y();
    pressTab();
    call("errorMessage", "youAlreadyBet");
    wait(0.5s);
    shot("table-scoreboard-message");
    // Bounds on the stage put both clips into one coordinate space, whatever their parents are.
    for (const char* panel : {"bottom", "torneio"})
        EXPECT_FALSE(board.child(panel).stageBounds().intersects(strip.stageBounds())) << panel;
    pressTab();
    EXPECT_EQ(strip.y(), home);
}

TEST_F(TableMenus, TheScoreboardHasLayoutsForTrucoAndForEachPlayer) {
    BuracoScoreboard& truco = *openRunning("GALERA", GameType::TRUCO).scoreboard;
    // The trick is lit as won first, so frame 1 afterwards proves that the reset cleared the
    // light, not that it was never lit.
    truco.updateTurnLigth({0}, 0, BuracoScoreboard::TrickLight::Won);
    truco.resetScoreboard(true);
    EXPECT_EQ(truco.child("bottom.team1_turn1").currentFrame(), 1);
    EXPECT_EQ(truco.text("bottom.truco_points").text(), "2");
    truco.updateTurnLigth({0, 1}, 0, BuracoScoreboard::TrickLight::Tied);
    pressTab();
    shot("table-scoreboard-truco");
    EXPECT_TRUE(showsText(tr("us")));
    leave();

    // The board takes its tournament figures from these static fields, so they are set before the
    // table opens. Position 3, for instance, has to appear as "3º".
    TournamentRoundScreen::currentRound = 2;
    TournamentRoundScreen::totalRounds = 5;
    TournamentRoundScreen::myPosition = 3;
    TournamentRoundScreen::remainingRoundTime = "04:10";
    BuracoScoreboard& hearts = *openRunning("TORNEIO", GameType::HEARTS).scoreboard;
    call("setRankingMatchValue", 30);
    hearts.updatePlayerPointsCacheta("WEST", 26);
    pressTab();
    shot("table-scoreboard-players");
    EXPECT_EQ(hearts.state(), State::Open);
    // The team board shows this field, and a board with a row for each player must not.
    EXPECT_FALSE(findShowing("scoreboard/anul"));
    for (const char* text : {"26", "30 pts", "3º"})
        EXPECT_TRUE(showsText(text)) << text;
}

TEST_F(TableMenus, SendsAReportOfMoreThanThirtyCharactersAndTellsHowItWent) {
    openRunning();
    // Thirty characters are still one too few. The text is refused on the device with a message
    // that names the limit, and nothing goes to the server.
    report(std::string(30, 'x'));
    EXPECT_TRUE(showsText(tr("minimumMsgSize", 30)));
    EXPECT_EQ(server.count("sendTicket"), 0);
    pressBack();

    server.fail("sendTicket", "full");
    report("A carta sumiu quando eu comprei do lixo.");
    EXPECT_EQ(server.last("SpadesController.sendTicket").at(4), Value("ana"));
    EXPECT_TRUE(showsText(tr("msgCantBeSentToJanitor")));
    pressBack();

    // An empty answer counts as success. It also takes the place of the failure scripted above.
    server.reply("sendTicket", Value());
    report("A carta sumiu quando eu comprei do lixo.");
    EXPECT_TRUE(showsText(tr("msgSentToJanitor")));
}

TEST_F(TableMenus, TheOldBarListsEachNotificationOnce) {
    // The server packs a notification into one string, with semicolons between its four parts.
    server.reply("getNotifications",
                 listOf("Novo torneio;255;promo;site", "Mensagem de bia;65280;app//user_message;bia"));
    server.reply("getLogedLink", "https://site.example/promo");
    // The same message from bia is also kept on the device under the user's nick, as four separate
    // values. The two forms must be seen as equal, so the badge says 2 and not 3.
    Register::getInstance().setValue("local_notification_ana",
                                     listOf(listOf("Mensagem de bia", 65280, "app//user_message", "bia")));
    auto& bar = openRunning().obj<GameTopMenu>("menu");
    bar.show();
    pressKey(Key::Menu);
    settle();
    EXPECT_EQ(bar.text("profile.notification.text").text(), "2");
    tap(bar.child("profile.notification"));
    shot("table-top-menu");
    tapText("Novo torneio");
    settle();
    // The address comes from the getLogedLink reply, and it must be opened exactly once.
    EXPECT_EQ(scripted<ScriptedDevice>().openedLinks, std::vector<std::string>{"https://site.example/promo"});
    pressKey(Key::Menu);
    EXPECT_FALSE(bar.isOpen());
}

TEST_F(TableMenus, TheSlideMenuClosesByItselfAndOpensRulesAndProfile) {
    start({.user = "ana", .locale = "_en_US"});
    GameMenu& menu = openSlideMenu();
    shot("slide-menu");
    // Press and cancel are sent by hand because a tap would also release the finger, and the
    // button acts on a completed touch.
    stage.pointers().press(touchPoint(menu.child("chatButton")).value());
    stage.pointers().cancel();
    EXPECT_TRUE(menu.isOpen()) << "a cancelled touch does not make way for the chat";
    wait(3.1s);
    EXPECT_FALSE(menu.isOpen());

    SitePages::openRulesPage("a&b c");
    // The game's name is escaped, with & as %26 and the space as %20. A bare & would end the
    // parameter early. The locale loses its leading underscore.
    EXPECT_THAT(scripted<ScriptedWebViews>().addresses.back(),
                EndsWith("minimalGameRules.jsp?game=a%26b%20c&hl=en_US"));
    settle();
    pressBack();

    menu.menuClicked();
    wait(1s);
    tap("profileButton");
    wait(1.6s);
    shot("slide-menu-profile");
    EXPECT_FALSE(menu.isOpen());
    tap("UserProfile/avatarBtn");
    GameMenu::sendPhoto();
    shot("photo-choice");
    tap("OverlayThreeButtons/option4");
    EXPECT_FALSE(findShowing("OverlayThreeButtons"));
}

TEST_F(TableMenus, ASocialTableStartsByPayingOnePlay) {
    FacebookRoomScreen::currentNumPlays = 5;
    FacebookUtil::gameRequestFriendNick = "zeca";
    // The date arrives with the month first. The alert shows the day first and the time apart, so
    // "12/31-20:30" becomes "31/12" and "20:30".
    FacebookUtil::gameRequestScheduledDate = "12/31-20:30";
    open("FACEBOOK", GameType::SPADES, "FACEBOOK");
    shot("table-social");
    call("allPlayersLoaded");
    EXPECT_TRUE(showsText(tr("yourFriendIsNotHereScheduledDate", "31/12", "20:30")));
    // Once the awaited friend sits down, the alert closes and the nick is forgotten, so that it
    // cannot come up again.
    call("enterPlayer", "NORTH", "zeca", "av01");
    EXPECT_FALSE(findShowing("yourFriendIsNotHereAlert"));
    EXPECT_FALSE(FacebookUtil::gameRequestFriendNick);

    call("wannaPayForPlay");
    drain();
    // Two quick taps may cost only one play: 5 becomes 4, not 3.
    tap("botsButton");
    tap("botsButton");
    EXPECT_EQ(showing("tableCredits").text("plays").text(), "4");
    // Paying does not confirm the start at once. Nothing has been sent after 2.5 seconds, and
    // after 7.5 seconds exactly one confirmation has.
    wait(2.5s);
    EXPECT_EQ(server.count("onBeginConfirmation"), 0);
    wait(5s);
    EXPECT_EQ(server.count("onBeginConfirmation"), 1);
}

} // namespace
} // namespace kelmora::test
