/*
 * Maps bets from minBet to highest() linearly onto the knob's travel and back, and keeps the
 * button steps within those ends.
 */
#include "mobile/graphics/table/BetRange.h"

#include <algorithm>
#include <cstdint>

namespace kelmora {

int BetRange::highest() const {
    return maxBet >= 0 ? std::min(cash, maxBet) : cash;
}

int BetRange::betAt(int knobOffset) const {
    return static_cast<int>(knobOffset * (static_cast<double>(highest()) - minBet) / TRAVEL + minBet);
}

// Both directions round down: with bets from 10 to 110, offset 150 gives 60, and 60 gives offset
// 149. An empty span gives 0 instead of a division by zero.
int BetRange::knobOffsetOf(int bet) const {
    const std::int64_t span = std::int64_t{highest()} - minBet;
    if (span <= 0)
        return 0;
    return static_cast<int>(std::clamp<std::int64_t>((std::int64_t{bet} - minBet) * TRAVEL / span, 0, TRAVEL));
}

int BetRange::stepUp(int bet) const {
    return static_cast<int>(std::min<std::int64_t>(std::int64_t{bet} + minBet, highest()));
}

int BetRange::stepDown(int bet) const {
    return static_cast<int>(std::max<std::int64_t>(std::int64_t{bet} - minBet, minBet));
}

} // namespace kelmora
