#pragma once

#include "mobile/buraco/system/BuracoState.h"

namespace kelmora::buraco {

/// One meld play of a bot's plan: a new meld, or cards added to one of its team's melds.
struct Combination {
    /// The whole meld after the play.
    Cards sequence;
    /// The cards that were in the meld before; none for a new meld.
    Cards cardsFromMeld;
    int meldIdx = 0;

    bool hasToCreateNewMeld() const { return cardsFromMeld.empty(); }
    /// The cards that leave the hand.
    Cards getCardsToAddOnMeld() const;
};

/// The plays that lead the seat on turn from one state to the other, by meld number: additions, then new melds.
std::vector<Combination> generateCombinationsWithFinalState(const BuracoState& start, const BuracoState& finalState);

} // namespace kelmora::buraco
