/*
 * Turns presses and drags into `onPieceSelection` and `onPlay` messages, and brings its own state
 * back in line when the peer answers. A move is made either by pressing a man's square and then a
 * target, or by dragging the man; both end in `sendMove`. The man on the table moves only when the
 * answer arrives through `showStep`, or slides back through `onInvalidMove`. Until then
 * `waitingPlayResponse_` blocks presses on men, and `beginTurn` clears what the last turn left.
 */
#include "mobile/damas/DamasInput.h"

#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"

namespace kelmora::damas {

namespace {

// Lies outside the board, so `men_.at` gives null for it.
constexpr int NO_SQUARE = -1;

} // namespace

void DamasInput::listen() {
    men_.squarePressed.connect(own(&DamasInput::onSquarePressed));
    men_.manPressed.connect(own(&DamasInput::onManPressed));
}

void DamasInput::beginTurn() {
    firstPlay_ = true;
    waitingPlayResponse_ = false;
    // The exchange clears the chain and tells whether there was one. The square where a chain
    // ended must not count as the selection of a new turn.
    if (std::exchange(chainSquare_, std::nullopt))
        lastSelectSpot_.reset();
    endDrag();
    table_.hideLoadingIcon();
    men_.markSelected({});
}

// Only a man of the user changes `lastSelectSpot_`. For an empty square the mark goes out and the
// earlier choice stays, which `onSquarePressed` relies on when it passes the target here.
void DamasInput::select(int square, bool shown) {
    const DamasPiece* man = men_.at(square);
    const bool mine = man && man->myPiece;
    men_.markSelected(mine && shown ? std::optional(square) : std::nullopt);
    if (mine)
        lastSelectSpot_ = square;
}

void DamasInput::sendMove(int target) {
    // A timer left from an earlier answer would otherwise lift the block while this move still
    // waits.
    answered_.cancel();
    waitingPlayResponse_ = true;
    // The first step names its man by square number, and later hops send the target alone. Moving
    // from 9 to 13 sends "9" and then "s13".
    if (firstPlay_)
        table_.propagateMethod("onPieceSelection", {std::to_string(lastSelectSpot_.value_or(NO_SQUARE)), 1, false});
    table_.propagateMethod("onPlay", {'s' + std::to_string(target)});
}

void DamasInput::onSquarePressed(int square, Point finger) {
    if (!table_.gameBegan)
        return;
    if (!table_.isMyTurn())
        return table_.errorMessage("notyourturn");
    // A double click on a landing square presses it again when the man is there.
    if (!lastSelectSpot_ || lastSelectSpot_ == square)
        return select(square, true);
    select(square, false);
    table_.showLoadingIcon(finger);
    sendMove(square);
    // Cleared only now, because `sendMove` reads it.
    lastSelectSpot_.reset();
}

void DamasInput::onManPressed(DamasPiece& man) {
    if (!table_.isMyTurn() || waitingPlayResponse_)
        return;
    if (!man.myPiece) {
        // A captured man keeps its last `square`, so comparing pointers tells a man on the board
        // from one in a tray.
        if (men_.at(man.square) == &man)
            sendMove(man.square);
        return;
    }
    if (men_.at(man.square) != &man)
        return table_.errorMessage(tr("invalidPiece", man.square, slotOf(man.square)));
    endDrag(man.square);
    select(man.square, true);
    dragStart_ = man.square;
    // A slide that is still running would pull against the drag.
    stopTweens(man);
    man.raise();
    man.startDrag(Checkerboard::GRID.grown(Checkerboard::SQUARE));
    Stage::getInstance().onRelease(gesture_.own([this](PointerEvent& release) { drop(release.position); }));
}

void DamasInput::drop(Point finger) {
    gesture_.cancelCallbacks();
    const DamasPiece* man = men_.at(dragStart_.value_or(NO_SQUARE));
    if (!man)
        return;
    const auto square =
        dropSquare(man->child("hitbox").boundsIn(*man->parent()), man->parent()->globalToLocal(finger), men_.layout);
    // A drop off the board counts as invalid and shows the message; a drop on the man's own square
    // only slides it back.
    if (!square || square == dragStart_)
        return onInvalidMove(!square);
    table_.showLoadingIcon(finger);
    sendMove(*square);
}

void DamasInput::onInvalidMove(bool showMsg) {
    if (showMsg)
        table_.showMessage(tr("invalidPlay"));
    firstPlay_ = true;
    // A press on a target has dropped the selection, but in a chain the same man must go on, so it
    // is chosen again.
    if (chainSquare_)
        lastSelectSpot_ = chainSquare_;
    endDrag();
    acceptPressesAfter(CheckerboardScreen::MOVE_TIME);
    table_.hideLoadingIcon();
}

void DamasInput::showStep(int start, int target, bool isHop) {
    if (isHop)
        firstPlay_ = false;
    endDrag(start);
    men_.markSelected({});
    men_.move(start, target);
    // The man is looked up after the move, since `move` may have skipped a bad step and left the
    // target empty.
    if (const DamasPiece* man = men_.at(target); isHop && man && man->myPiece)
        lastSelectSpot_ = chainSquare_ = target;
    acceptPressesAfter(CheckerboardScreen::MOVE_TIME);
    table_.hideLoadingIcon();
}

void DamasInput::acceptPressesAfter(Seconds delay) {
    answered_.cancel();
    answered_ = after(delay, own([this] { waitingPlayResponse_ = false; }));
}

void DamasInput::endDrag(std::optional<int> movingFrom) {
    gesture_.cancelCallbacks();
    const auto square = std::exchange(dragStart_, std::nullopt);
    DamasPiece* man = square ? men_.at(*square) : nullptr;
    if (!man)
        return;
    man->stopDrag();
    // With no `movingFrom` the two never match, so the man slides back to its square.
    if (square != movingFrom)
        men_.move(*square, *square);
}

} // namespace kelmora::damas
