/*
 * Tests the self-play runner and the engine base with a toy game whose outcome is known
 * beforehand. The toy engine seats a user and a bot and offers one call that ends the game and one
 * that throws. The toy table makes a fixed call as the user's move, so the choice of that call
 * decides whether a game finishes, stalls or breaks a rule. The tests then compare the calls to
 * the table, the counts, the exit status and the JSON text.
 */
#include "selfplay/SelfPlay.h"

#include <gmock/gmock.h>

namespace kelmora::selfplay {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Seats two players and, on "finish", ends the game through one step of each kind.
class ToyEngine : public LocalEngine {
public:
    ToyEngine(LocalTable& table, EngineContext context) : LocalEngine(table, std::move(context)) {}

private:
    void registerCalls(CallTable& calls) override {
        LocalEngine::registerCalls(calls);
        // The players are seated in the callback, once the level is known, so the dialog comes
        // before them in the table's calls.
        calls.add("onBeginConfirmation", [this] {
            askLevel([this](BotLevel) {
                seatUser();
                seatBot(Seat::North, static_cast<int>(botLevel()));
            });
        });
        // The user loses after 1 s and the game ends after 2 s. Each finished game therefore
        // counts as a bot win, and its single think gives one decision time.
        calls.add("finish", [this] {
            afterAnimations(1s, [this] { table().iLost(); });
            later(2s, [this] { table().endGame(think([] { return 7; })); });
        });
        calls.add("fail", [] { throw std::runtime_error("broken"); });
    }
};

class ToyTable : public HeadlessTable {
public:
    ToyTable(GameSetup setup, std::string play) : HeadlessTable(setup), play_(std::move(play)) {}

    LocalEngine& engine() override { return engine_; }
    // An empty play makes no move, which leaves the game standing still.
    void playUser() override {
        if (!play_.empty())
            send(play_);
    }
    void checkInvariants() override {}

private:
    std::string play_;
    // Declared last, so that the base and play_ are complete when the engine is built from them.
    ToyEngine engine_{*this, context()};
};

TEST(LocalEngine, SeatsThePlayersAndDropsUnknownCalls) {
    ToyTable table({.level = BotLevel::Medium}, "");
    table.start();
    EXPECT_TRUE(table.engine().invoke("noSuchCall", {1}).isNull());
    Scheduler::getInstance().advance(1s);
    EXPECT_THAT(table.takeCalls(), ElementsAre("showLevelDialog", R"(enterPlayer["SOUTH", "user", "av01"])",
                                               R"(enterPlayer["NORTH", "bot-2", "avBot2"])"));
}

// At "quit" the steps of "finish" are still due after 1 s and 2 s. The advance of 5 s passes both,
// so an empty list shows that neither they nor the later begin call got through.
TEST(LocalEngine, NothingReachesTheTableAfterQuit) {
    ToyTable table({}, "");
    table.start();
    table.engine().invoke("finish");
    table.takeCalls();
    table.engine().invoke("onPropagableAction", {"quit", nullptr});
    table.engine().invoke("onBeginConfirmation");
    Scheduler::getInstance().advance(5s);
    EXPECT_THAT(table.takeCalls(), IsEmpty());
}

TEST(SelfPlay, TellsFinishedGamesFromStallsAndViolations) {
    const struct {
        std::string play;
        int finished, stalls, violations, exitStatus;
    } cases[] = {{"finish", 2, 0, 0, 0}, {"", 0, 2, 0, 1}, {"fail", 0, 0, 2, 1}};
    for (const auto& c : cases) {
        // Gives "toyfinish", "toy" and "toyfail", so each case registers a game of its own.
        const std::string game = "toy" + c.play;
        Registration(game, [play = c.play](GameSetup setup) { return std::make_unique<ToyTable>(setup, play); });
        const Report report = run({.game = game, .games = 2});
        EXPECT_EQ(report.finished, c.finished) << game;
        EXPECT_EQ(report.botWins, c.finished) << game;
        EXPECT_EQ(std::ssize(report.decisionTimes), c.finished) << game;
        EXPECT_EQ(report.stalls, c.stalls) << game;
        EXPECT_EQ(report.violations, c.violations) << game;
        EXPECT_EQ(runCommandLine({game, "--games", "1"}), c.exitStatus) << game;
    }
    // Needs the registration of "toyfinish" from the loop. A level that is refused gives 2, as
    // against 1 for games that went wrong.
    EXPECT_EQ(runCommandLine({"toyfinish", "--level", "4"}), 2);
}

TEST(SelfPlay, ReportsThePercentileOfDecisions) {
    Report report{.games = 3, .finished = 2, .stalls = 1, .botWins = 2};
    // Filled from 200 ms down to 1 ms, so the report has to put the times in order: 99 % of 200 is
    // 198, and the 198th smallest is 198 ms.
    for (int i = 200; i > 0; --i)
        report.decisionTimes.push_back(1ms * i);
    EXPECT_EQ(report.toJson(), R"({"games": 3, "finished": 2, "stalls": 1, "violations": 0, "bot_wins": 2, )"
                               R"("decision_p99_ms": 198.000, "decision_max_ms": 200.000})");
}

} // namespace
} // namespace kelmora::selfplay
