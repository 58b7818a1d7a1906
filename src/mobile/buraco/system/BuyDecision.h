#pragma once

#include "mobile/buraco/system/Combination.h"
#include "mobile/buraco/tree/BuracoSearch.h"

namespace kelmora::buraco {

enum class Buy { Deck, Discard };

/// A bot's turn up to its discard.
struct Decision {
    Buy buy = Buy::Deck;
    std::vector<Combination> plays;
    /// What it lays from the morto, when the first plays empty its hand.
    std::vector<Combination> playsAfterMorto;
};

/// Decides where the seat on turn buys and what it melds. The bot peeks at the top of the draw pile and at the morto.
Decision buyDecision(const BuracoState& state, BotLevel level, const SearchClock& clock);

} // namespace kelmora::buraco
