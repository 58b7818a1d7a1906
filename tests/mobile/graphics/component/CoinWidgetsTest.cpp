/*
 * Checks the coin balance widget and the floating button that plays a rewarded video. The widget
 * counts towards each new balance it is given and keeps the old one when the server fails. The
 * button is a single one shared by all screens through Screen::watchVideo, so whether it shows
 * depends on the current screen and on how it was last closed.
 */
#include "mobile/graphics/component/UserCredit.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"
#include "support/platform/ScriptedKits.h"

namespace kelmora::test {
namespace {

using UserCreditTest = AppTest;

TEST_F(UserCreditTest, ANewBalanceIsCountedUpAndAServerExceptionKeepsIt) {
    boot({.user = "ana"});
    auto& widget = stage.add<UserCredit>();
    const TextField& value = widget.text("value");
    EXPECT_EQ(value.text(), "5.000");
    widget.onGotUserCoins(4000);
    wait(2s);
    widget.onGotUserCoins(6000);
    wait(1s);
    // The count from 4000 to 6000 takes two seconds at an even pace, so half way it stands near
    // 5000; the 40 allows for the frame step.
    EXPECT_NEAR(widget.score, 5000, 40);
    wait(1s);
    EXPECT_EQ(value.text(), "6.000");

    server.fail("getUserCoins", "database down");
    widget.updateCoins();
    wait(3s);
    EXPECT_EQ(value.text(), "6.000");
    server.reply("getUserCoins", 1000000);
    widget.refreshBalance();
    wait(3s);
    // A long number is drawn smaller and at another height to fit the widget. A short balance
    // later brings the text back to -29.
    EXPECT_EQ(std::tuple(value.text(), value.style().size, value.y()), std::tuple("1.000.000", 27, -21));
    widget.onGotUserCoins(10);
    wait(3s);
    EXPECT_EQ(value.y(), -29);
    // The best balance is stored under the user's name and does not fall when the coins do: it
    // stays at 1000000 although the balance is now 10.
    EXPECT_EQ(Register::getInstance().getValue("highscore_ana"), Value(1000000));
}

TEST_F(UserCreditTest, WithNobodyLoggedInItShowsADashAndLeadsToTheLogin) {
    boot({.online = true});
    auto& widget = stage.add<UserCredit>();
    widget.setPosition(300, 300);
    widget.updateCoins();
    EXPECT_EQ(widget.text("value").text(), "-");
    tap(widget);
    EXPECT_EQ(stack(), "GameChoiceScreen > LoginScreen");
}

class WatchVideoTest : public AppTest {
protected:
    void SetUp() override {
        boot({.user = "ana"});
        button().checkIfCanShow();
    }

    static WatchVideo& button() { return *Screen::watchVideo; }

    ScriptedAdvertKit& adverts = scripted<ScriptedAdvertKit>();
};

TEST_F(WatchVideoTest, ALongPressMovesItAndATapPlaysAVideoThatPays) {
    server.reply("onAdViwed", 30);
    shot("shell-watch-video");
    const Point before = button().position();
    // Held long enough, the press drags the button and must not count as a tap, so no video has
    // been shown afterwards.
    drag(button().child("playBtn"), {500, 300}, 0.45s);
    EXPECT_NE(button().position(), before);
    EXPECT_EQ(adverts.timesShown, 0);

    tap("playBtn");
    adverts.finishVideo(10);
    settle();
    EXPECT_EQ(server.calls("onAdViwed"), std::vector<Value::List>{listOf(10)});
    EXPECT_TRUE(showsText(tr("youWonCoins", 30)));
    EXPECT_EQ(adverts.requestedUnits.size(), 2u);
}

TEST_F(WatchVideoTest, ARefusedRewardShowsNoPopup) {
    server.fail("onAdViwed", "database down");
    tap("playBtn");
    adverts.finishVideo(10);
    settle();
    EXPECT_FALSE(findShowing("GotCoin"));
}

TEST_F(WatchVideoTest, ClosedItStaysAwayForAMinuteAndNeverShowsAtATable) {
    tap(button().child("close"));
    tapText(tr("no"));
    // Answering no hides the button for 60 seconds. At 59.9 s a check still leaves it hidden, and
    // after the last 0.1 s it is back on the next screen, though not at a table.
    wait(59.9s);
    button().checkIfCanShow();
    EXPECT_FALSE(button().visible());
    wait(0.1s);
    activeScreen().push<PlainScreen>();
    EXPECT_TRUE(button().showing());
    activeScreen().push<PlainTable>();
    button().checkIfCanShow();
    EXPECT_FALSE(button().visible());
}

TEST_F(WatchVideoTest, TurnedOffItStaysHiddenAlsoAfterAReward) {
    tap(button().child("close"));
    tapText(tr("yes"));
    // Longer than the minute of a plain close, so a button that is still hidden was really turned
    // off.
    wait(61s);
    // Called directly because a hidden button cannot be tapped. The reward still arrives and shows
    // its coins, but must not bring the button back.
    button().onPlayVideo();
    adverts.finishVideo(10);
    wait(1s);
    server.answer("onAdViwed", 30);
    EXPECT_TRUE(findShowing("GotCoin"));
    EXPECT_FALSE(button().visible());
}

} // namespace
} // namespace kelmora::test
