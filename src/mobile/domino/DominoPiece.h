#pragma once

#include "mobile/domino/Tile.h"
#include "mobile/graphics/component/Piece.h"

namespace kelmora::domino {

/// A drawn tile, upright around its centre. One object serves a tile from the pool through a hand to the line.
class DominoPiece : public Piece {
public:
    explicit DominoPiece(Tile tile) : Piece("DominoPiece"), tile_(tile) {}
    void setUp() override;

    Tile tile() const { return tile_; }

    /// A flipped tile shows its back.
    void setFlipped(bool flipped);
    bool isFlipped() const { return flipped_; }
    void setSelected(bool isSelected);
    /// Shows or hides the look of a selected tile.
    void setUseFilters(bool on) { child("peca.overlay").setVisible(on); }
    /// The outline of a dragged tile that is over an end where it fits.
    void setHighlight(bool highlight);

    double getDistance(Point point) const { return (position() - point).length(); }
    /// Whether a tile dragged to `point` is over this end tile.
    bool isInsideHitArea(Point point) const;

    /// Its place in its row.
    Point slot;

private:
    void setNumber(const char* half, int number);

    Tile tile_;
    bool flipped_ = false;
};

using DominoPieces = std::vector<std::shared_ptr<DominoPiece>>;

/// Null when the list does not hold it.
std::shared_ptr<DominoPiece> findPiece(const DominoPieces& pieces, Tile tile);
/// The same, and takes it out of the list.
std::shared_ptr<DominoPiece> takePiece(DominoPieces& pieces, Tile tile);

/// The click of a tile that lands.
void playPieceSound();

} // namespace kelmora::domino
