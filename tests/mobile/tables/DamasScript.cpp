/*
 * Plays a draughts match from a script: the server's side goes out through call and send, the
 * user's moves are taps on the real board, and await checks what the table reported. A play needs
 * the turn first, then the two taps, then the server's call that moves the man. TableScript runs
 * the overrides, and the constant at the end enters the script there.
 */
#include "TableScript.h"
#include "mobile/damas/DamasGameScreen.h"

namespace kelmora::test {
namespace {

class DamasScript : public TableScript {
    static damas::DamasGameScreen& game() { return dynamic_cast<damas::DamasGameScreen&>(table()); }
    static Point pointOf(int square) {
        return game().piecesLayer().localToGlobal(Checkerboard::spotOf(cellOf(square, game().men().layout)));
    }

    /// By two taps, which needs both the men and the squares.
    void userPlays(int start, int target) {
        userTurn();
        wait(CheckerboardScreen::MOVE_TIME);
        // Empty squares give null and the opponent's men are passed over, so only the user's own
        // men must take touches.
        for (int square = 0; square < damas::NUM_SQUARES; ++square)
            if (const damas::DamasPiece* man = game().men().at(square); man && man->myPiece)
                expectTouchable(*man);
        tapAt(pointOf(start));
        tapAt(pointOf(target));
        EXPECT_EQ(await("onPieceSelection", 1s), listOf(std::to_string(start), 1, false));
        EXPECT_EQ(await("onPlay", 1s), listOf("s" + std::to_string(target)));
    }

    void playHand() override {
        call("setColor", true);
        call("setCurrentPlayer", "SOUTH");
        userPlays(9, 13);
        // The destination comes first, here and in capturePiece: to 13 from 9, and later to 22
        // from 13 over the man on 18.
        call("movePieceTo", 13, 9);
        call("setCurrentPlayer", "NORTH");
        call("movePieceTo", 18, 22);
        call("setCurrentPlayer", "SOUTH");
        call("showCaptureMoves2", listOf(listOf(22)));
        userPlays(13, 22);
        call("capturePiece", 22, 13, 18);
        call("crownPiece", 22);
        call("setCurrentPlayer", "NORTH");
        call("endMatch");
    }

    void endGame() override {
        call("endGame", Map{{"winner", nickAt(userWins() ? "SOUTH" : "NORTH")}});
        // The final screen fades in.
        wait(1s);
    }

    void reconnect() override {
        call("setColor", false);
        // Crowning follows the placing, since it needs a man on 13; the turn and the captures may
        // arrive before either.
        const Steps position =
            inOrder({step("setBoardPiecesPositions", listOf(18, 30), listOf(2, 13), Value::List(10), Value::List(10)),
                     step("crownPiece", 13)});
        send(anyOrder({position, step("setCurrentPlayer", "SOUTH"), step("showCaptureMoves2", listOf(listOf(22)))}));
        userPlays(13, 22);
        // capturePiece is still to come, so the man is looked up at 13 and not at 22.
        EXPECT_TRUE(game().men().at(13)->crowned());
        call("capturePiece", 22, 13, 18);
    }
};

const bool entered = TableScript::enter<DamasScript>(
    {.name = "Damas", .gameType = "DAMAS", .seats = {"SOUTH", "NORTH"}, .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
