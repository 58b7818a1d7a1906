#pragma once

#include "mobile/game/TournamentRecords.h"

namespace kelmora {

/// What the tables and the login need to know of the tournament. Its screens inherit and write it.
class TournamentState {
public:
    /// The levels as last received; none until they have been asked for.
    static inline std::optional<std::vector<QXMETournamentData>> tournamentData;
    /// The index of the level chosen last, as text.
    static inline std::optional<std::string> selectedTournamentType;

    static inline std::string remainingRoundTime;
    static inline int currentRound = 0;
    static inline int totalRounds = 0;
    /// 0 until the classification has been shown.
    static inline int myPosition = 0;
};

} // namespace kelmora
