/*
 * Tests the backgammon rules table, the bot's scoring and choice of moves, and the running engine
 * that ties them together. The first tests call the table and bot directly; the system tests send
 * client messages, advance the clock and compare the texts the engine sends back. Dice are queued
 * beforehand, so each opening and bot reply can be predicted. South plays down towards 0 and North
 * up towards 25.
 */
#include "mobile/backgammon/system/BackgammonBot.h"
#include "selfplay/BackgammonGame.h"
#include "support/wire/EngineTest.h"

#include <gmock/gmock.h>

namespace kelmora::backgammon {
namespace {

using testing::_;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;
using Texts = std::vector<std::string>;
using enum Side;

std::string textOf(const BackgammonMove& move) {
    return std::to_string(move.from) + (move.isCapture ? "x" : ">") + std::to_string(move.target());
}

TEST(BackgammonTable, FindsTheMovesOfOneDie) {
    // South's stacks come first, then North's. North enters on the tile equal to its die: 1 is
    // free, 2 is held by two South pieces and 3 has a single one to hit. South enters from the
    // other end, 25 - 2 = 23.
    const BackgammonTable entering({{2, 2}, {3, 1}}, {{BAR, 1}, {10, 2}});
    // A die larger than needed takes off just the rearmost piece: South's 6 moves 5 to -1 and
    // leaves 3 alone. North's rearmost piece is on 20, so 20 + 6 = 26. A target beyond the board
    // is kept as computed, not clamped.
    const BackgammonTable bearing({{5, 1}, {3, 1}}, {{20, 1}, {23, 1}});
    const struct {
        BackgammonTable table;
        Side side;
        int die;
        Texts moves;
    } cases[]{
        {entering, North, 1, {"-1>1"}},
        {entering, North, 2, {}},
        {entering, North, 3, {"-1x3"}},
        {{{{BAR, 1}, {2, 1}}, {{10, 1}}}, South, 2, {"-1>23"}},
        {bearing, South, 6, {"5>-1"}},
        {bearing, South, 3, {"3>0", "5>2"}},
        {bearing, North, 6, {"20>26"}},
        {{{{7, 1}, {3, 1}}, {{20, 1}}}, South, 3, {"7>4"}},
        {{{{3, 1}}, {{18, 1}, {24, 1}}}, North, 1, {"18>19"}},
    };
    for (const auto& [table, side, die, moves] : cases) {
        Texts found;
        std::ranges::transform(table.getPossibleMoves(side, die), std::back_inserter(found), textOf);
        EXPECT_EQ(found, moves);
    }
}

TEST(BackgammonBot, ValuesMovesAndPositions) {
    const BackgammonTable start;
    const BackgammonTable home({{22, 1}}, {{20, 2}});
    EXPECT_EQ(evaluateSingleMove(*start.getMove(North, 1, 3)), 5);
    // The last argument is a die, not a tile: 12 + 5 = 17 lands on a North stack of the usual
    // starting position.
    EXPECT_EQ(evaluateSingleMove(*start.getMove(North, 12, 5)), 95);
    EXPECT_EQ(evaluateSingleMove(*home.getMove(North, 20, 2)), 90);
    EXPECT_EQ(evaluateSingleMove(*home.getMove(North, 20, 5)), 80);
    EXPECT_EQ(evaluateSingleMove(*BackgammonTable({{3, 1}}, {{BAR, 1}}).getMove(North, BAR, 3)), 45);

    // 85 free places on twenty points whose numbers add up to 249.
    EXPECT_EQ(evaluateTable(start), 85 * 500 + 481);
    // North has two pieces left, so 15 - 2 = 13 are already off, at 5000 apiece.
    EXPECT_EQ(evaluateTable({{{3, 1}}, {{20, 2}}}), 13 * 5000 + 2 * 4 * 1000);
}

TEST(BackgammonBot, PlaysTheFirstMoveOfTheEarliestBestPair) {
    // The fixed seed keeps a choice that draws on chance repeatable.
    RandomSource random(1);
    const auto choice = [&](BotLevel level, const BackgammonTable& table, const std::vector<int>& dice) {
        const auto move = chooseMove(level, table, dice, random);
        return move ? textOf(*move) : "none";
    };
    EXPECT_EQ(choice(BotLevel::Medium, {}, {5}), "12>17");
    // Only together do the two dice make a point, and either order is as good.
    const BackgammonTable blots({{24, 2}}, {{14, 1}, {16, 1}, {21, 2}});
    // 14 + 3 and 16 + 1 both end on 17. The pair has the same result in either order, so the first
    // die given decides which half is returned.
    EXPECT_EQ(choice(BotLevel::Hard, blots, {3, 1}), "14>17");
    EXPECT_EQ(choice(BotLevel::Hard, blots, {1, 3}), "16>17");
    for (const BotLevel level : {BotLevel::Easy, BotLevel::Medium, BotLevel::Hard}) {
        const BackgammonTable barred({{6, 2}, {5, 2}}, {{BAR, 2}});
        // South holds 6 and 5 with two pieces each, so neither die can enter. With a 2 in place of
        // the 5, entering on 2 is the one legal play at any level.
        EXPECT_EQ(choice(level, barred, {6, 5}), "none");
        EXPECT_EQ(choice(level, barred, {6, 2}), "-1>2");
    }
}

class BackgammonSystemTest : public test::EngineTest<selfplay::BackgammonGame, BotLevel::Medium> {
protected:
    /// Plays the opening roll with the first two of the dice.
    Texts open(const BackgammonTable& board, std::deque<int> dice) {
        // Board and dice have to be in place before the seats are filled and the opening is
        // rolled. Dice beyond the first two stay queued for later turns.
        engine.setStartPosition(board);
        engine.setNextDice(std::move(dice));
        send("onFillWithBots", {2});
        send("rollSweepstakeDice");
        return wait(3s);
    }
};

TEST_F(BackgammonSystemTest, SetsOutThePiecesAndRepeatsATiedOpening) {
    // 4 against 4 is a tie and gives the roll back to South; 2 against 5 then gives North the
    // first turn.
    engine.setNextDice({4, 4, 2, 5});
    send("onBeginConfirmation");
    const Texts start = wait(0s);
    ASSERT_EQ(start.size(), 38U);
    EXPECT_EQ(start[2], R"(createPiece["WHITE", 24, "WHITE"])");
    // Texts 2 to 31 are the thirty pieces, fifteen a side.
    EXPECT_EQ(start[31], R"(createPiece["BLACK", 19, "WHITE"])");
    EXPECT_EQ(start.back(), "beginDistribution2");

    send("rollSweepstakeDice");
    // A second request while the roll is still being settled is ignored, so it takes no die from
    // the queue.
    EXPECT_THAT(send("rollSweepstakeDice"), IsEmpty());
    EXPECT_THAT(wait(3s), ElementsAre(R"(rollDiceSweepstake[4, 2, "BLACK", true])", R"(sweepstakePlayer["SOUTH"])",
                                      "clearHighlights", R"(setCurrentPlayer["SOUTH"])"));
    send("rollSweepstakeDice");
    EXPECT_THAT(wait(3s), Contains(R"(playerSweepstaked["NORTH"])"));
    EXPECT_THAT(send("onMoveMobile", {13, 8}), IsEmpty());
    EXPECT_THAT(wait(3s), Contains(testing::StartsWith("movePiece")));
    send("onPropagableAction", {"quit", nullptr});
    // Once the user has quit, the bot's turn must not go on by its timers.
    EXPECT_THAT(wait(10s), IsEmpty());
}

TEST_F(BackgammonSystemTest, ARefusedMoveSpendsNoDie) {
    open({}, {5, 2});
    // In order: an empty tile, a blocked point, a distance not rolled, the wrong direction, an
    // opposing piece, an empty bar and a tile off the board.
    for (const auto& [from, to] : {std::pair{10, 5}, {24, 19}, {13, 10}, {13, 18}, {12, 7}, {25, 20}, {99, 94}})
        EXPECT_THAT(send("onMoveMobile", {from, to}), IsEmpty()) << from << '>' << to;
    EXPECT_THAT(send("rollDices"), IsEmpty());
    EXPECT_THROW(engine.onBearOffPieceMobile(8, 0), std::invalid_argument);
    EXPECT_EQ(engine.board(), BackgammonTable());

    // The third number tells which die was spent: the 2 was rolled second, the 5 first. Both are
    // still available after the refusals, and spending the second one passes the turn.
    EXPECT_THAT(send("onMoveMobile", {13, 11}), ElementsAre(R"(movePiece[13, 11, 2, "", true])", _));
    EXPECT_THAT(send("onMoveMobile", {11, 6}),
                ElementsAre(R"(movePiece[11, 6, 1, "", true])", "clearHighlights", "hideSelection",
                            R"(setCurrentPlayer["NORTH"])", R"(showBackgammonPlayTime[-1, "NORTH"])"));
}

TEST_F(BackgammonSystemTest, EntersWithAHitAndPassesWhenADieCannotBePlayed) {
    open({{{BAR, 2}}, {{22, 1}, {19, 2}}}, {6, 3, 6, 6});
    // Messages number South's bar 25. The 3 enters on 25 - 3 = 22 and hits; the 6 would need 19,
    // which North holds with two pieces, so the turn passes with a die unplayed.
    EXPECT_THAT(send("onMoveMobile", {25, 22}), ElementsAre("capturePiece[22]", R"(rescuePiece["WHITE", 22, 2])", _, _,
                                                            R"(setCurrentPlayer["NORTH"])", _));
    EXPECT_EQ(engine.board().count(North, BAR), 1);
    EXPECT_THAT(wait(1s), ElementsAre(R"(rollBothDices[6, 6, "BLACK", true])"));
    // A double gives four steps of six: bar to 6, then 12, 18 and 24.
    EXPECT_THAT(wait(12s), IsSupersetOf({R"(rescuePiece["BLACK", 6, 1])", R"(movePiece[6, 12, 1, "", true])",
                                         R"(movePiece[12, 18, 2, "", true])", R"(movePiece[18, 24, 2, "", true])"}));
    engine.setNextDice({6, 6});
    // South's second piece is still on the bar and 19 is still held, so the roll passes the turn
    // at once.
    EXPECT_THAT(send("rollDices"), Contains(R"(setCurrentPlayer["NORTH"])"));
}

TEST_F(BackgammonSystemTest, TheLastPieceOffEndsTheGame) {
    open({{{2, 1}}, {{20, 4}}}, {6, 1});
    EXPECT_TRUE(engine.isEqualToCurrentPlayerColor("WHITE"));
    // 2 - 6 = -4 is the target of the oversized six. The final score counts pieces off: 15 for
    // South and 15 - 4 = 11 for North.
    EXPECT_THAT(send("onBearOffPieceMobile", {2, -4}),
                ElementsAre(R"(bearOffPiece["WHITE", 2, 1, true])", "endGameBackgammon[15, 11]", "iWon"));
    EXPECT_FALSE(engine.isEqualToCurrentPlayerColor("WHITE"));
    EXPECT_THAT(wait(1s), ElementsAre("endGame[null]"));
    EXPECT_THAT(send("onEndGame"), ElementsAre("drawBotsButton"));
    EXPECT_THAT(send("onFillWithBots", {1}), Contains("beginDistribution2"));
}

} // namespace
} // namespace kelmora::backgammon
