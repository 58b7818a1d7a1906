/*
 * Values cards by rank through a small table, and turns two teams' card points into the match
 * points of one of them.
 */
#include "mobile/sueca/SuecaPoints.h"

#include <algorithm>

namespace kelmora::sueca {
namespace {

constexpr std::pair<int, int> WORTH[] = {{1, 11}, {7, 10}, {13, 4}, {11, 3}, {12, 2}};
constexpr int DOUBLE_WIN_ABOVE = 90;

} // namespace

int cardPoints(std::string_view id) {
    for (const auto& [rank, points] : WORTH)
        if (cardRank(id) == rank)
            return points;
    return 0;
}

int cardPoints(const tricks::Ids& ids) {
    int sum = 0;
    for (const std::string& id : ids)
        sum += cardPoints(id);
    return sum;
}

HandScore HandScore::of(int points, int otherTeamsPoints, int accumulatedPoints) {
    // A tie brings nothing to either team.
    if (points <= otherTeamsPoints)
        return {};
    // The bonus needs more than 90: a win by 91 to 29 with 2 accumulated sums to 4, but by 90 to
    // 30 only to 3.
    return {.victory = 1, .over90 = points > DOUBLE_WIN_ABOVE ? 1 : 0, .accumulated = std::max(accumulatedPoints, 0)};
}

} // namespace kelmora::sueca
