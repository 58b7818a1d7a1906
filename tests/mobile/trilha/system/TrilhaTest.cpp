#include "mobile/trilha/system/bot/TrilhaBoardEvaluator.h"
#include "mobile/trilha/system/bot/TrilhaPlayTree.h"
#include "selfplay/TrilhaGame.h"
#include "support/wire/EngineTest.h"

#include <gmock/gmock.h>

namespace kelmora::trilha {
namespace {

using testing::_;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Texts = std::vector<std::string>;
using Tiles = std::vector<int>;
using enum Side;
using enum TrilhaGameMode;

TrilhaBoard boardOf(const Tiles& south, const Tiles& north) {
    TrilhaBoard board;
    for (const Side side : {South, North})
        for (const int tile : side == South ? south : north)
            board.put(charPos(tile).value(), side);
    return board;
}

TEST(TrilhaBoard, TheLinesAreThoseOfTheTablesTiles) {
    const std::vector<Tiles> lines{{1, 5, 4},    {9, 13, 12},  {17, 21, 20}, {7, 15, 23}, {24, 16, 8},  {19, 22, 18},
                                   {11, 14, 10}, {3, 6, 2},    {1, 7, 3},    {9, 15, 11}, {17, 23, 19}, {5, 13, 21},
                                   {22, 14, 6},  {20, 24, 18}, {12, 16, 10}, {4, 8, 2}};
    for (const Tiles& line : lines) {
        const TrilhaBoard ends = boardOf({line[0], line[2]}, {});
        EXPECT_EQ(connections[*charPos(line[1])] & ends.pieces(South), ends.pieces(South));
        EXPECT_TRUE(boardOf(line, {}).didMill(*charPos(line[0]), South));
    }
    EXPECT_EQ(boardOf({1, 23}, {16, 2}).printBoard(), "1     0     0\n  0   0   0\n    0 0 0\n0 0 1   0 2 0\n"
                                                      "    0 0 0\n  0   0   0\n0     0     2");
}

TEST(TrilhaBot, ScoresWorkedPositions) {
    const auto score = [](const TrilhaBoard& board, Side color, TrilhaGameMode mode) {
        return TrilhaBoardEvaluator::evaluate(board, North, color, 20, mode);
    };
    // Mills score 10 - 4, mobility 3 against 2.
    EXPECT_EQ(score(boardOf({2}, {1, 5}), North, PLACE_PIECES), 6 * 1 + 6);
    // Mills score 18 - 12, mobility 3 + 3 against 6: only the searching side is credited with flying.
    const TrilhaBoard threes = boardOf({2, 9, 18}, {1, 5, 4});
    EXPECT_EQ(score(threes, South, MOVE_PIECES), 18);
    EXPECT_EQ(score(threes, North, REMOVE_PIECES), 19);
    EXPECT_EQ(score(boardOf({2, 9}, {1, 5, 4}), South, MOVE_PIECES), std::numeric_limits<int>::max() - 20);
    EXPECT_EQ(score(boardOf({1, 5, 4}, {2, 9}), North, MOVE_PIECES), std::numeric_limits<int>::min() + 6);
}

TEST(TrilhaBot, SeesAWinAndALossComing) {
    constexpr std::size_t FREE_MEMORY = 64 << 20;
    RandomSource random(1);
    const auto tileChosen = [&](const TrilhaBoard& board, BotLevel level) {
        const TrilhaPlayTree tree(
            TrilhaGame(board, North, 18), level, FREE_MEMORY, random, [] { return 0ms; }, [](const std::string&) {});
        return translation[tree.findBestComputerMove().value().destPos];
    };
    for (const BotLevel level : {BotLevel::Medium, BotLevel::Hard}) {
        EXPECT_EQ(tileChosen(boardOf({9, 18, 3}, {1, 5, 8, 22}), level), 4);
        EXPECT_EQ(tileChosen(boardOf({1, 5, 8, 22}, {9, 18, 3}), level), 4);
    }
    EXPECT_EQ(TrilhaPlayTree::getMaxNodes(FREE_MEMORY), 460551);
    EXPECT_EQ(TrilhaPlayTree::getMaxNodes(0), 20);
}

class TrilhaSystemTest : public test::EngineTest<selfplay::TrilhaGame, BotLevel::Medium> {
protected:
    Texts begin(const Tiles& south, const Tiles& north, int placed, Side toPlay = South) {
        engine.setStartPosition(TrilhaGame(boardOf(south, north), toPlay, placed));
        send("onBeginConfirmation");
        return wait(0s);
    }

