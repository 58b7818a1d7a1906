#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace kelmora::damas {

/// `One` is the user, whose men move towards row 0; `Two` is the bot.
enum class Player : std::uint8_t { None, One, Two };

constexpr Player getOpponent(Player player) {
    return player == Player::One ? Player::Two : Player::One;
}

struct Cell {
    Player player = Player::None;
    bool king = false;

    bool operator==(const Cell&) const = default;
};

/// The playable squares, numbered from the user's back row as the table and the server number them.
inline constexpr int NUM_SQUARES = 32;

constexpr bool isSquare(int square) {
    return square >= 0 && square < NUM_SQUARES;
}

/// A place on the 8 x 8 grid. Row 0 is the bot's back row; play is on the places where row + col is even.
struct Coordinate {
    int row = 0;
    int col = 0;

    /// Throws `std::out_of_range` for a number that is no square.
    static Coordinate converToAICoordinate(int square);
    /// The table's index of the piece standing here.
    constexpr int toKelmoraPos() const { return 4 * row + col / 2; }
    constexpr int square() const { return NUM_SQUARES - 1 - toKelmoraPos(); }
    constexpr bool onBoard() const { return row >= 0 && row < 8 && col >= 0 && col < 8; }

    constexpr Coordinate operator+(Coordinate step) const { return {row + step.row, col + step.col}; }
    bool operator==(const Coordinate&) const = default;
};

/// One step: a simple move, or one capture of a chain.
struct Move {
    Coordinate coordBegin;
    Coordinate coordEnd;
    std::optional<Coordinate> jumpOver; ///< The captured piece.

    /// "row,col,row,col", as the move log writes it.
    std::string toStringShort() const;
    bool operator==(const Move&) const = default;
};

struct GameOver {
    Player victor = Player::None; ///< `None` is a draw.

    bool operator==(const GameOver&) const = default;
};

/// A game of draughts with flying kings, men that capture backwards too, and the longest capture forced.
///
/// House rules: a captured piece leaves the board at once, a man is crowned in the middle of a chain, chains are
/// compared up to four captures only, and forty steps without a capture are a draw.
class Checkers {
public:
    /// What stands on each square, by square number.
    using Squares = std::array<Cell, NUM_SQUARES>;

    /// The initial position with `player` to move.
    explicit Checkers(Player player);
    Checkers(const Squares& squares, Player player) : squares_(squares), player_(player) {}

    Player player() const { return player_; }
    const Squares& squares() const { return squares_; }
    Cell getCell(Coordinate coord) const { return squares_.at(coord.square()); }
    /// The piece that must go on capturing, while a chain is pending.
    std::optional<Coordinate> pieceMustPerformJump() const { return pieceMustPerformJump_; }
    /// Men and kings alike.
    int countPieces(Player player) const;
    int countKingPieces(Player player) const;

    /// The steps the side to move may take: the first of each longest chain, listed once for every such chain.
    std::vector<Move> allowedMoves() const;
    /// The allowed step between two square numbers, which need not be valid ones.
    std::optional<Move> findMove(int start, int target) const;
    /// Every landing place on the longest capture chains; empty when no capture is due.
    std::vector<Coordinate> getCaptureMoves() const;

    /// Applies one of `allowedMoves`. The turn passes unless the piece can capture again.
    void makeMove(const Move& move);
    std::optional<GameOver> checkGameOver() const;

    bool operator==(const Checkers&) const = default;

private:
    using Chain = std::vector<Move>;

    bool holds(Coordinate coord, Player player) const { return coord.onBoard() && getCell(coord).player == player; }
    bool isEmpty(Coordinate coord) const { return holds(coord, Player::None); }
    bool canJumpNeighbour(Coordinate from, Coordinate direction) const;
    void addJumps(Coordinate from, std::vector<Move>& moves) const;
    void addSimpleMoves(Coordinate from, std::vector<Move>& moves) const;
    /// The captures of the side to move, or its simple moves when it has none.
    std::vector<Move> possibleMoves() const;
    std::vector<Chain> longestChains() const;
    void extendChains(Chain& chain, std::vector<Chain>& longest) const;

    Squares squares_{};
    Player player_;
    std::optional<Coordinate> pieceMustPerformJump_;
    int numPlaysWithoutJump_ = 0;
};

} // namespace kelmora::damas
