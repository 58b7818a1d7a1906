/*
 * Checks the rules of the draughts engine, the choices of its bot and the system that runs a game
 * against a table. The rule tests set up small positions, ask for the allowed steps and compare
 * them as text. The system tests call the engine as a client would, move the shared Scheduler's
 * time forward by hand and compare the calls that the table has recorded. Reading those calls with
 * takeCalls empties the record, so the order of steps and waits decides what an expectation sees.
 */
#include "mobile/damas/system/CheckersBot.h"
#include "selfplay/DamasGame.h"

#include <gmock/gmock.h>

namespace kelmora::damas {
namespace {

using testing::_;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Texts = std::vector<std::string>;

/// Each piece is its row and column after a letter: "u" a user's man, "b" a bot's, capitals for kings.
Checkers::Squares position(std::initializer_list<std::string_view> pieces) {
    Checkers::Squares squares{};
    for (const std::string_view piece : pieces) {
        const Coordinate place{piece[1] - '0', piece[2] - '0'};
        // Pieces stand on squares whose row and column add up to an even number: 5,1 gives 6,
        // while a mistyped 5,2 gives 7 and fails here with the piece named.
        EXPECT_EQ((place.row + place.col) % 2, 0) << piece;
        // Capitals come before 'a' in ASCII, so the last comparison holds for "U" and "B" and
        // makes them kings.
        squares.at(place.square()) = {piece[0] == 'u' || piece[0] == 'U' ? Player::One : Player::Two, piece[0] < 'a'};
    }
    return squares;
}

Texts allowed(const Checkers& game) {
    Texts texts;
    for (const Move& move : game.allowedMoves())
        texts.push_back(move.toStringShort());
    return texts;
}

const Stopwatch NO_HURRY = [] { return 0ms; };

TEST(Checkers, AllowsTheStepsOfTheLongestChains) {
    EXPECT_THAT(allowed(Checkers(Player::One)),
                ElementsAre("5,1,4,0", "5,1,4,2", "5,3,4,2", "5,3,4,4", "5,5,4,4", "5,5,4,6", "5,7,4,6"));
    // A step reads as row and column of the start, then of the target. In the second case 5,1
    // takes 4,2 and 2,4 by way of 3,3, and 5,7 takes 4,6 and 2,4 by way of 3,5, two victims either
    // way. In the fifth the king has to stop on 3,3, the one landing from which 2,4 can be taken.
    const struct {
        const char* rule;
        Checkers::Squares squares;
        Texts steps;
    } cases[]{
        {"a man must capture, backwards too", position({"u33", "u77", "b44"}), {"3,3,5,5"}},
        {"equal chains may both start", position({"u51", "b42", "b24", "u57", "b46"}), {"5,1,3,3", "5,7,3,5"}},
        {"only the longer chain may start", position({"u71", "b62", "b42", "u77", "b66"}), {"7,1,5,3"}},
        {"a king lands anywhere behind", position({"U77", "b33"}), {"7,7,2,2", "7,7,1,1", "7,7,0,0"}},
        {"but next to a further victim if it can", position({"U77", "b55", "b24", "b06"}), {"7,7,3,3"}},
        {"a king does not jump two in a row", position({"U77", "b55", "b44"}), {"7,7,6,6"}},
    };
    for (const auto& [rule, squares, steps] : cases)
        EXPECT_EQ(allowed(Checkers(squares, Player::One)), steps) << rule;
}

TEST(Checkers, ChainsOfFourOrMoreCountAlike) {
    // Both men reach 5,3 and go round the ring of four. That is five for the one on 7,1, and six for the one on 5,7.
    const Checkers game(position({"u71", "b62", "u57", "b66", "b64", "b42", "b22", "b24", "b44"}), Player::One);
    // The first three characters of a step such as "5,7,7,5" are its start; the set drops repeats
    // and sorts them for ElementsAre.
    std::set<std::string> starts;
    for (const std::string& step : allowed(game))
        starts.insert(step.substr(0, 3));
    EXPECT_THAT(starts, ElementsAre("5,7", "7,1"));
}

TEST(Checkers, AManCrownedInMidChainFliesOnOverEmptiedSquares) {
    // The man on 2,4 takes 1,3 and is crowned on 0,2. From there the way to the piece on 4,6
    // crosses 1,3 and 2,4, so the chain goes on only if the victim and the man's own start have
    // both been cleared.
    Checkers game(position({"u24", "b13", "b46", "u77"}), Player::One);
    game.makeMove(game.allowedMoves().at(0));
    EXPECT_TRUE(game.getCell({0, 2}).king);
    EXPECT_THAT(allowed(game), ElementsAre("0,2,5,7"));
    game.makeMove(game.allowedMoves().at(0));
    EXPECT_EQ(game.checkGameOver(), GameOver{Player::One});
}

TEST(Checkers, EndsByBlockadeOrFortyQuietSteps) {
    // The man on 7,7 cannot step to 6,6, nor jump it, as 5,5 is taken too. A side without a step
    // has lost.
    EXPECT_EQ(Checkers(position({"u77", "b66", "b55"}), Player::One).checkGameOver(), GameOver{Player::Two});

    Checkers game(position({"U71", "B51", "u15"}), Player::Two);
    // The king on 5,1 takes 1,5 and can land only on 0,6, which is square 28. That leaves one king
    // a side, on 3 and 28, and the shuffle keeps both on the edge, where neither can be jumped.
    game.makeMove(game.allowedMoves().at(0));
    const std::array<std::pair<int, int>, 4> shuffle{{{3, 7}, {28, 24}, {7, 3}, {24, 28}}};
    for (int step = 0; step < 40; ++step) {
        ASSERT_FALSE(game.checkGameOver());
        const auto [start, target] = shuffle[step % 4];
        const auto from = Coordinate::converToAICoordinate(start);
        game.makeMove({from, Coordinate::converToAICoordinate(target), std::nullopt});
    }
    EXPECT_EQ(game.checkGameOver(), GameOver{Player::None});
}

TEST(CheckersBot, PlaysTheLastOfEqualSteps) {
    for (const BotLevel level : {BotLevel::Easy, BotLevel::Medium})
        EXPECT_EQ(CheckersBot(level).chooseMove(Checkers(Player::Two), NO_HURRY).toStringShort(), "2,6,3,7");
}

TEST(CheckersBot, LooksAheadUntilItsTimeIsUp) {
    // A step to 4,4 lets the man on 5,5 take the bot's last man. Easy goes there all the same,
    // Medium avoids it, and Hard with 4001 ms already gone ends up with Easy's step.
    const Checkers game(position({"b33", "u55"}), Player::Two);
    EXPECT_EQ(CheckersBot(BotLevel::Easy).chooseMove(game, NO_HURRY).toStringShort(), "3,3,4,4");
    EXPECT_EQ(CheckersBot(BotLevel::Medium).chooseMove(game, NO_HURRY).toStringShort(), "3,3,4,2");
    EXPECT_EQ(CheckersBot(BotLevel::Hard).chooseMove(game, [] { return 4001ms; }).toStringShort(), "3,3,4,4");
}

class DamasSystemTest : public testing::Test {
protected:
    void wait(Seconds span) { Scheduler::getInstance().advance(span); }

