/*
 * Plays chess against a medium bot at a simulated table and compares, in order, the calls the
 * engine makes to its screen, written as text. begin() sets up a position and starts a game, and
 * move() plays one move for the user. Taking the recorded calls empties the record, so an
 * expectation covers only what happened since the last taking. Time passes only when a test
 * advances the scheduler, which is how the bot's reply and the delayed end of a game are reached.
 */
#include "selfplay/ChessGame.h"
#include "selfplay/Perft.h"

#include <gmock/gmock.h>

namespace kelmora::chess {
namespace {

using testing::_;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

class ChessSystemTest : public testing::Test {
protected:
    void wait(Seconds span) { Scheduler::getInstance().advance(span); }

    // The wait of zero seconds lets the work that is due at once run. Its calls are put aside in
    // opening, so that a test starts with an empty record.
    void begin(const std::string& fen = "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -") {
        engine.setStartPosition(selfplay::readFen(fen));
        engine.invoke("onBeginConfirmation", {true, true});
        wait(0s);
        opening = table.takeCalls();
    }

    // Squares count from a1 = 0 along the ranks, so 12 to 28 is e2 to e4. The calls caused by the
    // selection are dropped, and the result holds those of the play alone.
    std::vector<std::string> move(int from, int to) {
        engine.invoke("selectPiece", {from});
        table.takeCalls();
        engine.invoke("onPlay", {listOf(std::to_string(to), false)});
        return table.takeCalls();
    }

    // Needs at least one call in the record, so it has to be read before takeCalls() empties it.
    Value lastRecord() const { return table.calls().back().args.at(0); }

