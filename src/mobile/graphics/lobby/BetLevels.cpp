/*
 * Turns the server's bet rows into levels and works out their labels, their table colours and what
 * play-now offers. Apart from the translated words, the results depend only on the arguments and
 * the fixed tables below, where a threshold and an entry cost at the same index belong to the same
 * level.
 */
#include "mobile/graphics/lobby/BetLevels.h"

#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr const char* COLORS[] = {"green", "blue", "red", "black"};

/// The most coins with which play-now offers each level but the last.
constexpr int THRESHOLDS[] = {2'000, 5'000, 20'000, 100'000, 400'000, 1'000'000};
constexpr int ENTRY_COSTS[] = {100, 200, 500, 2'000, 10'000, 40'000, 100'000};
// There is one cost more than there are thresholds, so a balance above the last threshold gives 6,
// still a valid index.
constexpr int TOP_LEVEL = std::size(ENTRY_COSTS) - 1;

} // namespace

std::vector<BetLevel> BetLevel::parseAll(const Value& rows) {
    std::vector<BetLevel> levels;
    for (const Value& row : rows.to<Value::List>()) {
        if (!row.isList() || row.size() < 6)
            continue;
        levels.push_back({row.at(0).toString(), row.at(1).to<std::int64_t>(), row.at(2).to<std::int64_t>(),
                          row.at(3).toInt(), row.at(4).toString(), row.at(5).toInt()});
    }
    return levels;
}

int BetLevel::colorNumber() const {
    const auto fields = QXStringUtils::split(id, "_");
    if (fields.size() < 2 || !fields[1].starts_with("SL"))
        return 1;
    // "X_SL3" gives 3 and "X_SL9" is held to 4, so the number less one stays inside COLORS.
    return std::clamp<int>(QXStringUtils::parseInt(fields[1].substr(2)).value_or(1), 1, std::size(COLORS));
}

std::string formatBet(std::int64_t bet) {
    if (bet == BetLevel::NO_LIMIT)
        return QXStringUtils::toUpperCase(tr("noLimit"));
    if (bet >= 1'000'000)
        return std::to_string(bet / 1'000'000) + "mi";
    if (bet >= 1'500 && bet < 2'000)
        return "1.5k";
    return bet >= 1'000 ? std::to_string(bet / 1'000) + "k" : std::to_string(bet);
}

std::string levelName(int index) {
    if (index >= TOP_LEVEL)
        return index == TOP_LEVEL ? tr("unlimited") : "";
    // Two indexes share a number: 2 gives "limited2" with I, and 3 gives "limited2" with II.
    return tr("limited" + std::to_string(index / 2 + 1)) + (index % 2 == 0 ? " I" : " II");
}

std::string tableColorOfPage(const std::vector<BetLevel>& types, int page) {
    // Needs the types in ascending order of first page. With first pages 1, 5 and 9, page 6 stops
    // at the third type and takes the colour of the second.
    const auto beyond = std::ranges::find_if(types, [page](const BetLevel& type) { return type.firstPage > page; });
    return COLORS[beyond == types.begin() ? 0 : std::prev(beyond)->colorNumber() - 1];
}

int playNowLevel(std::optional<int> coins, const std::vector<int>& playersByLevel) {
    // A balance equal to a threshold still belongs to its level: 5,000 coins give 1 and 5,001 give
    // 2. Without a login the result is the top level, 6.
    const auto fitting = coins ? std::ranges::lower_bound(THRESHOLDS, *coins) : std::end(THRESHOLDS);
    const int affordable = static_cast<int>(fitting - std::begin(THRESHOLDS));
    // Looks downwards for a level with at least two players. Below the top, finding one confirms
    // the affordable level itself; at the top, the level found is returned.
    for (int index = std::min(affordable, static_cast<int>(playersByLevel.size()) - 1); index >= 0; --index) {
        if (playersByLevel[index] > 1)
            return affordable == TOP_LEVEL ? index : affordable;
    }
    return 0;
}

int playNowCost(int index) {
    return ENTRY_COSTS[std::clamp(index, 0, TOP_LEVEL)];
}

} // namespace kelmora
