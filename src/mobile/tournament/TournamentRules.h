#pragma once

#include "mobile/game/TournamentRecords.h"

namespace kelmora::tournament {

using Standings = std::vector<QXMETournamentTeam>;
/// The first slot is the user's own game, and empty when the user sits the round out.
using Games = std::vector<std::optional<QXMETournamentGame>>;

/// The players in a level's room, from the lobby's counts. A game with a single level counts it apart.
int playersOnline(const Map& counts, const std::string& gameType, int levelIndex, bool singleLevel);

inline constexpr const char* NO_TIME_LEFT = "00:00:00";
/// The countdown text "hh:mm:ss" one second later; none when it has run out.
std::optional<std::string> oneSecondLater(const std::string& time);

/// Whether the list starts with the user's own line, which the server repeats at its place.
bool hasPinnedRow(const Standings& standings, const std::string& alias);
/// Adds the game's points, takes over its wins and ranks the teams again.
void applyResult(Standings& standings, const QXMETournamentGame& game, const std::string& alias);

/// One team of a game; a bye has no players.
struct Side {
    std::vector<std::string> players;
    int points = 0;
};

/// At least two.
std::vector<Side> sidesOf(const QXMETournamentGame& game);

} // namespace kelmora::tournament