    selfplay::ChessGame table{{BotLevel::Medium}};
    // Refers into the table, which therefore has to be declared first.
    ChessSystem& engine = table.engine();
    std::vector<std::string> opening;
};

TEST_F(ChessSystemTest, SeatsOnceAndAlternatesWithTheClocksRunning) {
    begin();
    EXPECT_THAT(opening, ElementsAre("showLevelDialog", "hideBotsButton", R"(enterPlayer["SOUTH", "user", "av01"])",
                                     StartsWith(R"(enterPlayer["NORTH", "bot-)"),
                                     R"(setCurrentPlayer2["SOUTH", 1800000])", "setColor[true]"));
    // These five seconds are the user's thinking time: when the turn comes back, the clock shows
    // 1800000 - 5000 = 1795000 milliseconds.
    wait(5s);
    EXPECT_THAT(move(12, 28), ElementsAre("movePiece[12, 28, false]", "selectPiece[28, false]",
                                          R"(setCurrentPlayer2["NORTH", 1800000])"));
    EXPECT_THAT(move(11, 27), ElementsAre(R"(errorMessage["notyourturn"])"));
    // The bot is still silent after 1.05 seconds and has moved by 3.05.
    wait(1.05s);
    EXPECT_THAT(table.takeCalls(), IsEmpty());
    wait(2s);
    EXPECT_THAT(table.takeCalls(),
                ElementsAre(_, StartsWith("movePiece"), _, R"(setCurrentPlayer2["SOUTH", 1795000])"));

    // The next game starts with full clocks and the initial position, but the players are not
    // seated a second time.
    engine.invoke("onEndGame");
    wait(0s);
    EXPECT_THAT(table.takeCalls(), ElementsAre("showLevelDialog", "hideBotsButton",
                                               R"(setCurrentPlayer2["SOUTH", 1800000])", "setColor[true]"));
    EXPECT_EQ(engine.board().position(), Position::initial());
}

TEST_F(ChessSystemTest, RefusalsShowTheLegalTargetsAndChangeNothing) {
    begin("4k3/4r3/8/8/8/8/4R3/4K3 w - -");
    // The rook on e2 shields its king from the one on e7, so it may not leave the file: e3 to e7
    // are left, the last of them a capture.
    EXPECT_THAT(move(12, 11), ElementsAre("showValidMoves[[20, 28, 36, 44, 52]]", "onInvalidMove[false]"));
    // No square, an empty text, the first number past h8 = 63, and null are all refused in the
    // same way.
    for (const Value& info : {Value(listOf()), Value(listOf("")), Value(listOf("64")), Value()}) {
        engine.onPlay(info);
        EXPECT_THAT(table.takeCalls(), ElementsAre("onInvalidMove[false]"));
    }
    engine.selectPiece(4);
    EXPECT_THAT(table.takeCalls(), ElementsAre("selectPiece[12, false]", "selectPiece[4, true]"));
    EXPECT_THAT(engine.board().history(), IsEmpty());
}

TEST_F(ChessSystemTest, ShowsTheSpecialMoves) {
    // White can castle, take en passant on d6 and promote on a8 from this one position, so each
    // case starts from it afresh.
    const std::string fen = "8/P1k5/8/3pP3/8/8/8/R3K2R w KQ d6";
    begin(fen);
    EXPECT_THAT(move(4, 2), ElementsAre("movePiece[4, 2, false]", "movePiece[0, 3, false]", _, _));
    begin(fen);
    // The pawn on d6 attacks the king on c7, hence the check.
    EXPECT_THAT(move(36, 43), ElementsAre("movePiece[36, 43, true]", _, "check[false]", _));
    begin(fen);
    // The pawn's move is not shown yet: the engine first asks for the piece, and piecePromoved2
    // completes the move.
    EXPECT_THAT(move(48, 56), ElementsAre(R"(piecePromotion["WHITE", 56])"));
    engine.invoke("piecePromoved2", {"KNIGHT", 56});
    EXPECT_THAT(table.takeCalls(), Contains(R"(promovePiece[56, "C"])"));
    EXPECT_EQ(engine.board().getPieceAt(A8), 'N');
}

TEST_F(ChessSystemTest, AMateIsReportedOnceAndEndsAllPlay) {
    begin("6k1/5ppp/8/8/8/8/8/R3K3 w - -");
    EXPECT_THAT(move(0, 56), ElementsAre(_, _, "iWon"));
    EXPECT_THAT(move(55, 47), ElementsAre("onInvalidMove[false]"));
    // Resigning after the mate must not produce a second result or change the one that is waiting
    // to be sent.
    engine.fallenKing();
    wait(1.9s);
    EXPECT_THAT(table.calls(), IsEmpty());
    wait(1s);
    EXPECT_EQ(lastRecord(),
              Value(Map{{"WINNER", "user"}, {"END_TYPE", "MATE"}, {"WHITE_TIME", 1800000}, {"BLACK_TIME", 1800000}}));
    EXPECT_THAT(table.takeCalls(), ElementsAre(StartsWith("endMatch"), StartsWith("endGame")));
}

TEST_F(ChessSystemTest, AStalemateIsADrawAndCountsAsALoss) {
    begin("7k/8/8/8/8/8/8/4KQ2 w - -");
    // With the queen on f7 the king on h8 has no move and is not in check.
    EXPECT_THAT(move(5, 53), Contains("iLost"));
    wait(3s);
    EXPECT_EQ(lastRecord().get("CAUSE"), "staleMate");
    EXPECT_EQ(lastRecord().get("WINNER"), "");
}

TEST_F(ChessSystemTest, TheBotRefusesDrawsAndAcceptsResignations) {
    begin();
    engine.invoke("offerDraw");
    EXPECT_THAT(table.takeCalls(), ElementsAre(StartsWith(R"(errorMessage["drawRejected bot-)")));
    move(12, 28);
    engine.invoke("fallenKing");
    // Long enough for the bot's reply to be due, yet the record below holds nothing but the end of
    // the game.
    wait(10s);
    EXPECT_EQ(lastRecord().get("LOOSER"), "user");
    EXPECT_EQ(lastRecord().get("END_TYPE"), "ABANDON");
    EXPECT_THAT(table.takeCalls(), ElementsAre(StartsWith("endMatch"), StartsWith("endGame")));
}

TEST_F(ChessSystemTest, QuittingDropsTheBotsMove) {
    begin();
    move(12, 28);
    // The bot has not shown its move at this point, so quitting has to cancel a reply that is
    // still pending.
    wait(1.05s);
    engine.invoke("onPropagableAction", {"quit", nullptr});
    wait(10s);
    EXPECT_THAT(table.calls(), IsEmpty());
}

} // namespace
} // namespace kelmora::chess
