/*
 * Keeps the draw pile's count and the back on top in step with the cards that leave it. A tap only
 * sends a request; a card moves once `boughtFromDrawDeck` or `moveCardFromDeckToDiscard` is
 * called, which creates it at the pile and queues its flight. The count and the back change when
 * that flight starts, so queued draws count down in the order in which they are played.
 */
#include "mobile/buraco/DrawPile.h"

#include "mobile/buraco/Round.h"

namespace kelmora::buraco {
namespace {

/// A bought card jumps up from the pile at this size.
constexpr double BOUGHT_ZOOM = 1.93;

} // namespace

DrawPile::DrawPile(Round& round) : RoundPart(round) {
    putAway({"deck", "deck2", "deck_slot", "deck_area", "count_back"});
    obj("deck_area").setHandCursor(true);
    obj("deck_area").onTap(own(&DrawPile::onTap));
}

void DrawPile::createDeck(int deckSize) {
    setSize(deckSize);
    obj("deck_area").show();
    round_.discardGestures.enable();
}

void DrawPile::show() {
    obj("deck_slot").show();
    obj("count_back").show();
}

// A negative size is held at 0, so a removal at 0 leaves 0.
void DrawPile::setSize(int deckSize) {
    deckSize_ = std::max(deckSize, 0);
    obj("count_back").text("size").setText(deckSize_);
}

void DrawPile::updateTopCard(const std::string& topCard, bool refresh) {
    if (!topCard.empty()) {
        // "b" shows `deck` and "a" shows `deck2`; another letter hides both.
        obj("deck").setVisible(topCard == "b");
        obj("deck2").setVisible(topCard == "a");
    }
    if (refresh)
        for (Clip* piece : {&obj("deck"), &obj("deck2"), &obj("count_back"), &round_.melds.divider()})
            GameScreen::fadeInRestored(*piece, 0s);
}

void DrawPile::onTap(PointerEvent& tap) {
    if (!table_.isMyTurn())
        return table_.errorMessage("notyourturn");
    table_.showLoadingIcon(tap.position);
    table_.propagateMethod("onPlay", {"BUY"});
    round_.discardGestures.dropHint();
}

void DrawPile::removeTopCard(const std::string& topCard) {
    setSize(deckSize_ - 1);
    if (deckSize_ == 0)
        putAway({"deck", "deck2"});
    updateTopCard(topCard);
}

void DrawPile::boughtFromDrawDeck(Seat seat, const std::string& id, const CardIds& hand, const std::string& topCard) {
    // The hand must hold the new card before the flight is made, because the flight's target is
    // the card's index in it.
    round_.hands.set(seat, hand);
    round_.boughtThisTurn = true;
    if (seat == Seat::South) {
        round_.discardPile.putDiscardBack();
        round_.discardPile.select(false);
        round_.blink.resetCountColor();
    }
    Card& card = round_.cards.createCard(id, obj("deck"));
    card.setScale(card.scaleX() * BOUGHT_ZOOM);
    timeline().append(round_.hands.moveCardToHand(seat, card, id)).onStart(own([this, &card, topCard] {
        removeTopCard(topCard);
        card.setHighlight3(true);
        playCardSound();
    }));
    // Queued behind the flight, this moves the seat's other cards to the places that the larger
    // hand gives them.
    timeline().append(round_.hands.adjustCardsOnHand(seat));
}

void DrawPile::moveCardFromDeckToDiscard(const std::string& id, const std::string& topCard) {
    Card& card = round_.cards.createCard(id, obj("deck"));
    // The count handed over is 1, whatever the discard pile holds.
    timeline().append(round_.discardPile.moveCardToDiscard(card, 1)).onStart(own([this, topCard] {
        removeTopCard(topCard);
    }));
}

} // namespace kelmora::buraco
