#pragma once

#include "mobile/buraco/system/BuracoState.h"
#include "mobile/system/BotLevel.h"

namespace kelmora::buraco {

/// What a melded card is worth to a bot: 1 for a 2, else a bell curve that peaks at the seven.
double evaluateCard(SysCard card);

/// The penalties and bonuses of a plan. The higher the level, the more bad habits cost something.
double applyHeuristicRules(const BuracoState& initialState, const BuracoState& finalState, BotLevel level);

/// The score of a plan of the seat on turn: its team's melded cards plus the heuristic rules.
double evaluateState(const BuracoState& initialState, const BuracoState& finalState, BotLevel level);

} // namespace kelmora::buraco
