/*
 * Plays Parchis scenes on a table fed with server calls and checks pawns, buttons, sounds and the
 * requests sent. A scene either opens a fresh game in a given colour or restores a midgame, then
 * alternates turns, rolls and reports of who stands on a tile. Seats are named from the user's
 * side, so A is the user in whatever colour, while pieces and tiles in calls carry the server's
 * ids. Several scenes send calls early, twice or with bad values to show that the table's state
 * survives them.
 */
#include "mobile/parchis/ParchisGameScreen.h"

#include "mobile/graphics/table/GameFinalScreen.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedDevice.h"

namespace kelmora::parchis {
namespace {

using namespace test;
using Ids = std::vector<std::string>;

class ParchisTableTest : public TableTest {
protected:
    static ParchisGameScreen& game() { return dynamic_cast<ParchisGameScreen&>(table()); }
    static const Pawns& pawns() { return game().pawns(); }
    static Point tileAt(int tile, int place = 0) { return pawns().geometry().onTile(tile, place); }
    static std::string goButton() { return game().obj("botao_go").currentLabel(); }
    // Searches the sounds recorded so far in the test, so a sound that an earlier step already
    // played would satisfy it again.
    bool heard(const std::string& sound) {
        wait(0.3s);
        return std::ranges::count(scripted<ScriptedSpeaker>().names(), sound) > 0;
    }

    void open(const std::string& me) {
        // The speaker is scripted before the table opens, so that heard can also find sounds from
        // the start of the game.
        scripted<ScriptedSpeaker>();
        openOnline<ParchisGameScreen>("PARCHIS");
        for (const auto& [seat, nick] : {std::pair{"A", "ana"}, {"B", "bia"}, {"C", "caio"}, {"D", "duda"}})
            call("enterPlayer", seat, nick, "av01");
        call("setMyPlayerColor", me);
    }

    /// The user is red, so the server's ids are the table's.
    void reconnect(const Ids& tiles) {
        open("P1");
        call("refreshPieces", tiles, "A");
        call("showParchisPlayTime", 20000, "A");
    }

    // mustRoll comes last: the first two calls say whose turn it is, and this one asks that seat
    // for a throw.
    void giveTurn(const std::string& seat) {
        call("setCurrentPlayer", seat);
        call("showParchisPlayTime", 20000, seat);
        call("mustRoll", seat);
        drain();
    }

    void roll(int value) {
        call("onDiceRoll", value);
        drain();
    }

