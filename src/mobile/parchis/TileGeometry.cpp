#include "mobile/parchis/TileGeometry.h"

namespace kelmora::parchis {

namespace {

/// In the order in which the ring passes them.
enum Arm { RIGHT, UPPER, LEFT, LOWER };

constexpr int FIRST_OF_RIGHT_ARM = 9;
constexpr int OUTERMOST = CORRIDOR - 1;

/// The ring goes out along one lane of an arm, crosses the middle one at its end and comes back along the third.
struct Spot {
    int arm;
    /// 0, 1 and 2 in the order in which the ring passes them.
    int lane;
    /// From the centre of the board.
    int depth;
};

Spot spotOf(int tile) {
    if (tile > RING)
        return {(tile - RING - 1) / CORRIDOR, 1, OUTERMOST - 1 - (tile - RING - 1) % CORRIDOR};
    const int along = (tile - FIRST_OF_RIGHT_ARM + RING) % RING;
    const int step = along % QUARTER;
    const int lane = step < CORRIDOR ? 0 : step == CORRIDOR ? 1 : 2;
    return {along / QUARTER, lane, std::min({step, OUTERMOST, QUARTER - 1 - step})};
}

Point between(Point from, Point to, double share = 0.5) {
    return from + (to - from) * share;
}

Point whole(Point point) {
    return {std::trunc(point.x), std::trunc(point.y)};
}

} // namespace

bool isTileHorizontal(int tile) {
    return spotOf(tile).arm == UPPER || spotOf(tile).arm == LOWER;
}

Point TileGeometry::onTile(int tile, int place) const {
    if (isGoal(tile))
        return inGoal(tile, 0, 1);
    const auto [leftOuter, leftInner, lowerInner, lowerOuter, upperOuter, upperInner, rightInner, rightOuter] = lanes;
    const auto [arm, lane, depth] = spotOf(tile);
    const Point inner = std::array{rightInner, upperInner, leftInner, lowerInner}.at(arm);
    const Point outer = std::array{rightOuter, upperOuter, leftOuter, lowerOuter}.at(arm);
    const Point along = between(inner, outer, static_cast<double>(depth) / OUTERMOST);

    const double side = place == 1 ? 0 : place == 2 ? 1 : 0.5;
    // From the left lane to the right one, or from the upper to the lower.
    const double across = (arm == LEFT || arm == LOWER ? lane : 2 - lane) / 2.0;
    if (isTileHorizontal(tile))
        return whole(
            {between(between(lowerInner, lowerOuter, side), between(upperOuter, upperInner, side), across).x, along.y});
    return whole(
        {along.x, between(between(rightOuter, rightInner, side), between(leftInner, leftOuter, side), across).y});
}

Point TileGeometry::inGoal(int goal, int index, int count) const {
    const auto [first, last, pairFirst, pairLast] = goals.at(corridorOwner(goal));
    if (count >= PIECES_EACH)
        return whole(between(first, last, (index + 1) % PIECES_EACH / (PIECES_EACH - 1.0)));
    if (count == 2)
        return whole(index == 0 ? pairFirst : pairLast);
    return whole(index == 0 ? between(first, last) : index == 1 ? between(first, pairFirst) : between(pairLast, last));
}

} // namespace kelmora::parchis
