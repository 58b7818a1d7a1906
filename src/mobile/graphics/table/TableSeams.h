#pragma once

#include "platform/core/Signal.h"

#include <string>

/// What the tables need from the social network's lobby. This version has none, so the
/// facts keep their first values.
namespace kelmora::seams {

/// The plays left at the tables of the social network's lobby.
inline int currentNumPlays = 0;
/// Posts an invitation to the table on the user's feed.
inline Signal<const std::string& /*gameType*/, const std::string& /*roomType*/, const std::string& /*userName*/>
    shareOnFeed;
/// That lobby's guided tour is to start again from its first card.
inline Signal<> resetGuidedTour;

} // namespace kelmora::seams
