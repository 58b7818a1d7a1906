#pragma once

#include "mobile/system/SysCard.h"

#include <optional>

namespace kelmora::buraco {

/// The test of what a meld is, and the order in which it is laid out: the cards of both lists as a run of one suit
/// with at most one wild, from its lowest place up. Nothing when they make no meld.
std::optional<Cards> sortGroup(CardSpan cards1, CardSpan cards2 = {});
std::optional<Cards> sortGroupWithCard(SysCard card, CardSpan cards2);

/// Whether `sortGroup` accepts the cards; allocates nothing.
bool isMeld(CardSpan cards1, CardSpan cards2 = {});
bool fitsMeld(SysCard card, CardSpan meld);
/// Whether the cards are a meld without a wild. Unless `checkSuit`, a 2 of another suit may stand on the 2's place.
bool isSequential(CardSpan sequence, bool checkSuit = true);

} // namespace kelmora::buraco
