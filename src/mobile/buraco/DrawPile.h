#pragma once

#include "mobile/buraco/RoundPart.h"

namespace kelmora::buraco {

/// The draw pile with its counter, the tap that buys from it and the cards that leave it. A `topCard` is the deck
/// letter of the back to show next; an empty one changes nothing.
class DrawPile : public RoundPart {
public:
    explicit DrawPile(Round& round);

    /// From now on both piles take touches.
    void createDeck(int deckSize);
    void show();

    int size() const { return deckSize_; }
    void setSize(int deckSize);
    void updateTopCard(const std::string& topCard, bool refresh = false);

    void boughtFromDrawDeck(Seat seat, const std::string& id, const CardIds& hand, const std::string& topCard);
    void moveCardFromDeckToDiscard(const std::string& id, const std::string& topCard);

private:
    void onTap(PointerEvent& tap);
    void removeTopCard(const std::string& topCard);

    int deckSize_ = 0;
};

} // namespace kelmora::buraco
