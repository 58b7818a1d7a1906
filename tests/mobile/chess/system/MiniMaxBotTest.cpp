/*
 * Checks the bot's three parts, evaluation, opening book and search, on positions whose answers
 * can be worked out by hand. Boards come from a FEN text or from replaying a list of moves.
 * choice() runs the whole bot and gives its move as text, so a test can tell a book answer from a
 * searched one by the move alone.
 */
#include "mobile/chess/system/MiniMaxBot.h"

#include "platform/core/Resources.h"
#include "platform/time/RandomSource.h"
#include "selfplay/Perft.h"

#include <gmock/gmock.h>

#include <sstream>

namespace kelmora::chess {
namespace {

using selfplay::readFen;

// The seed is fixed, but the state runs on from test to test, so the numbers a test draws depend
// on what ran before it.
RandomSource dice(1);

// A word that is no legal move fails the running test, but the replay goes on, so later failures
// may only follow from the first.
Board boardAfter(const std::string& moves) {
    Board board;
    std::istringstream words(moves);
    for (std::string text; words >> text;) {
        const auto move = board.parse_move(text);
        EXPECT_TRUE(move && board.makemove(*move)) << text << " in " << moves;
    }
    return board;
}

std::string textOf(std::optional<Move> move) {
    return move ? Board::move_str(*move) : "none";
}

// Without a book text the move has to come from the search.
std::string choice(BotLevel level, const Board& board, std::string_view book = {}) {
    return textOf(MiniMaxBot(level, Book(book), dice).think(board));
}

TEST(ChessEval, ScoresWorkedPositions) {
    // Scores are seen from the side to move: white's extra pawns count 112 + 142 + 154 = 408, and
    // the score is -408 because black is to move.
    for (const auto& [fen, score] : std::vector<std::pair<std::string, int>>{
             {"rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -", 0},
             // An isolated passed pawn on the seventh: 100 + 5 - 20 + 120. Either colour, either side to move.
             {"4k3/P7/8/8/8/8/8/4K3 w - -", 205},
             {"4k3/8/8/8/8/8/p7/4K3 w - -", -205},
             // a2: 100 - 8 backward + 20 passed; b3: 102 + 40 passed; b4: 104 - 10 doubled + 60 passed.
             {"4k3/8/8/8/1P6/1P6/P7/4K3 b - -", -408},
             // A rook on the seventh and on an open file.
             {"4k3/R7/8/8/8/8/8/4K3 w - -", 535},
             // A bare king on g1: (40 - 40 - 40 - 40 / 2) * 1400 / 3100, against 1400 + 15 and a king worth 30.
             {"r2qk3/8/8/8/8/8/8/6K1 w - -", -27 - 1445},
         })
        EXPECT_EQ(Eval(false, dice).eval(readFen(fen)), score) << fen;
}

TEST(ChessEval, EasyTakesAQueenForAPawnAndSometimesSeesNothing) {
    std::map<int, int> scores;
    for (int i = 0; i < 1000; ++i)
        ++scores[Eval(true, dice).eval(readFen("4k3/8/8/8/8/8/8/3QK3 w - -"))];
    // The map is sorted, so 0 comes first and 100 second, and no third score may turn up. The zero
    // has to appear 111 to 189 times in the 1000 tries.
    EXPECT_THAT(scores, testing::ElementsAre(testing::Pair(0, testing::AllOf(testing::Gt(110), testing::Lt(190))),
                                             testing::Key(100)));
}

TEST(ChessBook, EveryShippedLineIsLegalAndOfOneLength) {
    const Book book(resources::read("book.txt").value());
    ASSERT_FALSE(book.lines().empty());
    for (const std::string& line : book.lines()) {
        EXPECT_EQ(line.size(), book.lines().front().size()) << line;
        // The replay itself fails the test if a move of the line is illegal.
        boardAfter(line);
    }
    for (const char* opening : {"e2e4", "d2d4", "c2c4", "g1f3"}) {
        std::set<std::string> answers;
        // The book chooses among its lines at random, so the answers are gathered over many draws.
        for (int i = 0; i < 100; ++i)
            answers.insert(textOf(book.book_move(boardAfter(opening), dice)));
        EXPECT_GE(answers.size(), 3U) << opening;
    }
}

TEST(ChessBook, FollowsTheLongestSoundLineAboveTheEasyLevel) {
    // Line ends of both kinds, an empty line, a word that is no move (e7) and an illegal castling
    // (e8g8). The two longer lines are thus unusable after e2e4, and the three moves with a7a6
    // beat the two with h7h6.
    const char* text = "e2e4 h7h6\r\n\ne2e4 a7a6 d2d4\ne2e4 e7 g1f3 b8c6\ne2e4 e8g8 g1f3 b8c6\nd2d4 d7d5 c2c4 e7e6";
    EXPECT_EQ(choice(BotLevel::Medium, boardAfter("e2e4"), text), "a7a6");
    EXPECT_NE(choice(BotLevel::Easy, boardAfter("e2e4"), "e2e4 b7b5"), "b7b5");
    // The only line with h7h6 ends there, so nothing is left to play.
    EXPECT_FALSE(Book(text).book_move(boardAfter("e2e4 h7h6"), dice));
    // The position is that of the d2d4 line, but the moves came in another order, and the book
    // compares moves.
    EXPECT_FALSE(Book(text).book_move(boardAfter("c2c4 d7d5 d2d4"), dice));
}

TEST(ChessBook, ClosesAfterTheBotsThirteenthMove) {
    std::string line;
    for (int i = 0; i < 7; ++i)
        line += "g1f3 g8f6 f3g1 f6g8 ";
    // A move and its blank take 5 characters. After 25 half-moves black is about to make its
    // thirteenth move, which the book still gives. After 26 it gives none, although the line has
    // 28.
    EXPECT_EQ(textOf(Book(line).book_move(boardAfter(line.substr(0, 25 * 5)), dice)), "g8f6");
    EXPECT_FALSE(Book(line).book_move(boardAfter(line.substr(0, 26 * 5)), dice));
}

TEST(ChessBot, FindsMatesAndSeesThroughExchanges) {
    const Board backRank(readFen("r3k3/8/8/8/8/8/5PPP/6K1 b - -"));
    EXPECT_EQ(choice(BotLevel::Medium, backRank), "a8a1");
    // The front rook offers itself: after d1a1 a8a1 the king is mated behind its own pawns.
    EXPECT_EQ(choice(BotLevel::Hard, Board(readFen("r3k3/r7/8/8/8/8/5PPP/3R2K1 b - -"))), "a7a1");
    // The queen leaves a defended rook for a loose knight.
    EXPECT_EQ(choice(BotLevel::Medium, Board(readFen("3q2k1/8/8/N7/3R4/2P5/K7/8 b - -"))), "d8a5");
}

TEST(ChessBot, TheLosingSideRepeatsThePosition) {
    Board board(readFen("6nk/8/8/8/8/8/PPP5/KQ6 w - -"));
    for (const char* text : {"b1c1", "g8e7", "c1b1"})
        board.makemove(board.parse_move(text).value());
    // Black has a knight against a queen and three pawns. Going back to g8 restores the starting
    // position, and a repetition is better than playing on.
    EXPECT_EQ(choice(BotLevel::Medium, board), "e7g8");
}

TEST(ChessBot, StillPlaysInAVeryLongGame) {
    std::string moves;
    for (int i = 0; i < 100; ++i)
        moves += "g1f3 g8f6 f3g1 f6g8 ";
    // 401 half-moves, with the same positions coming back a hundred times. At each level the bot
    // must still return a move, since value() throws on none.
    const Board board = boardAfter(moves + "e2e4");
    for (const BotLevel level : {BotLevel::Easy, BotLevel::Medium, BotLevel::Hard})
        EXPECT_THAT(board.legalMoves(), testing::Contains(MiniMaxBot(level, Book(), dice).think(board).value()));
}

} // namespace
} // namespace kelmora::chess
