#pragma once

#include "mobile/serialization/Value.h"

namespace kelmora {

/// A bet level of the ranked-pro room, or a table type of its lounge.
struct BetLevel {
    static constexpr std::int64_t NO_LIMIT = -1;

    /// "RANKEADAPRO_3"; a table type has "SL" and its colour's number as second field.
    std::string id;
    std::int64_t minBet = 0;
    std::int64_t maxBet = NO_LIMIT;
    int minBalance = 0;
    /// Shown as the server words it.
    std::string ceiling;
    int firstPage = 1;

    /// The complete rows of the server's list.
    static std::vector<BetLevel> parseAll(const Value& rows);

    /// 1 to 4; 1 when the id names none.
    int colorNumber() const;
};

/// "999", "1.5k", "20k", "25mi", or the words for no limit.
std::string formatBet(std::int64_t bet);

/// Empty past the seventh level.
std::string levelName(int index);

/// The colour of the last type that starts at or before the page; green before the first.
std::string tableColorOfPage(const std::vector<BetLevel>& types, int page);

/// The index of the level that play-now offers: one that the player can afford, provided that people are playing.
/// `coins` is none when nobody is logged in.
int playNowLevel(std::optional<int> coins, const std::vector<int>& playersByLevel);
int playNowCost(int index);

} // namespace kelmora
