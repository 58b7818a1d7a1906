#pragma once

#include "mobile/utils/MeldsHandler.h"

/// What the rummy tables work out from card ids alone.
namespace kelmora::rummy {

using Ids = MeldsHandler::Cards;
using Melds = MeldsHandler::Melds;

inline constexpr std::size_t SMALLEST_MELD = 3;

/// Whether `a` is sorted before `b`: by value and then suit, or the other way round.
bool orderCard(const std::string& a, const std::string& b, bool bySuit);

/// Whether the cards are a set or a run. A run comes back in its order.
bool isMeld(Ids& cards, const Ids& jokers);

/// What a meld may do when giving up the cards it shares with the one before leaves it too short.
enum class ShortMeld { Yields, TakesNextCard };

/// Settles the overlaps between the melds `found` in a hand, so that no card is in two. Each is in hand order.
Melds separateMelds(const Ids& hand, const Melds& found, const Ids& jokers, ShortMeld shortMeld);

/// The four seats in the order of play, from `first`; an unknown seat counts as east.
std::vector<std::string> dealOrder(const std::string& first);

} // namespace kelmora::rummy
