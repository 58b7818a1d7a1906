/*
 * Shows a seat's cash and last action, and builds the tweens that drop and fade the action's
 * label. The label's frame and caption change when the drop starts, not when it is built, so a
 * waiting tween leaves the present label alone.
 */
#include "mobile/poker/PokerPlate.h"

#include "platform/art/SymbolClass.h"

#include <cmath>
#include <numbers>

namespace kelmora::poker {

namespace {

const SymbolClass<PokerPlate> plateSymbol{"PokerPlate"};

constexpr double LABEL_Y = 93;
constexpr double LABEL_RISE = 25;
constexpr Seconds DROP = 0.7s;
constexpr Seconds FADE = 0.3s;

/// Elastic, with one slow swing: the usual curve shakes a word too fast to be read.
double swing(double progress) {
    // Starts at 0, reaches 1 at a quarter of the period (0.1875) and peaks near 1.07 at 0.375
    // before settling.
    constexpr double PERIOD = 0.75;
    return progress >= 1 ? 1 : 1 - std::exp2(-10 * progress) * std::cos(2 * std::numbers::pi * progress / PERIOD);
}

} // namespace

void PokerPlate::showCash(std::optional<Chips> cash) {
    cash_ = cash.value_or(0);
    text("value").setText(cash ? std::to_string(*cash) : "");
}

void PokerPlate::showAmount(std::optional<Chips> amount) {
    text("betValue").setText(amount ? "+" + std::to_string(*amount) : "");
}

void PokerPlate::clearAction() {
    child("label").hide();
    showAmount({});
}

// False while the label is still dropping in or has begun to fade.
bool PokerPlate::showsLabel() const {
    return child("label").visible() && child("label").alpha() >= 1;
}

Tween PokerPlate::dropLabel(std::string frame, std::string caption) {
    Clip& label = child("label");
    return tween(DROP)
        .ease(Ease::Linear)
        .onStart(own([&label, frame = std::move(frame), caption = std::move(caption)] {
            label.setAlpha(0);
            if (!frame.empty()) {
                label.gotoAndStop(frame);
                label.text("texto").setText(caption);
            }
            // With no frame given the old caption stays, and a label that never had one remains
            // hidden.
            label.setVisible(!label.text("texto").text().empty());
        }))
        .value(0, 1, own([&label](double progress) {
                   // The overshoot is cut off for alpha but kept for the height, which goes from
                   // 68 to almost 95 and back to 93.
                   label.setAlpha(std::min(swing(progress), 1.0));
                   label.setY(LABEL_Y - LABEL_RISE * (1 - swing(progress)));
               }));
}

Tween PokerPlate::fadeLabel() {
    return tween(child("label"), FADE).alpha(0).y(LABEL_Y - LABEL_RISE).onStart(own([this] { showAmount({}); }));
}

} // namespace kelmora::poker
