/*
 * Turns touches on cards and felt into a selection and into play requests. A press on one of the
 * player's cards toggles it and starts a sweep, during which each card entered is toggled too,
 * until the same finger is released. `selectedCards_` holds ids in the order of selection, and
 * `requestPlay` sends it without clearing it.
 */
#include "mobile/buraco/HandSelection.h"

#include "mobile/buraco/CardFacts.h"
#include "mobile/buraco/Round.h"
#include "mobile/utils/CollectionUtils.h"
#include "platform/display/Stage.h"

namespace kelmora::buraco {
namespace {

constexpr double LIFT = 10;
/// A lift is queued all the same, so that it cannot fight a flight of the card.
constexpr Seconds LIFT_TIME = 0.01s;

} // namespace

HandSelection::HandSelection(Round& round) : RoundPart(round) {
    obj("table").onTap(own(&HandSelection::onFeltTap));
    // Heard on the stage and in the capture phase, so the sweep also ends when the finger is
    // lifted away from the cards.
    Stage::getInstance().on(Pointer::Release, own(&HandSelection::onRelease), Phase::Capture);
}

void HandSelection::listenTo(Card& card, const std::string& id) {
    card.onPress(own([this, id](PointerEvent& press) { onCardPress(id, press); }));
    card.on(Pointer::Enter, own([this, id] {
                if (isSelecting() && canSelect(id))
                    selectCardOnSouthHand(id);
            }));
}

void HandSelection::onCardPress(const std::string& id, const PointerEvent& press) {
    const std::optional<Seat> holder = round_.hands.holderOf(id);
    // The offered pile comes first: a press that takes it must neither put the fan back nor select
    // the card.
    if (holder == Seat::South && round_.discardGestures.takeOfferedPile(press))
        return;
    if (holder && holder != Seat::South)
        otherHandPressed.emit();
    round_.discardPile.putDiscardBack();
    // With a closed pile the marks tell which cards came from it, until they have been melded.
    if (!variant_.hasClosedDiscard)
        round_.hands.removeColorFromCards(Seat::South);

    // A second finger pressed during a sweep selects nothing, and its release does not end the
    // sweep.
    if (!isSelecting() && canSelect(id)) {
        selectCardOnSouthHand(id);
        sweepingTouch_ = press.touchId;
    }
}

void HandSelection::onRelease(const PointerEvent& release) {
    if (release.touchId == sweepingTouch_)
        sweepingTouch_.reset();
}

void HandSelection::onFeltTap(PointerEvent& tap) {
    if (table_.gameBegan)
        requestPlay("PLAY_MELD", std::nullopt, tap);
}

bool HandSelection::canSelect(const std::string& id) const {
    return !round_.hands.isLocked() && round_.hands.holderOf(id) == Seat::South;
}

void HandSelection::selectCardOnSouthHand(const std::string& id) {
    // A second touch takes a card out again. While the pile is fanned out, cards can only be taken
    // out.
    if (CollectionUtils::contains(selectedCards_, id) || round_.discardPile.isFannedOut()) {
        deselect(id);
    } else {
        const auto fits = [&](const std::string& other) { return canStandTogether(id, other, variant_); };
        // The new card must fit every selected one. If a single one clashes, the whole selection
        // is dropped and this card starts a new one.
        if (!std::ranges::all_of(selectedCards_, fits))
            clear();
        selectedCards_.push_back(id);
        show(id, true);
    }
    if (round_.mayDiscard())
        round_.blink.remindToDiscard();
}

void HandSelection::deselect(const std::string& id) {
    if (CollectionUtils::remove(selectedCards_, id))
        show(id, false);
}

void HandSelection::clear() {
    // The list is emptied before the cards are lowered, so it is already clear while `show` runs.
    for (const std::string& id : std::exchange(selectedCards_, {}))
        show(id, false);
}

void HandSelection::show(const std::string& id, bool selected) {
    Card& card = *round_.cards.getCard(id);
    setSelected(card, selected);
    // A card that has left the hand has no place there to be lowered to, so it only loses its
    // mark.
    if (round_.hands.holderOf(id) == Seat::South)
        timeline().append(tween(card, LIFT_TIME).y(round_.hands.placeOf(Seat::South, id).y - (selected ? LIFT : 0)));
}

void HandSelection::requestPlay(const std::string& kind, std::optional<int> meldIndex, const PointerEvent& touch) {
    table_.showLoadingIcon(touch.position);
    table_.propagateMethod("selectCardsAndPlay", {kind, meldIndex, selectedCards_});
}

} // namespace kelmora::buraco
