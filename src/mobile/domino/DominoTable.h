#pragma once

#include "mobile/domino/Tile.h"
#include "mobile/domino/system/DominoUtils.h"
#include "platform/display/Geometry.h"

#include <array>
#include <deque>

namespace kelmora::domino {

/// A tile and where it lies, in whole units of the table. Upright, its first number is the upper one.
struct PlacedTile {
    Tile tile;
    int x = 0;
    int y = 0;
    int rotation = 0;

    Point position() const { return {static_cast<double>(x), static_cast<double>(y)}; }
    bool operator==(const PlacedTile&) const = default;
};

/// The line of play: its tiles in order, its free numbers, and where each tile lies. Each end runs out from the opening
/// tile, turns across the table and then back along it. It draws nothing.
///
/// A `side` is `LEFT_SIDE`, or else means the right end; the opening tile takes no notice of it.
class DominoTable {
public:
    static constexpr int DEFAULT_PIECE_WIDTH = 40;
    static constexpr int DEFAULT_PIECE_HEIGHT = 90;
    static constexpr int DEFAULT_PIECE_SPACE = 4;
    static constexpr int INIT_REFX = 568;
    static constexpr int INIT_REFY = 265;

    bool isEmpty() const { return pieces_.empty(); }
    bool holds(Tile tile) const;
    /// From the left end.
    const std::deque<PlacedTile>& getPieces() const { return pieces_; }
    /// These two throw on an empty line.
    const PlacedTile& getLastPiece(int side) const;
    int getLastPieceFreeNumber(int side) const;
    /// Of the tiles on the line: 1 until it has had to shrink.
    double pieceScale() const { return scale_; }

    /// Where the tile would lie on that end.
    PlacedTile getNextPosition(Tile tile, int side) const;
    PlacedTile addPiece(Tile tile, int side);
    /// Takes an end tile off as if it had never been played; false for any other tile.
    bool removePiece(Tile tile);
    /// For a new hand.
    void clear() { *this = {}; }

    /// Whether that end has come back so far that it nears the opposite side.
    bool needToReorganize_2(int side) const;
    /// Shifts or shrinks the line if that end needs room, and tells whether it did.
    bool reorganizeTable(int side);

private:
    struct Play {
        Tile tile;
        int side;
    };

    struct End {
        /// 0 on the way out, 1 across the table, 2 on the way back.
        int turns = 0;
        int tilesSinceTurn = 0;
    };

    double pieceWidth() const { return DEFAULT_PIECE_WIDTH * scale_; }
    double pieceHeight() const { return DEFAULT_PIECE_HEIGHT * scale_; }
    double pieceSpace() const { return DEFAULT_PIECE_SPACE * scale_; }
    int getLeftDiff() const;
    int getRightDiff() const;
    double lengthOf(Tile tile) const;
    PlacedTile place(Tile tile, int side);
    void doScale();
    void redraw_2(int newX);

    std::deque<PlacedTile> pieces_;
    /// In the order played; a re-layout replays it.
    std::vector<Play> piecesPlay_;
    /// The left end, then the right.
    std::array<End, 2> ends_{};
    int refX_ = INIT_REFX;
    double scale_ = 1;
};

} // namespace kelmora::domino
