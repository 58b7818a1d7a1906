#pragma once

namespace kelmora {

/// Lays the open screens out again when the orientation changes.
class Rotation {
public:
    /// After `Layout::isLand` was flipped. While the splash shows, it flips it back instead.
    static void changeOri();
    /// Returns to the player's preferred orientation, as after a table.
    static void restoreAspectRatio();
    /// Rebuilds the active screen if the stage has turned under it, as when a covered table closes.
    static void fitActiveScreen();
};

} // namespace kelmora
