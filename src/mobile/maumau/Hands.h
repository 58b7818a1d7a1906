#pragma once

#include "mobile/maumau/Part.h"

namespace kelmora::maumau {

/// Every card of the match, and the eight hands: dealing, buying, laying out and the user's selection.
class Hands : public Part {
public:
    using Part::Part;

    void setUp();

    /// The one clip of that id: a new one is hidden and face down at `place`.
    CardRef createCard(const std::string& id, const DisplayObject& place);
    /// Null for an id that has not come up.
    CardRef getCard(const std::string& id) const;
    /// Holds the cards and the draw pile.
    Clip& cardsLayer() const { return *cardsLayer_; }
    void clear();

    void deal(const Position& seat, const std::string& id, const CardIds& hand, bool refresh);
    void boughtFromDrawDeck(const Position& seat, const CardIds& bought, const CardIds& hand,
                            const std::string& topCard);
    /// The card has been played.
    void release(const Position& seat, const std::string& id);
    std::size_t count(const Position& seat) { return hands_[seat].size(); }

    /// The moves of a hand's cards to their slots. Not queued.
    std::vector<Tween> layOut(const Position& seat, const CardIds& hand, bool refresh = false);
    void sortCardLayers(const CardIds& hand) const;

    /// Null while none is.
    const CardRef& selected() const { return selected_; }
    void removeCardHighlights();

private:
    Clip& anchor(const Position& seat) const { return table_.obj("card_" + seat + "_base"); }
    Point rowSlot(std::size_t index, std::size_t handSize) const;
    double rowY(const CardRef& card) const;
    Tween moveToSlot(const CardRef& card, const Position& seat, std::size_t index, std::size_t handSize, Seconds time);
    void onArrived(Card& card, const Position& seat, const CardIds& hand);
    void onLastDealt(const Position& seat);
    bool isMine(const Card& card);
    void onPressed(const std::string& id);

    std::shared_ptr<Clip> cardsLayer_;
    std::map<std::string, CardRef> cards_;
    /// In the order last laid out, with newer cards behind.
    std::map<Position, CardIds> hands_;
    CardRef selected_;
    /// Cards on their way to the user, who cannot select until they have come.
    int myHandLocks_ = 0;
    int cardsBeingDealt_ = 0;
};

} // namespace kelmora::maumau
