/*
 * Plays a backgammon table from both ends: it issues the server's calls and performs the user's
 * taps and drags, checking the request each one causes. TableScript drives it through the
 * overridden hooks for a hand, the end of a game and a reconnection. The user's moves go out as a
 * request first and are then confirmed by a movePiece call, while the opponent's arrive as calls
 * alone. The pieces on the board carry over from step to step, so each move depends on the ones
 * before it.
 */
#include "TableScript.h"
#include "mobile/backgammon/BackgammonGameScreen.h"

namespace kelmora::test {
namespace {

class BackgammonScript : public TableScript {
    using Stacks = std::map<int, int>;

    static backgammon::BackgammonGameScreen& game() { return dynamic_cast<backgammon::BackgammonGameScreen&>(table()); }

    /// The user is white.
    Steps piecesOf(const std::string& color, const Stacks& stacks) {
        // Makes one step per piece, so {24, 2} becomes two createPiece calls for tile 24.
        std::vector<Steps> each;
        for (const auto& [tile, count] : stacks)
            each.insert(each.end(), count, step("createPiece", color, tile, "WHITE"));
        return inOrder(each);
    }

    Steps turnOf(const std::string& seat) {
        return inOrder(
            {step("clearHighlights"), step("setCurrentPlayer", seat), step("showBackgammonPlayTime", 20000, seat)});
    }

    void userThrows(const std::string& request) {
        userTurn();
        // The dice come up beside the timeline.
        wait(0.5s);
        tap(game().obj("dice.dado1"));
        await(request, 1s);
    }

    // The die is its position in the throw, 1 or 2, not its pips.
    void userMoves(int from, int to, int die) {
        look();
        wait(1.5s);
        EXPECT_TRUE(findShowing("selected")) << "no piece is suggested";
        // Marks must lie on the same side of the suggested piece as the destination: for 13 to 8
        // each target has to be below the selected tile.
        for (const backgammon::Target& target : game().input().targets())
            EXPECT_EQ(target.tile < game().input().selectedTile(), to < from) << "a mark leads backwards";
        const backgammon::BoardPieces& pieces = game().pieces();
        // Takes the last piece of the stack and drops it by board geometry, so the test follows
        // the layout.
        drag(*pieces.on(from).back(), game().gameScreen->localToGlobal(pieces.geometry().onTile(to, 3)));
        EXPECT_EQ(await("onMoveMobile", 1s), listOf(from, to));
        call("movePiece", from, to, die);
    }

    // The throw is 3 and 4 each time, so from 12 upwards the pieces land on 15 and 16.
    void opponentPlays(int from, int direction) {
        call("rollBothDices", 3, 4, "BLACK");
        call("movePiece", from, from + 3 * direction, 1);
        call("movePiece", from, from + 4 * direction, 2);
    }

    void playHand() override {
        send(piecesOf("WHITE", {{24, 2}, {13, 5}, {8, 3}, {6, 5}}));
        send(piecesOf("BLACK", {{1, 2}, {12, 5}, {17, 3}, {19, 5}}));
        call("showBoardNumbers", true);
        call("beginDistribution2");
        call("sweepstakePlayer", "SOUTH");
        await("onReadyToPlay");
        call("sweepstakePlayer", "NORTH");
        send(turnOf("SOUTH"));
        // The two opening throws become the first turn's dice: the user's 5 takes a piece from 13
        // to 8, and the opponent's 2 takes one from 13 to 11.
        call("rollDiceSweepstake", 2, 2, "BLACK");
        userThrows("rollSweepstakeDice");
        call("rollDiceSweepstake", 5, 1, "WHITE");
        call("playerSweepstaked", "SOUTH");
        send(turnOf("SOUTH"));
        userMoves(13, 8, 1);
        userMoves(13, 11, 2);
        send(turnOf("NORTH"));
        opponentPlays(12, 1);

        // The server throws for the user, and plays one die.
        send(turnOf("SOUTH"));
        call("rollBothDices", 1, 2, "WHITE");
        // This uses up the 1, so the dice must refuse a throw and leave just the 2, which the user
        // then plays from 8 to 6.
        call("movePiece", 8, 7, 1);
        look();
        EXPECT_FALSE(game().dice().isThrowable());
        EXPECT_EQ(game().dice().state().getUnusedDices(), std::vector{2});
        userMoves(8, 6, 2);
        send(turnOf("NORTH"));
        opponentPlays(17, 1);

        send(turnOf("SOUTH"));
        userThrows("rollDices");
        call("rollBothDices", 4, 4, "WHITE");
        userMoves(13, 9, 1);
        call("movePiece", 13, 9, 1);
    }

    void endGame() override { call("endGameBackgammon", userWins() ? 15 : 3, userWins() ? 3 : 15); }

    /// In turn with the user's dice thrown, with the opponent to throw and with the user to. The user travels upwards.
    void reconnect() override {
        // The counter belongs to the script, so successive reconnections walk through the three
        // cases. In case 0 refreshDices already shows 5 and 2 as thrown, and both branches below
        // are skipped.
        const int moment = reconnections_++ % 3;
        const std::string seat = moment == 1 ? "NORTH" : "SOUTH";
        call("refreshStuff", false);
        // Steps under anyOrder may arrive in different orders, so the restored table must not
        // depend on one. The stacks on tile 30 bring each side to fifteen pieces: 3 + 12 and 4 +
        // 11.
        send(anyOrder(
            {inOrder({piecesOf("WHITE", {{12, 3}, {30, 12}}), piecesOf("BLACK", {{24, 4}, {30, 11}})}),
             step("refreshDices", moment == 0, 5, 2, false, false, false, false, moment == 1 ? "BLACK" : "WHITE"),
             step("refreshCurrentPlayer", seat), step("showBoardNumbers", false),
             step("showBackgammonPlayTime", 20000, seat)}));
        if (moment == 1) {
            opponentPlays(24, -1);
            send(turnOf("SOUTH"));
        }
        if (moment > 0) {
            userThrows("rollDices");
            call("rollBothDices", 5, 2, "WHITE");
        }
        // These are the 5 and the 2: 12 + 5 = 17 and 12 + 2 = 14.
        userMoves(12, 17, 1);
        userMoves(12, 14, 2);
        send(turnOf("NORTH"));
        opponentPlays(24, -1);
        send(turnOf("SOUTH"));
        userThrows("rollDices");
    }

    int reconnections_ = 0;
};

// The variable exists for its initialiser, which registers the script when the program loads.
const bool entered = TableScript::enter<BackgammonScript>(
    {.name = "Backgammon", .gameType = "BACKGAMMON", .seats = {"SOUTH", "NORTH"}, .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
