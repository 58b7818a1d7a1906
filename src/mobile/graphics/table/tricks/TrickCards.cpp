/*
 * Moves the cards of a trick table between the deck, the hands, the trick and the captured piles.
 * The lists change at once, while the matching moves run later on the table's timeline, so the
 * state of play is read from the lists and not from the felt. Each new card is also noted in
 * created_, from which takeOffFelt clears the table. The restore methods put cards straight in
 * their places and fade them in instead of flying them.
 */
#include "mobile/graphics/table/tricks/TrickCards.h"

namespace kelmora::tricks {
namespace {

constexpr int FULL_DECK = 4 * FULL_HAND;
constexpr Seconds DECK_APPEARS = 0.1s;
constexpr Seconds DEAL_FLIGHT = 0.25s;
constexpr Seconds DEAL_INTERVAL = 0.1s;
constexpr Seconds SLIDE = 0.5s;
constexpr Seconds TRICK_SHOWN = 1s;
constexpr Seconds TRICK_FLIGHT = 1s;
/// Into the table's timeline: the chairs, the zoom and the avatars have settled by then.
constexpr Seconds DELAY_ON_REFRESH = 7s;

int sizeOf(const CardList& cards) {
    return static_cast<int>(cards.size());
}

} // namespace

void TrickCards::setUp() {
    table_.gameScreen->addChildAt(layer_, table_.gameScreen->childIndex(table_.obj("deck")));
}

CardRef TrickCards::inHands(const std::string& id) const {
    for (const CardList& hand : hands_.values)
        if (const CardRef card = findCard(hand, id))
            return card;
    return nullptr;
}

// South is the yardstick. Between tricks the hands are even; a card played by some seats but not
// by others makes them uneven.
bool TrickCards::handsAreEven() const {
    return std::ranges::all_of(SEATS, [this](Seat seat) { return hands_[seat].size() == hands_[Seat::South].size(); });
}

Situation TrickCards::situation() const {
    return {.hand = idsOf(hands_[Seat::South]),
            .leading = handsAreEven(),
            .firstSuit = firstSuit_,
            .firstTrick = std::ranges::count(hands_.values, FULL_HAND, sizeOf) > 0};
}

void TrickCards::takeOffFelt() {
    // The list is taken over now and the cards are removed when the step runs, so cards created in
    // between stay on the felt.
    table_.animTimeline.call(own([gone = std::exchange(created_, {})] {
        for (const CardRef& card : gone)
            card->removeFromParent();
    }));
}

void TrickCards::clearLists() {
    takeOffFelt();
    deck_.clear();
    hands_ = {};
    captured_ = {};
    trick_ = {};
    firstSuit_ = NO_SUIT;
}

CardRef TrickCards::createCard() {
    return created_.emplace_back(ref(layer_->add<TrickCard>()));
}

void TrickCards::createDeck(int size) {
    for (int i = 0; i < std::min(size, FULL_DECK); ++i)
        deck_.emplace_back(createCard())->placeAt(table_.obj("deck"), pileOffset(i));
    // The step works on a copy of the pile, because a deal may take cards out of deck_ before it
    // runs.
    table_.animTimeline.append(tween(DECK_APPEARS)).onStart(own([pile = deck_] {
        for (int i = 0; i < sizeOf(pile); ++i)
            pile[i]->setVisible(showsInPile(i, i + 1 == sizeOf(pile)));
    }));
}

void TrickCards::giveTo(Seat seat, const CardRef& card) {
    hands_[seat].push_back(card);
    // Every other card lets a tap through to the felt.
    card->setTouchEnabled(seat == Seat::South);
}

CardRef TrickCards::draw(Seat seat, const std::string& id) {
    if (deck_.empty())
        return nullptr;
    // Cards leave from the back, the top of the pile, and get their id here.
    const CardRef card = deck_.back();
    deck_.pop_back();
    card->setId(id);
    giveTo(seat, card);
    return card;
}

Moves TrickCards::deal(Seat seat, const Ids& ids, bool showSouth, std::size_t kept) {
    Moves moves;
    for (const std::string& id : ids) {
        // The last `kept` cards stay in the deck, even if ids are left over.
        if (deck_.size() <= kept)
            break;
        // Counted before draw adds the card. It gives both the slot and the delay: into an empty
        // hand, the third card takes index 2 and starts after 0.2 s, while the second is still in
        // flight.
        const int held = sizeOf(hands_[seat]);
        moves.push_back(flyToHand(draw(seat, id), seat, held, DEAL_FLIGHT, showSouth && seat == Seat::South)
                            .delay(held * DEAL_INTERVAL));
    }
    return moves;
}

Tween TrickCards::flyToHand(const CardRef& card, Seat seat, int index, Seconds duration, bool faceUp) {
    // The turning and raising wait for the start of the flight, so that a card waiting for its
    // delay still looks like part of the deck.
    return card->moveTo(marker("hand_", seat), duration, fan_.dealOffset(seat, index))
        .onStart(table_.sound("CardPlaySound"))
        .onStart(own([card, faceUp] {
            card->raise();
            card->show();
            card->setRaised(false);
            card->face().setFliped(!faceUp);
        }));
}

void TrickCards::takeOut(const CardRef& card) {
    for (CardList& hand : hands_.values)
        std::erase(hand, card);
    card->setTouchEnabled(false);
}

// The list comes by value, since clearing the hand would otherwise empty an argument that is the
// hand itself. takeOut also removes the cards from other hands, so none is in two.
void TrickCards::setHand(Seat seat, CardList cards) {
    hands_[seat].clear();
    for (const CardRef& card : cards) {
        takeOut(card);
        giveTo(seat, card);
    }
}

Tween TrickCards::slideToSlot(TrickCard& card, Seat seat, int index, Seconds duration) const {
    // The fan is spread for the size of the hand at this moment, so the lists must be changed
    // before the slide is made.
    return card.moveTo(marker("hand_", seat), duration, fan_.offset(seat, index, sizeOf(hands_[seat])));
}

Moves TrickCards::layOut(Seat seat, const CardList& order) {
    Moves moves;
    for (int i = 0; i < sizeOf(order); ++i)
        moves.push_back(slideToSlot(*order[i], seat, i, SLIDE));
    // A fan is readable only if each card lies on the one before it.
    moves.push_back(delayedStep(0s, own([order] { restack(order); })));
    return moves;
}

void TrickCards::play(Seat seat, const CardRef& card) {
    // Even hands before the card leaves mean that it leads, and its suit is the one to follow.
    // Even hands afterwards mean that the trick is full. With 5 cards each, the lead leaves 4 5 5
    // 5 and the fourth card 4 4 4 4, which clears the suit again.
    if (handsAreEven())
        firstSuit_ = cardSuit(card->id());
    takeOut(card);
    if (handsAreEven())
        firstSuit_ = NO_SUIT;
    trick_[seat] = card;

    // Laid out after takeOut, so that the remaining cards close the gap.
    Moves moves = layOut(seat);
    moves.push_back(
        card->moveTo(marker("discard_", seat), SLIDE).onStart(table_.sound("CardPlaySound")).onStart(own([card] {
            card->setRaised(false);
            card->face().fitIndex();
            card->face().setFliped(false);
        })));
    table_.animTimeline.append(moves);
}

void TrickCards::capture(Seat winner, Callback<> onShown) {
    // The winning card is captured here, before the loop below empties trick_. It is null if the
    // winner has no card in the trick.
    Moves moves{tween(TRICK_SHOWN).onStart(std::move(onShown)).onStart(own([best = trick_[winner]] {
        if (best)
            best->face().setHighlight2(true);
    }))};
    // Seats without a card are passed over. The delay equals the time the trick is shown, so the
    // cards set off as that ends.
    for (const CardRef& card : std::exchange(trick_, {}).values)
        if (card)
            moves.push_back(flyToPile(card, winner).delay(TRICK_SHOWN));
    table_.animTimeline.append(moves);
}

Tween TrickCards::flyToPile(const CardRef& card, Seat winner) {
    // The size before the card is added is its place in the pile. The list grows at once, so the
    // next card of the same trick gets the next place although none has landed.
    const int index = sizeOf(captured_[winner]);
    captured_[winner].push_back(card);
    return card->moveTo(marker("captured_", winner), TRICK_FLIGHT, pileOffset(index))
        .onStart(own([card] {
            card->raise();
            card->face().setHighlight2(false);
            card->face().setFliped(true);
        }))
        .onEnd(own([card, index] { card->setVisible(showsInPile(index)); }));
}

Tween TrickCards::fadeIn(DisplayObject& restored) {
    restored.show();
    // Inserted at a fixed time rather than appended, so that restored cards appear together and
    // not one after another.
    return table_.animTimeline.insert(GameScreen::fadeInRestored(restored, 0s), DELAY_ON_REFRESH);
}

CardRef TrickCards::restoreCard(const std::string& id, bool faceUp) {
    const CardRef card = createCard();
    card->setId(id);
    card->face().setFliped(!faceUp, false);
    fadeIn(*card);
    return card;
}

void TrickCards::restoreHand(Seat seat, const Ids& ids) {
    for (const std::string& id : ids) {
        const CardRef card = restoreCard(id, seat == Seat::South);
        // The slot comes from the hand as filled so far, but the spread from the full number of
        // ids: of five cards, the third gets index 2 in a fan of 5. The hand must be empty at the
        // start.
        card->placeAt(marker("hand_", seat), fan_.offset(seat, sizeOf(hands_[seat]), static_cast<int>(ids.size())));
        giveTo(seat, card);
    }
    restack(hands_[seat]);
}

void TrickCards::restorePlayed(Seat seat, const std::string& id) {
    trick_[seat] = restoreCard(id, true);
    trick_[seat]->placeAt(marker("discard_", seat));
}

void TrickCards::restoreCaptured(Seat seat, const Ids& ids) {
    for (int i = 0; i < std::ssize(ids); ++i) {
        const CardRef card = captured_[seat].emplace_back(restoreCard(ids[i], false));
        card->placeAt(marker("captured_", seat), pileOffset(i));
        // Must follow restoreCard, whose fadeIn shows the card; those that the pile does not show
        // are hidden again here.
        card->setVisible(showsInPile(i, i + 1 == std::ssize(ids)));
    }
}

} // namespace kelmora::tricks
