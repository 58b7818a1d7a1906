/*
 * Keeps the dialog buttons' background in step with their look and their label. `LookButton`
 * passes its own frame on to `bg`; `QXButton` adds a label whose `changed` signal runs `fitLabel`
 * at each new text, which sets font size, width and position together.
 */
#include "mobile/graphics/component/QXButton.h"

#include "mobile/graphics/component/QXTextField.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {
namespace {

const SymbolClass<LookButton> lookButtons{"bt_big_without_text_1169", "bt_slim_1400"};
const SymbolClass<QXButton> textButton{"QXButton"};

constexpr double LEFT_EDGE = -83;
constexpr double HEIGHT = 64;
constexpr double MIN_WIDTH = 160;
constexpr double MAX_WIDTH = 250;
/// The label's margins and the room around it.
constexpr double PADDING = 32;
/// As on the buttons of the kit, beside which this one stands.
constexpr TextStyle LABEL_STYLE{.size = 24, .weight = TextStyle::BOLD, .color = 0xFFFFFF, .align = Align::Center};
constexpr double SHRINK_STEP = 2;
constexpr double SMALLEST_FONT = 10;

} // namespace

void LookButton::setUp() {
    setTouchChildren(false);
    // The frame shown now is copied at once; the callbacks below serve later changes.
    child("bg").gotoAndStop(currentFrame());
    for (int look = 1; look <= totalFrames(); ++look)
        onFrame(look, lifetime().own([this, look] { child("bg").gotoAndStop(look); }));
}

void QXButton::setUp() {
    LookButton::setUp();
    auto& label = add<QXTextField>(Size{MIN_WIDTH, HEIGHT - 6}, LABEL_STYLE);
    label.setName("text");
    label.setPosition(LEFT_EDGE, -HEIGHT / 2);
    label.setAutoSize(true);
    label.setTouchEnabled(false);
    label.changed.connect(own(&QXButton::fitLabel));
}

void QXButton::fitLabel() {
    TextField& label = text("text");
    // Text wider than 218 loses 2 points at a time, from 24 down to 10 at the least.
    while (label.textWidth() + PADDING > MAX_WIDTH && label.style().size > SMALLEST_FONT)
        label.setFontSize(label.style().size - SHRINK_STEP);
    const double fitted = std::max(label.textWidth() + PADDING, MIN_WIDTH);
    // Widening happens to the right, so the button moves left by half of it to keep its centre.
    // From 160 to 182 that is 11, times the button's scale since the move is in the parent's
    // units.
    moveBy((label.box().width - fitted) / 2 * scaleX(), 0);
    label.setBox({fitted, label.box().height});
    child("bg").resize(fitted, HEIGHT);
}

} // namespace kelmora
