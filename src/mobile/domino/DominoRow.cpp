/*
 * Computes where the tiles of a row belong from its marker, scale and kind, and builds the tweens
 * that carry them there. The add methods and reorganizeHand write a tile's slot and the tweens
 * read it, so a tile needs its slot before moveToSlot is called. Marker and scale change over the
 * row's life: slideOut moves the marker, a crowded South hand lowers the scale, and tiles added
 * later start from the new values.
 */
#include "mobile/domino/DominoRow.h"

#include "mobile/domino/DominoTable.h"

namespace kelmora::domino {
namespace {

constexpr double SCALE_ON_MY_HAND = 1.5;
constexpr double SCALE_IN_BONEYARD = 0.5;

// Added after scaling, so the gap keeps its size when the tiles shrink.
constexpr double GAP = 10;
constexpr double BONEYARD_GAP = -2;
/// From slot to slot while a row is dealt, in the order of `Kind`.
constexpr std::array<double, 5> DEAL_PITCH{70, 45, 53, 53, 16};
/// A deal starts this many tile widths before the marker.
constexpr double DEAL_LEAD = 3.5;
/// What the user's row may take between the avatar and the pass button.
constexpr double WIDEST_HAND = 667;

constexpr double SLIDE_OUT = 90;
constexpr double SLIDE_IN = 70;
constexpr Seconds MOVE = 0.5s;

} // namespace

DominoRow::DominoRow(Kind kind, Point marker)
    : kind_(kind), marker_(marker), scale_(kind == Kind::South      ? SCALE_ON_MY_HAND
                                           : kind == Kind::Boneyard ? SCALE_IN_BONEYARD
                                                                    : 1) {
    // outwards() gives the boneyard no direction, so slideOut leaves it alone; it stands this far
    // to the left from the start.
    if (kind == Kind::Boneyard)
        marker_.x -= SLIDE_OUT;
}

double DominoRow::rotation() const {
    switch (kind_) {
    case Kind::South: return 0;
    case Kind::North: return 180;
    case Kind::East: return -90;
    default: return 90;
    }
}

Point DominoRow::outwards() const {
    switch (kind_) {
    case Kind::North: return {0, -1};
    case Kind::East: return {1, 0};
    case Kind::West: return {-1, 0};
    default: return {};
    }
}

double DominoRow::tileWidth() const {
    return DominoTable::DEFAULT_PIECE_WIDTH * scale_;
}

void DominoRow::addDealt(const std::shared_ptr<DominoPiece>& piece) {
    // size() still excludes the new tile. South tiles are 60 wide, so the first lands 210 before
    // the marker and the seventh at 6 * 70 - 210 = 210 past it.
    const double along = size() * DEAL_PITCH.at(static_cast<std::size_t>(kind_)) - DEAL_LEAD * tileWidth();
    piece->slot = marker_ + (isColumn() ? Point{0, along} : Point{along, 0});
    pieces_.push_back(piece);
}

void DominoRow::addBought(const std::shared_ptr<DominoPiece>& piece) {
    // Comes first because the slot below depends on the tile width, which this may reduce.
    adjustPieceWidth(size() + 1);
    piece->slot = marker_ + Point{size() * (tileWidth() + GAP) / 2, 0};
    pieces_.push_back(piece);
}

void DominoRow::adjustPieceWidth(int count) {
    if (kind_ != Kind::South || (tileWidth() + GAP) * count <= WIDEST_HAND)
        return;
    // Nine tiles at a pitch of 70 take 630 and fit. Ten would take 700, so the scale drops to
    // (66.7 - 10) / 40 = 1.4175. It does not rise again when the hand gets shorter.
    scale_ = (WIDEST_HAND / count - GAP) / DominoTable::DEFAULT_PIECE_WIDTH;
    for (const auto& piece : pieces_)
        piece->setScale(scale_);
}

Tween DominoRow::moveToSlot(DominoPiece& piece, Seconds duration) const {
    return tween(piece, duration).to(piece.slot).shortRotation(rotation()).scale(scale_).alpha(1);
}

std::vector<Tween> DominoRow::reorganizeHand(bool saveAnim) {
    adjustPieceWidth(size());
    const double pitch = tileWidth() + (kind_ == Kind::Boneyard ? BONEYARD_GAP : GAP);
    double along = -pitch * size() / 2;
    std::vector<Tween> moves;
    for (const auto& piece : pieces_) {
        if (isColumn()) {
            piece->slot.y = marker_.y + along;
            moves.push_back(tween(*piece, MOVE).y(piece->slot.y));
        } else if (piece->slot.x = marker_.x + along; saveAnim && piece->y() != piece->slot.y) {
            // The selected flag decides the target height, so it is read before the next line
            // clears it.
            moves.push_back(moveToSlot(*piece, MOVE).y(piece->slot.y - (piece->selected ? RAISE : 0)));
            piece->setSelected(false);
            piece->raise();
        } else {
            moves.push_back(tween(*piece, MOVE).x(piece->slot.x).scale(scale_));
        }
        along += pitch;
    }
    return moves;
}

std::vector<Tween> DominoRow::slideOut() {
    const Point by = outwards() * SLIDE_OUT;
    std::vector<Tween> moves;
    if (by == Point{})
        return moves;
    // The marker goes along with the slots, so that tiles added later line up with the moved ones.
    marker_ = marker_ + by;
    for (const auto& piece : pieces_) {
        piece->slot = piece->slot + by;
        moves.push_back(tween(*piece, MOVE).to(piece->slot));
    }
    return moves;
}

// The slots stay where slideOut put them: 90 out and 70 back shows a tile 20 beyond its earlier
// place.
std::vector<Tween> DominoRow::slideIn() const {
    std::vector<Tween> moves;
    for (const auto& piece : pieces_)
        moves.push_back(
            tween(*piece, MOVE).to(piece->slot - outwards() * SLIDE_IN).onStart(piece->own([shown = piece.get()] {
                shown->setFlipped(false);
                shown->raise();
            })));
    return moves;
}

} // namespace kelmora::domino
