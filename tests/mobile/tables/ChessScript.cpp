/*
 * Plays a short chess game by dragging pieces and issuing the server's calls in between. Each turn
 * begins with a call naming the seat and waits for the client to report that its clock has
 * started. A user's move is requested, checked and then confirmed by movePiece, whereas the
 * opponent's comes as the call alone. The moves build on one another, so their order is fixed.
 */
#include "TableScript.h"
#include "mobile/chess/ChessGameScreen.h"

namespace kelmora::test {
namespace {

class ChessScript : public TableScript {
    static chess::ChessGameScreen& game() { return dynamic_cast<chess::ChessGameScreen&>(table()); }
    static Point pointOf(int square) { return game().piecesLayer().localToGlobal(Checkerboard::spotOf(square)); }

    void giveTurn(const std::string& seat) {
        call("setCurrentPlayer2", seat, 600000);
        await("playerInitTime");
    }

    void opponentPlays(int from, int to) {
        giveTurn("NORTH");
        call("movePiece", from, to, false);
    }

    void userPlays(int from, int to, bool capture = false) {
        userTurn();
        // Every piece of the user's must react to touch, even one that has no legal move.
        for (int square = 0; square < 64; ++square)
            if (const chess::ChessPiece* piece = game().getPieceAt(square); piece && piece->myPiece)
                expectTouchable(*piece);
        dragAt(pointOf(from), pointOf(to));
        // One drag causes two requests, the selection and then the move, whose destination is sent
        // as text.
        EXPECT_EQ(await("selectPiece", 1s), listOf(from));
        EXPECT_EQ(await("onPlay", 1s), listOf(listOf(std::to_string(to), capture)));
        call("movePiece", from, to, capture);
        call("onMoveNotation", "move");
    }

    /// The scholar's mate.
    void playHand() override {
        mayDiffer = {"time_south", "time_north"};
        call("setColor", true);
        await("onReadyToPlay");
        // Squares count from 0 at a1, eight to a rank, so 12 to 28 is e2 to e4 and the reply 52 to
        // 36 is e7 to e5. The queen on 39, h5, then takes on 53, f7.
        for (const auto [from, to, replyFrom, replyTo] :
             {std::array{12, 28, 52, 36}, {5, 26, 57, 42}, {3, 39, 62, 45}}) {
            giveTurn("SOUTH");
            userPlays(from, to);
            opponentPlays(replyFrom, replyTo);
        }
        giveTurn("SOUTH");
        userPlays(39, 53, true);
        call("check", true);
        // An offer that the end overtakes must not be answered in the next game.
        call("wannaDraw", nickAt("NORTH"));
        call("endMatch", result());
        await("onNeedEndGame");
    }

    // The winner is given by nick, not by seat.
    Map result() const { return {{"WINNER", nickAt(userWins() ? "SOUTH" : "NORTH")}}; }
    void endGame() override { call("endGame", result()); }

    /// The moves so far are played again.
    void reconnect() override {
        call("setColor", false);
        // With the other colour the board is numbered from the user's side, so a square is 63
        // minus its usual number: 51 to 35 stands for 12 to 28, which is e4. The user's 4 to 28 is
        // then the queen from d8 taking on d5.
        const Steps moves = inOrder(
            {step("movePiece", 51, 35, false), step("movePiece", 12, 28, false), step("movePiece", 35, 28, true)});
        send(anyOrder({moves, step("onMoveNotation", "e4 d5 exd5"), step("setCurrentPlayer2", "SOUTH", 500000)}));
        await("onReadyToPlay");
        await("playerInitTime");
        userPlays(4, 28, true);
    }
};

const bool entered = TableScript::enter<ChessScript>({.name = "Chess",
                                                      .gameType = "CHESS",
                                                      .seats = {"SOUTH", "NORTH"},
                                                      .dealsUnderResult = true,
                                                      .reportsLateClosing = false});

} // namespace
} // namespace kelmora::test
