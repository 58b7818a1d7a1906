#pragma once

#include "mobile/buraco/RoundPart.h"

namespace kelmora::buraco {

/// The discard pile as it is seen: its cards, gathered or fanned out, its counter and Tranca's lock.
class DiscardPile : public RoundPart {
public:
    explicit DiscardPile(Round& round);

    void show();

    /// From the bottom up. A card counts from the start of its flight.
    const std::vector<Card*>& cards() const { return graphicDiscard_; }
    bool empty() const { return graphicDiscard_.empty(); }
    /// In Tranca a 3 on top keeps the next player from taking the pile.
    bool isLocked() const;

    // The answers of the server or the engine

    void discardCard(Seat seat, const std::string& id, const CardIds& hand, int discardSize);
    void boughtDiscardPile(Seat seat, const CardIds& hand, const CardIds& pile);
    /// Restores one card.
    void createCardOnDiscard(const std::string& id, int discardSize);
    void refreshDiscardSize();
    /// The flight of a card onto the pile. It is not queued.
    Tween moveCardToDiscard(Card& card, int discardSize);

    // Looking at it

    bool isFannedOut() const { return showingDiscard_; }
    /// Whether the player sees it so, which comes later.
    bool isSpread() const { return isSpread_; }
    void fanOut(bool selectCards);
    void putDiscardBack();
    /// The pile no longer counts as fanned out, though its cards stay where they are until the answer moves them.
    void forgetFan() { showingDiscard_ = false; }
    bool isSelected() const;
    void select(bool selected);

private:
    void cardSentToDiscard(Card& card, int discardSize);
    void onTaken();
    void setCount(int discardSize);
    void showLock(bool shown);
    void arrangeCards(bool selectCards);
    void spreadCards(bool selectCards);
    void gatherCards();
    Tween slide(Card& card, Point place);
    void stopSlides();

    std::vector<Card*> graphicDiscard_;
    /// The slides of the fan, which a buy of the pile overtakes.
    std::vector<Tween> discardTweens_;
    bool showingDiscard_ = false;
    /// Where the cards lie, which follows `showingDiscard_` on the timeline.
    bool isSpread_ = false;
    bool showsLock_ = false;
};

} // namespace kelmora::buraco
