#pragma once

#include "mobile/buraco/RoundPart.h"

namespace kelmora::buraco {

/// The cards that the seats hold: their order, places, stacking and faces, and the player's sort button.
///
/// The operations that run from the timeline are given the hand as it was when they were queued.
class Hands : public RoundPart {
public:
    explicit Hands(Round& round);

    /// As the server or the engine last gave it.
    const CardIds& of(Seat seat) const { return hands_.at(static_cast<std::size_t>(seat)); }
    void set(Seat seat, CardIds hand) { hands_.at(static_cast<std::size_t>(seat)) = std::move(hand); }
    std::optional<Seat> holderOf(const std::string& id) const;

    /// Has the place, rotation and scale of the seat's first card.
    const Clip& anchor(Seat seat) const;
    Point placeOf(Seat seat, const std::string& id) const;

    /// Cards are on their way to the player, who cannot select meanwhile.
    bool isLocked() const { return southHandLocks_ > 0; }
    /// Makes `move` the arrival of a card in that hand.
    Tween arrival(Tween move, Seat seat, const CardIds& hand);
    /// The flight of a card that the seat has taken to its place in the hand. It is not queued.
    Tween moveCardToHand(Seat seat, Card& card, const std::string& id);

    /// The moves of all the seat's cards to their places. They are not queued.
    std::vector<Tween> adjustCardsOnHand(Seat seat) const;
    /// Restacks the hand and fits the faces to what shows of them.
    void settle(Seat seat, const CardIds& hand) const;
    void removeColorFromCards(Seat seat) const;
    /// Turns another seat's cards over and spreads them along its edge.
    void reveal(Seat seat, const CardIds& hand) const;

    /// Keeps the sort button inert, until `offerSort`.
    void holdSort() { waitingForHandSort_ = true; }
    /// Shows the sort button, in the games that have one, and asks for the hand by suit.
    void offerSort();
    bool showsSortButton() const { return obj("sort_button").visible(); }
    /// Ignored unless a sort was asked for.
    void handSorted(Seat seat, const CardIds& hand);

private:
    void sortCardLayers(Seat seat, const CardIds& hand) const;
    void toggleSortMode();
    void requestSort(bool bySuit);

    std::array<CardIds, SEAT_NAMES.size()> hands_;
    int southHandLocks_ = 0;
    bool sortBySuit_ = true;
    bool waitingForHandSort_ = false;
};

} // namespace kelmora::buraco
