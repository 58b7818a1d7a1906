/*
 * Holds the reckoning behind the tournament screens, apart from any display: player counts, the
 * countdown's step, the standings after a result, and the sides of a game. The standings may begin
 * with an extra row for the user's own team, which also stands in its ranked place further down.
 * `applyResult` corrects both and then ranks the teams anew, leaving the extra row on top.
 */
#include "mobile/tournament/TournamentRules.h"

#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/TwoDigits.h"

#include <algorithm>
#include <array>
#include <span>

namespace kelmora::tournament {
namespace {

bool playsIn(const QXMETournamentTeam& team, const std::string& alias) {
    return std::ranges::find(team.players, alias) != team.players.end();
}

// Sorts by `pv`, then by `pj`, highest first, and numbers the teams from 1; equal teams keep their
// order but get different numbers. The pinned row is left out of the sort and takes the number of
// its twin: if that comes third, the first row reads 3.
void rank(Standings& standings, const std::string& alias) {
    const bool pinned = hasPinnedRow(standings, alias);
    const auto ranked = std::span(standings).subspan(pinned ? 1 : 0);
    std::ranges::stable_sort(ranked, std::greater(), [](const auto& team) { return std::pair(team.pv, team.pj); });
    int position = 0;
    for (QXMETournamentTeam& team : ranked) {
        team.pos = ++position;
        if (pinned && playsIn(team, alias))
            standings.front().pos = position;
    }
}

} // namespace

int playersOnline(const Map& counts, const std::string& gameType, int levelIndex, bool singleLevel) {
    constexpr std::array LEVEL_NUMBERS{"50", "30", "1", "0"};
    // A negative index turns into a huge one here, so the check below catches it as well.
    const auto index = static_cast<std::size_t>(levelIndex);
    if (!singleLevel && index >= LEVEL_NUMBERS.size())
        return 0;
    // Index 1 reads the key that ends in `_Level30`; a game with a single level reads `_Level1`
    // whatever the index.
    return counts.getValue("torneio_" + gameType + "_Level" + (singleLevel ? "1" : LEVEL_NUMBERS[index])).toInt();
}

std::optional<std::string> oneSecondLater(const std::string& time) {
    const auto fields = QXStringUtils::split(time, ":");
    const auto part = [&fields](std::size_t index) {
        // A part that is absent, unreadable or negative counts as 0, so "5" alone means five
        // hours.
        return index < fields.size() ? std::max(QXStringUtils::parseInt(fields[index]).value_or(0), 0) : 0;
    };
    int hours = part(0);
    int minutes = part(1);
    int seconds = part(2);
    // Borrows from the next larger unit: 01:00:00 becomes 00:59:59. 00:00:01 still gives 00:00:00,
    // and it is the step after that which gives nothing and so stops the clock.
    if (--seconds < 0) {
        seconds = 59;
        if (--minutes < 0) {
            minutes = 59;
            if (--hours < 0)
                return std::nullopt;
        }
    }
    return twoDigits(hours) + ":" + twoDigits(minutes) + ":" + twoDigits(seconds);
}

bool hasPinnedRow(const Standings& standings, const std::string& alias) {
    return !standings.empty() && playsIn(standings.front(), alias);
}

void applyResult(Standings& standings, const QXMETournamentGame& game, const std::string& alias) {
    for (const Value& id : game.teams.getKeys()) {
        // The search goes on after a match, because the user's team can be listed twice and both
        // rows must agree.
        for (QXMETournamentTeam& team : standings) {
            if (team.id != id.toInt())
                continue;
            // The game's points are added to `pj`, while `pv` is replaced by the figure sent, so
            // the same result applied twice would count its points twice. The sum is made in 64
            // bits, since an overflow of `int` is undefined.
            team.pj = static_cast<int>(std::int64_t{team.pj} + game.points.getValue(id).toInt());
            team.pv = game.teamsPVs.getValue(id).toInt();
        }
    }
    rank(standings, alias);
}

std::vector<Side> sidesOf(const QXMETournamentGame& game) {
    std::vector<Side> sides;
    for (const auto& [id, players] : game.teams) {
        Side& side = sides.emplace_back();
        // A side whose players are not a list, or an empty one, keeps its place with no names and
        // no points.
        if (players.isList() && players.size() > 0)
            side = {players.to<std::vector<std::string>>(), game.points.getValue(id).toInt()};
    }
    // There are at least two sides, so a game against nobody gets an empty second one.
    sides.resize(std::max<std::size_t>(sides.size(), 2));
    return sides;
}

} // namespace kelmora::tournament
