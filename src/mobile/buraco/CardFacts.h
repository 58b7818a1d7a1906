#pragma once

#include "mobile/buraco/Variant.h"

// The little that the table works out from card ids.
namespace kelmora::buraco {

/// Whether the two may be selected together. What makes a meld is for the server or the engine to say.
bool canStandTogether(std::string_view one, std::string_view other, const Variant& variant);

/// The first card that acts as a wild in a meld as it is shown: ascending in a row, descending in a column.
std::optional<int> getJokerIndexOnMeld(const CardIds& meld, bool descending);

/// The points that rise from a card when it is melded.
int shownPointsOf(std::string_view id, const Variant& variant);

} // namespace kelmora::buraco
