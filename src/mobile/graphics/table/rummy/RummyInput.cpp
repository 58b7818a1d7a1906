/*
 * Follows one finger from press to release. onPress puts the card in cards_.dragged and notes the
 * starting point and the touch id, onMove raises it once it has gone far enough, and onRelease
 * sorts the gesture into a cancel, a tap, a play, a new order of the hand or a return. While
 * cards_.dragged is set, other presses are ignored, and moves or releases of another touch have no
 * effect.
 */
#include "mobile/graphics/table/rummy/RummyInput.h"

#include "mobile/graphics/table/rummy/RummyGameScreen.h"
#include "platform/display/Stage.h"

namespace kelmora::rummy {
namespace {

/// A finger that moves less than this has tapped.
constexpr double HAND_TAP_SLOP = 4;
constexpr double PILE_TAP_SLOP = 7;
// Lifting and tapping are judged apart: a hand card let go at 5 is no tap although it was not
// lifted, while a pile card at 6 has been lifted and still counts as one.
constexpr double LIFT_AFTER = 6;
constexpr Rect DRAG_LIMITS{0, 0, 1137, 640};

} // namespace

RummyInput::RummyInput(RummyGameScreen& table, RummyCards& cards) : GamePart(table), cards_(cards) {
    cards_.pressed.connect(own(&RummyInput::onPress));
    // On the stage, since the finger may be over something else than the card.
    Stage::getInstance().on(Pointer::Move, own(&RummyInput::onMove), Phase::Capture);
    Stage::getInstance().on(Pointer::Release, own(&RummyInput::onRelease), Phase::Capture);
}

// The larger of the two axes counts, in the game screen's own coordinates: 3 across and 5 down
// make 5, a tap on a pile but not in the hand.
double RummyInput::distance(Point touch) const {
    const Point moved = table_.gameScreen->globalToLocal(touch) - pressedAt_;
    return std::max(std::abs(moved.x), std::abs(moved.y));
}

void RummyInput::onPress(Card& card, PointerEvent& press) {
    const bool mine = cards_.isMine(card);
    if (cards_.dragged ||
        !(mine ? game_.isHandPlayable() : holds(cards_.deckList, card) || holds(cards_.discardList, card)))
        return;
    // The press itself selects, even while the loading icon shows; just the drag is held back
    // then.
    if (mine)
        game_.onSelectCard(card);
    if (table_.isLoadingIconVisible())
        return;
    cards_.dragged = ref(card);
    pressedAt_ = table_.gameScreen->globalToLocal(press.position);
    touchId_ = press.touchId;
    card.startDrag(DRAG_LIMITS);
    table_.hideErrorMessage();
}

void RummyInput::onMove(PointerEvent& move) {
    if (!cards_.dragged || move.touchId != touchId_ || distance(move.position) < LIFT_AFTER)
        return;
    cards_.dragged->raise();
    game_.checkDrag(*cards_.dragged, move.position);
}

void RummyInput::onRelease(PointerEvent& release) {
    if (!cards_.dragged || release.touchId != touchId_)
        return;
    // Emptied before the gesture is judged, so that no branch below can leave a drag behind that
    // blocks the next press.
    const auto card = std::exchange(cards_.dragged, nullptr);
    card->stopDrag();
    const bool mine = cards_.isMine(*card);
    // The press has selected it, and the next click on the felt would throw it.
    if (release.cancelled && card->selected)
        card->onSelected();
    // The first branch that fits decides, so a cancelled touch can neither tap nor play. A drop
    // that is no play goes back if it came from a pile, if it is refused as an early discard, or
    // if it met no card of the hand.
    if (release.cancelled)
        cards_.restoreDraggedCard(*card);
    else if (distance(release.position) < (mine ? HAND_TAP_SLOP : PILE_TAP_SLOP))
        onTap(*card, release.position);
    else if (game_.checkDrag(*card, release.position))
        game_.playDrop(*card, release.position);
    else if (!mine || game_.refuseEarlyDiscard(*card, release.position) || !reorder(*card, release.position))
        cards_.restoreDraggedCard(*card);
    game_.endDrag(*card);
}

void RummyInput::onTap(Card& card, Point touch) {
    cards_.putBack(card);
    if (holds(cards_.deckList, card))
        game_.sendPlay(BUYPILE_CLIKED, {}, touch);
    else if (holds(cards_.discardList, card))
        game_.onClickedDiscardPile(touch);
}

bool RummyInput::reorder(Card& card, Point touch) {
    // Works on a copy without the dragged card, which would otherwise be found as its own target.
    CardList others = cards_.myHand();
    std::erase(others, ref(card));
    const auto last = [&](auto isUnder) { return std::find_if(others.rbegin(), others.rend(), isUnder); };
    auto target = last([&](const auto& other) { return other->bounds().intersects(dropBox(card)); });
    // One that is held by its foot lies above the others.
    if (target == others.rend())
        target = last([&](const auto& other) { return other->stageBounds().contains(touch); });
    if (target == others.rend())
        return false;
    if (card.selected)
        card.onSelected();
    // The base of a reverse iterator lies one past its card. With A B C and the target B,
    // inserting there gives A B X C, and one step earlier A X B C.
    others.insert(game_.goesAfterTarget(card) ? target.base() : std::prev(target.base()), ref(card));
    cards_.myHand() = others;
    game_.orderCards();
    return true;
}

} // namespace kelmora::rummy
