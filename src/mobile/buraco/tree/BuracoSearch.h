#pragma once

#include "mobile/buraco/system/BuracoState.h"
#include "mobile/buraco/tree/NodeCount.h"
#include "mobile/system/BotLevel.h"

namespace kelmora::buraco {

struct EvalResult {
    double eval = 0;
    /// The start state with the best plan's cards laid.
    BuracoState finalState;
};

/// Finds what the seat on turn should lay down. A tree of plays grows depth first, each node making all its children
/// before the first of them grows, until the node cap or the level's time is spent; then every node is scored, and of
/// equal scores the last one wins. Laying nothing is a plan too. No result when every plan scores below 0.
std::optional<EvalResult> getBestCombination(const BuracoState& initialState, BotLevel level, const SearchClock& clock);

} // namespace kelmora::buraco
