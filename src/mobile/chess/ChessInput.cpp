/*
 * Turns presses and releases on the board into "selectPiece" and "onPlay" requests, checking only
 * whose turn it is. Pressing a free piece of one's own picks it up and stores its square in
 * dragStart_. Letting go over that same square slides it home, while another square is sent as a
 * play. The piece then lies where it was dropped until the answer leads to endDrag.
 */
#include "mobile/chess/ChessInput.h"

#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"

namespace kelmora::chess {

void ChessInput::listen() {
    table_.obj("board").onPress(own([this](PointerEvent& press) { boardClicked(press.position); }));
    pieces_.pressed.connect(own(&ChessInput::pieceClicked));
}

bool ChessInput::mayPlay() {
    const bool myTurn = table_.getCurrentPlayerPosition() == table_.myPlayerPos;
    if (!myTurn)
        table_.errorMessage("notyourturn");
    return myTurn;
}

std::optional<int> ChessInput::squareAt(Point finger) const {
    return Checkerboard::cellAt(game_.piecesLayer().globalToLocal(finger));
}

void ChessInput::boardClicked(Point finger) {
    if (!mayPlay())
        return;
    const auto square = squareAt(finger);
    if (!square)
        return onInvalidMove(true);
    const ChessPiece* piece = pieces_.at(*square);
    // A drop also arrives here. With dragStart_ set, an own piece on the target square is sent as
    // part of the play and not picked up.
    if (!dragStart_ && piece && piece->myPiece && !piece->locked())
        pickUp(*square);
    else
        table_.propagateMethod("onPlay", {Value(listOf(std::to_string(*square), piece != nullptr))});
}

void ChessInput::pieceClicked(ChessPiece& piece, Point finger) {
    if (!piece.myPiece || piece.locked())
        return boardClicked(finger);
    // A picture can be away from its square, for instance while its move is still queued, so the
    // map has to agree before the piece is taken up.
    if (const auto square = squareAt(finger); mayPlay() && square && pieces_.at(*square) == &piece)
        pickUp(*square);
}

void ChessInput::pickUp(int square) {
    // A piece dropped earlier may still be waiting for its answer, which moves it from wherever it is.
    endDrag();
    ChessPiece& piece = *pieces_.at(square);
    dragStart_ = square;
    if (!piece.selected())
        table_.propagateMethod("selectPiece", {square});
    piece.raise();
    piece.startDrag();
    // The whole stage is watched, since the finger may let go outside the board. gesture_ is
    // separate so that cancelling it leaves the handlers from listen() in place.
    Stage::getInstance().onRelease(gesture_.own([this](PointerEvent& release) { releasePiece(release.position); }));
}

void ChessInput::releasePiece(Point finger) {
    gesture_.cancelCallbacks();
    // Off the board squareAt is empty, which differs from dragStart_, so boardClicked reports the
    // invalid play.
    if (squareAt(finger) == dragStart_)
        onInvalidMove(false);
    else
        boardClicked(finger);
}

void ChessInput::onInvalidMove(bool showErrorMsg) {
    if (showErrorMsg)
        table_.showMessage(tr("invalidPlay"));
    endDrag();
}

void ChessInput::endDrag(std::optional<int> movingFrom) {
    gesture_.cancelCallbacks();
    // Clearing the square first makes a repeated call do nothing.
    const auto square = std::exchange(dragStart_, std::nullopt);
    ChessPiece* piece = square ? pieces_.at(*square) : nullptr;
    if (!piece)
        return;
    piece->stopDrag();
    if (square != movingFrom)
        pieces_.slideHome(*square);
}

} // namespace kelmora::chess