    // The list must name all the pieces on the tile after the move, since a piece left out counts
    // as captured.
    void report(const Ids& pieces, const std::string& tile) {
        call("updatePiecesInHouse", pieces, tile);
        drain();
    }
};

// Four tiles for each colour, P1 to P4, in piece order; a colour's name in place of a tile means
// the piece is at home. P2 has a pair on 31, which blocks the user's piece on 28.
const Ids MIDGAME{"20", "28", "98", "P1", "24", "31", "31", "51h", "P3", "46", "34c", "P3", "46", "9", "17h", "17h"};

TEST_F(ParchisTableTest, AYellowUserPlaysAGameAndStartsTheNext) {
    open("P2");
    wait(1s);
    shot("parchis-waiting");
    call("onCreateDice", 0);
    EXPECT_EQ(server.count("ParchisController.onReadyToPlay"), 1);
    EXPECT_EQ(pawns().pawn({}).currentLabel(), "yellow");
    giveTurn("A");
    wait(0.2s);
    shot("parchis-throw");
    tap("botao_go");
    EXPECT_EQ(server.count("diceClicked"), 1);
    // With all pieces at home a 3 moves nothing, so the button goes dead instead of offering a
    // move.
    roll(3);
    EXPECT_TRUE(heard("ParchisQuackSound"));
    EXPECT_EQ(goButton(), "dice_disabled");

    giveTurn("B");
    tap("dado_event");
    roll(5);
    // The server's 39 is tile 56 for a yellow user. It is that player's start, where even a lone
    // pawn stands at place 1.
    report({"P31"}, "39");
    EXPECT_EQ(pawns().pawn({1, 0}).position(), tileAt(56, 1));

    giveTurn("A");
    // A cancelled touch must not throw the dice, whereas a drag released elsewhere does, which
    // raises the count to 2.
    stage.pointers().press(touchPoint(game().obj("dado_event")).value());
    stage.pointers().cancel();
    wait(0.1s);
    EXPECT_EQ(server.count("diceClicked"), 1) << "a touch that the system cancels";
    drag(game().obj("dado_event"), {500, 300});
    EXPECT_EQ(server.count("diceClicked"), 2);
    roll(5);
    tap("botao_go");
    EXPECT_EQ(server.last("ParchisController.onPlayMobile"), listOf("P21", "56"));
    report({"P21"}, "56");
    EXPECT_EQ(pawns().pawn({}).position(), tileAt(5, 1));

    call("hideHand", "D");
    call("endGameParchis", 4, 2, 1, 0);
    drain();
    shot("parchis-end");
    EXPECT_EQ(game().finalScreen->result().team2points, 2);
    passFinalScreen();
    EXPECT_EQ(server.count("onEndGame"), 1);
    // The new game must send the pawn home from tile 5, where the last game left it.
    call("onCreateDice", 0);
    EXPECT_EQ(pawns().pawn({}).position(), pawns().homeOf({}));
    giveTurn("A");
    EXPECT_EQ(goButton(), "dice_up");
    leave();
}

TEST_F(ParchisTableTest, ChoosesAPieceIsRefusedAndCapturesForTwenty) {
    reconnect(MIDGAME);
    call("refreshRolledDice", 4);
    drain();
    EXPECT_EQ(game().controls().selectedPiece()->number, 0);
    wait(0.5s);
    shot("parchis-midgame");

    // The next piece stands on 28 and would reach 32, but the pair on 31 stops it, so the red mark
    // appears on 31 and the normal one stays away.
    tap("botao_seta_right");
    EXPECT_FALSE(findShowing("selecao_casa_h"));
    EXPECT_EQ(showing("selecao_casa_verm_h").position(), tileAt(31));
    EXPECT_TRUE(findShowing("aerobola_verm2") && !findShowing("aerobola_verm3"));
    tap("botao_go");
    EXPECT_EQ(goButton(), "go_disabled");
    // A refusal must enable the button again, or the user could not choose another piece.
    call("errorMessage", "invalidPlay");
    EXPECT_EQ(goButton(), "go_up");
    wait(0.6s);
    shot("parchis-barrier");

    tap(pawns().pawn({}));
    tap("selecao_casa_v");
    EXPECT_EQ(server.last("onPlayMobile"), listOf("P11", "24"));
    // P21 stood on 24 and the report names just P11, so P21 goes home and the 20 that follows is
    // shown as a bonus.
    call("updatePiecesInHouse", Ids{"P11"}, "24");
    roll(20);
    EXPECT_EQ(pawns().pawn({1, 0}).position(), pawns().homeOf({1, 0}));
    EXPECT_TRUE(heard("ParchisCapturarPeaoSound"));
    EXPECT_TRUE(showsText("+20"));
    wait(0.5s);
    shot("parchis-bonus");
}

TEST_F(ParchisTableTest, AThrowThatTheServerMakesUnderTheFingerLeavesNothingToWaitFor) {
    reconnect(MIDGAME);
    // The roll arrives between press and release, and the turn then stays or passes on. The
    // release must not send a throw or a move, nor leave a loading icon that no answer would
    // remove.
    for (const auto& [control, next] : {std::pair{"botao_go", "B"}, {"dado_event", "B"}, {"botao_go", "A"}}) {
        giveTurn("A");
        const Point place = touchPoint(game().obj(control)).value();
        stage.pointers().press(place);
        call("onDiceRoll", 4);
        call("showParchisPlayTime", 20000, next);
        stage.pointers().release(place);
        EXPECT_FALSE(game().isLoadingIconVisible()) << control << next;
        drain();
    }
    EXPECT_EQ(server.count("diceClicked") + server.count("onPlayMobile"), 0);
    EXPECT_EQ(goButton(), "go_up");
}

TEST_F(ParchisTableTest, TheThirdSixSendsTheLastMovedPieceHome) {
    reconnect(MIDGAME);
    // The two 7s count as sixes, and the 10s between them do not break the series, so the 6 after
    // the loop is the third.
    for (const char* tile : {"26", "27"}) {
        call("mustRoll", "A");
        roll(7);
        wait(0.3s);
        EXPECT_TRUE(findShowing("animacao_mais1_a"));
        EXPECT_FALSE(game().controls().canRoll);
        report({"P11"}, tile);
        roll(10);
    }
    call("mustRoll", "A");
    roll(6);
    EXPECT_TRUE(heard("ParchisDiceAgainSound"));
    EXPECT_FALSE(findShowing("selection_seta"));
    EXPECT_EQ(pawns().pawn({}).position(), pawns().homeOf({}));

    // No ghost stays behind to be captured.
    giveTurn("B");
    report({"P21"}, "27");
    EXPECT_FALSE(showsText("+20"));
}

TEST_F(ParchisTableTest, ReachesTheGoalAndSkipsStrayCalls) {
    reconnect(MIDGAME);
    call("refreshRolledDice", 2);
    drain();
    tap("selecao_casa_h");
    EXPECT_EQ(server.last("onPlayMobile"), listOf("P13", "68h"));
    report({"P13"}, "68h");
    EXPECT_TRUE(heard("ParchisPeaoFinalSound"));
    EXPECT_EQ(pawns().pawn({USER, 2}).position(), tileAt(100));

    // Home as a destination, a tile out of range, a repeated piece, an unknown piece, an
    // impossible roll and an unknown seat must be ignored. The list with P77 is dropped whole, as
    // P11 stays on 20.
    report({"P11"}, "P1");
    report({"P11"}, "400");
    report({"P11", "P11"}, "30");
    report({"P11", "P77"}, "30");
    roll(900);
    call("mustRoll", "SOUTH");
    call("movePieceToDestination", "peca_p11", "0", 0);
    EXPECT_EQ(pawns().board.getTileOfPiece({}), 20);
    EXPECT_EQ(game().controls().currentRoll, 2);
}

TEST_F(ParchisTableTest, AGameThatStartsBeforeTheLastResultShowsIsKept) {
    reconnect(MIDGAME);
    // Nothing is drained here, so the move, the result and the new game pile up; closing the
    // result must not wipe the game that has already begun.
    call("updatePiecesInHouse", Ids{"P11"}, "23");
    call("endGameParchis", 4, 2, 1, 0);
    call("onCreateDice", 0);
    giveTurn("A");
    passFinalScreen();
    EXPECT_TRUE(pawns().pawn({}).showing());
    EXPECT_EQ(pawns().pawn({}).position(), pawns().homeOf({}));
    EXPECT_EQ(goButton(), "dice_up");
}

TEST_F(ParchisTableTest, TheFirstTurnMayBeNamedBeforeTheGameStarts) {
    open("P1");
    // The turn is named before onCreateDice, at once or 5 seconds ahead, and must survive the
    // start. The second pass also begins while the result of the first game is still up.
    for (const Seconds gap : {0s, 5s}) {
        call("showParchisPlayTime", 20000, "A");
        wait(gap);
        call("onCreateDice", 0);
        call("mustRoll", "A");
        roll(5);
        EXPECT_TRUE(game().isMyTurn()) << gap.count();
        EXPECT_EQ(goButton(), "go_up") << gap.count();
        call("endGameParchis", 4, 2, 1, 0);
    }
}

} // namespace
} // namespace kelmora::parchis
