#pragma once

#include "mobile/maumau/Part.h"

namespace kelmora::maumau {

/// The draw pile, the discard pile, and the reshuffle of one into the other.
class Piles : public Part {
public:
    using Part::Part;

    void setUp();
    void clear();

    void setDeckSize(int size) { deckSize_ = std::max(size, 0); }
    /// Redraws the draw pile, one back for each ten cards, as that deck ("a" or "b"); any other text keeps the deck.
    void updateTopCard(const std::string& deckLetter, bool refresh = false);
    /// One card less, and `deckLetter` is that of the next.
    void takeTopCard(const std::string& deckLetter);
    /// Where cards leave the draw pile.
    const DisplayObject& getTopCardBase() const;

    void moveCardFromDeckToDiscard(const std::string& id, const std::string& topCard);
    /// `hand` is what the seat keeps, and `direction` the direction of play before the card.
    void moveCardToDiscard(const Position& seat, const CardRef& card, const CardIds& hand, int pileIndex,
                           int direction);
    void createCardOnDiscard(const std::string& id);
    void resetGraphicDiscard(const std::string& id);

    // The four steps of a reshuffle
    void onMoveLastCardToTemp(const std::string& id);
    void onFaceDownDiscardPile(const CardIds& ids);
    void onDiscardToDeck(const CardIds& ids);
    void moveLastCardToDiscardPile(const std::string& id);

private:
    Clip& discard() const { return table_.obj("discard"); }
    Tween ontoPile(const CardRef& card, Seconds time, Point offset, const CardIds& hand = {});
    void cardSentToDiscard(Card& card);

    int deckSize_ = 0;
    std::vector<CardRef> backs_;
    /// Bottom first.
    std::vector<CardRef> graphicDiscard_;
};

} // namespace kelmora::maumau
