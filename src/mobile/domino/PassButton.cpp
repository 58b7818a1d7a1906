/*
 * Switches the button between pressed and normal frames, pass and buy labels, and offered and
 * hidden states. Whether it takes touches is the state that the fades and isOffered go by.
 */
#include "mobile/domino/PassButton.h"

#include "mobile/utils/ResourceBundle.h"

namespace kelmora::domino {
namespace {

constexpr Seconds FADE = 0.3s;
constexpr double FADE_IN_FROM = 0.1;

} // namespace

PassButton::PassButton(GameScreen& table, Callback<> onClick)
    : TablePart(table), button_(table.obj("dominoPassButton")) {
    button_.setTouchChildren(false);
    button_.setHandCursor(true);
    button_.onTap(own([onClick] { onClick(); }));
    button_.onPress(own([this] { showPressed(true); }));
    for (const Pointer lifted : {Pointer::Release, Pointer::Leave})
        button_.on(lifted, own([this] { showPressed(false); }));
    changeTextPassButton();
    hide();
}

void PassButton::setBuying(bool buying) {
    buying_ = buying;
    changeTextPassButton();
}

void PassButton::changeTextPassButton() {
    const std::string label = tr(buying_ ? "dominoBuyPiece" : "dominoPass");
    button_.text("txt").setText(label);
    // The second text is optional, while "txt" is taken for granted.
    if (auto* relief = button_.find<TextField>("txt2"))
        relief->setText(label);
}

void PassButton::showPressed(bool pressed) {
    button_.gotoAndStop(pressed ? "dominoDown" : "dominoNormal");
    // The label is written again after the frame change, so that the frame now showing carries it.
    changeTextPassButton();
}

void PassButton::fade(bool visible, bool force) {
    button_.setTouchEnabled(visible);
    if (!visible) {
        // Touch is read when the fade ends, not when it starts: a button offered again in the
        // meantime stays visible.
        tween(button_, FADE).alpha(0).onEnd(own([this] { button_.setVisible(button_.touchEnabled()); }));
        return;
    }
    if (force)
        stopTweens(button_);
    showPressed(false);
    button_.show();
    button_.setAlpha(FADE_IN_FROM);
    tween(button_, FADE).alpha(1);
}

void PassButton::hide() {
    button_.setTouchEnabled(false);
    button_.hide();
}

} // namespace kelmora::domino
