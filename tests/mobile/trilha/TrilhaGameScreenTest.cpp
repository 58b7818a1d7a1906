/*
 * Plays the trilha table in two ways: in practice against the bot, where the engine's game is the
 * measure for what is on screen, and online, where the test sends the server's calls and checks
 * what the client sends back. The fixture turns highlights and capture marks into sets of tile
 * numbers and finds the stage point to touch for a tile. refresh sets up an online position in a
 * few calls. Pieces move with animation, so the tests drain the table before they compare
 * positions.
 */
#include "mobile/trilha/TrilhaGameScreen.h"

#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/trilha/system/TrilhaSystem.h"
#include "mobile/utils/Register.h"
#include "platform/device/Device.h"
#include "support/app/TableTest.h"

#include <set>

namespace kelmora::trilha {
namespace {

using namespace test;
using Tiles = std::set<int>;

class TrilhaTableTest : public TableTest {
protected:
    static TrilhaGameScreen& trilha() { return dynamic_cast<TrilhaGameScreen&>(table()); }
    static const TrilhaPieces& pieces() { return trilha().pieces(); }
    static const TrilhaGame& game() { return trilha().engine()->game(); }
    // Touches are made in stage coordinates, so the centre is taken from the area's bounds on the
    // stage and not within its parent.
    static Point pointOf(int tile) { return pieces().areaOf(tile).stageBounds().center(); }

    template <class Predicate>
    static Tiles tilesWhere(Predicate holds) {
        // Tiles are numbered from 1 to NUM_POINTS inclusive. The ordered set lets a check name the
        // expected tiles in any order.
        Tiles tiles;
        for (int tile = 1; tile <= NUM_POINTS; ++tile)
            if (holds(tile))
                tiles.insert(tile);
        return tiles;
    }
    static Tiles targets() {
        return tilesWhere([](int tile) { return trilha().obj("highlight" + std::to_string(tile)).visible(); });
    }
    static Tiles capturable() {
        return tilesWhere(
            [](int tile) { return pieces().at(tile) && pieces().at(tile)->child("capturable").visible(); });
    }

    // Compares the screen with the engine twice: by the board that the pieces keep, and by where
    // each piece really stands. An ASSERT that fails here leaves only this function, and the
    // calling test goes on.
    void expectEnginesBoard() {
        drain();
        ASSERT_EQ(pieces().board().printBoard(), game().board().printBoard());
        // An empty tile counts as in place. The tolerance of 0.01 allows for rounding in the
        // conversion to stage coordinates.
        const auto astray = [](int tile) {
            return pieces().at(tile) && (pieces().at(tile)->localToGlobal({}) - pointOf(tile)).length() > 0.01;
        };
        ASSERT_EQ(tilesWhere(astray), Tiles{});
    }

    // Makes one play by touch. The engine numbers positions differently from the tiles, hence the
    // translation. A play whose two positions are equal has a single point, as in placing or
    // removing, and takes one tap. A move takes a drag, or a tap on the piece and another on its
    // target.
    void play(TrilhaPlay play, bool byDrag) {
        const Point target = pointOf(translation[play.destPos]);
        if (game().mode() == TrilhaGameMode::PLACE_PIECES && byDrag) {
            drag(*pieces().firstFree(Side::South), target);
        } else if (play.origPos == play.destPos) {
            tapAt(target);
        } else if (byDrag) {
            dragAt(pointOf(translation[play.origPos]), target);
        } else {
            tapAt(pointOf(translation[play.origPos]));
            tapAt(target);
        }
    }

    /// Closes a mill only once all is placed, or the game would be over before anybody had moved.
    static TrilhaPlay goodPlay() {
        const std::vector<TrilhaPlay> plays = game().legalPlays();
        // The index depends on the number of plays alone, so a position gets the same answer in
        // each run, and the factor 5 spreads the pieces over the board. After 2 plays with 22 left
        // to choose from, it is 10. There must be at least one legal play.
        if (game().mode() == TrilhaGameMode::PLACE_PIECES)
            return plays.at(game().numberOfPlays() * 5 % plays.size());
        for (const TrilhaPlay play : plays) {
            // The play is tried on a copy, so looking for a mill leaves the engine's own game as
            // it was.
            TrilhaGame next = game();
            next.play(play);
            if (next.mode() == TrilhaGameMode::REMOVE_PIECES)
                return play;
        }
        return plays.front();
    }

