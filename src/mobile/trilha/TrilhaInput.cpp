/*
 * Turns the user's presses, drags and taps into requests to the peer, without moving any piece to
 * a new tile itself. A press selects a piece and may start a drag, checkDrag previews the target,
 * and drop sends the request or returns the piece. selectedPiece_, dragged_ and unanswered_ track
 * one piece through those stages until the answer collects it with takeSelection. The phase
 * decides the request: onPlayMobile while pieces are being placed, onMoveMobile once they move,
 * and onRemoveMobile during captureTime.
 */
#include "mobile/trilha/TrilhaInput.h"

#include "platform/display/Stage.h"

namespace kelmora::trilha {

namespace {

using View = TrilhaPiece::View;

constexpr Seconds BACK_TO_DRAWER = 0.2s;

} // namespace

TrilhaInput::TrilhaInput(GameScreen& table, TrilhaPieces& pieces) : TablePart(table), pieces_(pieces) {
    // The user always plays South: those pieces answer to a press, which can begin a drag, and
    // North's only to a tap, which can capture.
    for (int tile = 1; tile <= NUM_POINTS; ++tile)
        pieces.areaOf(tile).onRelease(own([this, tile](PointerEvent& event) { onTileReleased(tile, event.position); }));
    for (TrilhaPiece* piece : pieces.of(Side::South))
        piece->onPress(own([this, piece] { onPiecePressed(*piece); }));
    for (TrilhaPiece* piece : pieces.of(Side::North))
        piece->onTap(own([this, piece](PointerEvent& tap) { onClickedOppPiece(*piece, tap.position); }));
}

void TrilhaInput::send(const char* request, const Args& args, Point finger) {
    // The icon stays at the finger until the table hides it, as it does when a landing or removal
    // arrives.
    table_.showLoadingIcon(finger);
    table_.propagateMethod(request, args);
}

void TrilhaInput::onTileReleased(int tile, Point finger) {
    // During a drag the release belongs to drop(), and handling it here as well could send the
    // move twice.
    if (!table_.isMyTurn() || dragged_)
        return;
    // While placing, the tile alone is enough and the table picks a free piece. Later a selected
    // piece is needed, and mayTake has made sure that it has a tile.
    if (!pieces_.isMovingTime())
        send("onPlayMobile", {std::to_string(tile)}, finger);
    else if (selectedPiece_ && pieces_.mayTake(*selectedPiece_, tile))
        send("onMoveMobile", {std::to_string(*selectedPiece_->tile), std::to_string(tile)}, finger);
}

void TrilhaInput::onClickedOppPiece(const TrilhaPiece& piece, Point finger) {
    // A piece without a tile is in the drawer or already captured and cannot be removed.
    if (table_.isMyTurn() && captureTime && piece.tile)
        send("onRemoveMobile", {std::to_string(*piece.tile), "NORTH"}, finger);
}

void TrilhaInput::onPiecePressed(TrilhaPiece& piece) {
    const bool moving = pieces_.isMovingTime();
    // While placing, only pieces off the board respond, and while moving only those on it. A piece
    // on tile 4 during placing compares true with false and is ignored.
    if (!table_.isMyTurn() || captureTime || dragged_ || piece.captured || piece.tile.has_value() != moving)
        return;
    if (moving)
        onSelectPiece(piece);
    // A piece that may not be dragged stays selected, so a tap on a marked tile can still move it.
    if (!piece.enabled)
        return;
    // The answer will place the piece that was dragged last.
    if (TrilhaPiece* earlier = std::exchange(unanswered_, nullptr); earlier && earlier->isFree())
        putBack(*earlier);
    dragged_ = &piece;
    table_.hideErrorMessage();
    piece.setView(View::Top);
    piece.raise();
    piece.startDrag();
    Stage& stage = Stage::getInstance();
    // The Stage is used because the pointer can leave the piece. gesture_ owns both callbacks, so
    // one cancel removes them.
    stage.on(Pointer::Move, gesture_.own([this] { checkDrag(); }));
    stage.onRelease(gesture_.own([this](PointerEvent& release) { drop(release.position); }));
}

void TrilhaInput::onSelectPiece(TrilhaPiece& piece) {
    selectedPiece_ = &piece;
    Clip& ring = table_.obj("selected");
    // Needs a tile, which onPiecePressed guarantees by calling this only in the moving phase.
    ring.setPosition(markOf(*piece.tile).position());
    ring.show();
    // Sets every mark, which also clears those of the piece selected before.
    for (int tile = 1; tile <= NUM_POINTS; ++tile)
        markOf(tile).setVisible(pieces_.mayTake(piece, tile));
}

void TrilhaInput::hideTargets() {
    for (int tile = 1; tile <= NUM_POINTS; ++tile)
        markOf(tile).hide();
}

std::optional<int> TrilhaInput::targetUnder(const TrilhaPiece& piece) const {
    // The whole disc would reach a neighbour of the tile that it is plainly on.
    const Clip& core = piece.child("core");
    for (int tile = 1; tile <= NUM_POINTS; ++tile)
        if (core.overlaps(pieces_.areaOf(tile)) && pieces_.mayTake(piece, tile))
            return tile;
    return std::nullopt;
}

void TrilhaInput::checkDrag() {
    selectedPiece_ = dragged_;
    // Uses the same test as drop(), so a lit piece is one that would be sent if released there.
    dragged_->setView(targetUnder(*dragged_) ? View::Lit : View::Top);
}

void TrilhaInput::drop(Point finger) {
    TrilhaPiece& piece = *std::exchange(dragged_, nullptr);
    gesture_.cancelCallbacks();
    // The turn may have passed during the drag, and then the piece goes home.
    const auto target = table_.isMyTurn() ? targetUnder(piece) : std::nullopt;
    if (!target)
        return putBack(piece);
    piece.enabled = false;
    // Selected, so that the answer can claim the piece; unanswered, so that the next drag can send
    // it home first.
    selectedPiece_ = unanswered_ = &piece;
    if (piece.tile)
        send("onMoveMobile", {std::to_string(*piece.tile), std::to_string(*target)}, finger);
    else
        send("onPlayMobile", {std::to_string(*target)}, finger);
}

void TrilhaInput::putBack(TrilhaPiece& piece) {
    // It cannot be caught again until it has arrived.
    piece.enabled = false;
    const Seconds time = piece.tile ? TrilhaPieces::MOVE_TIME : BACK_TO_DRAWER;
    // Steps queued earlier may yet move or take the piece, so its home is looked up when its turn comes.
    const auto slide = [this, &piece, time] {
        if (piece.captured)
            return;
        piece.setView(piece.tile ? View::Top : View::Side);
        tween(piece, time).to(pieces_.homeOf(piece));
    };
    table_.animTimeline.append(tween(time)).onStart(own(slide)).onEnd(own([&piece] {
        piece.enabled = !piece.captured;
    }));
}

TrilhaPiece* TrilhaInput::takeSelection() {
    gesture_.cancelCallbacks();
    unanswered_ = nullptr;
    TrilhaPiece* selected = std::exchange(selectedPiece_, nullptr);
    TrilhaPiece* dragged = std::exchange(dragged_, nullptr);
    if (dragged)
        dragged->stopDrag();
    // A piece in the hand takes precedence over one selected earlier. All three pointers are
    // cleared by now, so the caller must place it or put it back.
    return dragged ? dragged : selected;
}

void TrilhaInput::enableSouthPieces() {
    for (TrilhaPiece* piece : pieces_.of(Side::South)) {
        // Captured pieces have no tile and so stay disabled.
        piece->enabled = piece->tile.has_value();
        // A drop that was refused has lain where it fell until now.
        if (piece->tile && piece != dragged_ && piece->position() != pieces_.homeOf(*piece))
            pieces_.land(*piece, *piece->tile);
    }
}

} // namespace kelmora::trilha
