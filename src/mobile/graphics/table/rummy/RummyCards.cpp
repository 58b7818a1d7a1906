/*
 * Keeps the cards in lists, one for each hand and one each for deck and discards, and moves their
 * pictures to match. The lists change at once, while pictures follow by tweens or by steps on the
 * table's timeline, so the two can differ for a while. The back of a pile's list is its top. After
 * sorting, arranging or moving a card, layOutHand, stackDeck or stackDiscards must be called to
 * put the pictures in place. clearLists starts a new generation, by which queued steps of an older
 * one know that their piles are gone.
 */
#include "mobile/graphics/table/rummy/RummyCards.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CardId.h"
#include "platform/core/Log.h"

namespace kelmora::rummy {
namespace {

/// What a pile card is called until the server names it.
constexpr const char* PLACEHOLDER = "o01";
/// Showing one card in so many makes a pile look full.
constexpr std::size_t PILE_SAMPLE = 8;
// In a climbing pile the card at index 9 lies 9 / 4 = 2 units up and to the left.
constexpr std::size_t CARDS_PER_CLIMB = 4;
constexpr double NORTH_STEP = 25;
constexpr double SIDE_START = 113;
constexpr int MARK_LOOKS = 3;
constexpr Size DROP_BOX{56, 80};

constexpr Seconds STEP = 0.1s;
constexpr Seconds DEAL_FLIGHT = 0.25s;
constexpr Seconds RESTORED_FADE = 0.4s;
constexpr Seconds REVEAL = 0.4s;
constexpr Seconds PUT_BACK = 0.2s;
constexpr Seconds PUT_BACK_ON_DECK = 0.25s;

void showSide(Card& card, bool faceDown) {
    if (card.fliped() != faceDown)
        card.setFliped(faceDown, card.visible());
}

} // namespace

Ids idsOf(const CardList& cards) {
    Ids ids;
    for (const auto& card : cards)
        ids.push_back(card->value());
    return ids;
}

bool holds(const CardList& cards, const Card& card) {
    return std::ranges::any_of(cards, [&](const auto& held) { return held.get() == &card; });
}

// Ids need not be unique, since unnamed pile cards share the placeholder; the first match wins,
// and no match gives null.
std::shared_ptr<Card> findCard(const CardList& cards, const std::string& id) {
    const auto found = std::ranges::find(cards, id, &Card::value);
    return found == cards.end() ? nullptr : *found;
}

std::shared_ptr<Card> takeCard(CardList& cards, const std::string& id) {
    const auto card = findCard(cards, id);
    // Erased by pointer, so another card with the same id stays. A null from the search matches
    // nothing.
    std::erase(cards, card);
    return card;
}

Rect dropBox(const Card& card) {
    const Size size{DROP_BOX.width * card.scaleX(), DROP_BOX.height * card.scaleY()};
    return {card.x() - size.width / 2, card.y() - size.height / 2, size.width, size.height};
}

RummyCards::RummyCards(GameScreen& table, RummyLayout spacing)
    : TablePart(table), layout(spacing), layer_(make<Clip>()) {
    layer_->setName("cards");
    table_.gameScreen->addChildAt(layer_, table_.gameScreen->childIndex(table_.obj("deck")));
}

// Lists

CardList& RummyCards::getHandList(const Position& seat) {
    // A seat the table does not have gives the user's own hand, so a caller that must not change
    // that checks hasSeat first, as deal does.
    return hands_[table_.hasSeat(seat) ? seat : table_.myPlayerPos];
}

Ids RummyCards::getMySelectedCardIds() {
    CardList selected = myHand();
    std::erase_if(selected, [](const auto& card) { return !card->selected; });
    return idsOf(selected);
}

std::shared_ptr<Card> RummyCards::takeFromHands(const std::string& id) {
    for (auto& [seat, hand] : hands_)
        if (const auto card = takeCard(hand, id)) {
            // moveTo leaves the dragged card alone, so a card that kept this mark could not be
            // moved to its new place.
            if (card == dragged)
                std::exchange(dragged, nullptr)->stopDrag();
            setPlayable(*card, false);
            card->child("cardMeldMark").hide();
            card->fitIndex();
            card->selected = false;
            card->setHighlight3(false);
            return card;
        }
    return nullptr;
}

std::shared_ptr<Card> RummyCards::createCard(const std::string& id) {
    const auto card = make<Card>(id, true);
    card->placeLike(table_.obj("deck"));
    card->hide();
    card->setTouchable(false);
    // The handler holds a plain reference; a shared pointer inside the card's own handler would
    // keep the card alive for good.
    card->onPress(own([this, &self = *card](PointerEvent& press) { pressed.emit(self, press); }));
    layer_->addChild(card);
    cards_.push_back(card);
    return card;
}

void RummyCards::clearLists() {
    ++generation_;
    for (const auto& card : cards_)
        setPlayable(*card, false);
    // The lists empty at once, but the old pictures leave only when this step runs, and the step
    // owns them until then.
    if (!cards_.empty())
        table_.appendStep(100ms, [old = std::exchange(cards_, {})] {
            for (const auto& card : old)
                card->removeFromParent();
        });
    hands_.clear();
    deckList.clear();
    discardList.clear();
    dragged.reset();
    pileDrop_ = 0;
}

void RummyCards::createDeck(int deckSize, const Ids& discardPile) {
    clearLists();
    for (int i = 0; i < deckSize; ++i)
        deckList.push_back(createCard(PLACEHOLDER));
    for (const std::string& id : discardPile)
        if (isCardId(id))
            discardList.push_back(createCard(id));
    // Queued after the removal of the old cards. If another deck has been made meanwhile, that
    // deck's own step does the stacking.
    table_.animTimeline.append(tween(STEP).onStart(own([this, hand = generation_] {
        if (hand != generation_)
            return;
        table_.obj("trash_area").show();
        stackDeck(0s);
        stackDiscards(0s);
    })));
}

// The top card takes the given id as it leaves. An empty pile or a bad id leaves the pile
// untouched and gives null, which the caller must expect.
std::shared_ptr<Card> RummyCards::removeCardFromDeck(const std::string& id) {
    if (deckList.empty() || !isCardId(id)) {
        logging::error("Cannot draw \"" + id + "\" from a pile of " + std::to_string(deckList.size()));
        return nullptr;
    }
    const auto card = deckList.back();
    deckList.pop_back();
    card->setValue(id);
    return card;
}

void RummyCards::nameDeckTop(const std::string& id) {
    if (!deckList.empty() && isCardId(id))
        deckList.back()->setValue(id);
}

// The hands are filled before this returns; the tweens only show it and are handed to the caller.
// In each round, every seat that still has ids left gets one card.
std::vector<Tween> RummyCards::deal(const Map& hands, const Position& firstPosition, bool refresh) {
    std::vector<Tween> flights;
    const auto fly = [&](const Position& seat, const Ids& ids, std::size_t round) {
        const auto card = removeCardFromDeck(ids[round]);
        if (!card)
            return;
        CardList& hand = getHandList(seat);
        const Clip& marker = table_.obj("hand_" + seat);
        // Taken before the card joins the hand, so the size is the card's index. The count stops
        // at handSize, so a card too many does not shift a centred hand.
        const Point slot = marker.position() + slotOffset(seat, hand.size(), std::min(ids.size(), layout.handSize));
        hand.push_back(card);
        Tween flight = GameScreen::createTween(*card, marker, refresh ? 0s : DEAL_FLIGHT, slot,
                                               refresh ? 0s : STEP * static_cast<double>(round));
        // The count is read now, not in the flight: from a pile of 40 the first flight reports 39,
        // the next 38.
        flight.ease(Ease::QuadInOut)
            .onStart(own(
                [this, card, refresh, mine = seat == table_.myPlayerPos, left = deckList.size(), hand = generation_] {
                    if (hand == generation_)
                        dealt.emit(left);
                    card->raise();
                    card->setFliped(!mine, false);
                    card->show();
                    if (!refresh)
                        SoundMananger::playSound("CardPlaySound");
                }));
        if (refresh)
            flight.onEnd(own([card] {
                card->setAlpha(0);
                tween(*card, RESTORED_FADE).alpha(1);
            }));
        flights.push_back(flight);
    };
    for (std::size_t round = 0; round < layout.handSize + (refresh ? 1 : 0); ++round)
        for (const Position& seat : dealOrder(firstPosition))
            if (const auto ids = hands.getValue(seat).to<Ids>(); table_.hasSeat(seat) && round < ids.size())
                fly(seat, ids, round);
    return flights;
}

void RummyCards::turnOver(const Ids& topFirst) {
    CardList pile;
    // Read backwards, because the top belongs at the back: ids a, b, c make the pile c, b, a.
    for (auto id = topFirst.rbegin(); id != topFirst.rend(); ++id) {
        auto card = takeCard(discardList, *id);
        if (card || (card = takeCard(deckList, *id))) {
            setPlayable(*card, false);
            pile.push_back(card);
        }
    }
    for (const auto& card : std::exchange(deckList, pile))
        card->hide();
}

void RummyCards::moveCardToHand(const std::shared_ptr<Card>& card, const Position& seat) {
    if (card == dragged)
        std::exchange(dragged, nullptr)->stopDrag();
    setPlayable(*card, false);
    card->show();
    CardList& hand = getHandList(seat);
    auto place = hand.end();
    // A hand already full takes the card in its sorted place and marks it; otherwise the card goes
    // at the end. The place is a count, not a search, so it is valid even in a hand out of order.
    // Into 3, 5, 9 another 5 goes at index 2, after its equal.
    if (&hand == &myHand() && hand.size() == layout.handSize) {
        place = hand.begin() + std::ranges::count_if(hand, [&](const auto& held) {
                    return !orderCard(card->value(), held->value(), orderBySuit);
                });
        card->setHighlight3(true);
    }
    hand.insert(place, card);
    SoundMananger::playSound("CardPlaySound");
}

void RummyCards::sortMyHand() {
    std::ranges::stable_sort(
        myHand(), [this](const auto& a, const auto& b) { return orderCard(a->value(), b->value(), orderBySuit); });
}

void RummyCards::arrangeMyHand(const Ids& order) {
    // Cards are sorted by where their ids stand in the order; those not in it compare as its end
    // and go last, in the order they had.
    std::ranges::stable_sort(myHand(), {}, [&](const auto& card) { return std::ranges::find(order, card->value()); });
}

void RummyCards::markMelds(const Melds& melds) {
    for (const auto& card : myHand())
        card->child("cardMeldMark").hide();
    int number = 0;
    for (const Ids& meld : melds) {
        for (const std::string& id : meld)
            if (const auto card = findCard(myHand(), id)) {
                card->child("cardMeldMark").gotoAndStop(number % MARK_LOOKS + 1);
                card->child("cardMeldMark").show();
            }
        ++number;
    }
}

void RummyCards::clearDrawnMarks() {
    for (const auto& card : myHand())
        if (card->highlight3())
            card->setHighlight3(false);
}

// The picture

Point RummyCards::slotOffset(const Position& seat, std::size_t index, std::size_t count) const {
    if (seat == table_.myPlayerPos)
        return {layout.southStep * static_cast<double>(index), 0};
    const double gap = static_cast<double>(layout.handSize) - static_cast<double>(count);
    // Rounded toward zero: 4 cards of 9 leave a gap of 5 and start at place 2, while 10 cards, a
    // gap of -1, still start at place 0.
    const double place = static_cast<double>(index) + (layout.centred ? std::trunc(gap / 2) : 0);
    if (seat == "NORTH")
        return {-NORTH_STEP * place, 0};
    const double along = layout.sideStep * place - SIDE_START;
    return {0, seat == "EAST" ? along : -along};
}

void RummyCards::moveTo(Card& card, const DisplayObject& marker, Point position, Seconds duration) {
    if (&card == dragged.get())
        return;
    card.raise();
    if (duration > 0s && card.visible()) {
        // A card on its slot but still tweening is only passing, so it needs a new target too.
        if (card.position() != position || card.scaleX() != marker.scaleX() || isTweening(card))
            tween(card, duration).like(marker).to(position);
        return;
    }
    stopTweens(card);
    card.placeLike(marker);
    card.setPosition(position);
}

void RummyCards::raiseDragged() {
    // One that is merely pressed stays among its neighbours.
    if (dragged && dragged->position() != Point{dragged->initialDragX, dragged->initialDragY})
        dragged->raise();
}

void RummyCards::layOutHand(const Position& seat, Seconds duration) {
    const bool mine = seat == table_.myPlayerPos;
    const Clip& marker = table_.obj("hand_" + seat);
    const CardList& hand = getHandList(seat);
    for (std::size_t i = 0; i < hand.size(); ++i) {
        showSide(*hand[i], !mine);
        hand[i]->show();
        hand[i]->setTouchEnabled(mine);
        hand[i]->raise();
        moveTo(*hand[i], marker, marker.position() + slotOffset(seat, i, hand.size()), duration);
    }
    raiseDragged();
}

void RummyCards::reveal(const Position& seat, double spread, double marginY) {
    const Clip& marker = table_.obj("hand_" + seat);
    const CardList& hand = getHandList(seat);
    // Divided by the marker's scale, since the index is fitted in the card's own units: 25 * 1.2 /
    // 0.5 = 60.
    const Size strip = seat == "NORTH" ? Size{NORTH_STEP * spread / marker.scaleX(), Card::SIZE.height}
                                       : Size{Card::SIZE.width, layout.sideStep * spread / marker.scaleY()};
    for (std::size_t n = 0; n < hand.size(); ++n) {
        // Stacked from the top left, so that every index shows.
        const std::size_t i = seat == "EAST" ? n : hand.size() - 1 - n;
        hand[i]->fitIndex(strip, n + 1 < hand.size());
        showSide(*hand[i], false);
        moveTo(*hand[i], marker, marker.position() + slotOffset(seat, i, hand.size()) * spread + Point{0, marginY},
               REVEAL);
    }
}

void RummyCards::stack(const CardList& pile, const DisplayObject& marker, bool faceDown, Seconds duration) {
    for (std::size_t i = 0; i < pile.size(); ++i) {
        Card& card = *pile[i];
        const double climb = layout.climbing ? static_cast<double>(i / CARDS_PER_CLIMB) : 0;
        // The top two always show; of 20 cards the visible ones are 0, 8, 16, 18 and 19.
        const bool shown = i + 2 >= pile.size() || i % PILE_SAMPLE == 0;
        if (!shown)
            card.hide();
        showSide(card, faceDown);
        moveTo(card, marker, marker.position() + Point{-climb, pileDrop_ - climb}, duration);
        // Shown only after the move, because moveTo puts a hidden card in place at once rather
        // than flying it there.
        card.setVisible(shown);
    }
    raiseDragged();
}

void RummyCards::stackDeck(Seconds duration) {
    stack(deckList, table_.obj("deck"), true, duration);
}

void RummyCards::stackDiscards(Seconds duration) {
    stack(discardList, table_.obj("discard"), false, duration);
}

void RummyCards::lowerPiles(double by, Seconds duration) {
    // Kept for later stacking too, until clearLists sets it back to 0.
    pileDrop_ = by;
    stackDeck(duration);
    stackDiscards(duration);
}

// The lists decide where the card returns, not the place it was dropped; a card in none of these
// stays put.
void RummyCards::putBack(Card& card) {
    if (isMine(card))
        layOutHand(table_.myPlayerPos, PUT_BACK);
    else if (holds(discardList, card))
        stackDiscards(PUT_BACK);
    else if (holds(deckList, card))
        stackDeck(PUT_BACK_ON_DECK);
}

void RummyCards::restoreDraggedCard(Card& card) {
    if (holds(discardList, card))
        return putBack(card);
    // The place is looked up when the step runs, since the card may have changed lists by then.
    table_.animTimeline.append(tween(isMine(card) ? PUT_BACK : PUT_BACK_ON_DECK))
        .onStart(own([this, dropped = ref(card)] { putBack(*dropped); }));
}

void RummyCards::setPlayable(Card& card, bool playable) {
    card.setTouchEnabled(playable);
    if (!playable)
        card.setHighlight(false);
}

void RummyCards::setTopPlayable(const CardList& pile, bool playable) {
    // An empty pile never enters the loop, so back() is only asked of a pile with cards.
    for (const auto& card : pile)
        setPlayable(*card, playable && card == pile.back());
}

} // namespace kelmora::rummy
