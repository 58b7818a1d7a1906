#pragma once

#include "mobile/serialization/Value.h"

#include <array>

namespace kelmora::buraco {

/// The figures that come with the end of a hand or of the game, the player's team first.
struct HandResult {
    /// With this hand.
    std::array<int, 2> gameTotals{};
    /// The hand's points by kind; empty at the end of the game.
    std::array<Map, 2> scores{};

    /// `alias` is looked for in the server's first team; without one that team is the player's.
    static HandResult read(const Value& gameInfo, const std::optional<std::string>& alias);

    /// A side's game total before this hand. `kept` is the one last seen, which may be another game's.
    std::int64_t totalBefore(std::size_t side, int kept) const;
};

} // namespace kelmora::buraco
