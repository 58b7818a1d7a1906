/*
 * Gives the table's collaborators their shared helpers: game and seat look-ups, and a tween that
 * counts chips.
 */
#include "mobile/poker/PokerPart.h"

#include "mobile/game/GameType.h"
#include "mobile/utils/CollectionUtils.h"

#include <cmath>

namespace kelmora::poker {

bool PokerPart::isTexas() const {
    return table_.gameType == GameType::POKERTEXAS;
}

// Keeps the order of first appearance: C, B, C becomes C, B.
Positions PokerPart::known(const Positions& seats) const {
    Positions found;
    for (const Position& seat : seats)
        if (table_.hasSeat(seat) && !CollectionUtils::contains(found, seat))
            found.push_back(seat);
    return found;
}

Point PokerPart::avatarPlace(const Position& seat) const {
    return table_.obj("avatar_show_" + seat).position();
}

// The tween runs on doubles, so each value is rounded to whole chips before it is shown.
Tween PokerPart::count(Chips from, Chips to, std::function<void(Chips)> show, Seconds duration) {
    return tween(duration).value(static_cast<double>(from), static_cast<double>(to),
                                 own([show = std::move(show)](double value) { show(std::llround(value)); }));
}

} // namespace kelmora::poker
