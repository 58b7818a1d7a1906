#pragma once

#include "mobile/domino/DominoPiece.h"
#include "platform/anim/Tween.h"

namespace kelmora::domino {

/// The tiles of one seat, or of the boneyard, and their slots around the row's marker. The moves that it returns are
/// for the caller to queue.
class DominoRow {
public:
    enum class Kind { South, North, East, West, Boneyard };

    /// How far a selected tile stands above its slot.
    static constexpr double RAISE = 10;

    DominoRow(Kind kind, Point marker);

    Kind kind() const { return kind_; }
    const DominoPieces& pieces() const { return pieces_; }
    int size() const { return static_cast<int>(pieces_.size()); }
    std::shared_ptr<DominoPiece> find(Tile tile) const { return findPiece(pieces_, tile); }
    double scale() const { return scale_; }
    double rotation() const;

    /// Each of these gives the tile the next slot, without moving it there.
    void addDealt(const std::shared_ptr<DominoPiece>& piece);
    void addBought(const std::shared_ptr<DominoPiece>& piece);
    std::shared_ptr<DominoPiece> take(Tile tile) { return takePiece(pieces_, tile); }

    Tween moveToSlot(DominoPiece& piece, Seconds duration) const;
    /// Closes the row up. With `saveAnim`, tiles that have left the row's height come back to it.
    std::vector<Tween> reorganizeHand(bool saveAnim = false);
    /// The other players' rows make room by sliding half off the table, and come back to be shown.
    std::vector<Tween> slideOut();
    std::vector<Tween> slideIn() const;

private:
    bool isColumn() const { return kind_ != Kind::South && kind_ != Kind::North; }
    double tileWidth() const;
    Point outwards() const;
    void adjustPieceWidth(int count);

    Kind kind_;
    Point marker_;
    double scale_;
    DominoPieces pieces_;
};

} // namespace kelmora::domino
