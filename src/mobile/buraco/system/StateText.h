#pragma once

#include "mobile/buraco/system/BuracoState.h"

namespace kelmora::buraco {

/// Every card and counter of a game, for problem reports. `handTotals` is by team.
std::string describeGame(const BuracoState& state, bool hasBought, const std::array<std::vector<int>, 2>& handTotals);

} // namespace kelmora::buraco
