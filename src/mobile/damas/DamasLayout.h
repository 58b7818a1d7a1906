#pragma once

#include "mobile/damas/system/Checkers.h"
#include "mobile/graphics/table/Checkerboard.h"

namespace kelmora::damas {

/// Which cells are played on. Squares are numbered alike in both: four to a row, from the bottom left.
enum class DamasLayout { Standard, Italian };

/// The peer's other numbering, from the top right. The conversion is its own inverse.
constexpr int slotOf(int square) {
    return NUM_SQUARES - 1 - square;
}

/// The `Checkerboard` cell of a square. The bottom left corner is played on in the standard layout only.
constexpr int cellOf(int square, DamasLayout layout) {
    const int row = square / 4;
    return Checkerboard::SIDE * row + 2 * (square % 4) + (row + (layout == DamasLayout::Italian ? 1 : 0)) % 2;
}

/// Where a dropped man goes: of the squares that it overlaps the nearest to the finger, and of equals the lowest slot.
std::optional<int> dropSquare(const Rect& man, Point finger, DamasLayout layout);

} // namespace kelmora::damas
