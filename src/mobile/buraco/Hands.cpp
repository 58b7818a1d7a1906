/*
 * Holds each seat's ids in order and derives the places of the cards from them. A change of hand
 * is first stored with `set`, then the moves are built from the stored order, and `settle`
 * restacks the cards and fits their faces. Arrivals for the player are counted in
 * `southHandLocks_`, and sorting goes through a request whose answer `handSorted` accepts only
 * while one is awaited.
 */
#include "mobile/buraco/Hands.h"

#include "mobile/buraco/HandLayout.h"
#include "mobile/buraco/Round.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CollectionUtils.h"

namespace kelmora::buraco {
namespace {

/// How far a selected card stands out of a hand that is laid out anew.
constexpr double SELECTED_LIFT = 20;

int sizeOf(const CardIds& hand) {
    return static_cast<int>(hand.size());
}

} // namespace

Hands::Hands(Round& round) : RoundPart(round) {
    putAway({"sort_button"});
    obj("sort_button").onPress(own(&Hands::toggleSortMode));
}

std::optional<Seat> Hands::holderOf(const std::string& id) const {
    for (const Seat seat : {Seat::South, Seat::North, Seat::East, Seat::West})
        if (CollectionUtils::contains(of(seat), id))
            return seat;
    return std::nullopt;
}

const Clip& Hands::anchor(Seat seat) const {
    return obj("card_" + seatName(seat) + "_base");
}

Point Hands::placeOf(Seat seat, const std::string& id) const {
    // An id that is not in the hand gets the place of the first card.
    const int index = std::max(CollectionUtils::indexOf(of(seat), id), 0);
    return handPlace(seat, anchor(seat).position(), index, sizeOf(of(seat)));
}

Tween Hands::arrival(Tween move, Seat seat, const CardIds& hand) {
    const int lock = seat == Seat::South ? 1 : 0;
    // The lock is taken when the arrival is built, not when it starts, so the hand is locked while
    // the flight waits in the queue. It is a count because several arrivals can be pending. A
    // returned tween that never runs would leave the hand locked.
    southHandLocks_ += lock;
    return move.onEnd(own([this, seat, hand, lock] {
        southHandLocks_ -= lock;
        settle(seat, hand);
    }));
}

Tween Hands::moveCardToHand(Seat seat, Card& card, const std::string& id) {
    setSelected(card, false);
    table_.hideLoadingIcon();
    // The only loop during a hand is the ticking of the player's clock.
    if (seat == Seat::South)
        SoundMananger::stopLoop();
    return arrival(flight(card, anchor(seat), placeOf(seat, id)), seat, of(seat)).onStart(own([this, seat, &card] {
        // In flight the card lies on the labels layer; `settle` brings it back to the card layer
        // on landing.
        round_.cards.labelsLayer->addChild(card);
        setSelected(card, false);
        card.setAlpha(1);
        card.setFliped(seat != Seat::South);
    }));
}

std::vector<Tween> Hands::adjustCardsOnHand(Seat seat) const {
    std::vector<Tween> moves;
    for (const std::string& id : of(seat)) {
        Card* card = round_.cards.getCard(id);
        // A card already held by a meld of the player's team is left out, so that the hand does
        // not pull it back.
        if (!card || round_.melds.holds(Team::South, id))
            continue;
        const double lift = seat == Seat::South && card->selected ? SELECTED_LIFT : 0;
        moves.push_back(flight(*card, anchor(seat), placeOf(seat, id) - Point{0, lift}));
    }
    return moves;
}

void Hands::sortCardLayers(Seat seat, const CardIds& hand) const {
    std::vector<Card*> cards = round_.cards.getCards(hand);
    // The card added last lies on top, so for North and East the first card of the hand ends up
    // uppermost.
    if (seat == Seat::North || seat == Seat::East)
        std::ranges::reverse(cards);
    for (Card* card : cards)
        round_.cards.cardLayer->addChild(*card);
}

void Hands::settle(Seat seat, const CardIds& hand) const {
    sortCardLayers(seat, hand);
    if (seat != Seat::South)
        return;
    const double scale = anchor(seat).scaleX();
    const int count = sizeOf(hand);
    // The strip is what the next card leaves visible, in the card's own unscaled units: at a scale
    // of 0.5, a step of 38 becomes 76. With two lines only the drop of 57 counts as its height.
    const Size strip{getHandSpace(cardsInFirstLine(count)) / scale,
                     count > SECOND_LINE_LIMIT ? SECOND_LINE_DROP / scale : Card::SIZE.height};
    const std::vector<Card*> cards = round_.cards.getCards(hand);
    // The last card has nothing over it. With an empty hand the loop does not run, so `back` is
    // not called.
    for (Card* card : cards)
        card->fitIndex(strip, card != cards.back());
}

void Hands::removeColorFromCards(Seat seat) const {
    for (Card* card : round_.cards.getCards(of(seat)))
        clearNewMarks(*card);
}

void Hands::reveal(Seat seat, const CardIds& hand) const {
    for (int i = 0; i < sizeOf(hand); ++i) {
        Card* card = round_.cards.getCard(hand[i]);
        if (!card)
            continue;
        clearNewMarks(*card);
        card->fitIndex();
        card->setFliped(false);
        // The index counts ids without a card too, so such an id leaves a gap.
        card->setPosition(revealedPlace(seat, anchor(seat).position(), i, sizeOf(hand)));
        // Over the avatars. East's cards have their index at the lower end, so each goes under the one before.
        Clip& layer = *round_.cards.labelsLayer;
        layer.addChildAt(ref(*card), seat == Seat::East ? 0 : layer.numChildren());
    }
}

void Hands::offerSort() {
    obj("sort_button").setVisible(variant_.hasSortButton());
    requestSort(true);
}

void Hands::toggleSortMode() {
    // While an answer is awaited, a further press is ignored.
    if (!waitingForHandSort_)
        requestSort(!sortBySuit_);
}

void Hands::requestSort(bool bySuit) {
    sortBySuit_ = bySuit;
    // Set before the request goes out, because `handSorted` drops an answer that finds it unset.
    waitingForHandSort_ = true;
    obj("sort_button").gotoAndPlay(1);
    table_.propagateMethod(bySuit ? "onSortBySuit" : "onSortByNumber");
}

void Hands::handSorted(Seat seat, const CardIds& hand) {
    if (!waitingForHandSort_)
        return;
    set(seat, hand);
    std::vector<Tween> moves = adjustCardsOnHand(seat);
    // This tween moves nothing. It restacks the hand as it starts and, for the player's hand,
    // frees the sort button as it ends; another seat's answer leaves the button waiting.
    moves.push_back(tween(CARD_TIME).onStart(own([this, seat, hand] { settle(seat, hand); })).onEnd(own([this, seat] {
        if (seat == Seat::South)
            waitingForHandSort_ = false;
    })));
    timeline().append(moves);
}

} // namespace kelmora::buraco
