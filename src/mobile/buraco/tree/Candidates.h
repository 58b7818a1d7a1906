#pragma once

#include "mobile/buraco/system/BuracoState.h"
#include "mobile/buraco/tree/BuracoDataPlay.h"
#include "mobile/buraco/tree/NodeCount.h"

namespace kelmora::buraco {

/// The plays that the search tries next for the seat on turn, as far as the budget allows: additions to melds, then
/// trincas (three consecutive values), then trincas with a wild. The same three cards may come twice.
std::vector<BuracoDataPlay> generateCandidates(const BuracoState& state, NodeCount& nodeCount);

} // namespace kelmora::buraco
