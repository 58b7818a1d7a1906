/*
 * Shows a question with one or two answers and reports a tap through the listener of the chosen
 * button. `layOut` fills the dialog from the stored texts and buttons, so it can run again when
 * the stage turns; `showIn` arranges for that and scales the result afterwards.
 */
#include "mobile/graphics/component/Choice2Overlay.h"

#include "mobile/graphics/screen/Layout.h"

namespace kelmora {

Choice2Overlay::Choice2Overlay(const std::string& title, const std::string& description, Button left, Button right)
    : Clip("Choice2Overlay"), title_(title), description_(description), left_(std::move(left)),
      right_(std::move(right)) {
    layOut();
}

void Choice2Overlay::layOut() {
    gotoAndStop(Layout::orientationFrame());
    text("title").setText(title_);
    text("title").setVisible(!title_.empty());
    text("desc").setText(description_);
    if (title_.empty())
        text("desc").moveBy(0, -text("title").height() / 4);
    const auto answer = [this](PointerListener listener) {
        return own([this, listener](PointerEvent& event) {
            removeFromParent();
            listener(event);
        });
    };
    text("confirm.text").setText(right_.label);
    // `layOut` runs again after a turn, and without this the earlier answers would stay attached
    // beside the new ones.
    child("confirm").off(Pointer::Tap);
    child("cancel").off(Pointer::Tap);
    child("confirm").onTap(answer(right_.onTap));
    Dialogs::ignoreBefore(right_.earliest, child("confirm"));
    if (!left_.label.empty()) {
        text("cancel.msg.text").setText(left_.label);
        child("cancel").onTap(answer(left_.onTap));
        Dialogs::ignoreBefore(left_.earliest, child("cancel"));
    } else {
        child("cancel").hide();
        // A single answer takes the middle: with the buttons at 100 and 300 it goes to 200.
        child("confirm").setX((child("cancel").x() + child("confirm").x()) / 2);
    }
}

StageBands::Rules& Choice2Overlay::showIn(Band band) {
    return StageBands::show(*this, band).onTurn(own([this] {
        layOut();
        Layout::scaleObj(*this);
    }));
}

} // namespace kelmora
