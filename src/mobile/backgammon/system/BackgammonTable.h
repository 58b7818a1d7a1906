#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <vector>

namespace kelmora::backgammon {

/// South (the user, white) moves from point 24 towards 1; north (the bot, black) from 1 towards 24.
enum class Side { South, North };

constexpr Side opponent(Side side) {
    return side == Side::South ? Side::North : Side::South;
}

// A piece stands on an index: the bar, a point, or its side's tray.
inline constexpr int BAR = -1;
inline constexpr int FIRST_POINT = 1;
inline constexpr int LAST_POINT = 24;
inline constexpr int HOME_POINTS = 6;
inline constexpr int PIECES_PER_SIDE = 15;

constexpr int tray(Side side) {
    return side == Side::South ? FIRST_POINT - 1 : LAST_POINT + 1;
}

/// One piece moved by one die.
struct BackgammonMove {
    Side side;
    int from;
    int to; ///< The side's tray for a bear-off.
    int numDice;
    int numMyPieces = 0; ///< The mover's own pieces already on the target point.
    bool isCapture = false;

    bool isRescue() const { return from == BAR; }
    bool isBearOff() const { return to == tray(side); }
    /// Where the die would take the piece if the board had no end: past the tray for a higher die.
    int target() const;
    bool operator==(const BackgammonMove&) const = default;
};

/// The board and the rules of a single move. Nobody is bound to use both dice, or the higher one.
class BackgammonTable {
public:
    struct Stack {
        int index;
        int count;
    };

    /// The initial position.
    BackgammonTable();
    /// A given position; the pieces that are not listed have been borne off.
    BackgammonTable(std::initializer_list<Stack> south, std::initializer_list<Stack> north);

    int count(Side side, int index) const { return stacks_[static_cast<int>(side)].at(index - BAR); }
    /// The index of each of the side's pieces, those with the longest way to go first.
    std::vector<int> getPieces(Side side) const;
    /// The pieces borne off.
    int getPoints(Side side) const { return count(side, tray(side)); }
    bool isGameEnded() const;
    /// Whether all of north's pieces are beyond south's. A south piece on the bar goes unnoticed.
    bool isAllPiecesPassed() const;

    /// The move of the side's piece on `from` by `die`; none for any arguments that the rules refuse.
    std::optional<BackgammonMove> getMove(Side side, int from, int die) const;
    /// As `getMove`, with the die given by the target that it reaches.
    std::optional<BackgammonMove> playPiece(Side side, int from, int target) const;
    /// One move for each point that has one, in rising order.
    std::vector<BackgammonMove> getPossibleMoves(Side side, int die) const;
    /// Applies a move that was found in this position.
    void doMove(const BackgammonMove& move);

    bool operator==(const BackgammonTable&) const = default;

private:
    std::int8_t& stack(Side side, int index) { return stacks_[static_cast<int>(side)].at(index - BAR); }
    /// South's highest index or north's lowest, the bar counting as -1 for both.
    int getLastIndexColumnOfPieces(Side side) const;
    bool isAllPiecesOnLastQuadrant(Side side) const;

    /// The number of pieces by side and index. Pieces are all alike, so a copy costs the bots next to nothing.
    std::array<std::array<std::int8_t, 27>, 2> stacks_{};
};

} // namespace kelmora::backgammon
