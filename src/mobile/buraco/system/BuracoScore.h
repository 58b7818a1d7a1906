#pragma once

#include "mobile/buraco/system/BuracoState.h"

namespace kelmora {
class Map;
}

namespace kelmora::buraco {

/// A morto whose seat has neither melded nor begun a turn since taking it. If the hand ends now it counts as not taken.
struct UnplayedMorto {
    int seatNumber = 0;
    Cards cards;
};

/// One team's column of the score sheet of a hand.
struct HandScore {
    MeldPoints melds;
    int winnerBonus = 0;
    int foot = 0;
    int cardsInHand = 0;

    int total() const { return melds.total() + winnerBonus + foot + cardsInHand; }
    /// The rows under the names that the table reads.
    Map toMap() const;
};

HandScore scoreHand(const BuracoState& state, Team team, const std::optional<UnplayedMorto>& unplayed);

/// The sum of a team's hand totals, shown as 0 while it is negative.
int runningTotal(const std::vector<int>& handTotals);

} // namespace kelmora::buraco
