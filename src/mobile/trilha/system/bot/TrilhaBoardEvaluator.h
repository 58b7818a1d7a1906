#pragma once

#include "mobile/trilha/system/TrilhaBoard.h"
#include "mobile/trilha/system/TrilhaGameMode.h"

/// How the Trilha bot judges a position without looking ahead.
namespace kelmora::trilha::TrilhaBoardEvaluator {

/// The score for `myColor` when `color` is to act, `numOfPlays` plies into the game.
int evaluate(const TrilhaBoard& board, Side myColor, Side color, int numOfPlays, TrilhaGameMode mode);

/// The bot's own notion of the end, which is wider than the rules': it forgets that three pieces fly, and that a
/// side that loses a piece may have more to place.
bool isGameOver(const TrilhaBoard& board, TrilhaGameMode mode);

} // namespace kelmora::trilha::TrilhaBoardEvaluator
