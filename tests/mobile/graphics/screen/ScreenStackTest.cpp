/*
 * Exercises the stack of screens: what a push hides, what a close uncovers, how far a walk back
 * goes and where a logout ends. Tests hold screens by shared pointer, so counters such as reinits
 * and deInits can still be read once a screen has left the stack. Cases that involve the real
 * lobby boot the app first, while the others pile up plain screens. The text from stack() lists
 * the screens from the bottom to the top.
 */
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/LoadingScreen.h"
#include "mobile/utils/Register.h"
#include "platform/device/Application.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"

namespace kelmora::test {
namespace {

class ScreenStackTest : public AppTest {
protected:
    // Pushes on whichever screen is active, so calls in a row nest. The owning pointer keeps the
    // screen valid for the test after it closes, which a bare reference would not.
    template <class T = PlainScreen>
    static std::shared_ptr<T> push() {
        return ref(activeScreen().push<T>());
    }
};

/// Back only asks a question here.
struct StubbornScreen : PlainScreen {
    void goBack() override {}
};

// The exception text reappears in the log line that the test of a failed init expects.
struct BrokenScreen : PlainScreen {
    void init() override { throw std::runtime_error("no layout"); }
};

TEST_F(ScreenStackTest, APushHidesTheScreenBelowUnlessItIsKeptOrATable) {
    const auto lobby = push();
    const auto table = push<PlainTable>();
    const auto card = push();
    // The second argument keeps the screen below in view. The table needs no such flag: it stays
    // visible under the card that was pushed over it, while the lobby under the table is hidden.
    card->addScreen(make<PlainScreen>(), true);
    EXPECT_FALSE(lobby->onStage());
    EXPECT_TRUE(table->showing());
    EXPECT_TRUE(card->showing());
}

TEST_F(ScreenStackTest, ClosingUncoversTheScreenBelowOnceAndSwitchingDoesNot) {
    const auto lobby = push();
    // The switch replaces the pushed screen in its place, so the lobby is never uncovered in
    // between and its reinit count stays at 0.
    push()->switchTo(make<StubbornScreen>());
    EXPECT_EQ(lobby->reinits, 0);
    const auto top = ref(activeScreen<StubbornScreen>());
    // forceGoBack gets past a goBack that does nothing. The close after it hits a screen that has
    // already gone, and must neither run deInit again nor reinit the lobby a second time.
    top->forceGoBack();
    top->close();
    EXPECT_TRUE(lobby->showing());
    EXPECT_EQ(lobby->reinits, 1);
    EXPECT_EQ(top->deInits, 1);
}

TEST_F(ScreenStackTest, AClosedScreenFallsSilentTakesItsDialogsAlongAndIsFreed) {
    server.connectClient();
    auto screen = push();
    bool fired = false;
    screen->listenAs("Plain");
    // The timer would fire 1 s from now, well inside the 2 s wait below, so an unset flag shows
    // that closing the screen disarmed the callback.
    after(1s, screen->own([&] { fired = true; }));
    screen->showOptionDialog("?", {"no"}, {"yes"}, true);
    screen->drawConfirmOverlay("?", {"no"}, {"yes"});
    screen->close();
    server.call("Plain.showGlobalMessage", "too late");
    wait(2s);
    EXPECT_FALSE(fired);
    EXPECT_FALSE(findShowing("Choice2Overlay"));
    EXPECT_FALSE(showsText("too late"));
    // The local variable must be the last owner. A count above 1 would mean that a timer, a dialog
    // or a listener still holds the closed screen.
    EXPECT_EQ(screen.use_count(), 1);
}

TEST_F(ScreenStackTest, ScreensPushedOnAClosedOneStayInTheStack) {
    const auto lobby = push();
    const auto room = push();
    const auto table = push<PlainTable>();
    // Closes a screen from the middle of the stack. The table above stays active and the lobby
    // stays hidden until the table goes too.
    room->close();
    EXPECT_EQ(&activeScreen(), table.get());
    EXPECT_FALSE(lobby->onStage());
    table->close();
    EXPECT_TRUE(lobby->showing());
}

TEST_F(ScreenStackTest, AScreenThatClosesLeavesTheOneBesideItInFront) {
    const auto lobby = push();
    const auto room = push();
    // The table is pushed on the lobby although the room is already there, so the two stand side
    // by side. Closing the table has to bring back the room, with one reinit, and not the lobby
    // beneath both.
    lobby->push<PlainTable>().close();
    EXPECT_TRUE(room->showing());
    EXPECT_EQ(room->reinits, 1);
    EXPECT_FALSE(lobby->onStage());
    room->close();
    EXPECT_TRUE(lobby->showing());

    const auto card = make<PlainScreen>();
    lobby->addScreen(card, true);
    lobby->push<PlainTable>().close();
    EXPECT_TRUE(card->showing());
    EXPECT_TRUE(lobby->showing()) << "a card only covers a part of it";
}

TEST_F(ScreenStackTest, AFailedInitIsLoggedAndTheScreenStays) {
    push<BrokenScreen>();
    EXPECT_TRUE(takeError("Error on BrokenScreen.init: no layout"));
    EXPECT_EQ(stack(), "BrokenScreen");
}

TEST_F(ScreenStackTest, WalkingBackStopsAtTheTargetATableOrALoadingScreen) {
    boot({.online = true});
    Selection::selectedGameType = "chess";
    push();
    // No RoomChoiceScreen is in the stack yet, so nothing is closed and a new one is opened on
    // top.
    ScreenStack::goBackToScreen<RoomChoiceScreen>();
    EXPECT_EQ(stack(), "GameChoiceScreen > PlainScreen > RoomChoiceScreen");

    push<StubbornScreen>()->showLoading();
    // The loading screen uses up this walk: it alone closes and the walk stops there. The second
    // call goes all the way down, even through the screen whose goBack does nothing.
    ScreenStack::goBackToScreen<GameChoiceScreen>();
    EXPECT_EQ(stack(), "GameChoiceScreen > PlainScreen > RoomChoiceScreen > StubbornScreen");
    ScreenStack::goBackToScreen<GameChoiceScreen>();
    EXPECT_EQ(stack(), "GameChoiceScreen");

    push<PlainTable>();
    // With false the walk halts at a table. The default in the next walk closes the table as well.
    ScreenStack::goBackToScreen<GameChoiceScreen>(false);
    EXPECT_TRUE(ScreenStack::isTableActive());
    ScreenStack::goBackToScreen<GameChoiceScreen>();
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

TEST_F(ScreenStackTest, ALoadingScreenOnlySignalsBackAndClosesItselfInTheEnd) {
    const auto lobby = push();
    lobby->showLoading();
    lobby->showLoading();
    EXPECT_EQ(stack(), "PlainScreen > LoadingScreen");
    int cancels = 0;
    activeScreen<LoadingScreen>().cancelled.connect(own([&] { ++cancels; }));
    activeScreen().goBack();
    // Back only raises the signal, so after 44 s the screen is still there with one cancel
    // counted. At 45 s it closes by itself and signals once more, which makes two.
    wait(44s);
    EXPECT_EQ(std::pair(stack(), cancels), std::pair(std::string("PlainScreen > LoadingScreen"), 1));
    wait(1s);
    EXPECT_EQ(std::pair(stack(), cancels), std::pair(std::string("PlainScreen"), 2));
    lobby->showLoading();
    EXPECT_EQ(stack(), "PlainScreen > LoadingScreen");
}

TEST_F(ScreenStackTest, LogoutEndsAtTheLoginWithNothingRemembered) {
    boot({.user = "ana"});
    Selection::selectedGameType = "chess";
    guarded([] { push()->logout(); });
    EXPECT_EQ(server.count("logout"), 1);
    // The pushed screen is gone, and the login stands directly on the grid.
    EXPECT_EQ(stack(), "GameChoiceScreen > LoginScreen");
    EXPECT_FALSE(QXMEUser::getInstance());
    EXPECT_FALSE(Register::getInstance().getValue("lastPassword").toBool());
    EXPECT_EQ(Selection::selectedGameType, "");
    EXPECT_FALSE(Application::get().hasExited());
}

TEST_F(ScreenStackTest, LogoutWhileOfflineEndsTheApp) {
    boot();
    activeScreen().logout();
    EXPECT_TRUE(Application::get().hasExited());
}

} // namespace
} // namespace kelmora::test
