/*
 * Tests the chess board by itself: move generation, move text, game results and the refusal of
 * broken positions. Positions come from FEN text through `readFen`, and moves are parsed by the
 * board they are played on, so their legality depends on the position at that moment.
 */
#include "selfplay/Perft.h"

#include <gmock/gmock.h>

namespace kelmora::chess {
namespace {

using selfplay::readFen;

void play(Board& board, std::initializer_list<const char*> moves) {
    for (const char* text : moves)
        ASSERT_TRUE(board.makemove(board.parse_move(text).value())) << text;
}

TEST(ChessBoard, MatchesThePublishedPerftCounts) {
    const std::vector<std::pair<std::string, std::vector<std::uint64_t>>> cases{
        {"rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -", {20, 400, 8902, 197281, 4865609}},
        {"r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq -", {48, 2039, 97862, 4085603}},
        {"8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - -", {14, 191, 2812, 43238, 674624}},
        {"rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ - 1 8", {44, 1486, 62379}},
    };
    for (const auto& [fen, counts] : cases) {
        Board board(readFen(fen));
        // Perft counts the move sequences of a given length: 20 first moves, then 20 * 20 = 400.
        // One board serves all depths, so a move not fully taken back would spoil later counts or
        // the comparison with a fresh board below.
        for (std::size_t depth = 1; depth <= counts.size(); ++depth)
            EXPECT_EQ(selfplay::perft(board, static_cast<int>(depth)), counts[depth - 1]) << fen;
        EXPECT_EQ(board.position(), readFen(fen));
        EXPECT_EQ(board.hash(), Board(readFen(fen)).hash());
    }
}

TEST(ChessBoard, ReadsAndWritesMoves) {
    const Board start;
    EXPECT_EQ(start.parse_move("e2e4")->bits, Move::PAWN_MOVE | Move::DOUBLE_STEP);
    // Parsing also checks legality: e2e5 is no pawn move, m is no file, and e7e5 belongs to the
    // side not on turn.
    for (const char* text : {"", "e2e", "e2e5", "m3e4", "e7e5"})
        EXPECT_FALSE(start.parse_move(text)) << text;

    const Board promoting(readFen("1r2k3/P7/8/8/8/8/8/4K3 w - -"));
    // The promotion letter is accepted in either case and written in lower case; without one the
    // pawn becomes a queen.
    EXPECT_EQ(Board::move_str(*promoting.parse_move("a7b8N")), "a7b8n");
    EXPECT_EQ(Board::move_str(*promoting.parse_move("a7a8")), "a7a8q");
}

TEST(ChessBoard, DrawsAtTheFourthOccurrence) {
    Board board;
    // The opening position counts as the first occurrence and each round of four half moves adds
    // one, so the third is still played on and the fourth is a draw.
    for (int occurrence = 1; occurrence < 4; ++occurrence) {
        EXPECT_EQ(board.getStatus(), Status::Playing);
        play(board, {"g1f3", "g8f6", "f3g1", "f6g8"});
    }
    EXPECT_EQ(board.getStatus(), Status::Repetition);
}

TEST(ChessBoard, MateAndStalemateComeBeforeTheFiftyMoveRule) {
    // The last number counts half moves, so 100 stands for fifty moves by each side. Mate and
    // stalemate win over it even at 100, and 99 is not enough.
    for (const auto& [fen, status] : std::vector<std::pair<std::string, Status>>{
             {"R5k1/5ppp/8/8/8/8/8/4K3 b - - 100", Status::WhiteMates},
             {"4k3/8/8/8/8/8/5PPP/r5K1 w - - 0", Status::BlackMates},
             {"7k/5Q2/8/8/8/8/8/4K3 b - - 100", Status::StaleMate},
             {"7k/8/8/8/8/8/8/4K3 w - - 100", Status::FiftyMoves},
             {"7k/8/8/8/8/8/8/4K3 w - - 99", Status::Playing},
         })
        EXPECT_EQ(Board(readFen(fen)).getStatus(), status) << fen;

    // From 99 a king move reaches 100 and draws, while a pawn move sets the count back.
    for (const auto& [move, status] : {std::pair{"e1e2", Status::FiftyMoves}, {"a2a3", Status::Playing}}) {
        Board board(readFen("7k/8/8/8/8/8/P7/4K3 w - - 99"));
        play(board, {move});
        EXPECT_EQ(board.getStatus(), status) << move;
    }
}

TEST(ChessBoard, RefusesImpossiblePositions) {
    // After the empty text: a missing king, a second king, a pawn on the last rank, a castling
    // right without its rook, an en passant square without a pawn, and a side to move that could
    // take the king.
    for (const char* fen : {"", "8/8/8/8/8/8/8/4K3 w - -", "4k3/8/8/8/8/8/8/4K4 w - -", "P3k3/8/8/8/8/8/8/4K3 w - -",
                            "4k3/8/8/8/8/8/8/4K3 w K -", "4k3/8/8/8/8/8/8/4K3 w - e6", "4k3/4R3/8/8/8/8/8/4K3 w - -"})
        EXPECT_THROW(Board{readFen(fen)}, std::invalid_argument) << fen;
}

} // namespace
} // namespace kelmora::chess
