#pragma once

#include "platform/display/Geometry.h"

#include <string>

namespace kelmora {

class DisplayObject;

/// What a finger or the mouse does. Lifting it fires Release (up to the stage), then ReleaseOutside or Tap.
enum class Pointer {
    Press,
    Move,           ///< while pressed, to what is under the finger
    Release,        ///< to what is under the finger
    ReleaseOutside, ///< to what was pressed, when the finger is lifted over something else
    Tap,            ///< pressed and released on the same object
    Enter,          ///< while pressed, and just before a press; once for each object entered, without bubbling
    Leave,          ///< while pressed, likewise
    Swipe,          ///< to what was pressed, from where it began; `delta` is one of the four unit directions
    Wheel,          ///< `delta` is how far content should move, in stage units
};

enum class Phase { Capture, Bubble };

struct PointerEvent {
    Pointer type = Pointer::Tap;
    DisplayObject* target = nullptr;        ///< the innermost named or listening object that was hit
    DisplayObject* currentTarget = nullptr; ///< the object whose listener is running
    Point position;                         ///< on the stage
    Point delta;
    int touchId = 0;
    /// The system took the touch away. Its Release goes to the stage alone, from where the finger first landed.
    bool cancelled = false;
    /// Of a swipe: it moved a dragged object along.
    bool dragged = false;
    bool stopped = false;

    /// The other listeners of the present object still run.
    void stopPropagation() { stopped = true; }
};

enum class Key {
    Back,
    Menu,
    Enter,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    SelectLeft,
    SelectRight,
    SelectUp,
    SelectDown,
    SelectHome,
    SelectEnd,
    SelectAll,
};

/// One step of an input method. Positions are in UTF-16 units.
struct Composition {
    /// Typed for good, in place of `replacedCount` units from `replacedFrom`, which counts from the caret.
    std::string committed;
    int replacedFrom = 0;
    int replacedCount = 0;
    /// Still being worked on: shown at the caret, but not yet part of the text.
    std::string preedit;
    int preeditCursor = 0;
};

struct Tint {
    Color color = 0;
    double amount = 0; ///< 0 leaves the colours as drawn, 1 makes them solid

    bool operator==(const Tint&) const = default;
};

/// A blurred silhouette behind an object: a glow, or with an offset a shadow.
struct Glow {
    Color color = 0;
    double alpha = 1;
    double blur = 8;
    Point offset;

    bool operator==(const Glow&) const = default;
};

} // namespace kelmora
