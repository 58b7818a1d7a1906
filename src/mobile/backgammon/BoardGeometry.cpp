/*
 * Turns a tile or tray and a place in its stack into a point by interpolating between the
 * reference marks, cutting coordinates to whole numbers.
 */
#include "mobile/backgammon/BoardGeometry.h"

#include "mobile/backgammon/MoveRules.h"

namespace kelmora::backgammon {

namespace {

constexpr int ROW = 5;
constexpr double BAR_SHIFT = 10;

/// A tall stack is a pyramid: each layer stands in the gaps of the one below.
double slotOf(int index) {
    // Layers hold 5, 4, 3, 2 and 1 pieces, so fifteen fit. Index 7 leaves 2 after the first layer
    // and gives 2.5, half a slot further along.
    int layer = 0;
    for (; layer < ROW - 1 && index >= ROW - layer; ++layer)
        index -= ROW - layer;
    return index + layer / 2.0;
}

Point whole(double x, double y) {
    return {std::trunc(x), std::trunc(y)};
}

} // namespace

Point BoardGeometry::onTile(int tile, int index) const {
    const Point upperOuter = marks[4], upperInner = marks[5], lowerInner = marks[6], lowerOuter = marks[7];
    const bool lower = tile <= LAST_POINT / 2;
    const double y = lower ? lowerInner.y + (lowerOuter.y - lowerInner.y) / (ROW - 1) * (ROW - 1 - slotOf(index))
                           : upperOuter.y + (upperInner.y - upperOuter.y) / (ROW - 1) * slotOf(index);
    if (!isPoint(tile))
        return whole((upperInner.x + lowerInner.x) / 2, y + (lower ? BAR_SHIFT : -BAR_SHIFT));

    // Columns run from the left in both halves: points 12 and 13 are column 0, points 1 and 24
    // column 11.
    const int column = lower ? LAST_POINT / 2 - tile : tile - LAST_POINT / 2 - 1;
    const double first = column < HOME_POINTS ? upperOuter.x : lowerInner.x;
    const double last = column < HOME_POINTS ? upperInner.x : lowerOuter.x;
    return whole(first + (last - first) / (HOME_POINTS - 1) * (column % HOME_POINTS), y);
}

Point BoardGeometry::inTray(Side side, int index) const {
    // Index 0 lies on the first mark and index PIECES_PER_SIDE - 1 on the last.
    const double first = marks[side == Side::South ? 3 : 0].y;
    const double last = marks[side == Side::South ? 2 : 1].y;
    return whole(marks[8].x, first + (last - first) / (PIECES_PER_SIDE - 1) * index);
}

} // namespace kelmora::backgammon
