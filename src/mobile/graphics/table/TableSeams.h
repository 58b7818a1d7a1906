#pragma once

#include "mobile/graphics/lobby/LobbySeams.h"
#include "platform/core/Signal.h"

#include <optional>

/// What the tables need from the tournament screens and the social network's lobby. This version has neither, so the
/// facts keep their first values.
namespace kelmora::seams {

struct TournamentRound {
    int number = 0;
    int count = 0;
    /// 0 until the user is ranked.
    int myPosition = 0;
    std::string timeLeft;
};

inline TournamentRound tournamentRound;
/// The index, as text, of the tournament chosen last.
inline std::optional<std::string> selectedTournamentType;

/// The plays left at the tables of the social network's lobby.
inline int currentNumPlays = 0;
/// Posts an invitation to the table on the user's feed.
inline Signal<const std::string& /*gameType*/, const std::string& /*roomType*/, const std::string& /*userName*/>
    shareOnFeed;
/// That lobby's guided tour is to start again from its first card.
inline Signal<> resetGuidedTour;

} // namespace kelmora::seams
