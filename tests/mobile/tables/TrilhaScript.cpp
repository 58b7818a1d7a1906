/*
 * Plays a two-seat board game on numbered tiles: each side places nine pieces in alternating
 * turns, then the user moves one and removes one of North's. Every gesture must be reported with
 * the right tile numbers, as strings, before the server's confirming call moves the piece. After a
 * reconnection the same move and removal are made from a restored position.
 */
#include "TableScript.h"
#include "mobile/trilha/TrilhaGameScreen.h"

namespace kelmora::test {
namespace {

class TrilhaScript : public TableScript {
    using Side = trilha::Side;
    using Tiles = std::vector<int>;

    static const trilha::TrilhaPieces& pieces() { return dynamic_cast<trilha::TrilhaGameScreen&>(table()).pieces(); }
    static Point pointOf(int tile) { return pieces().areaOf(tile).stageBounds().center(); }
    static std::string id(int tile) { return std::to_string(tile); }

    Steps turnOf(const std::string& seat) {
        return inOrder({step("setCurrentPlayer", seat), step("showTrilhaPlayTime", 20000, seat)});
    }

    // Every piece of the user's that is not captured must be within reach, including those not
    // placed yet.
    void beginUserTurn() {
        userTurn();
        for (const trilha::TrilhaPiece* piece : pieces().of(Side::South))
            if (!piece->captured)
                expectTouchable(*piece);
    }

    void userMoves(int from, int to) {
        beginUserTurn();
        dragAt(pointOf(from), pointOf(to));
        EXPECT_EQ(await("onMoveMobile", 1s), listOf(id(from), id(to)));
        call("movePiece", id(from), id(to), "SOUTH");
    }

    void userRemoves(int tile) {
        // The removal belongs to the move just made, so it uses look and does not count as another
        // user turn.
        call("playerCanRemovePiece");
        send(turnOf("SOUTH"));
        look();
        tapAt(pointOf(tile));
        EXPECT_EQ(await("onRemoveMobile", 1s), listOf(id(tile), "NORTH"));
        call("removePieceFromBoard", id(tile));
    }

    void playHand() override {
        call("showPiecesOnDrawer", false);
        const Tiles south{1, 5, 8, 9, 12, 14, 17, 19, 24}, north{2, 3, 7, 10, 11, 13, 18, 20, 23};
        for (std::size_t i = 0; i < south.size(); ++i) {
            send(turnOf("SOUTH"));
            beginUserTurn();
            // Both gestures are covered: pieces at even positions are dragged, such as the first
            // to tile 1, and at odd ones the tile is tapped, such as 5.
            i % 2 ? tapAt(pointOf(south[i])) : drag(*pieces().firstFree(Side::South), pointOf(south[i]));
            EXPECT_EQ(await("onPlayMobile", 1s), listOf(id(south[i])));
            call("onPutPieceOnPanel", "SOUTH", id(south[i]));
            send(turnOf("NORTH"));
            call("onPutPieceOnPanel", "NORTH", id(north[i]));
        }
        send(turnOf("SOUTH"));
        userMoves(8, 4);
        userRemoves(13);
        send(turnOf("NORTH"));
        call("movePiece", "7", "15", "NORTH");
        send(turnOf("SOUTH"));
    }

    // The winner is named by nick, ana or the newcomer; in the faster runs the newcomer has
    // already left the table by then.
    void endGame() override { call("endGameTrilha", 1, 0, nickAt(userWins() ? "SOUTH" : "NORTH")); }

    void reconnect() override {
        call("showPiecesOnDrawer", true, true);
        // Unlike in turnOf, the clock may start here before the current player is known, and both
        // may precede the pieces.
        send(anyOrder(
            {step("refreshPiecesOnBoard", Tiles{1, 5, 8, 19}, Tiles{9, 15, 6, 24}, Value::List(5), Value::List(5)),
             step("refreshCurrentPlayer", "SOUTH"), step("showTrilhaPlayTime", 20000, "SOUTH")}));
        userMoves(8, 4);
        userRemoves(6);
    }
};

const bool entered = TableScript::enter<TrilhaScript>(
    {.name = "Trilha", .gameType = "TRILHA", .seats = {"SOUTH", "NORTH"}, .dealsUnderResult = true});

} // namespace
} // namespace kelmora::test
