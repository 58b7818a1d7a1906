/*
 * Plays draughts through the real screen with taps and drags, both in practice against the bot and
 * online with the test acting as the server. Squares are turned into screen points through the
 * layout in use, so tests work with square numbers on both boards. In practice the drawn men are
 * compared with the engine's board after each step; online the calls sent to the server and the
 * men shown are checked instead.
 */
#include "mobile/damas/DamasGameScreen.h"

#include "mobile/damas/system/DamasSystem.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"

namespace kelmora::damas {
namespace {

using namespace test;

class DamasTableTest : public TableTest {
protected:
    static DamasGameScreen& damas() { return dynamic_cast<DamasGameScreen&>(table()); }
    static DamasSystem& engine() { return *damas().engine(); }
    static Point spotOf(int square) { return Checkerboard::spotOf(cellOf(square, damas().men().layout)); }
    static Point pointOf(int square) { return damas().piecesLayer().localToGlobal(spotOf(square)); }

    // Reads the position from the drawn men, and checks on the way that each one rests on the spot
    // of its square.
    static Checkers::Squares shown() {
        Checkers::Squares squares{};
        for (int square = 0; square < NUM_SQUARES; ++square)
            if (const DamasPiece* man = damas().men().at(square)) {
                EXPECT_LT((man->position() - spotOf(square)).length(), 0.01) << square;
                squares[square] = {man->myPiece ? Player::One : Player::Two, man->crowned()};
            }
        return squares;
    }

    void expectEnginesBoard() {
        // Gives the men time to arrive, since shown() fails for one that is still moving.
        wait(0.6s);
        ASSERT_EQ(shown(), engine().game().squares());
    }

    void awaitTurn() {
        waitUntil([] { return engine().isUsersTurn(); });
        drain();
        expectEnginesBoard();
    }

    // Both ways of moving a man must come to the same play, so tests switch between them.
    void play(int start, int target, bool byDrag) {
        if (byDrag) {
            dragAt(pointOf(start), pointOf(target));
        } else {
            tapAt(pointOf(start));
            tapAt(pointOf(target));
        }
    }

    void startOnline(bool white) {
        openOnline<DamasGameScreen>("DAMAS");
        seatPlayers();
        call("setColor", white);
        call("setCurrentPlayer", "SOUTH");
        drain();
    }

