#pragma once

#include "mobile/backgammon/system/BackgammonTable.h"
#include "platform/display/Geometry.h"

namespace kelmora::backgammon {

/// Where pieces stand, worked out from the board's nine reference marks: the ends of north's tray (1, 2) and of south's
/// (3, 4), the corners of the upper left quarter (5, 6) and of the lower right one (7, 8), and the trays' middle (9).
struct BoardGeometry {
    std::array<Point, 9> marks{};

    /// `index` counts from the bottom of the stack.
    Point onTile(int tile, int index) const;
    Point inTray(Side side, int index) const;
};

} // namespace kelmora::backgammon
