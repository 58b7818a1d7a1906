/*
 * Checks, on the real tables of many games, where they depart from the common handling of crowns,
 * pictures, final results, colours, turns, clocks and seat lights. Each test opens a table by its
 * game id, sends it the server's calls and then looks at the screen, the web requests, the reports
 * or the sounds. A test that goes through several games closes one table before it opens the next.
 */
#include "mobile/chess/ChessGameScreen.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/utils/Register.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedSite.h"

namespace kelmora::test {
namespace {

/// Where the real tables depart from the common seats.
class Seats : public TableTest {
protected:
    GameScreen& open(const std::string& game, const std::string& room = "GALERA") {
        return openOnline<GameScreen>(game, room, listOf(4));
    }
    void close() {
        table().forceClose();
        // Gives the closing time to finish before another table is opened.
        wait(1.1s);
    }
};

TEST_F(Seats, OnlySomeGamesCrownTheUserOrAskForAPictureByItsId) {
    struct Case {
        std::string game, other;
        bool crowned, byNick;
    };
    ScriptedSite site;
    // Hearts alone asks for the picture by its id, and the last three games crown nobody.
    for (const Case& c : std::vector<Case>{{"HEARTS", "NORTH", true, false},
                                           {"TRILHA", "NORTH", true, true},
                                           {"BACKGAMMON", "NORTH", true, true},
                                           {"MAUMAU", "C", false, true},
                                           {"PARCHIS", "C", false, true},
                                           {"SKETCH", "C", false, true}}) {
        SCOPED_TRACE(c.game);
        GameScreen& game = open(c.game);
        call("enterPlayer", game.myPlayerPos, "ana", "av01");
        // The nick is built from the game, as in TRILHAer, so a request left over from an earlier
        // table cannot pass for this one.
        call("enterPlayer", c.other, c.game + "er", "portrait");
        wait(1s);
        EXPECT_EQ(game.getUserVip(game.myPlayerPos), c.crowned);
        // The other player came in last, so the last request is for that picture.
        EXPECT_TRUE(site.requests().back().url.ends_with(c.byNick ? "nick=" + c.game + "er" : "portrait.jpg"));
        close();
    }
}

TEST_F(Seats, TheResultNamesAPlayerWhoLeftOnlyAtTrilha) {
    // Each game ends by a call of its own. None of them mentions the player who left, so a result
    // can name that player only from what the table remembers.
    const std::map<std::string, std::function<void()>> endings{
        {"TRILHA", [&] { call("endGameTrilha", 1, 0, "ana"); }},
        {"BACKGAMMON", [&] { call("endGameBackgammon", 15, 0); }},
        {"PARCHIS", [&] { call("endGameParchis", 4, 0, 0, 0); }},
        {"CACHETA", [&] { call("endGame", Map()); }},
        {"SCALA40", [&] {
             call("endGameScala40", Map(), Map{{"SOUTH", "ana"}, {"EAST", "caio"}});
         }}};
    for (const auto& [name, end] : endings) {
        const std::string seat = open(name).hasSeat("C") ? "C" : "NORTH";
        call("enterPlayer", table().myPlayerPos, "ana", "av01");
        call("enterPlayer", seat, "bia", "av01");
        // At Scala 40 the end says who is left.
        if (name != "SCALA40")
            call("hideHand", seat);
        end();
        waitUntil([this] { return findShowing("finalScreen") != nullptr; });
        // A reference into the final screen, so it is used before the table is closed.
        const MatchResult& result = table().finalScreen->result();
        // Both teams are counted, so the side does not matter. The count is compared with a bool:
        // Trilha needs exactly 1, the others 0.
        EXPECT_EQ(std::ranges::count(result.team1names, "bia") + std::ranges::count(result.team2names, "bia"),
                  name == "TRILHA")
            << name;
        close();
    }
}

TEST_F(Seats, OnlyATableWhoseFeltShowsTakesThePlayersColour) {
    for (const auto& [game, takes] : std::vector<std::pair<std::string, bool>>{{"BURACO", true},
                                                                               {"TRUCO", true},
                                                                               {"CACHETA", true},
                                                                               {"SCALA40", true},
                                                                               {"MAUMAU", true},
                                                                               {"HEARTS", true},
                                                                               {"SPADES", true},
                                                                               {"SUECA", true},
                                                                               {"DOMINO", true},
                                                                               {"CHESS", false},
                                                                               {"DAMAS", false},
                                                                               {"TRILHA", false},
                                                                               {"BACKGAMMON", false},
                                                                               {"PARCHIS", false},
                                                                               {"SKETCH", false},
                                                                               {"BINGO", false},
                                                                               {"POKER", false},
                                                                               {"POKERTEXAS", false}}) {
        SCOPED_TRACE(game);
        // Cleared for each game, because the one before stored red, and own must be the frame
        // without a chosen colour.
        Register::getInstance().setValue("tableColor", Value());
        open(game);
        const int own = table().obj("table").currentFrame();
        close();
        Register::getInstance().setValue("tableColor", "red");
        // Opened anew, so that the stored colour is there from the start.
        open(game);
        call("setTableType", "");
        // Red is frame 3; a table that takes no colour must show the same frame as before.
        EXPECT_EQ(table().obj("table").currentFrame(), takes ? 3 : own);
        shot("felt-" + game);
        tap("MenuIcon");
        wait(0.6s);
        EXPECT_EQ(findShowing("menuModern/customise") != nullptr, takes);
        close();
    }
}

TEST_F(Seats, TheOwnerDoesNotDecideWhoMayStartAtChess) {
    open("CHESS");
    call("beginConfirmation");
    drain();
    // Naming an owner must not take the button away.
    call("onSetOwner", "P2");
    EXPECT_TRUE(findShowing("botsButton"));
}

TEST_F(Seats, SketchsEndPanelOnlyReportsItsClosing) {
    const GameScreen& sketch = open("SKETCH", "RANKEADAPRO");
    call("endGameSketch", listOf("ana"), listOf(10));
    // Long enough for a second report or a closing of the table to show itself.
    wait(15s);
    EXPECT_EQ(server.count("onEndGame"), 1);
    EXPECT_TRUE(ScreenStack::isTableActive() && !sketch.isClosed());
}

TEST_F(Seats, TheUsersTurnEnablesTheOpenBetPanelAtParchis) {
    const GameScreen& parchis = open("PARCHIS", "RANKEADAPRO");
    call("onCreateDice", 0);
    // The panel is opened before the turn comes, so its slider has to change while it is showing.
    table().onShowRankeadaProOptions();
    call("setCurrentPlayer", "A");
    wait(1s);
    ASSERT_TRUE(parchis.showingProInfo());
    EXPECT_EQ(showing("betSlider").currentLabel(), "enabled");
}

TEST_F(Seats, APieceDraggedToTheLeftOpensNoChat) {
    stage.setScreen({1920, 1080}, 160);
    const auto dragLeft = [this](const DisplayObject& piece, double toX) {
        // Drags level from the centre of the piece, so nothing but the move to the left could open
        // the chat.
        const Point from = piece.stageBounds().center();
        dragAt(from, {toX, from.y});
        wait(1s);
        EXPECT_FALSE(table().chat()->open) << piece.path() << " from " << from.x << " to " << toX;
    };
    open("CHESS");
    call("setColor", true);
    // Puts a piece on 39, where getPieceAt finds it once the calls are drained.
    call("movePiece", 7, 39, false);
    call("setCurrentPlayer2", "SOUTH", 600000);
    drain();
    dragLeft(*dynamic_cast<chess::ChessGameScreen&>(table()).getPieceAt(39), 910);
    close();

    open("TRILHA");
    call("showPiecesOnDrawer", true, true);
    // Four men on the board and five off it make the nine of a side, as do one and eight.
    call("refreshPiecesOnBoard", listOf(3, 6, 12, 24), listOf(1), Value::List(5), Value::List(8));
    call("refreshCurrentPlayer", "SOUTH");
    drain();
    dragLeft(table().obj("pieces.peca_south3"), 910);
}

TEST_F(Seats, NoClockTicksIntoTheNextTurn) {
    for (const char* game : {"BURACO", "TRUCO", "CHESS", "DAMAS", "TRILHA", "CACHETA", "SCALA40", "POKER", "MAUMAU",
                             "HEARTS", "SPADES", "SUECA", "BACKGAMMON", "PARCHIS", "DOMINO", "SKETCH"}) {
        SCOPED_TRACE(game);
        const std::string user = open(game).myPlayerPos;
        const std::string other = table().hasSeat("C") ? "C" : "NORTH";
        call("setCurrentPlayer", user);
        drain();
        call("showPlayTime", 9000);
        wait(3s);
        call("setCurrentPlayer", other);
        drain();
        // A ticking that never began passes as well; one that began must have been stopped by the
        // change of turn.
        for (const auto& sound : scripted<ScriptedSpeaker>().played)
            EXPECT_FALSE(sound->name == "TicTacSound" && !sound->stopped);
        close();
    }
}

TEST_F(Seats, ATimedTurnLightsTheUsersSeatOnce) {
    // Mau-Mau lights its seats by a call of its own.
    for (const auto& [game, times] : {std::pair{"BURACO", 1}, {"DOMINO", 1}, {"SCALA40", 1}, {"MAUMAU", 0}}) {
        SCOPED_TRACE(game);
        const std::string user = open(game).myPlayerPos;
        const Clip& light = table().obj("current_player_" + user);
        // A first turn is given and taken away, so the count below is made on a seat that has been
        // lit before.
        call("setCurrentPlayer", user);
        if (times == 0)
            call("showMauMauPlayTime", 9000, user);
        call("showPlayTime", 9000);
        drain();
        call("hidePlayTime");
        call("setCurrentPlayer", table().hasSeat("C") ? "C" : "NORTH");
        drain();
        call("setCurrentPlayer", user);
        // Mau-Mau gets only this common call in its second turn and not its own, so its seat must
        // stay dark.
        call("showPlayTime", 9000);
        int lit = 0;
        bool shines = false;
        for (int frame = 0; frame < 50; ++frame) {
            wait(20ms);
            // exchange stores the new state and returns the old one, so lit counts the changes
            // from dark to light: dark, light, light, dark, light gives 2. Fifty frames of 20 ms
            // watch one second.
            const bool shone = std::exchange(shines, light.visible() && light.alpha() > 0.5);
            lit += shines && !shone;
        }
        EXPECT_EQ(lit, times);
        close();
    }
}

} // namespace
} // namespace kelmora::test
