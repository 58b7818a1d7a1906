/*
 * Plays chess through the real table screen, by taps and drags, against the engine's bot in
 * practice games and against a scripted server online. The fixture opens the table, brings it to a
 * position and reads the drawn pieces back as 64 letters, which practice tests compare with the
 * engine's board. Online the table draws what the server's calls tell it, so those tests send
 * calls with `call` and count the requests that come back. Animations and clocks advance through
 * `wait` and `drain`, so a position should be compared once the pieces have settled.
 */
#include "mobile/chess/ChessGameScreen.h"

#include "mobile/chess/system/ChessSystem.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedDevice.h"

namespace kelmora::chess {
namespace {

using namespace test;

int squareNamed(std::string_view name) {
    // Counts from a1 as 0 to h8 as 63, so e4 is 4 + 8 * 3 = 28. Just the first two characters are
    // read, so a whole move such as "e2e4" gives its starting square.
    return name[0] - 'a' + 8 * (name[1] - '1');
}

class ChessTableTest : public TableTest {
protected:
    static ChessGameScreen& chess() { return dynamic_cast<ChessGameScreen&>(table()); }
    // Going through the pieces' own layer gives the point where the square is really drawn on the
    // stage, wherever the table has placed the board.
    static Point pointOf(int square) { return chess().piecesLayer().localToGlobal(Checkerboard::spotOf(square)); }
    static const std::string& clock(const std::string& seat) { return chess().obj<TextField>("time_" + seat).text(); }

    /// From a1 to h8 in the engine's letters, with "?" for a piece that is not drawn on its square.
    static std::string shown() {
        std::string letters;
        for (int square = 0; square < 64; ++square) {
            const ChessPiece* piece = chess().getPieceAt(square);
            // Knight and King share their first letter, so the knight becomes 'N' as in the
            // engine.
            const char letter = !piece ? '.' : piece->kind() == "Knight" ? 'N' : piece->kind()[0];
            const bool astray = piece && (piece->position() - Checkerboard::spotOf(square)).length() > 0.01;
            letters += astray ? '?' : piece && !piece->white ? static_cast<char>(std::tolower(letter)) : letter;
        }
        return letters;
    }

    void expectEnginesBoard() {
        // Pieces still sliding would read as "?", so the animations have to finish first.
        drain();
        std::string letters;
        for (int square = 0; square < 64; ++square)
            letters += chess().engine()->board().getPieceAt(ChessSystem::convertPosition(square)).value_or('.');
        ASSERT_EQ(shown(), letters);
    }

    void play(int from, int to, bool byDrag) {
        if (byDrag) {
            dragAt(pointOf(from), pointOf(to));
        } else {
            tapAt(pointOf(from));
            wait(0.2s);
            tapAt(pointOf(to));
        }
    }

    /// Starts a practice game and brings both the engine and the table to the position after these moves.
    void startAfter(std::initializer_list<std::string_view> moves) {
        // The engine gets its position before the level is chosen, since choosing starts the game.
        // The screen still draws the usual opening setup, so the same moves are then made on it
        // one by one. The lists used here have an even number of moves, which leaves White, the
        // user, to play.
        boot();
        openPractice<ChessGameScreen>("chess");
        Board board;
        for (const std::string_view move : moves)
            ASSERT_TRUE(board.makemove(board.parse_move(move).value())) << move;
        chess().engine()->setStartPosition(board.position());
        chooseLevel(BotLevel::Easy);
        for (const std::string_view move : moves)
            chess().movePiece(squareNamed(move), squareNamed(move.substr(2)), false);
        expectEnginesBoard();
    }

    void startOnline(bool white) {
        openOnline<ChessGameScreen>("CHESS");
        seatPlayers();
        call("setColor", white);
        drain();
    }