    // Opens an online game in the middle, with South to move. A side has nine pieces, and those
    // neither on the board nor lost are still free: four on the board and one lost leave four.
    void refresh(const std::vector<int>& south, const std::vector<int>& north, int southLost, int northLost) {
        openOnline<TrilhaGameScreen>("TRILHA");
        seatPlayers();
        call("showPiecesOnDrawer", false, true);
        // The lost pieces are sent as lists of empty values, of which the length is what counts.
        call("refreshPiecesOnBoard", south, north, Value::List(southLost), Value::List(northLost));
        call("refreshCurrentPlayer", "SOUTH");
        drain();
    }
};

TEST_F(TrilhaTableTest, APracticeGameFromTheGridToItsEndAndIntoTheNext) {
    boot();
    openPractice<TrilhaGameScreen>("trilha");
    chooseLevel(BotLevel::Easy);
    std::set<TrilhaGameMode> modes;
    for (int turn = 0; !game().winner(); ++turn) {
        // The limit ends the test if the two sides go on moving without a result.
        ASSERT_LT(turn, 200);
        expectEnginesBoard();
        if (turn == 6)
            shot("trilha-placing");
        if (trilha().engine()->isUsersTurn()) {
            drain();
            modes.insert(game().mode());
            // The board is copied before the play, since game() refers to the engine's live state
            // and would change along with it.
            const TrilhaBoard before = game().board();
            // Two turns by drag are followed by two by tap. While the sides alternate, the user
            // gets both kinds whichever side began; a plain turn % 2 would give the user just one
            // of them.
            play(goodPlay(), turn % 4 < 2);
            wait(0.1s);
            ASSERT_NE(game().board(), before);
        } else {
            waitUntil([before = game().board()] { return game().board() != before; });
        }
    }
    EXPECT_TRUE(modes.contains(TrilhaGameMode::MOVE_PIECES));
    expectEnginesBoard();
    wait(4s);
    EXPECT_EQ(trilha().finalScreen->result().team2points, game().score(Side::North));
    EXPECT_EQ(Register::getInstance().getValue("rating_playedGames").toInt(), 1);
    shot("trilha-end");

    passFinalScreen();
    chooseLevel(BotLevel::Easy);
    // The bot may have the first move of the next game, so the test waits for the user's turn
    // before it plays.
    waitUntil([] { return trilha().engine()->isUsersTurn(); });
    drain();
    play(goodPlay(), true);
    expectEnginesBoard();
    // A single South piece shows that nothing of the finished game was left on the board.
    EXPECT_EQ(pieces().board().count(Side::South), 1);
    leave();
}

TEST_F(TrilhaTableTest, FliesIntoAMillAndWinsAgainstTheEngine) {
    boot();
    openPractice<TrilhaGameScreen>("trilha");
    const std::vector south{1, 5, 19};
    const std::vector north{9, 14, 24};
    TrilhaBoard board;
    for (std::size_t i = 0; i < south.size(); ++i) {
        board.put(*charPos(south[i]), Side::South);
        board.put(*charPos(north[i]), Side::North);
    }
    // With all placements done, the game starts with moves, and three pieces a side may fly. The
    // position must be set before the level is chosen, which starts the play.
    trilha().engine()->setStartPosition(TrilhaGame(board, Side::South, TrilhaGame::ALL_PLACEMENTS));
    chooseLevel(BotLevel::Easy);
    // The engine's start position doesn't put pieces on the screen, so the table is given the same
    // tiles, with six pieces lost on each side.
    trilha().refreshPiecesOnBoard(south, north, Value::List(6), Value::List(6));
    expectEnginesBoard();

    // Flying from 19 to 4 completes the mill 1, 4, 5. Taking 14 then leaves North two pieces,
    // which ends the game with 6 + 1 = 7 captures.
    dragAt(pointOf(19), pointOf(4));
    expectEnginesBoard();
    tapAt(pointOf(14));
    expectEnginesBoard();
    EXPECT_EQ(game().winner(), Side::South);
    wait(3s);
    EXPECT_EQ(trilha().finalScreen->result().team1points, 7);
}

TEST_F(TrilhaTableTest, TheBotSearchesWithinTheDevicesMemoryAndTellsTheServersLog) {
    boot({.user = "ana"});
    openPractice<TrilhaGameScreen>("trilha");
    trilha().engine()->setStartPosition(TrilhaGame(Side::North));
    // The memory is set before the level is chosen, because North begins and the bot searches at
    // once. With none free it stops after 24 nodes, one for each point of the empty board.
    Device::get().facts.freeMemory = 0;
    chooseLevel(BotLevel::Hard);
    waitUntil([] { return trilha().engine()->isUsersTurn(); });
    EXPECT_TRUE(server.logged("Enough nodes!"));
    EXPECT_TRUE(server.logged("24 nodes generated in "));
}

TEST_F(TrilhaTableTest, MovesAlongEdgesAndRemovesAfterAMill) {
    refresh({1, 5, 8, 19}, {9, 15, 11, 6, 24}, 5, 4);
    call("showTrilhaPlayTime", 20000, "SOUTH");
    tapAt(pointOf(8));
    EXPECT_EQ(targets(), (Tiles{2, 4, 16}));
    // Tile 3 isn't among the targets of 8, and neither is 12 below, so neither attempt may reach
    // the server. Tile 6 holds a piece of North, but there is no mill yet that would allow its
    // removal.
    tapAt(pointOf(3));
    drain();
    shot("trilha-midgame");
    dragAt(pointOf(8), pointOf(12));
    drain();
    EXPECT_EQ(server.count("onMoveMobile"), 0);
    tapAt(pointOf(6));
    EXPECT_EQ(server.count("onRemoveMobile"), 0);

    dragAt(pointOf(8), pointOf(4));
    EXPECT_EQ(server.last("TrilhaController.onMoveMobile"), listOf("8", "4"));
    // The opponent's own capture is still to be shown.
    call("removePieceFromBoard", "19");
    call("movePiece", "8", "4", "SOUTH");
    call("playerCanRemovePiece");
    drain();
    // North's 9, 11 and 15 form a mill and are protected, which leaves 6 and 24.
    EXPECT_EQ(capturable(), (Tiles{6, 24}));
    shot("trilha-mill");
    tapAt(pointOf(6));
    EXPECT_EQ(server.last("onRemoveMobile"), listOf("6", "NORTH"));
    call("removePieceFromBoard", "6");
    drain();
    EXPECT_EQ(capturable(), Tiles{});
    // Tile 6 was the fourth in North's list. Four of North's pieces were lost before, so this one
    // goes to the fifth place among the captured.
    EXPECT_EQ(pieces().of(Side::North)[3]->position(), trilha().obj("captured_south5").position());
}

TEST_F(TrilhaTableTest, ARefusedDropGoesHomeWhenTheTurnChanges) {
    refresh({1, 5, 8, 19}, {9, 15, 11, 6, 24}, 5, 4);
    // The board changes only on the server's word, so the piece still counts as standing on 8
    // after the drop, and that is where it has to return.
    dragAt(pointOf(8), pointOf(4));
    call("errorMessage", "notyourturn");
    tapAt(pointOf(19));
    call("setCurrentPlayer", "NORTH");
    wait(2s);
    EXPECT_EQ(pieces().at(8)->position(), pieces().homeOf(*pieces().at(8)));
    EXPECT_EQ(pieces().at(8)->view(), TrilhaPiece::View::Top);
}

TEST_F(TrilhaTableTest, APieceThatIsDroppedBeforeTheLastDropIsAnsweredSendsThatOneBack) {
    refresh({1, 2, 3, 4}, {9}, 1, 0);
    const auto& south = pieces().of(Side::South);
    // Two drops are made before the server answers the first. Its answer for tile 7 goes to the
    // piece dropped last, and the earlier one must be back home and ready for use.
    drag(*south[8], pointOf(7));
    drag(*south[7], pointOf(5));
    call("onPutPieceOnPanel", "SOUTH", "7");
    call("errorMessage", "notyourturn");
    drain();
    EXPECT_EQ(pieces().at(7), south[7]);
    EXPECT_EQ(south[8]->position(), pieces().homeOf(*south[8]));
    EXPECT_TRUE(south[8]->enabled);
}

TEST_F(TrilhaTableTest, ThreePiecesFly) {
    refresh({1, 5, 8}, {9, 15, 11}, 6, 6);
    tapAt(pointOf(8));
    // A flying piece may go to any free point: 24 less the 6 that are taken.
    EXPECT_EQ(targets().size(), 18u);
    tapAt(pointOf(19));
    EXPECT_EQ(server.last("onMoveMobile"), listOf("8", "19"));

    call("playerCanRemovePiece");
    drain();
    EXPECT_EQ(capturable(), (Tiles{9, 11, 15})) << "all stand in a mill, so any may go";
    call("hideHand", "NORTH");
    call("endGameTrilha", 7, 6, "ana");
    wait(3.1s);
    EXPECT_EQ(trilha().finalScreen->result().team2names, std::vector<std::string>{"bia"});
}

TEST_F(TrilhaTableTest, TheEmptyBoardAfterAMatchTakesNoTaps) {
    refresh({1, 5, 8}, {9, 15, 11}, 6, 6);
    for (const bool afterAStall : {false, true}) {
        // The second round adds eight moves from 9 to 9, which leave the board as it is, before
        // the match ends.
        if (afterAStall)
            for (int moves = 0; moves < 8; ++moves)
                call("movePiece", 9, 9, "NORTH");
        // South is given the turn on purpose, so that the tap which follows isn't ignored merely
        // because it is North's move.
        call("setCurrentPlayer", "SOUTH");
        call("endGameTrilha", 7, 6, "ana");
        wait(6s);
        passFinalScreen();
        tapAt(pointOf(7));
        EXPECT_EQ(server.count("onPlayMobile"), 0) << afterAStall;
        call("showPiecesOnDrawer", true);
        drain();
    }
}

TEST_F(TrilhaTableTest, PlacesTheDraggedPieceAndKeepsTheColoursChosen) {
    refresh({1, 2, 3, 4}, {9}, 1, 0);
    const auto& south = pieces().of(Side::South);
    EXPECT_EQ(south[4]->position(), trilha().obj("captured_north1").position());
    // South still has pieces to place, so one on the board can't be moved yet and no target may
    // light up.
    dragAt(pointOf(1), pointOf(7));
    EXPECT_EQ(targets(), Tiles{});
    // This drop lands on no tile, so the piece returns to its own place. It is still the one that
    // the next tap on a tile puts there.
    drag(*south[8], Point{568, 320});
    drain();
    EXPECT_EQ(south[8]->position(), trilha().obj("peca_south9_ref").position());
    // Clears the recorded calls, so that the check after the tap can't be met by an earlier one.
    server.forget();
    tapAt(pointOf(7));
    EXPECT_EQ(server.last("TrilhaController.onPlayMobile"), listOf("7"));
    call("onPutPieceOnPanel", "SOUTH", "7");
    call("showTrilhaPlayTime", 20000, "NORTH");
    wait(10s);
    EXPECT_EQ(pieces().at(7), south[8]);
    // Ten of the 20 seconds have passed, so the bar is at about half its width.
    EXPECT_NEAR(trilha().obj("current_north.bar").width(), 51.5, 1);

    tap("botao_cor");
    EXPECT_EQ(south[8]->currentLabel(), "bege_cima");
    EXPECT_EQ(pieces().of(Side::North)[8]->currentLabel(), "marrom_lado");
    shot("trilha-brown");
    wait(1s);
    // A fresh Register reads what was stored, which shows that the colour was saved and not merely
    // kept in the shared instance.
    EXPECT_EQ(Register().getValue("trilha_color"), 1);
    leave();
    EXPECT_EQ(openOnline<TrilhaGameScreen>("TRILHA").obj("botao_cor").currentFrame(), 2);
    shot("trilha-waiting");
}

TEST_F(TrilhaTableTest, SkipsWhatDoesNotFitTheBoardAndGoesOn) {
    // For South, 0 and 25 lie off the board and the second 1 is taken already, so two pieces
    // remain. North is sent ten tiles for nine pieces, and the last is left out.
    refresh({1, 0, 25, 1, 2}, {9, 10, 11, 12, 13, 14, 15, 16, 17, 18}, 12, 3);
    const TrilhaBoard before = pieces().board();
    EXPECT_EQ(before.count(Side::South), 2);
    EXPECT_EQ(before.count(Side::North), 9);
    call("removePieceFromBoard", "1");
    call("removePieceFromBoard", "5");
    // Tile 5 is free, but all nine of North's pieces are on the board, so there is none to put
    // there. The moves that follow start from an empty tile, name no tile, or end on a taken one.
    call("onPutPieceOnPanel", "NORTH", "5");
    call("movePiece", "5", "4", "NORTH");
    call("movePiece", "9", "x", "NORTH");
    call("movePiece", "9", "1", "NORTH");
    drain();
    EXPECT_EQ(pieces().board(), before);

    // The second call finds the piece where the first has left it.
    call("movePiece", "13", "5", "NORTH");
    call("movePiece", "5", "4", "NORTH");
    drain();
    EXPECT_TRUE(pieces().at(4));
}

TEST_F(TrilhaTableTest, AGameThatStartsBeforeTheLastResultShowsIsKept) {
    refresh({1, 5, 8}, {9, 15, 11}, 6, 6);
    call("removePieceFromBoard", "9");
    call("playerCanRemovePiece");
    // The result and the opening of the next game arrive in one go, before the final screen has
    // shown. Passing that screen later must not clear the piece that North has put on 2 by then.
    call("endGameTrilha", 1, 0, "ana");
    call("showPiecesOnDrawer", true);
    call("onPutPieceOnPanel", "NORTH", "2");
    call("setCurrentPlayer", "SOUTH");
    wait(5s);
    passFinalScreen();
    EXPECT_EQ(tilesWhere([](int tile) { return pieces().at(tile) && pieces().at(tile)->showing(); }), Tiles{2});
    const TrilhaPiece& free = *pieces().firstFree(Side::South);
    dragAt(free.stageBounds().center(), pointOf(7));
    EXPECT_NE(free.position(), pieces().homeOf(free)) << "no capture is left from the last game";
}

} // namespace
} // namespace kelmora::trilha