    Texts begin(const Checkers::Squares& squares = Checkers(Player::One).squares()) {
        engine.setStartPosition(squares);
        engine.invoke("onBeginConfirmation", {true, true});
        wait(0s);
        return table.takeCalls();
    }

    // An empty start leaves out the selection, since a chain goes on with the piece that has just
    // captured.
    Texts step(const std::string& start, const std::string& target) {
        if (!start.empty())
            engine.invoke("onPieceSelection", {start, 1, false});
        engine.invoke("onPlay", {target});
        return table.takeCalls();
    }

    // The engine is taken from the table, so the table has to be declared, and thus built, first.
    selfplay::DamasGame table{{BotLevel::Easy}};
    DamasSystem& engine = table.engine();
};

TEST_F(DamasSystemTest, AlternatesAndLogsTheSteps) {
    EXPECT_THAT(begin(), ElementsAre("showLevelDialog", R"(enterPlayer["SOUTH", "user", "av01"])",
                                     R"(enterPlayer["NORTH", "bot-1", "avBot1"])", R"(setCurrentPlayer["SOUTH"])",
                                     "setColor[true]"));
    for (const auto& [start, target] : {std::pair{"-1", "s15"}, {"11", "s32"}, {"11", "s"}, {"11", ""}, {"20", "s16"}})
        EXPECT_THAT(step(start, target), ElementsAre("onInvalidMove[true]")) << start << target;

    // Squares are numbered from the corner 7,7, four to a row: 5,1 is 2 * 4 + 3 = 11 and 4,0 is 3
    // * 4 + 3 = 15. This is the step that the log below writes as 5,1,4,0.
    EXPECT_THAT(step("11", "s15"), ElementsAre("movePieceTo[15, 11]", R"(setCurrentPlayer["NORTH"])"));
    wait(1.5s);
    EXPECT_THAT(step("10", "s14"), ElementsAre(R"(errorMessage["notyourturn"])"));
    wait(0.5s);
    EXPECT_THAT(table.takeCalls(),
                ElementsAre("selectPiece[11, true, true]", "movePieceTo[16, 20]", "selectPiece[15, false, true]",
                            R"(setCurrentPlayer["SOUTH"])", "showCaptureMoves2"));
    EXPECT_EQ(engine.movesStringList(), "5,1,4,0;2,6,3,7;");
}

TEST_F(DamasSystemTest, AChainWinsOnceAndTheBotOpensTheNextGame) {
    begin(position({"u42", "u77", "b33", "b15"}));
    // 7,7 to 6,6 would be a plain step; it is refused because the man on 4,2 can capture.
    EXPECT_THAT(step("0", "s4"), ElementsAre("onInvalidMove[true]"));
    EXPECT_THAT(step("14", "s21"), ElementsAre("capturePiece[21, 14, 18]", "showCaptureMoves2[28]"));
    EXPECT_THAT(step("", "s28"), ElementsAre("capturePiece[28, 21, 25]", "crownPiece[28]", "iWon"));
    EXPECT_THAT(step("0", "s4"), ElementsAre("onInvalidMove[false]"));
    wait(2s);
    EXPECT_THAT(table.takeCalls(), ElementsAre("endMatch", R"(endGame[{END_TYPE="MATE", winner="user"}])"));
    EXPECT_EQ(engine.movesStringList(), "");

    // The squares hold pieces but no side to move, so the first turn of NORTH below is the
    // engine's own choice.
    engine.setStartPosition(Checkers(Player::Two).squares());
    engine.invoke("onEndGame");
    engine.invoke("onFillWithBots", {2});
    EXPECT_THAT(table.takeCalls(), ElementsAre("drawBotsButton", R"(enterPlayer["NORTH", "bot-1", "avBot1"])",
                                               R"(setCurrentPlayer["NORTH"])", "setColor[false]"));
    wait(1s);
    EXPECT_THAT(table.takeCalls(), Contains("movePieceTo[16, 20]"));
}

TEST_F(DamasSystemTest, QuittingDropsTheBotsStep) {
    begin();
    step("11", "s15");
    wait(1.5s);
    engine.invoke("onPropagableAction", {"quit", nullptr});
    wait(10s);
    EXPECT_THAT(table.calls(), IsEmpty());
}

// Makes the context public, so that a test can build a second engine on the table with a changed
// nick.
struct AliasTable : selfplay::DamasGame {
    using DamasGame::context;
    using DamasGame::DamasGame;
};

TEST(DamasSystem, AnAliasThatLooksLikeABotsStillWins) {
    AliasTable table{selfplay::GameSetup{}};
    EngineContext context = table.context();
    context.user.nick = "Botafogo";
    DamasSystem engine(table, context);
    engine.setStartPosition(position({"u42", "b33"}));
    engine.onFillWithBots(BotLevel::Easy);
    engine.onPieceSelection("14");
    engine.onPlay("s21");
    Scheduler::getInstance().advance(2s);
    EXPECT_EQ(table.result(), AliasTable::Result::Won);
    EXPECT_EQ(table.calls().back().args.at(0).get("winner"), "Botafogo");
}

} // namespace
} // namespace kelmora::damas