    static void useItalianBuild() { ResourceBundle::currentLocale = "_it_IT"; }
};

TEST(DamasLayout, ADropGoesToTheNearestSquareThatTheManOverlaps) {
    // On the light cell between squares 0, 1 and, above it, 4.
    const Rect man = Checkerboard::areaOf(1).grown(4);
    // Pointing 9 to the left of the centre makes square 0 the nearest.
    EXPECT_EQ(dropSquare(man, man.center() + Point{-9, 0}, DamasLayout::Standard), 0);
    EXPECT_EQ(dropSquare(man, man.center(), DamasLayout::Standard), 4) << "the lowest slot of three equals";
    // On the Italian board the same cell is itself a playing square, number 0.
    EXPECT_EQ(dropSquare(man, man.center(), DamasLayout::Italian), 0);
    // Moved by 90 the man overlaps no square, so the drop goes nowhere although the pointer is
    // unchanged.
    EXPECT_EQ(dropSquare(man.moved({0, 90}), man.center(), DamasLayout::Standard), std::nullopt);
}

TEST_F(DamasTableTest, FollowsTheEngineOnTheStandardBoardInAnyBuild) {
    boot();
    // The Italian build has a board of its own, but practice against the engine must keep to the
    // standard one.
    useItalianBuild();
    openPractice<DamasGameScreen>("damas");
    EXPECT_EQ(damas().men().layout, DamasLayout::Standard);
    chooseLevel(BotLevel::Easy);
    for (int turn = 0; turn < 9; ++turn) {
        awaitTurn();
        const Move move = engine().game().allowedMoves().back();
        const std::string log = engine().movesStringList();
        // Odd turns drag and even turns tap.
        play(move.coordBegin.square(), move.coordEnd.square(), turn % 2);
        expectEnginesBoard();
        // The log may have grown by the user's move alone, so a move taken twice or a different
        // one would show.
        ASSERT_EQ(engine().movesStringList(), log + move.toStringShort() + ';');
    }
    awaitTurn();
    tap("gameActionsSmall/close");
    drain();
    shot("damas-midgame");
    leave();
}

TEST_F(DamasTableTest, AForcedChainCrownsAndWinsAndTheBotOpensTheNextGame) {
    boot();
    openPractice<DamasGameScreen>("damas");
    // Kept so that the next game can start from the normal position.
    const Checkers::Squares initial = engine().game().squares();
    Checkers::Squares squares{};
    // The man on 12 has to take 17, landing on 21, and then 26, landing on 30 in the last row,
    // where it is crowned.
    squares[0] = squares[12] = {Player::One};
    squares[17] = squares[26] = {Player::Two};
    engine().setStartPosition(squares);
    chooseLevel(BotLevel::Easy);
    // The engine's new position does not reach the screen by itself. Each side has 2 of its 12 men
    // left, so 10 are listed as taken.
    damas().setBoardPiecesPositions({0, 12}, {17, 26}, Value::List(10), Value::List(10));
    awaitTurn();

    // Refused, because the man on 12 has a capture and must make it.
    play(0, 4, true);
    expectEnginesBoard();
    EXPECT_TRUE(showsText(tr("invalidPlay")));
    waitUntil([&] { return !showsText(tr("invalidPlay")); });
    play(12, 21, false);
    // A double click.
    stage.pointers().press(pointOf(21));
    stage.pointers().release(pointOf(21));
    expectEnginesBoard();
    EXPECT_FALSE(showsText(tr("invalidPlay")));
    shot("damas-chain");
    // A tap on a wrong square in the middle of the chain changes nothing, and the man stays ready
    // for its next hop.
    tapAt(pointOf(17));
    expectEnginesBoard();
    tapAt(pointOf(30));
    expectEnginesBoard();
    EXPECT_TRUE(shown()[30].king);
    shot("damas-crown");
    wait(4s);
    EXPECT_EQ(damas().finalScreen->result().team1points, 1);
    shot("damas-end");

    // Has to be set before the final screen is left, because the next game starts from it.
    engine().setStartPosition(initial);
    passFinalScreen();
    chooseLevel(BotLevel::Easy);
    awaitTurn();
    // The bot has already moved by the time the user's turn comes, and the user now has the black
    // men.
    EXPECT_NE(shown(), initial);
    EXPECT_FALSE(damas().men().at(0)->white);
    leave();
}

TEST_F(DamasTableTest, NamesTheManOnlyForTheFirstHopOfATurn) {
    startOnline(true);
    // The drag ends on the square where it began, so it is no play.
    dragAt(pointOf(9), pointOf(9) + Point{8, 8});
    wait(0.5s);
    EXPECT_EQ(server.count("onPlay"), 0);

    play(9, 18, true);
    // The first hop names the man and then the target.
    EXPECT_EQ(server.last("DamasController.onPieceSelection"), listOf("9", 1, false));
    EXPECT_EQ(server.last("DamasController.onPlay"), listOf("s18"));
    call("capturePiece", 18, 9, 22);
    wait(0.5s);
    play(18, 16, true);
    // The second hop goes on with the same man, so the server is not told again which one it is.
    EXPECT_EQ(server.count("onPieceSelection"), 1);
    // The refusal ends the chain, and the next play has to name its man anew.
    call("onInvalidMove");
    wait(0.5s);
    play(18, 17, false);
    EXPECT_EQ(server.last("onPieceSelection"), listOf("18", 1, false));
    EXPECT_EQ(server.count("onPlay"), 3);

    call("setCurrentPlayer", "NORTH");
    drain();
    // The server speaks of square 31 during the opponent's turn, and the man that gets marked
    // stands on square 0, at the opposite end of the board.
    call("selectPiece", 31, true);
    EXPECT_TRUE(damas().men().at(0)->child("selected").visible());
    call("endGame", Map{{"WINNER", "ana"}});
    EXPECT_EQ(damas().finalScreen->result().team1points, 0) << "this game's key is in lower case";
}

TEST_F(DamasTableTest, ANickThatSpellsALabelStaysAsItIs) {
    boot({.user = "ana", .locale = "_en_US"});
    startOnline(true);
    // The nick is also the text of a translated label. Changing the language renews the labels on
    // the screen, and the nick must not be taken for one of them.
    call("enterPlayer", "NORTH", "Vitória", "av01");
    wait(1s);
    shot("damas-nick");
    tap("MenuIcon");
    wait(1s);
    tap("menuModern/config");
    wait(1s);
    tap("language");
    tapText("français");
    wait(1s);
    shot("damas-nick-french");
    damas().goBack();
    call("endGame", Map{{"winner", "Vitória"}});
    wait(3s);
    shot("damas-nick-result");
    EXPECT_TRUE(showsText("Vitória"));
    EXPECT_FALSE(showsText("Victory") || showsText("Victoire"));
}

TEST_F(DamasTableTest, ARefreshOnTheItalianBoardSkipsWhatDoesNotFit) {
    boot({.user = "ana"});
    useItalianBuild();
    startOnline(false);
    EXPECT_EQ(damas().obj("board").currentFrame(), 2);
    // The playing squares of this board begin one cell further on.
    EXPECT_EQ(damas().men().at(0)->position(), Checkerboard::spotOf(1));

    // 99 lies outside the 32 squares and is skipped. Both lists claim square 5, and the second one
    // gets it.
    call("setBoardPiecesPositions", listOf(31, 22, 17, 99, 5), listOf(0, 5, 6, 13), Value::List(9), Value::List(7));
    call("movePieceTo", 32, 0);
    // Square 4 is empty, so there is no man to move; the call before it names a square that does
    // not exist.
    call("movePieceTo", 4, 3);
    call("crownPiece", -1);
    call("crownPiece", 31);
    // A null, a square off the board and a null row, none of which may stop the screen.
    call("showCaptureMoves2", listOf(listOf(Value(), 20, 77), Value()));
    wait(1s);
    Checkers::Squares expected{};
    expected[22] = expected[17] = {Player::Two};
    expected[31] = {Player::Two, true};
    expected[0] = expected[5] = expected[6] = expected[13] = {Player::One};
    EXPECT_EQ(shown(), expected);
    // 3 + 4 = 7 men on the board, and the 9 and 7 taken ones beside it.
    EXPECT_EQ(allShowing<DamasPiece>().size(), 7u + 9 + 7);
    shot("damas-italian");
}

TEST_F(DamasTableTest, OnlyAnAbsentFirstRowStopsTheCaptureMarks) {
    startOnline(true);
    // An empty first row still lets the second row be marked, while a null in its place stops the
    // marking.
    for (const auto& [firstRow, marked] : {std::pair{Value(Value::List()), true}, {Value(), false}}) {
        call("showCaptureMoves2", listOf(firstRow, listOf(18)));
        wait(1s);
        EXPECT_EQ(findShowing("SelectSquare/path") != nullptr, marked);
    }
}

} // namespace
} // namespace kelmora::damas
