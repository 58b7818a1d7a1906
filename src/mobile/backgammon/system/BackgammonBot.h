#pragma once

#include "mobile/backgammon/system/BackgammonTable.h"
#include "mobile/system/BotLevel.h"

namespace kelmora {
class RandomSource;
}

// The bot always plays north, one move at a time. `dice` are the unplayed values, in the order rolled.
namespace kelmora::backgammon {

/// The bot's next move; none when no die can be played.
std::optional<BackgammonMove> chooseMove(BotLevel level, const BackgammonTable& table, const std::vector<int>& dice,
                                         RandomSource& random);

/// The medium bot's value of a move: it likes company, hits, bearing off and bringing up the rear.
int evaluateSingleMove(const BackgammonMove& move);

/// The hard bot's value of a position.
int evaluateTable(const BackgammonTable& table);

} // namespace kelmora::backgammon
