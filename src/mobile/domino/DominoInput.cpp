/*
 * Turns touches on the user's hand and on the felt into plays. A press selects a tile and starts a
 * drag, moves light it up over an end that takes it, and the release either leaves it selected in
 * the hand or passes it to `handlePlay`; a tap on the felt sends the selected tile down that same
 * path. `handlePlay` picks the end, asks the game screen whether the play is valid, and reports it
 * before showing it. A non-null `dragPiece_` means a drag is under way and blocks a second one.
 */
#include "mobile/domino/DominoInput.h"

#include "mobile/domino/DominoGameScreen.h"
#include "platform/display/Stage.h"

namespace kelmora::domino {
namespace {

/// A tile released within this of its slot was only tapped.
constexpr double TAP_REACH = DominoRow::RAISE + 1;
constexpr double END_REACH = 150;
constexpr double HAND_TOP = 500;

constexpr Seconds RAISE_TIME = 0.1s;
constexpr Seconds RETURN_TIME = 0.05s;
constexpr Seconds HELP_FADE = 0.15s;

} // namespace

DominoInput::DominoInput(DominoGameScreen& screen, const DominoBoard& board)
    : GamePart(screen), board_(board), helps_{makeClip("DominoHelp"), makeClip("DominoHelp")} {
    helps_[LEFT_SIDE]->setName("leftHelp");
    helps_[RIGHT_SIDE]->setName("rightHelp");
    for (const auto& help : helps_) {
        help->setTouchable(false);
        screen.gameScreen->addChildAt(help, screen.gameScreen->childIndex(*board.layer));
    }
    setHelpInvisible();

    board.layer->onPress(own(&DominoInput::onPress));
    screen.obj("table").onTap(own(&DominoInput::onFeltTap));
    // Heard on the stage, since a drag can carry the finger off the layer where the press began.
    Stage::getInstance().on(Pointer::Move, own(&DominoInput::onMove), Phase::Capture);
    Stage::getInstance().on(Pointer::Release, own(&DominoInput::onRelease), Phase::Capture);
}

// Disabling ends a drag but keeps the selection and the outlines, so a tile chosen earlier can
// still be played by a tap on the felt once the hand is enabled again.
void DominoInput::setEnabled(bool enabled) {
    enabled_ = enabled;
    if (!enabled)
        cancelDrag();
}

void DominoInput::onPress(PointerEvent& press) {
    auto* piece = dynamic_cast<DominoPiece*>(press.target);
    if (!enabled_ || dragPiece_ || !piece || board_.rowOf(*piece) != &board_.myHand())
        return;
    dragPiece_ = ref(*piece);
    dragTouch_ = press.touchId;
    onPieceSelected(*piece);
    piece->raise();
    piece->startDrag();
    table_.hideErrorMessage();
}

void DominoInput::onMove() {
    if (!dragPiece_)
        return;
    // The raise must not move the tile under the finger.
    currentSelection_.stop();
    dragPiece_->setHighlight(false);
    if (board_.line().isEmpty())
        return;
    for (const int side : {LEFT_SIDE, RIGHT_SIDE})
        if (board_.endPiece(side).isInsideHitArea(dragPiece_->position()))
            return dragPiece_->setHighlight(game_.checkValidPlay(dragPiece_->tile(), side));
}

// Clears `dragPiece_` first, so a second call returns null. It also returns null if the tile has
// left its row during the drag; the callers then neither play it nor send it back to a slot.
std::shared_ptr<DominoPiece> DominoInput::endDrag() {
    const auto piece = std::exchange(dragPiece_, nullptr);
    if (!piece)
        return nullptr;
    piece->stopDrag();
    piece->setHighlight(false);
    return board_.rowOf(*piece) ? piece : nullptr;
}

void DominoInput::cancelDrag() {
    if (const auto piece = endDrag())
        returnToSlot(*piece);
}

void DominoInput::onRelease(PointerEvent& release) {
    // Only the finger that began the drag may end it; the release of another leaves the drag
    // running.
    const auto piece = release.touchId == dragTouch_ ? endDrag() : nullptr;
    if (!piece)
        return;
    // The press has selected it, and the next click on the felt would play it.
    if (release.cancelled) {
        piece->setSelected(false);
        setHelpInvisible();
        return returnToSlot(*piece);
    }
    const Point moved = piece->position() - piece->slot;
    // A tile raised by exactly `RAISE` is still within reach, which is one more. It settles at the
    // raised height and stays selected, ready for a tap on the felt.
    if (std::abs(moved.x) <= TAP_REACH && std::abs(moved.y) <= TAP_REACH)
        returnToSlot(*piece, DominoRow::RAISE);
    else
        handlePlay(*piece, piece->position(), table_.gameScreen->globalToLocal(release.position));
}

void DominoInput::onFeltTap(PointerEvent& tap) {
    // Until the hand takes touches, the line may still lack the play before the user's.
    if (!enabled_ || dragPiece_)
        return;
    const DominoPieces& hand = board_.myHand().pieces();
    const auto chosen = std::ranges::find_if(hand, [](const auto& piece) { return piece->selected; });
    if (chosen == hand.end())
        return;
    const Point touch = table_.gameScreen->globalToLocal(tap.position);
    handlePlay(**chosen, touch, touch);
}

void DominoInput::onPieceSelected(DominoPiece& piece) {
    piece.setSelected(true);
    currentSelection_ = table_.animTimeline.append(tween(piece, RAISE_TIME).y(piece.slot.y - DominoRow::RAISE));
    drawHelp(piece.tile());

    std::vector<Tween> returns;
    for (const auto& other : board_.myHand().pieces()) {
        if (other.get() == &piece)
            continue;
        // A selected tile may have its raise still waiting on the timeline.
        if (other->selected || other->y() != other->slot.y)
            returns.push_back(tween(*other, RAISE_TIME).y(other->slot.y));
        other->setSelected(false);
    }
    table_.animTimeline.append(returns);
}

void DominoInput::drawHelp(Tile tile) {
    const DominoTable& line = board_.line();
    for (const int side : {LEFT_SIDE, RIGHT_SIDE}) {
        Clip& help = *helps_[side];
        const PlacedTile place = line.getNextPosition(tile, side);
        // A fade left from the previous selection would go on changing the alpha that is reset
        // below.
        stopTweens(help);
        help.show();
        help.setAlpha(0);
        help.setPosition(place.position());
        help.setRotation(place.rotation);
        help.setScale(line.pieceScale());
        // An end that refuses the tile keeps its outline at alpha 0. On an empty line both appear,
        // because `handlePlay` sends any opening tile.
        if (line.isEmpty() || game_.checkValidPlay(tile, side))
            tween(help, HELP_FADE).alpha(1);
    }
}

void DominoInput::setHelpInvisible() {
    for (const auto& help : helps_)
        help->hide();
}

void DominoInput::handlePlay(DominoPiece& piece, Point point, Point touch) {
    setHelpInvisible();
    const Tile tile = piece.tile();
    if (board_.line().isEmpty()) {
        // Sent even if refused here: after a reconnection only the server knows whether this is the first hand.
        sendPlay(piece, touch.x > Layout::WIDE_SIDE / 4 ? RIGHT_SIDE : LEFT_SIDE);
        if (game_.checkValidPlay(tile, RIGHT_SIDE))
            return game_.playPiece(tile.id(), RIGHT_SIDE, false);
    } else if (const auto side = chooseEnd(tile, point)) {
        if (game_.checkValidPlay(tile, *side)) {
            sendPlay(piece, *side);
            return game_.playPiece(tile.id(), *side, false);
        }
        // Out of turn a tile that fits is refused too, so the message would be wrong then. The
        // qualified call bypasses the override in `DominoGameScreen`.
        if (game_.isUsersTurn())
            table_.GameScreen::errorMessage("pieceNotConnect");
    }
    returnToSlot(piece);
    // Only one tile may open the first hand. Online the table may not know which hand this is.
    if (board_.line().isEmpty() && game_.engine())
        selectOpeningTile();
}

void DominoInput::selectOpeningTile() {
    const DominoPieces& hand = board_.myHand().pieces();
    const auto mayOpen = [this](const auto& piece) { return game_.checkValidPlay(piece->tile(), RIGHT_SIDE); };
    if (const auto opening = std::ranges::find_if(hand, mayOpen); opening != hand.end())
        onPieceSelected(**opening);
}

// Needs a line that is not empty. A point 60 from the left end and 140 from the right gives the
// left; one 150 or more from both gives none, as does a drop at y 500 or below it on the screen.
// At equal distances the left wins only if the tile may go there.
std::optional<int> DominoInput::chooseEnd(Tile tile, Point point) const {
    if (point.y >= HAND_TOP)
        return std::nullopt;
    const double toLeft = board_.endPiece(LEFT_SIDE).getDistance(point);
    const double toRight = board_.endPiece(RIGHT_SIDE).getDistance(point);
    if (std::min(toLeft, toRight) >= END_REACH)
        return std::nullopt;
    const bool left = toLeft == toRight ? game_.checkValidPlay(tile, LEFT_SIDE) : toLeft < toRight;
    return left ? LEFT_SIDE : RIGHT_SIDE;
}

// `onPlay` carries only the side, so the message that names the tile has to go first.
void DominoInput::sendPlay(const DominoPiece& piece, int side) {
    table_.propagateMethod("onPieceSelection", {piece.getID(), 1, false});
    table_.propagateMethod("onPlay", {side});
}

// Stops the tracked tween first, or a raise still waiting on the timeline could lift the tile
// again. `raisedBy` is subtracted because a smaller y is higher up.
void DominoInput::returnToSlot(DominoPiece& piece, double raisedBy) {
    currentSelection_.stop();
    currentSelection_ = table_.animTimeline.append(tween(piece, RETURN_TIME).to(piece.slot - Point{0, raisedBy}));
}

} // namespace kelmora::domino
