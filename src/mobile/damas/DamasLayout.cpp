/*
 * Picks the square for a dropped man by testing its bounds and the finger against the 32 playable
 * areas.
 */
#include "mobile/damas/DamasLayout.h"

namespace kelmora::damas {

std::optional<int> dropSquare(const Rect& man, Point finger, DamasLayout layout) {
    std::optional<int> nearest;
    double shortest = 0;
    // Counting down visits slot 0 first, and the strict `<` keeps the earlier of two equals.
    for (int square = NUM_SQUARES - 1; square >= 0; --square) {
        const Rect area = Checkerboard::areaOf(cellOf(square, layout));
        const Point way = area.center() - finger;
        const double distance = std::abs(way.x) + std::abs(way.y);
        if (area.intersects(man) && (!nearest || distance < shortest)) {
            nearest = square;
            shortest = distance;
        }
    }
    return nearest;
}

} // namespace kelmora::damas
