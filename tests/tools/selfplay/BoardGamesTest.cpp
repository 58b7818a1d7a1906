/*
 * Lets the self-play runner play whole board games at three levels and expects each to finish
 * without a reported problem.
 */
#include "selfplay/SelfPlay.h"

#include <gmock/gmock.h>

namespace kelmora::selfplay {
namespace {

class BoardGames : public testing::TestWithParam<std::string> {};

TEST_P(BoardGames, AreFinishedAtEveryLevel) {
    for (const BotLevel level : {BotLevel::Easy, BotLevel::Medium, BotLevel::Hard}) {
        // Hard plays 2 games and the other levels 10 each, so one board game takes 22.
        const int games = level == BotLevel::Hard ? 2 : 10;
        const Report report = run({GetParam(), level, games});
        EXPECT_THAT(report.problems, testing::IsEmpty());
        EXPECT_EQ(report.finished, games);
    }
}

INSTANTIATE_TEST_SUITE_P(SelfPlay, BoardGames, testing::Values("chess", "damas", "backgammon", "trilha"),
                         [](const auto& info) { return info.param; });

TEST(SelfPlay, TheTrilhaBotDoesNotShuffleForEverRoundAPennedUser) {
    // The seed is part of the case, since another one may lead to a different course of play.
    EXPECT_EQ(run({.game = "trilha", .level = BotLevel::Easy, .games = 1, .seed = 60}).finished, 1);
}

} // namespace
} // namespace kelmora::selfplay
