/*
 * Turns presses on the south hand into a raised card, a drag or a play. onPress raises the card
 * and, if a play is allowed, takes hold of it; checkDrag then runs on each frame until onRelease
 * sends the card or snaps it back. held_ and the frame listener are set together in onPress and
 * cleared together in endDrag. A tap on the board plays the first raised card after the same rule
 * check.
 */
#include "mobile/graphics/table/tricks/SouthHand.h"

#include "mobile/sound/SoundMananger.h"

namespace kelmora::tricks {
namespace {

constexpr Seconds SNAP_BACK = 0.2s;
/// A finger that only taps still wanders this far.
constexpr double DRAG_SLOP = 8;

} // namespace

void SouthHand::setUp() {
    table_.obj("table").onTap(own(&SouthHand::onClickedBoard));
    Clip& layer = cards_.layer();
    layer.onPress(own(&SouthHand::onPress));
    layer.onRelease(own(&SouthHand::onRelease));
    // A finger may leave the layer before it lifts, and the card would stay held without this.
    layer.on(Pointer::ReleaseOutside, own(&SouthHand::onRelease));
}

void SouthHand::setEnabled(bool enabled) {
    enabled_ = enabled;
    // Enabling also ends a lock that a snap back has left, even if its card is still sliding.
    if (enabled)
        southLocked_ = false;
    else
        letGo();
}

CardList SouthHand::raisedCards() const {
    CardList raised;
    std::ranges::copy_if(hand(), std::back_inserter(raised), &TrickCard::raised);
    return raised;
}

void SouthHand::lowerAll() {
    for (const CardRef& card : hand())
        card->setRaised(false);
}

bool SouthHand::isOverPlayArea(const TrickCard& card) const {
    return card.face().getHitBox().overlaps(table_.obj("playArea"));
}

bool SouthHand::checkPlay(const TrickCard& card) {
    const Refusal refusal = rule_(card.id());
    if (refusal)
        table_.errorMessage(std::string(*refusal));
    return !refusal;
}

void SouthHand::onPress(PointerEvent& press) {
    const auto pressed =
        std::ranges::find_if(hand(), [&](const CardRef& card) { return press.target->isInside(*card); });
    // While a card is held, a second finger is ignored. A new press of the same finger gets
    // through, and letGo first returns the card it still holds.
    if (!enabled_ || !isCardsSelectable || pressed == hand().end() || (held_ && press.touchId != heldBy_))
        return;
    const CardRef card = *pressed;
    letGo();
    SoundMananger::playSound("CardPlaySound");
    if (chooser)
        return chooser(*card);

    // Read before lowerAll, which would wipe it out. So a second press on a raised card lowers it,
    // and a press on another moves the selection there.
    const bool wasRaised = card->raised();
    lowerAll();
    card->setRaised(!wasRaised);
    // A card on its way to its place would be pulled out of the finger.
    if (!mayPlay() || southLocked_ || isTweening(*card))
        return;
    held_ = card;
    heldFrom_ = card->position();
    heldBy_ = press.touchId;
    dragged_ = false;
    card->startDrag();
    table_.hideErrorMessage();
    Scheduler::getInstance().addFrameListener(own(&SouthHand::checkDrag));
}

void SouthHand::onClickedBoard(PointerEvent& tap) {
    const CardList raised = raisedCards();
    if (mayPlay() && !raised.empty() && checkPlay(*raised.front()))
        send(*raised.front(), tap.position);
}

void SouthHand::checkDrag() {
    // Once set, this stays for the whole gesture, so a card carried back to its start still counts
    // as dragged.
    if (!dragged_ && (held_->position() - heldFrom_).length() > DRAG_SLOP) {
        dragged_ = true;
        held_->raise();
        held_->face().fitIndex();
        held_->setRaised(true);
    }
    // Asks the rule directly, since checkPlay would show its error message on each frame.
    held_->face().setHighlight(mayPlay() && isOverPlayArea(*held_) && !rule_(held_->id()));
}

void SouthHand::onRelease(PointerEvent& release) {
    if (!held_ || release.touchId != heldBy_)
        return;
    // The finger may have moved since the last frame. It must come before endDrag, which empties
    // held_.
    checkDrag();
    const CardRef card = endDrag();
    // The press has raised it, and the next click on the felt would play it.
    if (release.cancelled)
        card->setRaised(false);
    if (mayPlay() && isOverPlayArea(*card) && checkPlay(*card))
        send(*card, release.position);
    else
        snapBack(card);
}

void SouthHand::letGo() {
    if (held_)
        snapBack(endDrag());
}

CardRef SouthHand::endDrag() {
    Scheduler::getInstance().removeFrameListener(own(&SouthHand::checkDrag));
    held_->stopDrag();
    held_->face().setHighlight(false);
    return std::exchange(held_, nullptr);
}

double SouthHand::homeX(const CardRef& card) const {
    const auto stray = std::ranges::find(strays_, card, &Stray::card);
    return stray == strays_.end() ? card->x() : stray->homeX;
}

void SouthHand::snapBack(const CardRef& card) {
    // A finished move has its card back in place, so its own x can be trusted again by homeX.
    std::erase_if(strays_, [](const Stray& stray) { return !stray.move.active(); });
    // A later sort moves the cards and leaves the list, so the order is read from the felt.
    CardList shown = hand();
    // The dropped card counts where it was picked up and a sliding one where it belongs. With
    // cards at 0, 40 and 80, the middle one dropped at 300 still sorts as 40 and gets slot 1.
    std::ranges::stable_sort(shown, {}, [&](const CardRef& held) { return held == card ? heldFrom_.x : homeX(held); });
    const auto slot = std::ranges::find(shown, card);
    // The card has left the hand during the drag, so there is no slot to return to.
    if (slot == shown.end())
        return;
    if (!dragged_)
        return card->setPosition(heldFrom_);
    // A layout that was queued during the drag knows the card's place better, and must come last.
    const bool laidOutLater = isTweening(*card);
    Tween move = cards_.slideToSlot(*card, Seat::South, static_cast<int>(slot - shown.begin()), SNAP_BACK);
    if (!laidOutLater)
        table_.animTimeline.append(move);
    southLocked_ = hasDragLock;
    move.onEnd(own([this] { southLocked_ = false; }));
    strays_.push_back({card, heldFrom_.x, move});
    restack(shown);
}

void SouthHand::send(const TrickCard& card, Point touch) {
    table_.showLoadingIcon(touch);
    // After a drop held_ is already empty, so the letGo in here does not snap the played card
    // back.
    setEnabled(false);
    table_.propagateMethod("onPlay", {card.id()});
}

} // namespace kelmora::tricks
