/*
 * Follows the way from the lobby to a table, either for practice against a local engine or for a
 * game that the server sets up. A banner covers the stage for about two seconds before the table
 * joins the stack, and several tests act in that gap with a back press, a second tap, a lost link
 * or another table. They then wait past it and check the stack together with the state kept in
 * Selection, QXMEUser and GameFactory. The first test stands apart and checks where a screen's
 * calls go.
 */
#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/GameFactory.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"
#include "support/platform/ScriptedKits.h"

namespace kelmora::test {
namespace {

using TableLauncherTest = AppTest;

// Records the levels it receives, so a test can tell which calls came here and not to the server.
// "ask" returns a value and onFillWithBots returns none, which covers calls with and without a
// reply.
struct Engine : CallTarget {
    std::vector<int> levels;

    void registerCalls(CallTable& calls) override {
        calls.add("onFillWithBots", [this](int level) { levels.push_back(level); });
        calls.add("ask", [] { return 7; });
    }
};

TEST_F(TableLauncherTest, CallsGoToTheEngineWhenThereIsOneAndElseToTheServer) {
    server.connectClient();
    auto& screen = activeScreen().push<PlainScreen>();
    // The screen is not listening yet and has no engine, so this call goes nowhere and is missing
    // from the server's names below.
    screen.propagateMethod("dropped");
    screen.listenAs();
    screen.propagateMethod("MobileLoginHandler.forceLogin");
    screen.remoteClass = "TrucoController";
    // A bare name gets remoteClass in front and arrives as "TrucoController.onFillWithBots". The
    // call before it already carried its class.
    screen.propagateMethod("onFillWithBots", {3});

    const auto engine = std::make_shared<Engine>();
    screen.setLocalSystem(engine);
    std::vector<Value> replies;
    const Reply collect = own([&](const Value& reply) { replies.push_back(reply); });
    screen.propagateMethod("ask", {}, collect);
    screen.propagateMethod("onFillWithBots", {2}, collect);
    screen.close();
    // Calls to the engine are delivered later, not within propagateMethod. Those made before the
    // close still arrive, as the 10 ms wait shows.
    EXPECT_TRUE(engine->levels.empty());
    wait(10ms);

    // Level 3 went to the server before the engine was set, so only 2 is here. Both engine calls
    // passed the collector, yet just "ask" produces a reply.
    EXPECT_EQ(engine->levels, std::vector{2});
    EXPECT_EQ(replies, std::vector<Value>{7});
    EXPECT_EQ(server.names(),
              (std::vector<std::string>{"MobileLoginHandler.checkNetworkVersion", "MobileLoginHandler.forceLogin",
                                        "TrucoController.onFillWithBots", "MobileLoginHandler.setHeartBeatTimeout"}));
}

TEST_F(TableLauncherTest, APracticeTableOpensInLandscapeBehindTheBannerOverARoomList) {
    boot({.online = true, .portrait = true});
    Selection::selectedGameType = "domino";
    activeScreen().playWithBots();
    EXPECT_EQ(server.last("registerUserPlayingOffline"), listOf("DOMINO"));
    EXPECT_EQ(QXMEUser::currentAlias(), tr("player"));
    // Just short of the two seconds of the banner: the stage has already turned, but the stack is
    // unchanged. The back press must do nothing, and the banner stays the last child, drawn over
    // everything else.
    wait(1.9s);
    EXPECT_EQ(stage.orientation(), Orientation::Landscape);
    shot("shell-table-banner");
    pressBack();
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_EQ(stage.children().back(), Screen::loadingBanner);

    wait(0.1s);
    EXPECT_FALSE(findShowing("GameLoading"));
    // The room list is slipped in under the table, although the player went straight from the grid
    // to practice.
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > DominoGameScreen");
    EXPECT_EQ(Selection::selectedRoomType, "TREINO");
}

TEST_F(TableLauncherTest, AWebPageDoesNotStayOverAnOpeningTable) {
    scripted<ScriptedWebViews>();
    boot({.user = "ana"});
    WebViewer::open(configValue("site_url"));
    // Makes sure that a page is open, since the last check would otherwise pass without proving
    // anything.
    ASSERT_TRUE(WebViewer::current());
    openTable<GameScreen>("CHESS");
    EXPECT_FALSE(WebViewer::current());
}

TEST_F(TableLauncherTest, AGameWithNoEngineIsAskedOfTheServerAndAnUnknownTableLeavesTheLobbyAsItWas) {
    boot({.online = true, .portrait = true});
    auto& screen = activeScreen().push<PlainScreen>();
    screen.listenAs("Plain");
    Selection::selectedGameType = "truco";
    // Truco has no local engine here, so practice becomes a request to the server, with the
    // loading shown until it answers.
    screen.playWithBots();
    EXPECT_TRUE(Screen::hasSimpleLoading());
    EXPECT_EQ(server.last("initRoom"), listOf(tr("player"), nullptr, "TRUCO", "TREINO"));

    server.call("QXMERoomSystemListener.showGameUserInterface", "UNKNOWN", "P1");
    // Outlasts the banner. The unknown game must leave no loading behind, the same screen object
    // in front and the stage back in portrait.
    wait(2.5s);
    EXPECT_FALSE(Screen::hasSimpleLoading());
    EXPECT_EQ(&activeScreen(), &screen);
    EXPECT_EQ(stage.orientation(), Orientation::Portrait);
}

TEST_F(TableLauncherTest, OfflineAGameWithNoEngineDoesNothing) {
    boot();
    Selection::selectedGameType = "truco";
    activeScreen().playWithBots();
    wait(0.5s);
    EXPECT_FALSE(Screen::loadingBanner || Screen::hasSimpleLoading());
}

TEST_F(TableLauncherTest, ATableThatIsReplacedBehindTheBannerTakesItsQuestionsAlong) {
    boot({.user = "ana"});
    createTable("TRUCO", "TORNEIO", "P1", {});
    // The Truco table is still behind its banner, but its questions are already on show. They must
    // go when the chess table takes its place, or they would remain over the lobby with no table
    // to answer to.
    server.call("TrucoScreenUserInterface.showProposeChatConfirmation");
    server.call("TrucoScreenUserInterface.showGoToStoreDialog");
    ASSERT_TRUE(findShowing("anulScreen") && findShowing("Choice2Overlay"));
    openTable<GameScreen>("CHESS").close();
    ScreenStack::goBackToScreen<GameChoiceScreen>();
    EXPECT_FALSE(findShowing("anulScreen"));
    EXPECT_FALSE(findShowing("Choice2Overlay"));
}

TEST_F(TableLauncherTest, ADoubleTapOnPracticeKeepsItsPlayer) {
    boot({.online = true});
    Selection::selectedGameType = "domino";
    activeScreen().playWithBots();
    // The second call comes while the first table is still opening. There must be a single table
    // in the end, and the offline player must keep the alias.
    activeScreen().playWithBots();
    wait(4s);
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > DominoGameScreen");
    EXPECT_EQ(QXMEUser::currentAlias(), tr("player"));
}

TEST_F(TableLauncherTest, ALinkLostBehindTheBannerOpensNoTable) {
    boot({.user = "ana"});
    Selection::selectedRoomType = "GALERA";
    activeScreen().showGameUserInterface("DOMINO", "P1");
    wait(1s);
    // After 1 s the game exists but its table is not yet in the stack. Losing the link at this
    // point has to cancel the opening and clear the current game too.
    ASSERT_TRUE(GameFactory::currentGame());
    server.goDown();
    wait(5s);
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_FALSE(GameFactory::currentGame());
}

} // namespace
} // namespace kelmora::test
