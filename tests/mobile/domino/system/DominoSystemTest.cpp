/*
 * Drives the whole domino engine as its table would, by invoking named callbacks and reading back
 * the calls it makes in return. playUntil runs seeded games up to a wanted situation, and the test
 * then acts and moves the shared scheduler's clock by hand, so pauses take no real time. Seat 0 is
 * the user, shown as SOUTH, and seat 1 is EAST. takeCalls empties the record, so each check sees
 * just what followed the previous one.
 */
#include "mobile/domino/system/DominoUtils.h"
#include "selfplay/DominoPlay.h"
#include "selfplay/SelfPlay.h"

#include <gmock/gmock.h>

namespace kelmora::domino {
namespace {

using selfplay::DominoPlay;
using namespace testing;

void wait(Seconds span) {
    Scheduler::getInstance().advance(span);
}

/// Plays games until the condition holds after a step, and returns the table there with its calls forgotten.
template <class Condition>
std::unique_ptr<DominoPlay> playUntil(int seats, Condition condition) {
    for (std::uint64_t seed = 1; seed < 100; ++seed) {
        auto table = std::make_unique<DominoPlay>(selfplay::GameSetup{.seed = seed}, seats);
        // The condition is tested before the user moves, so the caller can still act in the user's
        // place. The user plays only when runNextStep reports nothing to run, and calls are
        // dropped between one step and the next check.
        for (table->start(); !table->isFinished(); table->takeCalls()) {
            if (condition(table->engine()))
                return table;
            if (!selfplay::runNextStep())
                table->playUser();
        }
    }
    throw std::runtime_error("No game got there");
}

bool userIsStuck(const DominoSystem& engine) {
    return engine.isUserOnTurn() && !engine.data().table.empty() && !hasCompatiblePiece(engine.data(), 0);
}

TEST(DominoSystem, PlaysWholeGames) {
    for (const char* game : {"domino", "dominomano"})
        for (const BotLevel level : {BotLevel::Easy, BotLevel::Medium, BotLevel::Hard})
            EXPECT_THAT(selfplay::run({game, level, 5}).problems, IsEmpty()) << game;
}

TEST(DominoSystem, DealsAndStartsABotAfterItsPause) {
    const auto table = playUntil(4, [](auto& engine) {
        const DominoData& data = engine.data();
        return data.isFirstMatch() && data.table.empty() && data.currentSlot == 1;
    });
    // Ending the match here makes the engine deal again, which gives the test a complete
    // distribution to look at.
    table->engine().invoke("onEndMatch");
    wait(1.29s);
    const auto calls = table->takeCalls();
    // One call begins the distribution, 28 deal the pieces and one names the player. The first
    // seven pieces go to another seat, so the first for EAST is at index 8.
    ASSERT_EQ(calls.size(), 30U);
    EXPECT_EQ(calls.front(), "beginDistribution");
    EXPECT_THAT(calls[8], StartsWith(R"(distribute["EAST")"));
    EXPECT_EQ(calls.back(), R"(setCurrentPlayer["EAST"])");
    // This completes the bot's pause of 1.3 seconds; 10 ms earlier it had not yet moved.
    wait(0.01s);
    EXPECT_THAT(table->takeCalls(), ElementsAre(R"(playPiece["66", 1])", R"(setCurrentPlayer["NORTH"])"));
}

TEST(DominoSystem, TheUserCannotActForABot) {
    // Both situations matter: a bot with a fitting piece tempts the user's play callbacks, and a
    // stuck one tempts the pass and buy callbacks.
    for (const bool botIsStuck : {false, true}) {
        const auto table = playUntil(2, [&](auto& engine) {
            const DominoData& data = engine.data();
            return data.currentSlot == 1 && !data.table.empty() && !data.matchOver &&
                   hasCompatiblePiece(data, 1) != botIsStuck;
        });
        DominoSystem& engine = table->engine();
        for (const PieceId piece : engine.data().hand(1)) {
            engine.invoke("onPieceSelection", {idOstrevanToKelMobile(engine.data(), piece), 1, false});
            engine.invoke("onPlay", {0});
            engine.invoke("onPlay", {"1"});
        }
        engine.invoke("onPass");
        EXPECT_EQ(engine.invoke("onBuyOrPass", {"00"}), false);
        EXPECT_THAT(table->takeCalls(), IsEmpty());

        // The bot's turn was still pending, and quitting has to cancel it, so ten seconds bring no
        // move.
        engine.invoke("onPropagableAction", {"quit", nullptr});
        wait(10s);
        EXPECT_THAT(table->takeCalls(), IsEmpty());
    }
}

TEST(DominoSystem, ThePassButtonBuysWhileThereIsABoneyard) {
    const auto mano = playUntil(2, [](auto& engine) { return userIsStuck(engine) && !engine.data().deck.empty(); });
    const DominoData& data = mano->engine().data();
    // Read before the buy, which takes this piece off the front of the boneyard.
    const std::string bought = idOstrevanToKelMobile(data, data.deck.front());
    EXPECT_EQ(mano->engine().invoke("onBuyOrPass", {"00"}), true);
    EXPECT_THAT(mano->takeCalls(),
                ElementsAre(R"(distribute["SOUTH", ")" + bought + R"("])", R"(onBuy[""])",
                            "changePassButtonVisibility[true, true]", "setOnPassPropagating[false]"));

    const auto teams =
        playUntil(4, [](auto& engine) { return userIsStuck(engine) && hasCompatiblePiece(engine.data(), 1); });
    EXPECT_EQ(teams->engine().invoke("onBuyOrPass", {"00"}), false);
    EXPECT_THAT(teams->takeCalls(), ElementsAre("onPass", R"(showMessageWithoutSound["playerPassedTurn2 user"])",
                                                R"(setCurrentPlayer["EAST"])"));
}

TEST(DominoSystem, ReportsTheEndAndStartsAfresh) {
    // The end has to be noticed before isFinished turns true, as the loop in playUntil would
    // otherwise move on to another seed. The closing calls come later, during the wait below.
    const auto table = playUntil(4, [](auto& engine) { return engine.data().ended; });
    DominoSystem& engine = table->engine();
    const auto [team0, team1] = engine.data().teams;
    wait(10s);
    // calls leaves the record in place, so takeCalls can still return the full sequence further
    // down.
    const Value info = table->calls().back().args.at(0);
    EXPECT_EQ(info.get("T1").get("TOTAL_POINTS"), team0.score);
    EXPECT_EQ(info.get("T2").get("TOTAL_POINTS"), team1.score);
    EXPECT_EQ(info.get("team1"), Value(listOf("user", "bot-2")));
    EXPECT_THAT(table->takeCalls(),
                ElementsAre("endMatch", team0.score > team1.score ? "iWon" : "iLost", StartsWith("endGame")));

    engine.invoke("onEndGame");
    EXPECT_THAT(table->takeCalls(), ElementsAre("drawBotsButton"));
    engine.invoke("onFillWithBots", {3});
    EXPECT_EQ(engine.botLevel(), BotLevel::Hard);
    // A sum of zero shows that filling the table again began a new game with both scores cleared.
    EXPECT_EQ(engine.data().teams[0].score + engine.data().teams[1].score, 0);
}

} // namespace
} // namespace kelmora::domino
