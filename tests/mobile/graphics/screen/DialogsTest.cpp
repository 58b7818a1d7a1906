/*
 * Checks the dialogs, spinner and message strip that the app lays over its screens. They are
 * raised by a server call or directly on a screen, answered by touch, and judged by what is still
 * showing and what was sent. Time matters in many of them: an answer can be refused for a moment,
 * the spinner runs out, and messages follow one another on a timeline. The tests use plain screens
 * and tables, so that no game or lobby content interferes.
 */
#include "mobile/graphics/component/Choice2Overlay.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/anim/Timeline.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"
#include "support/platform/ScriptedDevice.h"

namespace kelmora::test {
namespace {

using DialogsTest = AppTest;

// The parameter is true for portrait. It also ends the picture's name, so the two runs do not
// share one image.
class DialogsInOrientation : public AppTest, public testing::WithParamInterface<bool> {
protected:
    void picture(const std::string& name) { shot("shell-" + name + (GetParam() ? "-portrait" : "-landscape")); }
};

TEST_P(DialogsInOrientation, EachDialogOfTheServerCanBeAnsweredByTouch) {
    boot({.user = "ana", .portrait = GetParam()});
    Screen::showSimpleLoading();
    wait(0.3s);
    picture("spinner");
    server.call("GameChoiceScreen.showGlobalMessage",
                "O servidor será reiniciado em cinco minutos. Termine sua partida!");
    // A message from the server takes the spinner away by itself.
    EXPECT_FALSE(Screen::hasSimpleLoading());
    picture("message");
    tapText(tr("close"));
    EXPECT_FALSE(Screen::co);

    // "no" comes first: the second round starts by checking that no link was opened, and after
    // "yes" there must be exactly one.
    for (const char* answer : {"no", "yes"}) {
        server.call("GameChoiceScreen.showGoToStoreDialog");
        EXPECT_TRUE(showsText(tr("mandatoryUpdate")));
        picture("question");
        EXPECT_TRUE(scripted<ScriptedDevice>().openedLinks.empty());
        tapText(tr(answer));
        EXPECT_FALSE(findShowing("Choice2Overlay")) << answer;
    }
    EXPECT_EQ(scripted<ScriptedDevice>().openedLinks.size(), 1u);

    server.call("GameChoiceScreen.onGotCoins", 50);
    EXPECT_TRUE(showsText(tr("youWonCoins", 50)));
    picture("coins-won");
    // Empties the record, so that the balance request found below is the one made by closing the
    // coin dialog.
    server.forget();
    wait(0.1s);
    tap("GotCoin");
    EXPECT_FALSE(findShowing("GotCoin"));
    EXPECT_EQ(server.last("getUserCoins"), listOf(true));

    // There is no cancel here; OK is the one way on. It sends nick, table, seat, seed and player
    // back in the order in which they came.
    server.call("GameChoiceScreen.onMyPlayerRemovedDueError", "Houve um erro na mesa.", "ana", 3, 1, "seed", "P2");
    EXPECT_FALSE(findShowing("Choice2Overlay/cancel"));
    picture("removed");
    tapText("OK");
    wait(0.1s);
    EXPECT_EQ(server.last("reenterTable"), listOf("ana", 3, 1, "seed", "P2"));
}

INSTANTIATE_TEST_SUITE_P(Both, DialogsInOrientation, testing::Bool());

TEST_F(DialogsTest, TheServersTextsOfTheBaseLocaleAreShownInTheUsers) {
    boot({.user = "ana", .locale = "_en_US"});
    const ResourceBundle& base = ResourceBundle::getMessages(true);
    // The server sends finished text in the base language. The client has to recognise it and show
    // the user's own wording, for a message and for a question alike.
    server.call("GameChoiceScreen.showGlobalMessage", base.getString("youDontHaveMoney"));
    EXPECT_TRUE(showsText(tr("youDontHaveMoney")));
    server.call("GameChoiceScreen.onMyPlayerRemovedDueError", base.getString("error"), "ana", 3, 1, "seed", "P2");
    EXPECT_TRUE(showsText(tr("error")));
}

TEST_F(DialogsTest, ASecondChoiceIsRefusedButASecondConfirmationReplacesTheFirst) {
    auto& screen = activeScreen().push<PlainScreen>();
    // The result tells whether the question was accepted. While one is open a second is refused,
    // whereas drawConfirmOverlay below replaces its predecessor and leaves a single overlay.
    EXPECT_TRUE(Screen::showChoiceOverlay("first", {}, {"Close it"}));
    EXPECT_FALSE(Screen::showChoiceOverlay("second", {"no"}, {"yes"}));
    tapText("Close it");

    screen.drawConfirmOverlay("first", {"no"}, {"yes"});
    screen.drawConfirmOverlay("second", {"no"}, {"yes"});
    EXPECT_EQ(allShowing<Choice2Overlay>().size(), 1u);
    EXPECT_TRUE(showsText("second"));
}

TEST_F(DialogsTest, AnAnswerTakesTheQuestionOffAndMayAskTheNext) {
    auto& screen = activeScreen().push<PlainScreen>();
    using Ask = std::function<void(const std::string&, PointerListener)>;
    // The three ways of asking, wrapped to one signature so that the loop can hold them to the
    // same rule.
    const Ask asks[] = {
        [&](const std::string& question, PointerListener yes) {
            screen.showOptionDialog(question, {"no"}, {"yes", yes});
        },
        [](const std::string& question, PointerListener yes) {
            Screen::showChoiceOverlay(question, {"no"}, {"yes", yes});
        },
        [&](const std::string& question, PointerListener yes) {
            screen.drawConfirmOverlay(question, {"no"}, {"yes", yes});
        },
    };
    for (const Ask& ask : asks) {
        // The second question is asked from within the answer to the first. The first must be off
        // before its listener runs, or showChoiceOverlay would refuse the second.
        ask("first", own([&] { ask("second", {}); }));
        tapText("yes");
        EXPECT_EQ(allShowing<Choice2Overlay>().size(), 1u);
        EXPECT_TRUE(showsText("second"));
        tapText("yes");
        EXPECT_FALSE(findShowing("Choice2Overlay"));
    }
}

TEST_F(DialogsTest, AnAnswerKeepsItsEarliestTimeThroughATurn) {
    int answers = 0;
    // The answer is refused 0.5 seconds after the question and accepted at 0.8. The turn in
    // between must neither lift that delay nor start it afresh.
    Screen::showChoiceOverlay("question", {"no"}, {"yes", own([&] { ++answers; }), Dialogs::onceNoticed()});
    wait(0.5s);
    Layout::isLand = !Layout::isLandscape();
    Rotation::changeOri();
    tapText("yes");
    EXPECT_EQ(answers, 0);
    wait(0.3s);
    tapText("yes");
    EXPECT_EQ(answers, 1);
}

TEST_F(DialogsTest, AnIgnoredAnswerLeavesTheOtherFingersTapAlone) {
    Screen::showChoiceOverlay("question", {"no"}, {"yes", {}, Dialogs::onceNoticed()});
    const Point no = showing("Choice2Overlay/cancel").stageBounds().center();
    // Finger 1 rests on "no" while the other taps "yes" too early. The ignored tap must not cancel
    // the press, so lifting finger 1 still answers.
    stage.pointers().press(no, 1);
    tapText("yes");
    EXPECT_TRUE(showsText("question"));
    stage.pointers().release(no, 1);
    EXPECT_FALSE(showsText("question"));
}

TEST_F(DialogsTest, AMessageBoxLeavesWithItsTable) {
    auto& table = activeScreen().push<PlainTable>();
    // Shown while the table is on top, so the notice belongs to it and closes along with it.
    Screen::showOverlay("notice", true);
    table.close();
    EXPECT_FALSE(showsText("notice"));
}

TEST_F(DialogsTest, ShowingTheSpinnerAgainRestartsItsTimeOut) {
    Screen::showSimpleLoading();
    // The second call sets a limit of five seconds from now in place of the first one's: still
    // there at 4.9, gone at 5.0.
    Screen::showSimpleLoading(5s);
    wait(4.9s);
    EXPECT_TRUE(Screen::hasSimpleLoading());
    wait(0.1s);
    EXPECT_FALSE(findShowing("LoadingScreenBase"));
}

TEST_F(DialogsTest, TheStripStaysForTheReadingTimeAndQueuesOnATimeline) {
    auto& table = activeScreen().push<PlainTable>();
    const Clip& strip = *table.errorMsg;
    table.showMessage("twelve chars");
    // The strip is at full strength just before four seconds and has gone by 4.41, which leaves
    // the last part for fading out.
    wait(3.99s);
    EXPECT_TRUE(strip.visible());
    EXPECT_EQ(strip.alpha(), 1);
    wait(0.42s);
    EXPECT_FALSE(strip.visible());

    Timeline timeline;
    table.showMessage("first", &timeline);
    // Queued behind "first", which still stands at 1.89 seconds and has made way by 1.91. The 81
    // characters do not suit the strip's first frame, so it changes to the second.
    table.showMessage(std::string(40, 'W') + " " + std::string(40, 'W'), &timeline);
    wait(1.89s);
    EXPECT_EQ(strip.text("msg").text(), "first");
    wait(0.02s);
    EXPECT_EQ(strip.currentFrame(), 2);
}

TEST_F(DialogsTest, TheDotsOfAWaitingTextComeAndGo) {
    auto& table = activeScreen().push<PlainTable>();
    table.charsPerSeconds = 1;
    table.showMessage("wait...");
    // One form a second: the text starts without its dots, and they come back one at a time.
    for (const char* form : {"wait", "wait.", "wait..", "wait..."}) {
        wait(1s);
        EXPECT_EQ(table.errorMsg->text("msg").text(), form);
    }
}

TEST_F(DialogsTest, TheRatingPromptIsDueOnlineAfterFiveGames) {
    auto& screen = activeScreen().push<PlainScreen>();
    // Each of the first three rows misses one condition: too few games, offline, already rated.
    // The due case stands last, so its prompt is not open during another row.
    for (const auto& [games, offline, rated, due] : {std::tuple{4, false, false, false},
                                                     {5, true, false, false},
                                                     {5, false, true, false},
                                                     {5, false, false, true}}) {
        Register::getInstance().setValue("rating_playedGames", games);
        Register::getInstance().setValue("ratedApp", rated);
        AppState::offlineMode = offline;
        EXPECT_EQ(screen.showRatingOverlay() != nullptr, due) << games << offline << rated;
    }
}

TEST_F(DialogsTest, ADailyBonusWaitsBehindTheSplash) {
    launch({.user = "ana"});
    // At this moment the splash is still up. The bonus must wait beneath it, so a touch at this
    // point belongs to the splash; two seconds later it no longer reaches the active screen, as
    // the bonus lies over it.
    wait(3.8s);
    server.call("GameChoiceScreen.showDailyBonus", 100, 1, listOf(100, 200, 300, 400, 500));
    EXPECT_TRUE(PointerRouter::targetAt({568, 320}).isInside(showing("NewSplashScreen")));
    wait(2s);
    EXPECT_FALSE(PointerRouter::targetAt({568, 320}).isInside(activeScreen()));
}

} // namespace
} // namespace kelmora::test
