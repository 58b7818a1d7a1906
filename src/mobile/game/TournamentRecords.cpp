#include "mobile/game/TournamentRecords.h"

#include <algorithm>
#include <array>

namespace kelmora {

int QXMETournamentData::getTrophyFrameNumber() const {
    constexpr std::array<std::string_view, 5> TYPES{"advanced", "intermediary", "beginner", "freeLevel", "proLevel"};
    const auto found = std::ranges::find(TYPES, type);
    return found == TYPES.end() ? 0 : static_cast<int>(found - TYPES.begin()) + 1;
}

std::optional<std::string> QXMETournamentData::getTopRankRequirement() const {
    if (type == "advanced")
        return "500";
    if (type == "intermediary")
        return "2000";
    return std::nullopt;
}

void QXMETournamentData::describe(RecordFields& fields) {
    fields.add("type", type);
    fields.add("title", title);
    fields.add("index", index);
    fields.add("winPoints", winPoints);
    fields.add("finishPoints", finishPoints);
    fields.add("winCoins", winCoins);
    fields.add("inscriptionCoins", inscriptionCoins);
    fields.add("hasTopRequirement", hasTopRequirement);
}

int QXMETournamentGame::getWinnerTeamId() const {
    int winner = 0;
    double best = 0;
    for (const Value& team : points.getKeys()) {
        if (const double scored = points.getValue(team).toDouble(); scored > best) {
            best = scored;
            winner = team.toInt();
        }
    }
    return winner;
}

void QXMETournamentGame::describe(RecordFields& fields) {
    fields.add("id", id);
    fields.add("teams", teams);
    fields.add("points", points);
    fields.add("teamsPVs", teamsPVs);
}

void QXMETournamentTeam::describe(RecordFields& fields) {
    fields.add("id", id);
    fields.add("pos", pos);
    fields.add("players", players);
    fields.add("pv", pv);
    fields.add("pj", pj);
}

} // namespace kelmora
