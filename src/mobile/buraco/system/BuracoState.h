#pragma once

#include "mobile/buraco/system/BuracoUtils.h"
#include "mobile/system/Seat.h"

namespace kelmora::buraco {

/// South is the user's team, with the seats of even number.
enum class Team { South, North };

constexpr Team teamOfSeat(int seatNumber) {
    return seatNumber % 2 == 0 ? Team::South : Team::North;
}

/// Where every card of a hand lies, and whose turn it is. A plain value: the engine owns one, and the bots try their
/// plans on copies. Seats go by number: south, east, north, west, or south, north in Buraco mano.
struct BuracoState {
    struct TeamCards {
        /// In the order they were laid; a meld's number is its index.
        Melds melds;
        bool tookMorto = false;

        bool operator==(const TeamCards&) const = default;
    };

    explicit BuracoState(int seatCount = 4) : hands(static_cast<std::size_t>(seatCount)) {}

    SysContainer deck;
    SysContainer discard;
    std::vector<SysContainer> hands;
    std::array<SysContainer, 2> morto;
    /// How many mortos are left; the one of the highest index goes first.
    int mortoCounter = 0;
    std::array<TeamCards, 2> teams;
    int currHandPos = 0;

    int seatCount() const { return static_cast<int>(hands.size()); }
    bool manoAmano() const { return seatCount() == 2; }
    Seat seatAt(int seatNumber) const;
    /// Play goes south, west, north, east.
    int nextPosition(int seatNumber) const { return (seatNumber + seatCount() - 1) % seatCount(); }
    SysContainer& hand(int seatNumber) { return hands[static_cast<std::size_t>(seatNumber)]; }
    const SysContainer& hand(int seatNumber) const { return hands[static_cast<std::size_t>(seatNumber)]; }
    TeamCards& team(Team which) { return teams[static_cast<std::size_t>(which)]; }
    const TeamCards& team(Team which) const { return teams[static_cast<std::size_t>(which)]; }
    bool hasMorto() const { return mortoCounter > 0; }
    /// How far the hand has gone, from 0 to 1, by the cards that are left to draw.
    double getGameFinishPercentage() const;

    // The rest speaks of the seat on turn.
    SysContainer& currentHand() { return hand(currHandPos); }
    const Cards& getCurrentHandCards() const { return hand(currHandPos).getCards(); }
    Melds& currentMelds() { return team(teamOfSeat(currHandPos)).melds; }
    const Melds& currentMelds() const { return team(teamOfSeat(currHandPos)).melds; }
    bool canTakeMorto() const { return hasMorto() && !team(teamOfSeat(currHandPos)).tookMorto; }
    bool hasCleanCanastra() const { return getNumCleanCanastras(currentMelds()) > 0; }
    /// Whether the seat may be left without cards.
    bool isValidState() const { return canTakeMorto() || hasCleanCanastra(); }

    /// Moves cards to the end of a meld, or to a new one, checking no rule. Throws for a card that is not in the hand.
    void cardsFromHandToMeld(CardSpan cards, std::optional<int> meldIdx = std::nullopt);
    /// Appends the next morto, if there is one, to the hand.
    void moveFootToPlayerHand();
    /// Makes the next morto the draw pile.
    void moveFootToDeck();

    bool operator==(const BuracoState&) const = default;
};

} // namespace kelmora::buraco
