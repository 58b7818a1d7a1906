#pragma once

#include "mobile/chess/system/Move.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace kelmora::chess {

enum CastlingRight : std::uint8_t {
    LIGHT_KING_SIDE = 1,
    LIGHT_QUEEN_SIDE = 2,
    DARK_KING_SIDE = 4,
    DARK_QUEEN_SIDE = 8,
};

/// A position without its past.
struct Position {
    static constexpr int NO_SQUARE = -1;

    std::array<Color, 64> color;
    std::array<Piece, 64> piece;
    Color side = LIGHT;
    int castle = 0;     ///< `CastlingRight` bits.
    int ep = NO_SQUARE; ///< The square a pawn has just passed over.
    int fifty = 0;      ///< Half-moves since the last capture or pawn move.

    /// An empty board.
    Position();
    static Position initial();
    bool operator==(const Position&) const = default;
};

/// A move that was made, with what is needed to take it back.
struct HistT {
    Move m;
    Piece capture;
    int castle;
    int ep;
    int fifty;
    std::uint32_t hash;
};

enum class Status { Playing, WhiteMates, BlackMates, StaleMate, Repetition, FiftyMoves };

/// One game of chess: the position, its moves and its history.
class Board {
public:
    /// Throws `std::invalid_argument` for a position on which the rules make no sense.
    explicit Board(const Position& position = Position::initial());

    const Position& position() const { return position_; }
    Color side() const { return position_.side; }
    /// The key by which repetitions are counted. Castling rights are no part of it.
    std::uint32_t hash() const { return hash_; }
    const std::vector<HistT>& history() const { return history_; }
    /// The piece's letter, upper case for white and lower case for black.
    std::optional<char> getPieceAt(int square) const;

    /// The pseudo-legal moves of the side to move: `makemove` has the last word on each.
    MoveList gen() const;
    /// As `gen`, but captures and promotions only.
    MoveList gen_caps() const;
    std::vector<Move> legalMoves() const;
    /// The generated move between two squares; a promotion is to `promoteTo`.
    std::optional<Move> getMove(int from, int to, Piece promoteTo = QUEEN) const;
    /// The generated move named by a text such as "g1f3" or "e7e8N".
    std::optional<Move> parse_move(std::string_view text) const;
    static std::string move_str(Move move);

    /// Makes a generated move; false, with nothing changed, when it is not legal.
    bool makemove(Move move);
    void takeback();

    bool attack(int square, Color by) const;
    bool in_check(Color color) const { return attack(king_[color], opponent(color)); }
    /// How often this position stood before, since the last capture or pawn move.
    int reps() const;
    Status getStatus() const;

private:
    bool mayCastle(Move move) const;
    void put(int square, Color color, Piece piece);
    void lift(int square);

    Position position_;
    std::array<int, 2> king_{};
    std::uint32_t hash_ = 0;
    std::vector<HistT> history_;
};

} // namespace kelmora::chess
