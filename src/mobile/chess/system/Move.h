#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

namespace kelmora::chess {

/// Squares run from 0 = a8 to 63 = h1, so white moves towards row 0.
enum Square : std::uint8_t { A8 = 0, B8, C8, D8, E8, F8, G8, H8, A1 = 56, B1, C1, D1, E1, F1, G1, H1 };
enum Color : std::uint8_t { LIGHT, DARK, NO_COLOR };
enum Piece : std::uint8_t { PAWN, KNIGHT, BISHOP, ROOK, QUEEN, KING, EMPTY };

constexpr int ROW(int square) {
    return square >> 3;
}
constexpr int COL(int square) {
    return square & 7;
}
/// The same file on the mirrored rank.
constexpr int flip(int square) {
    return square ^ 56;
}
constexpr Color opponent(Color color) {
    return color == LIGHT ? DARK : LIGHT;
}

/// One move in four bytes. `Move{}` is no move of any position.
struct Move {
    enum Flag : std::uint8_t {
        CAPTURE = 1,
        CASTLING = 2,
        EN_PASSANT = 4,
        DOUBLE_STEP = 8,
        PAWN_MOVE = 16,
        PROMOTION = 32,
    };

    std::uint8_t from;
    std::uint8_t to;
    Piece promote; ///< Only meaningful with `PROMOTION`.
    std::uint8_t bits;

    constexpr bool is(Flag flag) const { return (bits & flag) != 0; }
    bool operator==(const Move&) const = default;
};

/// The rook's part of a castling.
constexpr Move castlingRook(Move king) {
    const int corner = king.to > king.from ? king.to + 1 : king.to - 2;
    return {static_cast<std::uint8_t>(corner), static_cast<std::uint8_t>((king.from + king.to) / 2), PAWN, 0};
}

/// A generated move with the key by which the search orders it.
struct GenT {
    Move m;
    int score;
};

/// The moves of one position, kept on the stack: the search makes one at every node.
class MoveList {
public:
    void push(GenT entry) { entries_[size_++] = entry; }
    std::size_t size() const { return size_; }
    GenT* begin() { return entries_.data(); }
    GenT* end() { return entries_.data() + size_; }
    const GenT* begin() const { return entries_.data(); }
    const GenT* end() const { return entries_.data() + size_; }

private:
    /// Room for sixteen pieces that each had a queen's 27 moves. Left uninitialised on purpose.
    std::array<GenT, 16 * 27> entries_;
    std::size_t size_ = 0;
};

} // namespace kelmora::chess
