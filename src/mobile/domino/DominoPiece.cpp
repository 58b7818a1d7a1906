/*
 * Shows a tile's state on its clip and looks tiles up by value in a list. `setFlipped` redraws the
 * whole face from `tile_`, and `setNumber` reads `flipped_`, so the flag must change before the
 * halves are drawn.
 */
#include "mobile/domino/DominoPiece.h"

#include "mobile/domino/DominoTable.h"
#include "mobile/sound/SoundMananger.h"

namespace kelmora::domino {
namespace {

constexpr Size DROP_BOX{210, 220};
constexpr double SOUND_VOLUME = 0.2;

} // namespace

void DominoPiece::setUp() {
    setID(tile_.id());
    setName("piece" + getID());
    // Presses then target the piece itself, which the cast in `DominoInput::onPress` relies on.
    setTouchChildren(false);
    setFlipped(false);
}

void DominoPiece::setNumber(const char* half, int number) {
    Clip& pips = child(half);
    // A blank half has its pips hidden; otherwise the number is also the frame, so 5 shows frame
    // 5.
    pips.setVisible(!flipped_ && number > 0);
    pips.gotoAndStop(number);
}

void DominoPiece::setFlipped(bool flipped) {
    flipped_ = flipped;
    child("peca.back").setVisible(flipped);
    child("peca.divisor").setVisible(!flipped);
    setNumber("topNumbers", tile_.first);
    setNumber("bottomNumbers", tile_.second);
}

void DominoPiece::setSelected(bool isSelected) {
    selected = isSelected;
    if (!flipped_)
        setUseFilters(selected);
}

void DominoPiece::setHighlight(bool highlight) {
    Piece::setHighlight(highlight);
    child("pieceHighlight").setVisible(highlight);
}

// Compares centre distances with half the summed sizes: for a body of 40 by 80, x must differ by
// less than (210 + 40) / 2 = 125 and y by less than 150.
bool DominoPiece::isInsideHitArea(Point point) const {
    // Not the clip's own bounds, which include the shadow and the highlight.
    const Rect body = matrix().map(Rect{0, 0, DominoTable::DEFAULT_PIECE_WIDTH, DominoTable::DEFAULT_PIECE_HEIGHT});
    return std::abs(point.x - x()) < (DROP_BOX.width + std::round(body.width)) / 2 &&
           std::abs(point.y - y()) < (DROP_BOX.height + std::round(body.height)) / 2;
}

std::shared_ptr<DominoPiece> findPiece(const DominoPieces& pieces, Tile tile) {
    const auto found = std::ranges::find(pieces, tile, &DominoPiece::tile);
    return found == pieces.end() ? nullptr : *found;
}

std::shared_ptr<DominoPiece> takePiece(DominoPieces& pieces, Tile tile) {
    auto piece = findPiece(pieces, tile);
    // The local pointer keeps the tile alive once the list drops it.
    std::erase(pieces, piece);
    return piece;
}

void playPieceSound() {
    SoundMananger::playSound("DominoPieceSound", SOUND_VOLUME);
}

} // namespace kelmora::domino
