#pragma once

#include "mobile/system/BotLevel.h"

#include <optional>
#include <string>

/// How far the player has come against the bots, as kept in the settings store. The levels open game by game, for the
/// game selected in the lobby.
namespace kelmora::PracticeProgress {

/// The level chosen last; easy before the first choice.
BotLevel currentDificulty();
void setCurrentDificulty(BotLevel level);

/// The coins that a win pays.
int prizeOf(BotLevel level);
bool isOpen(BotLevel level);

/// Pays the prize of the current level, opens the next one and advances the achievements.
void rewardWin(const std::string& gameType, const std::string& roomType);

/// The wins since the last invitation to the ranked-pro rooms, when it is time for another.
std::optional<int> winsForInvitation();
/// The next invitation takes one win more than this one did.
void postponeInvitation();
void stopInvitations();

} // namespace kelmora::PracticeProgress