    void openActions() {
        // The control named "close" is also the one that opens the panel, and the buttons inside
        // it can be tapped afterwards.
        tap("gameActions/close");
        drain();
    }
};

TEST(ChessClock, WritesHoursOnlyWhenThereAreAny) {
    EXPECT_EQ(convertToHHMMSS(0), "00:00");
    EXPECT_EQ(convertToHHMMSS(1799), "29:59");
    EXPECT_EQ(convertToHHMMSS(3600), "01:00:00");
}

TEST_F(ChessTableTest, APracticeGameFromTheGridToAResignationAndIntoTheNext) {
    boot();
    openPractice<ChessGameScreen>("chess");
    chooseLevel(BotLevel::Medium);
    expectEnginesBoard();
    for (int turn = 0; turn < 10; ++turn) {
        const std::vector<Move> moves = chess().engine()->board().legalMoves();
        // Captures come first, so that taken pieces are exercised as well. Otherwise the index
        // varies with the turn but is the same in each run: with 20 moves, turn 3 picks 21 % 20 =
        // 1. Odd turns drag and even turns tap.
        const auto capture = std::ranges::find_if(moves, [](Move move) { return move.is(Move::CAPTURE); });
        const Move move = capture != moves.end() ? *capture : moves.at(turn * 7 % moves.size());
        play(ChessSystem::convertPosition(move.from), ChessSystem::convertPosition(move.to), turn % 2);
        expectEnginesBoard();
        ASSERT_FALSE(chess().engine()->isUsersTurn());
        waitUntil([] { return chess().engine()->isUsersTurn(); });
        expectEnginesBoard();
    }
    EXPECT_FALSE(findShowing("movesBox"));
    const std::array clocks{clock("south"), clock("north")};
    wait(2s);
    // Both texts have the form MM:SS with leading zeros, so comparing them as strings also
    // compares the times. It is the user's turn, so the other clock must stand still.
    EXPECT_LT(clock("south"), clocks[0]);
    EXPECT_EQ(clock("north"), clocks[1]);
    EXPECT_TRUE(clocks[1].starts_with("29:")) << clocks[1];

    openActions();
    tap("gameActions/draw");
    tapText(tr("yes"));
    wait(1s);
    EXPECT_TRUE(showsText(tr("drawRejected", chess().getNick("NORTH"))));
    shot("chess-midgame");
    tap("gameActions/abandon");
    tapText(tr("yes"));
    drain();
    EXPECT_TRUE(showsText(tr("abandon", chess().getNick("SOUTH"))));
    tap("nextLabel");
    wait(2s);
    // The second team is the opponent, who gets the point when the user resigns.
    EXPECT_EQ(chess().finalScreen->result().team2points, 1);

    passFinalScreen();
    chooseLevel(BotLevel::Easy);
    expectEnginesBoard();
    play(squareNamed("e2"), squareNamed("e4"), true);
    expectEnginesBoard();
    EXPECT_EQ(shown()[squareNamed("e4")], 'P');
    leave();
}

TEST_F(ChessTableTest, CastlesAfterARefusedMove) {
    startAfter({"e2e4", "e7e5", "g1f3", "b8c6", "f1c4", "g8f6"});
    play(squareNamed("e1"), squareNamed("e3"), true);
    // The king cannot reach e3, so it must be back on e1 before the next move starts from there.
    expectEnginesBoard();
    shot("chess-targets");
    // Castling is entered as the king's move of two squares; the rook has to follow from h1 to f1
    // by itself.
    play(squareNamed("e1"), squareNamed("g1"), false);
    expectEnginesBoard();
    EXPECT_EQ(shown().substr(0, 8), "RNBQ.RK.");
}

TEST_F(ChessTableTest, TakesEnPassant) {
    startAfter({"e2e4", "a7a6", "e4e5", "d7d5"});
    // The pawn taken stands on d5, not on d6 where the capturing pawn lands. It is looked up
    // beforehand because afterwards it is no longer found on that square.
    const ChessPiece& victim = *chess().getPieceAt(squareNamed("d5"));
    play(squareNamed("e5"), squareNamed("d6"), true);
    expectEnginesBoard();
    EXPECT_TRUE(chess().obj("captured_north").stageBounds().contains(victim.localToGlobal({})));
}

TEST_F(ChessTableTest, PromotesToThePieceChosen) {
    startAfter({"a2a4", "h7h6", "a4a5", "h6h5", "a5a6", "h5h4", "a6b7", "g7g6"});
    play(squareNamed("b7"), squareNamed("a8"), true);
    wait(1s);
    // One second after the move the choice must not react yet; a second later it can be used.
    EXPECT_FALSE(touchPoint(chess().obj("PromovePiece.rookSelect"))) << "not to be pressed before it shows";
    wait(1s);
    shot("chess-promotion");
    tap("knigthSelect");
    expectEnginesBoard();
    EXPECT_EQ(shown()[squareNamed("a8")], 'N');
}

TEST_F(ChessTableTest, AMateLeadsThroughTheEndPanelToTheFinalScreen) {
    startAfter({"e2e4", "e7e5", "f1c4", "b8c6", "d1h5", "g8f6"});
    wait(12s);
    play(squareNamed("h5"), squareNamed("f7"), false);
    wait(5s);
    EXPECT_TRUE(showsText(tr("mate", chess().getNick("SOUTH"))));
    shot("chess-mate");
    // Nobody taps the end panel, so the final screen has to come up by itself.
    wait(19s);
    ASSERT_TRUE(chess().finalScreen);
    EXPECT_EQ(chess().finalScreen->result().team1points, 1);
    shot("chess-end");
}

TEST_F(ChessTableTest, PlaysBlackAgainstTheServer) {
    startOnline(false);
    EXPECT_EQ(server.count("ChessController.onReadyToPlay"), 1);
    // Squares are counted from the player's own lower left corner. For Black that is h8, so the
    // king comes before the queen, and a square's number is 63 less its number for White: e7 is 63
    // - 52 = 11.
    EXPECT_EQ(shown().substr(0, 8), "rnbkqbnr");
    call("setCurrentPlayer2", "NORTH", 600000);
    tapAt(pointOf(11));
    wait(1s);
    EXPECT_TRUE(showsText(tr("notyourturn")));
    // Seen from Black's side, 51 to 35 is e2 to e4.
    call("movePiece", 51, 35, false);
    call("onMoveNotation", " e4 ");
    call("setCurrentPlayer2", "SOUTH", 600000);
    drain();

    // A piece dropped on its own square or off the board goes back, and no move is sent.
    const std::string before = shown();
    dragAt(pointOf(11), pointOf(11) + Point{10, 10});
    drain();
    EXPECT_EQ(server.last("selectPiece"), listOf(11));
    call("selectPiece", 11, true);
    dragAt(pointOf(11), {100, 300});
    drain();
    EXPECT_EQ(shown(), before);
    EXPECT_EQ(server.count("onPlay"), 0);

    dragAt(pointOf(11), pointOf(27));
    // The piece was confirmed as selected before the failed drop, and it still is, so dragging it
    // again asks for nothing new. What is sent now is the move, and the piece's new place comes
    // from the server's answer.
    EXPECT_EQ(server.count("selectPiece"), 1);
    EXPECT_EQ(server.last("ChessController.onPlay"), listOf(listOf("27", false)));
    call("movePiece", 11, 27, false);
    call("onMoveNotation", "e5");
    wait(6s);
    shot("chess-black");
    tap("copyButton");
    // The notation is joined exactly as received: the space between the moves comes from the
    // server's " e4 ".
    EXPECT_EQ(scripted<ScriptedDevice>().clipboard, " e4 e5");
    leave();
}

TEST_F(ChessTableTest, ClocksRunOnlyInTheirOwnTurn) {
    startOnline(true);
    call("setCurrentPlayer2", "SOUTH", 3000);
    wait(2s);
    // South's turn ends after two seconds, before its clock has begun to show, so that pending
    // start must not fire during North's turn.
    call("setCurrentPlayer2", "NORTH", 1800000);
    wait(10.1s);
    EXPECT_EQ(clock("south"), "") << "the delayed start was called off";
    EXPECT_EQ(clock("north"), "29:50");

    // A new total does not replace the one South already has. Its three seconds run out during
    // this wait, which 999 seconds could not do.
    call("setCurrentPlayer2", "SOUTH", 999000);
    wait(10s);
    EXPECT_EQ(clock("south"), "00:01");
    EXPECT_EQ(clock("north"), "29:50");
    EXPECT_EQ(server.count("onPlayerEndTime"), 1);
    EXPECT_EQ(server.count("playerInitTime"), 3);

    call("endMatch", Map{{"CAUSE", "staleMate"}});
    drain();
    // The panel shows the time used, not the time left: South's three seconds and North's ten.
    EXPECT_EQ(showing<TextField>("time1").text(), "00:03");
    EXPECT_EQ(showing<TextField>("time2").text(), "00:10");
    tap("nextBtn");
    wait(25s);
    EXPECT_EQ(server.count("onNeedEndGame"), 1);

    // After the end of a match the clock accepts a new total again. Less than a whole second
    // counts as none left, so the time is reported as over at once.
    call("setCurrentPlayer2", "SOUTH", 999);
    EXPECT_EQ(server.count("onPlayerEndTime"), 2);
    call("endMatch", Map{});
    // The result arrives by itself this time, so the table must not ask for it again and the count
    // stays at one. An empty winner is a draw and gives neither team a point.
    call("endGame", Map{{"WINNER", ""}});
    wait(25s);
    EXPECT_EQ(server.count("onNeedEndGame"), 1);
    EXPECT_EQ(chess().finalScreen->result().team1points + chess().finalScreen->result().team2points, 0);
}

TEST_F(ChessTableTest, AWinnerWhoLeftBeforeTheTableWasRestoredHasStillWon) {
    startOnline(true);
    // The winner comes as a name, not a seat. One that belongs to nobody at the table must still
    // count for the opponent, not for the user and not as a draw.
    call("endGame", Map{{"WINNER", "caio"}});
    drain();
    EXPECT_EQ(chess().finalScreen->result().team1points, 0);
    EXPECT_EQ(chess().finalScreen->result().team2points, 1);
}

TEST_F(ChessTableTest, ARefreshReplaysTheMovesAtOnceAndSkipsWhatDoesNotFit) {
    startOnline(true);
    call("movePiece", 12, 28, false);
    // Sending the colour again sets up the opening position anew, so the pawn moved to 28 is back
    // on 12 in the final comparison.
    call("setColor", true);
    // In turn an empty starting square, a start off the board, a target off the board and a move
    // to the same square. None of these, nor the misfit calls below, may change the picture.
    for (const auto& [from, to] : {std::pair{30, 31}, {-1, 5}, {8, 64}, {8, 8}})
        call("movePiece", from, to, true);
    call("promovePiece", 8, "X");
    call("promovePiece", 99, "Q");
    call("capturePiece", 30);
    call("fallTheKing", 30);
    call("showValidMoves", listOf(-4, 700));
    // The new queen is taken before the picture has caught up with her promotion.
    call("movePiece", 8, 57, true);
    call("promovePiece", 57, "Q");
    call("movePiece", 56, 57, true);
    drain();
    // White lacks the a2 pawn that became the queen, and the black rook stands on b8 after taking
    // her there.
    EXPECT_EQ(shown(), "RNBQKBNR.PPPPPPP" + std::string(32, '.') + "pppppppp.rbqkbnr");
    // Thirty pieces are on the board, and the knight and the queen that were taken remain visible
    // beside it, which makes 32.
    EXPECT_EQ(allShowing<ChessPiece>().size(), 32u);
}

TEST_F(ChessTableTest, AReasonWithoutATextStillTellsHowTheMatchEnded) {
    startOnline(true);
    for (const auto& [winner, told] : {std::pair{"bia", tr("chessWon", "bia")}, {"", tr("chessEnded")}}) {
        // No text exists for this cause, so the panel falls back on a sentence with the winner's
        // name, or on a neutral one when there is no winner.
        call("endMatch", Map{{"CAUSE", "unheardOf"}, {"WINNER", winner}});
        drain();
        EXPECT_EQ(showing<TextField>("cause").text(), told);
        EXPECT_NE(told, tr("unheardOf"));
        shot(std::string("chess-unknown-reason") + winner);
    }
}

} // namespace
} // namespace kelmora::chess