    void expectRefusal(const char* name, const Args& args, const std::string& key) {
        const TrilhaBoard before = engine.game().board();
        EXPECT_THAT(send(name, args), ElementsAre("errorMessage[\"" + key + "\"]")) << name << Value(args);
        EXPECT_EQ(engine.game().board(), before);
    }
};

TEST_F(TrilhaSystemTest, PlacesInTurnUntilTheUserQuits) {
    EXPECT_THAT(begin({}, {1}, 1), ElementsAre("hideBotsButton", _, R"(enterPlayer["NORTH", "bot-2", "avBot2"])",
                                               "showPiecesOnDrawer[true, false]", R"(setCurrentPlayer["SOUTH"])",
                                               R"(showTrilhaPlayTime[-1, "SOUTH", false])"));
    for (const char* tile : {"1", "0", "25", "x"})
        expectRefusal("onPlayMobile", {tile}, "invalidPlay");
    EXPECT_THAT(send("onPlayMobile", {"7"}), ElementsAre(R"(onPutPieceOnPanel["SOUTH", 7])", _, _));
    expectRefusal("onPlayMobile", {"8"}, "notyourturn");
    EXPECT_THAT(wait(1.05s), IsEmpty());
    send("onPropagableAction", {"quit", nullptr});
    EXPECT_THAT(wait(10s), IsEmpty());
}

TEST_F(TrilhaSystemTest, AMillByTheLastPlacementRemovesBeforeTheMovingBegins) {
    begin({1, 5, 22}, {9, 13, 12, 2}, 17);
    EXPECT_THAT(send("onPlayMobile", {"4"}),
                ElementsAre(_, "playerCanRemovePiece[true]", R"(setCurrentPlayer["SOUTH"])", _));
    expectRefusal("onRemoveMobile", {"1", "NORTH"}, "cantRemovePiece");
    expectRefusal("onRemoveMobile", {"13", "NORTH"}, "cantRemovePiece");
    expectRefusal("onRemoveMobile", {"3", "NORTH"}, "emptyPlace");
    EXPECT_THAT(send("onRemoveMobile", {"2", "NORTH"}),
                ElementsAre("removePieceFromBoard[2]", R"(setCurrentPlayer["NORTH"])", _));
    EXPECT_EQ(engine.game().mode(), MOVE_PIECES);
}

TEST_F(TrilhaSystemTest, MovesOwnPiecesAlongLinesAndWinsOnce) {
    begin({1, 5, 8, 22}, {9, 13, 12}, 18);
    expectRefusal("onPlayMobile", {"4"}, "noPieceSelected");
    for (const char* origin : {"9", "3", "25"})
        expectRefusal("onMoveMobile", {origin, "15"}, "noPieceSelected");
    expectRefusal("onMoveMobile", {"22", "4"}, "invalidPlay");
    EXPECT_THAT(send("onMoveMobile", {"8", "4"}), Contains(R"(movePiece[8, 4, "SOUTH"])"));
    // With every piece in a mill, any may go.
    EXPECT_THAT(send("onRemoveMobile", {"13", "NORTH"}),
                ElementsAre(_, R"(endGameTrilha[7, 5, "user"])", "iWon", "endGame[{}]"));
    expectRefusal("onMoveMobile", {"4", "8"}, "notyourturn");
    EXPECT_THAT(send("onEndGame"), ElementsAre("showLevelDialog"));
}

TEST_F(TrilhaSystemTest, ABlockadeWinsWithFewerPieces) {
    begin({7, 13, 8, 14}, {1, 5, 4, 3, 2}, 18);
    EXPECT_THAT(send("onMoveMobile", {"14", "6"}), ElementsAre(_, R"(endGameTrilha[4, 5, "user"])", "iWon", _));

    // The last three fly out of it.
    begin({7, 13, 16, 3}, {1, 5, 4}, 18);
    EXPECT_THAT(send("onMoveMobile", {"16", "8"}), ElementsAre(_, R"(setCurrentPlayer["NORTH"])", _));
}

TEST_F(TrilhaSystemTest, TheBotRemovesEvenWhereItsSearchSeesTheGameOver) {
    begin({9, 2}, {1, 5}, 4, North);
    EXPECT_THAT(wait(2s), Contains("opponentMill"));
    EXPECT_THAT(wait(3s), ElementsAre("removePieceFromBoard[2]", R"(setCurrentPlayer["SOUTH"])", _));
    EXPECT_EQ(engine.game().mode(), PLACE_PIECES);
}

TEST_F(TrilhaSystemTest, RepeatingMovesDoesNotShakeTheBotFromItsBestPlay) {
    begin({13, 7, 18, 11, 12}, {15, 17, 6, 9, 20}, 18);
    const TrilhaBoard start = engine.game().board();
    for (int round = 0; round < 30; ++round) {
        for (const Args& move : {Args{"7", "1"}, Args{"1", "7"}}) {
            send("onMoveMobile", move);
            wait(5s);
        }
        ASSERT_EQ(engine.game().board(), start) << round;
    }
}

TEST(TrilhaGame, WithThreePiecesEachTheTenthMoveWins) {
    TrilhaGame game(boardOf({1, 10, 19}, {2, 9, 20}), South, 18);
    const std::array<std::pair<int, int>, 4> flights{{{1, 16}, {2, 23}, {16, 1}, {23, 2}}};
    for (int move = 0; move < 10; ++move) {
        ASSERT_FALSE(game.winner());
        game.play({*charPos(flights[move % 4].first), *charPos(flights[move % 4].second)});
    }
    EXPECT_EQ(game.winner(), North);
}

} // namespace
} // namespace kelmora::trilha
