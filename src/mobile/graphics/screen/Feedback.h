#pragma once

#include <chrono>

namespace kelmora {

class DisplayObject;
struct PointerEvent;

/// How the app answers a finger: the dimming of a pressed button, and vibration.
class Feedback {
public:
    static inline bool vibrationEnabled = false;

    /// Gives press feedback to every clip in the tree that has a tap or release listener by now. Tables are skipped.
    static void addButtonFeedback(DisplayObject& container);
    /// The same for this one object.
    static void addFeedback(DisplayObject& object);
    static void addClickListeners(DisplayObject& object);
    static void onButtonDown(PointerEvent& event);
    /// Dims whatever was pressed, button or not.
    static void onTextFieldDown(PointerEvent& event);

    static void loadVibrationSetting();
    static void vibrate(std::chrono::milliseconds duration);
};

} // namespace kelmora
