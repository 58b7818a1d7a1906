/*
 * Dims a pressed button for a moment and lets the device vibrate. addButtonFeedback() walks a tree
 * of clips and gives the press listener to those that act as buttons; each press then goes through
 * onButtonDown() to dim(). All objects share one busy time, so a press during another's fade is
 * not shown.
 */
#include "mobile/graphics/screen/Feedback.h"

#include "mobile/graphics/screen/Screen.h"
#include "mobile/utils/Register.h"
#include "platform/anim/Tween.h"
#include "platform/kits/VibrationKit.h"

namespace kelmora {
namespace {

constexpr double DIMMING = 0.4;
constexpr Seconds DIM_TIME = 0.3s;
constexpr Seconds RECOVER_TIME = 0.1s;

/// One press is answered at a time.
Instant busyUntil{};

bool isButton(const DisplayObject& object) {
    return object.hasListener(Pointer::Tap) || object.hasListener(Pointer::Release);
}

void dim(DisplayObject& object) {
    const Instant now = Scheduler::getInstance().now();
    // A second fade begun now would read the half-faded alpha as the normal one and leave the
    // object too dark.
    if (now < busyUntil)
        return;
    busyUntil = now + toInstant(DIM_TIME + RECOVER_TIME);
    const double normal = object.alpha();
    // An alpha of 1 falls to 0.6 and comes back; one of 0.3 stops at 0, not below.
    const double dimmed = std::max(normal - DIMMING, 0.0);
    tween(object, DIM_TIME).alpha(dimmed).onEnd(object.lifetime().own([&object, normal, dimmed] {
        // A fade that the tap started has taken the alpha over.
        if (std::abs(object.alpha() - dimmed) < 1e-6)
            tween(object, RECOVER_TIME).alpha(normal);
    }));
}

/// A member function, so that giving feedback twice adds one listener.
struct PressListener {
    void onPress(PointerEvent& event) { Feedback::onButtonDown(event); }
} pressListener;

} // namespace

void Feedback::addButtonFeedback(DisplayObject& container) {
    const auto* clip = dynamic_cast<Clip*>(&container);
    // Returning at a table leaves out everything under it as well.
    if (const auto* screen = dynamic_cast<const Screen*>(clip); !clip || (screen && screen->isTable()))
        return;
    addFeedback(container);
    for (const auto& child : clip->children())
        addButtonFeedback(*child);
}

void Feedback::addFeedback(DisplayObject& object) {
    const auto* clip = dynamic_cast<Clip*>(&object);
    // Cards get no feedback, even with a tap listener.
    if (!clip || !isButton(object) || clip->symbolName() == "Card")
        return;
    addClickListeners(object);
    object.setHandCursor(true);
}

void Feedback::addClickListeners(DisplayObject& object) {
    object.onPress(object.lifetime().own(&pressListener, &PressListener::onPress));
}

void Feedback::onButtonDown(PointerEvent& event) {
    // Asked again at each press, because the object may have lost its tap and release listeners
    // since feedback was added.
    if (isButton(*event.currentTarget))
        dim(*event.currentTarget);
}

void Feedback::onTextFieldDown(PointerEvent& event) {
    dim(*event.currentTarget);
}

void Feedback::loadVibrationSetting() {
    // The register holds the opposite of the flag.
    vibrationEnabled = !Register::getInstance().getValue("vibrationDisabled").toBool();
}

void Feedback::vibrate(std::chrono::milliseconds duration) {
    guarded([duration] {
        if (vibrationEnabled && VibrationKit::get().isSupported())
            VibrationKit::get().vibrate(duration);
    });
}

} // namespace kelmora
