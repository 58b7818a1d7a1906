#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "mobile/trilha/TrilhaPiece.h"

namespace kelmora::trilha {

inline constexpr std::array SIDES{Side::South, Side::North};

/// "south" or "north", as in the names of the clip's children.
inline std::string nameOf(Side side) {
    return side == Side::South ? "south" : "north";
}

/// The eighteen pieces and where each is: the table's picture of the game. Everything here happens at once; the table
/// calls it from the steps of its timeline, so that touches meet the board as it is drawn.
class TrilhaPieces : TablePart {
public:
    static constexpr Seconds MOVE_TIME = 0.5s;

    explicit TrilhaPieces(GameScreen& table);

    /// In the order of their numbers.
    const std::vector<TrilhaPiece*>& of(Side side) const { return pieces_.at(static_cast<std::size_t>(side)); }
    /// Null for an empty tile and for a number that is no tile.
    TrilhaPiece* at(int tile) const;
    TrilhaPiece* firstFree(Side side) const;
    int countCaptured(Side side) const;
    TrilhaBoard board() const;
    /// Every piece has been played.
    bool isMovingTime() const { return !firstFree(Side::South) && !firstFree(Side::North); }
    /// Whether the user's piece may be put there: anywhere empty while placing or flying, else along an edge.
    bool mayTake(const TrilhaPiece& piece, int tile) const;

    Clip& areaOf(int tile) const { return table_.obj("clique" + std::to_string(tile)); }
    /// On its tile, or else in its drawer.
    Point homeOf(const TrilhaPiece& piece) const;

    /// Forgets the game; the pieces stay where they are drawn.
    void forget();
    /// Puts all in their drawers.
    void layOut(bool shown);
    /// Slides the piece onto an empty tile or its own.
    void land(TrilhaPiece& piece, int tile);
    /// Slides the piece into the row of those that the other side has taken. False when that is full.
    bool capture(TrilhaPiece& piece);
    void restore(Side side, const std::vector<int>& tiles, std::size_t captured);

    /// Makes the pieces hop that form a mill through the tile.
    void bounceMill(int tile);
    void highlightCapturablePieces(Side side);

private:
    const Clip* nextCapturedPlace(Side side) const;

    std::array<std::vector<TrilhaPiece*>, 2> pieces_;
};

} // namespace kelmora::trilha
