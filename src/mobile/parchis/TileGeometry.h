#pragma once

#include "mobile/parchis/ParchisBoard.h"
#include "platform/display/Geometry.h"

namespace kelmora::parchis {

/// A tile of the upper or lower arm, which is wider than it is high.
bool isTileHorizontal(int tile);

/// Where pieces stand, worked out from the board's reference marks.
struct TileGeometry {
    /// The two ends of the left, lower, upper and right arm in turn. Each also marks one side of a lane.
    std::array<Point, 8> lanes{};
    /// By player: the two ends of the goal's row, then the places of a pair.
    std::array<std::array<Point, 4>, PLAYERS> goals{};

    /// Place 1 and 2 are the sides of the lane; any other is its middle.
    Point onTile(int tile, int place = 0) const;
    /// Of the piece that was the `index`th to arrive, when there are `count`.
    Point inGoal(int goal, int index, int count) const;
};

} // namespace kelmora::parchis
