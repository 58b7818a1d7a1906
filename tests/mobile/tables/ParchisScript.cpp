/*
 * Drives Parchis turn by turn: turnOf announces a seat, userThrows taps for the dice and sends the
 * roll, and userMoves confirms the move and then sends it. Rolls and tiles are fixed and have to
 * add up, since the table itself reports the tile that a roll leads to.
 */
#include "TableScript.h"
#include "mobile/parchis/ParchisGameScreen.h"

namespace kelmora::test {
namespace {

/// The user is red, so the server's ids are the table's.
class ParchisScript : public TableScript {
    using Ids = std::vector<std::string>;

    static parchis::ParchisGameScreen& game() { return dynamic_cast<parchis::ParchisGameScreen&>(table()); }

    Steps turnOf(const std::string& seat) {
        return inOrder(
            {step("setCurrentPlayer", seat), step("showParchisPlayTime", 20000, seat), step("mustRoll", seat)});
    }

    void userThrows(int roll) {
        userTurn();
        tap("botao_go");
        await("diceClicked", 1s);
        call("onDiceRoll", roll);
    }

    void userMoves(const std::string& piece, const std::string& tile) {
        look();
        for (const parchis::PieceId each : parchis::piecesOf(parchis::USER))
            expectTouchable(game().pawns().pawn(each));
        // The button that threw the dice now sends the move, and the table must name this piece
        // and tile without the piece being touched.
        tap("botao_go");
        EXPECT_EQ(await("onPlayMobile", 1s), listOf(piece, tile));
        call("updatePiecesInHouse", Ids{piece}, tile);
    }

    void othersThrow() {
        for (const char* seat : {"B", "C", "D"}) {
            send(turnOf(seat));
            // They roll but are sent no move, so the board stays as the user left it.
            call("onDiceRoll", 2);
        }
    }

    void playHand() override {
        call("setMyPlayerColor", "P1");
        call("onCreateDice", 0);
        await("onReadyToPlay");
        send(turnOf("A"));
        userThrows(5);
        // P11 comes out on 5, then goes on to 5 + 6 = 11 and 11 + 3 = 14.
        userMoves("P11", "5");
        othersThrow();
        send(turnOf("A"));
        userThrows(6);
        userMoves("P11", "11");
        // A six earns another throw, so mustRoll comes without a new turn.
        call("mustRoll", "A");
        userThrows(3);
        userMoves("P11", "14");
    }

    // The user's number is the first: 4 for a win, exchanged with the third seat's 1 otherwise.
    void endGame() override { call("endGameParchis", userWins() ? 4 : 1, 2, userWins() ? 1 : 4, 0); }

    /// In turn before and after the user's throw.
    void reconnect() override {
        // False the first time, true the second, and so on by turns.
        const bool thrown = reconnections_++ % 2;
        const Ids tiles{"20", "P1", "P1", "P1", "P2", "P2", "P2", "P2", "P3", "P3", "P3", "P3", "P4", "P4", "P4", "P4"};
        call("setMyPlayerColor", "P1");
        // The 4 comes from the restored dice or from the throw below, so P11 goes from 20 to 24
        // either way.
        send(anyOrder({step("refreshPieces", tiles, "A"), thrown ? step("refreshRolledDice", 4) : step("mustRoll", "A"),
                       step("showParchisPlayTime", 20000, "A"), step("setCurrentPlayer", "A")}));
        if (!thrown)
            userThrows(4);
        userMoves("P11", "24");
        othersThrow();
        send(turnOf("A"));
        userThrows(1);
        userMoves("P11", "25");
    }

    int reconnections_ = 0;
};

const bool entered = TableScript::enter<ParchisScript>(
    {.name = "Parchis", .gameType = "PARCHIS", .seats = {"A", "B", "C", "D"}, .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
