#include "mobile/buraco/HandResult.h"

#include "mobile/utils/CollectionUtils.h"

namespace kelmora::buraco {

HandResult HandResult::read(const Value& gameInfo, const std::optional<std::string>& alias) {
    const bool inFirst = !alias || CollectionUtils::contains(gameInfo.get("team1").to<Value::List>(), *alias);
    HandResult result;
    for (std::size_t side = 0; side < result.scores.size(); ++side) {
        const std::string team = (side == 0) == inFirst ? "1" : "2";
        result.gameTotals[side] = gameInfo.get("T" + team).to<Map>().getValue("TOTAL_POINTS").toInt();
        result.scores[side] = gameInfo.get("scores" + team).to<Map>();
    }
    return result;
}

std::int64_t HandResult::totalBefore(std::size_t side, int kept) const {
    const std::int64_t hand = scores.at(side).getValue("TOTAL").toInt();
    const int total = gameTotals.at(side);
    // A total stops at 0 while the hands are added up below it, and then it is not the difference.
    const bool follows = total == std::max<std::int64_t>(kept + hand, 0);
    return follows ? kept : total - hand;
}

} // namespace kelmora::buraco
