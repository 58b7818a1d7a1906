/*
 * Counts suits in a hand and applies the follow-suit rule.
 */
#include "mobile/graphics/table/tricks/TrickRules.h"

#include <algorithm>

namespace kelmora::tricks {

int Situation::count(char suit) const {
    return static_cast<int>(std::ranges::count(hand, suit, cardSuit));
}

// A hand without the led suit may play any card.
Refusal followSuit(std::string_view id, const Situation& situation) {
    if (situation.leading || cardSuit(id) == situation.firstSuit || situation.count(situation.firstSuit) == 0)
        return {};
    return "firstsuit";
}

} // namespace kelmora::tricks
