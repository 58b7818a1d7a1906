#pragma once

#include "mobile/game/TournamentRecords.h"
#include "platform/display/Clip.h"

/// What several tournament screens show alike.
namespace kelmora::tournament {

/// Two lines: what winning pays, and what staying to the end does.
std::string prizeText(const QXMETournamentData& level, bool withCoins);

/// Picture 0, of an unknown kind of level, is the plain cup.
void showTrophy(Clip& trophy, int picture);

/// Fills a holder of one line (frame 1) or two (frame 2). Further lines are dropped; none at all reads "BYE".
void showLines(Clip& holder, const std::vector<std::string>& lines);

} // namespace kelmora::tournament
