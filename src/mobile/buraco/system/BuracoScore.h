#pragma once

#include "mobile/buraco/system/BuracoState.h"

#include <map>

namespace kelmora {
class Map;
}

namespace kelmora::buraco {

/// By seat number, the mortos whose seats have neither melded nor begun a turn since taking them. If the hand ends now
/// they count as not taken.
using UnplayedMortos = std::map<int, Cards>;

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

HandScore scoreHand(const BuracoState& state, Team team, const UnplayedMortos& unplayed);

/// The sum of a team's hand totals, shown as 0 while it is negative.
int runningTotal(const std::vector<int>& handTotals);

} // namespace kelmora::buraco
