#pragma once

#include "mobile/chess/system/Move.h"

#include <span>

namespace kelmora::chess {

/// The board inside a 10 x 12 grid, whose border is wide enough to catch a knight's leap.
inline constexpr int OFF_BOARD = -1;

constexpr int mailbox64(int square) {
    return 21 + 10 * ROW(square) + COL(square);
}

inline constexpr auto mailbox = [] {
    std::array<std::int8_t, 120> grid{};
    grid.fill(OFF_BOARD);
    for (int square = 0; square < 64; ++square)
        grid[mailbox64(square)] = static_cast<std::int8_t>(square);
    return grid;
}();

// Directions in grid steps. Their order is the order of generation, which decides the bot's ties.
inline constexpr std::array KNIGHT_STEPS{-21, -19, -12, -8, 8, 12, 19, 21};
inline constexpr std::array BISHOP_STEPS{-11, -9, 9, 11};
inline constexpr std::array ROOK_STEPS{-10, -1, 1, 10};
inline constexpr std::array ROYAL_STEPS{-11, -10, -9, -1, 1, 9, 10, 11};

/// The directions of any piece but the pawn.
constexpr std::span<const int> offset(Piece piece) {
    switch (piece) {
    case KNIGHT: return KNIGHT_STEPS;
    case BISHOP: return BISHOP_STEPS;
    case ROOK: return ROOK_STEPS;
    default: return ROYAL_STEPS;
    }
}

constexpr bool slide(Piece piece) {
    return piece == BISHOP || piece == ROOK || piece == QUEEN;
}

/// The squares on which a pawn on `square` captures, left one first; either may be `OFF_BOARD`.
constexpr std::array<int, 2> pawnTargets(int square, Color color) {
    const int ahead = mailbox64(square) + (color == LIGHT ? -10 : 10);
    return {mailbox[ahead - 1], mailbox[ahead + 1]};
}

/// What a pawn's step adds to its square.
constexpr int forward(Color color) {
    return color == LIGHT ? -8 : 8;
}

} // namespace kelmora::chess
