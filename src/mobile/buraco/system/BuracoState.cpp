/*
 * Moves cards between the deck, hands, melds and mortos of a hand and derives seats and progress
 * from them. Rules are left to the callers, apart from a card that must be in the hand.
 */
#include "mobile/buraco/system/BuracoState.h"

#include <algorithm>
#include <stdexcept>

namespace kelmora::buraco {
namespace {

// A count of 2 takes index 1, then 1 takes index 0. At 0 the index wraps round and at() throws, so
// moveFootToDeck needs a morto left.
void moveNextMorto(BuracoState& state, SysContainer& target) {
    SysContainer& next = state.morto.at(static_cast<std::size_t>(state.mortoCounter - 1));
    target.addCards(next.getCards());
    next.clear();
    --state.mortoCounter;
}

} // namespace

Seat BuracoState::seatAt(int seatNumber) const {
    constexpr std::array POSITIONS{Seat::South, Seat::East, Seat::North, Seat::West};
    // In a game of two, seat 1 maps to index 2, North.
    return POSITIONS.at(static_cast<std::size_t>(manoAmano() ? 2 * seatNumber : seatNumber));
}

double BuracoState::getGameFinishPercentage() const {
    // Four more than there really are after the deal; the bots' thresholds are tuned to these totals.
    const double total = manoAmano() ? 86 : 64;
    // With four players, no morto and 16 cards in the deck: 1 - 16/64 = 0.75.
    return std::clamp(1 - (deck.getLenght() + HAND_SIZE * mortoCounter) / total, 0.0, 1.0);
}

void BuracoState::cardsFromHandToMeld(CardSpan cards, std::optional<int> meldIdx) {
    Melds& melds = currentMelds();
    SysContainer& meld = meldIdx ? melds.at(static_cast<std::size_t>(*meldIdx)) : melds.emplace_back();
    for (const SysCard card : cards)
        if (!currentHand().removeCard(card))
            throw std::logic_error("Could not remove card: " + card.getCardId());
    meld.addCards(cards);
}

void BuracoState::moveFootToPlayerHand() {
    if (!hasMorto())
        return;
    team(teamOfSeat(currHandPos)).tookMorto = true;
    moveNextMorto(*this, currentHand());
}

void BuracoState::moveFootToDeck() {
    moveNextMorto(*this, deck);
}

} // namespace kelmora::buraco
