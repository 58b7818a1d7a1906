/*
 * Shows the reserve of seconds as a number with an hourglass and plays each bonus as a short
 * animation. The signed bonus moves from the number to its own place and fades, the number counts
 * to the new balance, and only then do colour and hourglass change to the new level.
 */
#include "mobile/graphics/table/TimeBank.h"

#include "mobile/graphics/table/MatchResult.h"

namespace kelmora {

namespace {

// The values are also the hourglass's frame numbers, so their order matters.
enum Level { PLENTY = 1, LOW, SHORT };
constexpr Color GREEN = 0x00CC00;
constexpr Color ORANGE = 0xFF871B;
constexpr Color RED = 0xFF0000;
/// A balance this little above one turn's time counts as low.
constexpr int LOW_MARGIN = 5;

} // namespace

TimeBank::TimeBank() : Clip("TimeBank"), bonusY_(text("timerBonus").y()) {
    setName("timeBank");
    setTouchable(false);
    hide();
}

void TimeBank::onTimeBonus(int bonus, int balance, int defaultPlayTime) {
    TextField& label = text("timerBonus");
    if (bonus == 0) {
        if (!visible()) {
            show();
            label.hide();
            showBalance(balance);
            showLevel(PLENTY);
        }
        return;
    }

    show();
    label.show();
    label.setText(signedText(bonus) + "s");
    label.setColor(bonus > 0 ? GREEN : RED);
    label.setAlpha(0);
    label.setY(text("txt").y());

    // With a turn of 30 seconds, a balance of 29 is SHORT, 30 to 34 is LOW and 35 is PLENTY.
    const Level level = balance < defaultPlayTime                              ? SHORT
                        : std::int64_t{balance} - LOW_MARGIN < defaultPlayTime ? LOW
                                                                               : PLENTY;
    animation_.clear();
    animation_.append(tween(label, 1s).y(bonusY_).alpha(1));
    // The count starts from the number last shown, so a bonus that comes in the middle of a count
    // goes on from there.
    animation_.append({tween(label, 0.2s).alpha(0).delay(0.7s),
                       tween(0.7s)
                           .value(shown_, balance, own([this](double count) { showBalance(static_cast<int>(count)); }))
                           .onEnd(own([this, level] { showLevel(level); }))});
}

void TimeBank::showBalance(int balance) {
    shown_ = balance;
    text("txt").setText(balance);
}

void TimeBank::showLevel(int hourglassFrame) {
    text("txt").setColor(hourglassFrame == SHORT ? RED : hourglassFrame == LOW ? ORANGE : GREEN);
    child("hourglass").gotoAndStop(hourglassFrame);
}

} // namespace kelmora
