#pragma once

#include "platform/display/Geometry.h"

#include <optional>

/// The geometry of the 8 x 8 board, in the units of its pieces layer. A cell is column + 8 * row, counted from the
/// viewer's bottom left corner.
namespace kelmora::Checkerboard {

inline constexpr int SIDE = 8;
inline constexpr int CELLS = SIDE * SIDE;
/// As drawn by tools/art/boards.py.
inline constexpr double SQUARE = 72;
inline constexpr Rect GRID{0, 0, (SIDE * SQUARE), (SIDE * SQUARE)};

constexpr bool isCell(int cell) {
    return cell >= 0 && cell < CELLS;
}

inline Rect areaOf(int cell) {
    return {cell % SIDE * SQUARE, (SIDE - 1 - cell / SIDE) * SQUARE, SQUARE, SQUARE};
}

/// Where a piece stands.
inline Point spotOf(int cell) {
    return areaOf(cell).center();
}

inline std::optional<int> cellAt(Point point) {
    if (!GRID.contains(point))
        return std::nullopt;
    return static_cast<int>(point.x / SQUARE) + SIDE * (SIDE - 1 - static_cast<int>(point.y / SQUARE));
}

} // namespace kelmora::Checkerboard
