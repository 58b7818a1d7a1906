#pragma once

#include <array>
#include <optional>
#include <vector>

/// The board in the table's own frame, where the user is always player 0. It only predicts: the server decides.
namespace kelmora::parchis {

inline constexpr int PLAYERS = 4;
inline constexpr int PIECES_EACH = 4;
inline constexpr int USER = 0;

// Tiles 1 to 68 are the ring. The four corridors follow, each ending in its goal; the user's is the last.
inline constexpr int HOME = -1;
inline constexpr int RING = 68;
inline constexpr int QUARTER = RING / PLAYERS;
inline constexpr int CORRIDOR = 8;
inline constexpr int LAST_TILE = RING + PLAYERS * CORRIDOR;

// Throws with a meaning of their own.
inline constexpr int LEAVES_HOME = 5;
inline constexpr int SIX_AS_SEVEN = 7;
inline constexpr int GOAL_BONUS = 10;
inline constexpr int CAPTURE_BONUS = 20;

constexpr bool isSix(int roll) {
    return roll == 6 || roll == SIX_AS_SEVEN;
}
constexpr bool isBonus(int roll) {
    return roll == GOAL_BONUS || roll == CAPTURE_BONUS;
}
constexpr bool isThrow(int roll) {
    return (roll >= 1 && roll <= SIX_AS_SEVEN) || isBonus(roll);
}

constexpr int lastRingTile(int player) {
    return RING - QUARTER * player;
}
constexpr int startTile(int player) {
    return lastRingTile(player) % RING + 5;
}
constexpr int goalOf(int player) {
    return LAST_TILE - CORRIDOR * player;
}
constexpr bool isGoal(int tile) {
    return tile > RING && (tile - RING) % CORRIDOR == 0;
}
/// The player whose corridor or goal the tile is.
constexpr int corridorOwner(int tile) {
    return (LAST_TILE - tile) / CORRIDOR;
}
/// A safe tile, which two players may share.
constexpr bool isDoublePieceTile(int tile) {
    return tile > 0 && tile <= RING && (tile % QUARTER == 0 || tile % QUARTER == 5 || tile % QUARTER == 12);
}

/// Both count from 0.
struct PieceId {
    int player = USER;
    int number = 0;

    bool operator==(const PieceId&) const = default;
};

/// The tiles that a move lands on, one hop each.
struct Road {
    std::vector<int> tiles{};
    bool open = true;
    /// The barrier nearest to the destination.
    std::optional<int> barrierOnTile{};
};

class ParchisBoard {
public:
    /// In the order of the server's last report. Throws for a number that is no tile.
    const std::vector<PieceId>& on(int tile) const { return piecesOnTiles_.at(tile - 1); }
    int getTileOfPiece(PieceId piece) const;

    /// These pieces, and no others, now stand on the tile.
    void place(const std::vector<PieceId>& pieces, int tile);
    void sendHome(PieceId piece);
    /// Who is captured when these pieces are reported on the tile.
    std::optional<PieceId> capturedBy(const std::vector<PieceId>& pieces, int tile) const;

    /// The piece's own tile when the throw would take it past its goal.
    int getMoveDestinyTile(PieceId piece, int roll) const;
    Road getPieceMovementPath(PieceId piece, int destination) const;
    /// Whether any of the player's pieces can at least set off.
    bool checkIfCanMovePieces(int player, int roll) const;

    // The user's choice

    int getPieceDistanceToGoal(PieceId piece) const;
    std::optional<PieceId> getMyPieceOnBarrier() const;
    std::optional<PieceId> getSuggestedPieceForSelection(int roll) const;
    /// Whether to offer the move: its road is open, and it breaks no rule of the five or the six.
    bool mayMove(PieceId piece, int roll) const;
    /// The next piece in the order of distance, wrapping round and skipping those in the goal.
    std::optional<PieceId> nextPiece(PieceId selected, bool towardsGoal) const;

private:
    bool holdsPair(int tile) const;

    std::array<std::vector<PieceId>, LAST_TILE> piecesOnTiles_;
};

std::array<PieceId, PIECES_EACH> piecesOf(int player);

} // namespace kelmora::parchis
