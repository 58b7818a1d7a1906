/*
 * Checks the tournament rules as plain functions, with no screen or server: the countdown, the
 * effect of a game's result on the standings, the winner, and the online count of a level.
 */
#include "mobile/tournament/TournamentRules.h"

#include <gtest/gtest.h>

namespace kelmora::tournament {
namespace {

QXMETournamentTeam team(int id, const std::string& nick, int wins, int points) {
    QXMETournamentTeam line;
    line.id = id;
    line.players = {nick};
    line.pv = wins;
    line.pj = points;
    return line;
}

// Two fields are read as hours and minutes, so 05:00 becomes 04:59:59. Zero, text and a negative
// second give no value.
TEST(TournamentRules, TheCountdownBorrowsAndRunsOut) {
    const std::pair<std::string, std::optional<std::string>> ticks[] = {
        {"1:00:00", "00:59:59"},  {"101:00:00", "100:59:59"}, {"0:0:3", "00:00:02"}, {"05:00", "04:59:59"},
        {"00:00:01", "00:00:00"}, {"00:00:00", {}},           {"soon", {}},          {"0:0:-2147483648", {}}};
    for (const auto& [time, later] : ticks)
        EXPECT_EQ(oneSecondLater(time), later) << time;
}

// Ana is listed twice, first as the pinned row. Her 900 points grow by 300 and her wins become 9,
// given as text, which puts her above Caio's 9 wins and 950 points. Both of her rows must show
// place 2.
TEST(TournamentRules, AResultRanksByWinsThenPointsAndMovesThePinnedRow) {
    Standings standings{team(4, "ana", 8, 900), team(1, "bia", 10, 0), team(2, "caio", 9, 950), team(3, "davi", 8, 990),
                        team(4, "ana", 8, 900)};
    QXMETournamentGame game;
    game.teams = {{3, listOf("davi")}, {4, listOf("ana")}};
    game.points = {{4, 300}};
    game.teamsPVs = {{3, 8}, {4, "9"}};
    applyResult(standings, game, "ana");

    std::string table;
    for (const auto& line : standings)
        table += std::to_string(line.pos) + line.players[0] + std::to_string(line.pj) + " ";
    EXPECT_EQ(table, "2ana1200 1bia0 2ana1200 3caio950 4davi990 ");
    EXPECT_EQ(game.getWinnerTeamId(), 4);
    game.points = {{3, 0}, {4, -50}};
    EXPECT_EQ(game.getWinnerTeamId(), 0);
}

// Names and indexes run in different orders: Level50 is index 0, Level1 is 2 and Level0 is 3. With
// the last argument true, index 3 reads Level1 and gives 7.
TEST(TournamentRules, OnlineCountsGoByLevelNumber) {
    const Map counts{{"torneio_truco_Level50", 5}, {"torneio_truco_Level1", 7}, {"torneio_truco_Level0", 9}};
    for (const auto& [index, players] : {std::pair{0, 5}, {1, 0}, {2, 7}, {3, 9}, {4, 0}, {-1, 0}})
        EXPECT_EQ(playersOnline(counts, "truco", index, false), players) << index;
    EXPECT_EQ(playersOnline(counts, "truco", 3, true), 7);
}

} // namespace
} // namespace kelmora::tournament
