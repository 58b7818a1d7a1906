#pragma once

#include "mobile/tournament/TournamentRules.h"
#include "platform/display/Clip.h"

/// The rows of the round screen's two lists. The user's own is highlighted.
namespace kelmora::tournament {

std::shared_ptr<Clip> makeStandingRow(const QXMETournamentTeam& team, bool mine);
std::shared_ptr<Clip> makeGameRow(const QXMETournamentGame& game, bool mine);

} // namespace kelmora::tournament
