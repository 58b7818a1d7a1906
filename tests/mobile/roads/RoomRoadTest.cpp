/*
 * Sends a player from many places in the lobby down every road to a Domino room that the place
 * allows, and checks the screens, the selection and what the server was told. places() and roads()
 * are tables of data that one parameterized test crosses, each place tried from the chess and the
 * domino lobby. After every road the app is led back to the grid of games without a new boot, so a
 * road also meets whatever earlier ones left behind. The single tests then take up late answers,
 * running games, tournaments and turns of the device.
 */
#include "PortalTest.h"
#include "mobile/Entry.h"
#include "mobile/game/GameFactory.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/lobby/TableWidget.h"

namespace kelmora::test {
namespace {

using testing::ElementsAre;
using testing::EndsWith;

// Place and places() are public because the parameterized fixture and its instantiation use them
// from outside the class.
class RoomRoads : public PortalTest {
public:
    // Bits that can be combined: Everything is 1 | 2 = 3. A place offers some of them, and a road
    // needs one or, with 0, none.
    enum Offer { Invitations = 1, Search = 2, Everything = Invitations | Search };

    /// Where the player is, in the lobby of some game.
    struct Place {
        // Becomes part of the test's name, so it must be unique and made of letters and digits.
        const char* name;
        int offers;
        // A plain function pointer, so the lambdas in the table can capture nothing and get the
        // running test as an argument.
        void (*reach)(RoomRoads&, const std::string& game);
        /// Whether the server must be told that the player has left.
        bool isRoom = false;
    };

    /// A way to a room of Domino.
    struct Road {
        // Shown only in the trace of a failure, so unlike a place's name it may contain spaces.
        const char* name;
        int needs;
        void (*take)(RoomRoads&);
        // The part of the stack above ROOMS, written as stack() prints it.
        const char* screens;
        // The room type expected in Selection. Its letter case may differ from that in joins.
        const char* room;
        /// What "initRoom" names.
        Value::List joins;
        // Null for a road that ends in the room without asking for a seat; the seat below is then
        // not compared.
        const char* seatCall = nullptr;
        Value::List seat{};
    };

    static std::vector<Place> places() {
        using Test = RoomRoads;
        using Game = const std::string&;
        // The two places inside a tournament offer no invitations, since these are held back
        // there. Where a road leaves such a place, isRoom makes the test expect one "exitRoom".
        return {
            {"Grid", Everything, [](Test&, Game) {}},
            {"Rooms", Everything, [](Test& t, Game game) { t.openRooms(game); }},
            {"UnansweredPractice", Everything, [](Test& t, Game) { t.askForPracticeInVain(); }},
            {"Ranking", Invitations, [](Test& t, Game game) { t.openRoom(game, "openRanking"); }},
            {"TableList", Everything, [](Test& t, Game game) { t.openRoom(game, "GALERA"); }},
            {"RankedPro", Everything, [](Test& t, Game game) { t.openRoom(game, "RANKEADAPRO"); }},
            {"Tournaments", Everything, [](Test& t, Game game) { t.openRoom(game, "TORNEIO"); }},
            {"TournamentWaitingRoom", Search,
             [](Test& t, Game game) {
                 t.openRoom(game, "TORNEIO");
                 t.press("choice1");
             },
             true},
            {"TournamentRound", Search, [](Test& t, Game game) { t.openRound(game); }, true},
            {"FriendsOverRankedPro", Everything,
             [](Test& t, Game game) {
                 t.openRoom(game, "RANKEADAPRO");
                 t.openFromMenu("tindrel");
             }},
            {"CardOverWaitingTable", Invitations,
             [](Test& t, Game game) {
                 t.openRoom(game, "RANKEADAPRO");
                 // The test passes only "chess" and "domino", so two names are enough here.
                 t.seatAt(game == "domino" ? "DOMINO" : "CHESS");
                 t.openCard();
             }},
        };
    }

    static std::vector<Road> roads() {
        using Test = RoomRoads;
        // Spelling and case of the names differ by road and are compared exactly: an invitation to
        // a table joins "RANKEADA", the search joins "rankeada". The -2 of the tournament
        // invitation reaches the server as 2.
        return {
            {"invitation to a table", Invitations, [](Test& t) { t.acceptInvitation("RANKEADA", 4); },
             "MobileRoomScreen", "RANKEADA", listOf("domino", "RANKEADA"), "enterTable", listOf("ana", 4, -1)},
            {"invitation to ranked pro", Invitations, [](Test& t) { t.acceptInvitation("RANKEADAPRO", 0); },
             "RankeadaProScreen", "RANKEADAPRO", listOf("DOMINO", "RANKEADAPRO")},
            {"invitation to a tournament", Invitations, [](Test& t) { t.acceptInvitation("TORNEIO", -2); },
             "TournamentChoiceScreen > TournamentPreScreen", "TORNEIO", listOf("DOMINO", "torneio", 2)},
            {"search, go to", Search, [](Test& t) { t.goToPlayer("caio"); }, "MobileRoomScreen", "RANKEADA",
             listOf("domino", "rankeada")},
            {"search, play", Search, [](Test& t) { t.goToPlayer("bia"); }, "MobileRoomScreen", "GALERA",
             listOf("domino", "galera"), "enterTable", listOf("ana", 4, -1)},
            {"table bonus", 0, [](Test& t) { t.acceptTableBonus(); }, "RankeadaProScreen", "RANKEADAPRO",
             listOf("DOMINO", "RANKEADAPRO"), "enterRankeadaPro", listOf("RANKEADAPRO_2")},
            {"game request", 0,
             [](Test& t) {
                 // The link starts the request, and the description that follows supplies the
                 // room.
                 Entry::processIncomingRequest(REQUEST_LINK);
                 t.describeRequest("GALERA");
             },
             "MobileRoomScreen", "GALERA", listOf("domino", "GALERA"), "enterTable", listOf("ana", 4, -1)},
            {"feed link", 0, [](Test&) { Entry::processIncomingRequest(FEED_LINK); }, "FacebookMyTableScreen",
             "FACEBOOK", listOf("domino", "FACEBOOK"), "enterTableFacebook", listOf("ana", 42, -1)},
        };
    }

protected:
    void start() {
        social.loggedIn = true;
        boot({.user = "ana", .portrait = true});
    }

    // Asks for a practice of hearts that the server never answers, then waits until the spinner
    // gives up. The player is left in the rooms of hearts, whichever game the test is about.
    void askForPracticeInVain() {
        openRoom("hearts", "TREINO");
        waitUntil([] { return !Dialogs::hasSimpleLoading(); });
    }

    void openFromMenu(const std::string& button) {
        press("userTop/menu");
        press("MenuTopMc/" + button);
    }

    void openCard() {
        // Needs an open table at which bia sits.
        tap(*table().getAvatar("bia"));
        wait(1s);
        ASSERT_THAT(stack(), EndsWith("UserInteractionScreen"));
    }

    void acceptInvitation(const std::string& room, int table) {
        invite("DOMINO", room, table);
        tap("Choice2Overlay/confirm");
        // expectArrival() compares the stack at once, so the road has to be finished when this
        // returns.
        wait(2.1s);
    }

    // The same button serves both search roads; the player found makes the difference. Caio leads
    // to a room without a seat, bia to a seat at table 4.
    void goToPlayer(const std::string& nick) {
        openFromMenu("search");
        press("sc/search");
        press("found_" + nick + "/button");
        EXPECT_FALSE(findShowing("SearchScreen"));
    }

    // Checks the arrival in two steps: first the room and the calls that led there, then a table
    // opened by the server, which only appears if the room is really listening. A failed ASSERT
    // leaves this method alone, so callers must check for it.
    void expectArrival(const Road& road) {
        const std::string screens = ROOMS + " > " + road.screens;
        ASSERT_EQ(stack(), screens);
        EXPECT_EQ(Selection::selectedGameType, "domino");
        EXPECT_EQ(Selection::selectedRoomType, road.room);
        const Value::List joined = server.last("initRoom");
        // The first two arguments of "initRoom" are skipped. What remains begins with the game and
        // the room, as in "domino", "GALERA".
        EXPECT_EQ(Value::List(joined.begin() + 2, joined.end()), road.joins);
        if (road.seatCall) {
            EXPECT_EQ(server.last(road.seatCall), road.seat);
        }
        // A table opens on the screen that heard the call.
        roomCall("showGameUserInterface", "DOMINO", "P1", nullptr);
        waitForTable();
        ASSERT_EQ(stack(), screens + " > DominoGameScreen");
    }

    void returnToGrid() {
        call("forceClose");
        // How many screens lie over the rooms depends on the road, so Back is pressed until they
        // show. The limit of three keeps a stuck screen from looping forever.
        for (int presses = 0; presses < 3 && stack() != ROOMS; ++presses) {
            wait(1s);
            pressBack();
        }
        // Every road ends in Domino, so these are its rooms even if the player set out from chess.
        ASSERT_EQ(activeScreen<RoomChoiceScreen>().gameType, "domino");
        showAllRooms();
        pressBack();
        ASSERT_EQ(stack(), "GameChoiceScreen");
    }
};

// A fixture of its own for the parameter, so that plain RoomRoads stays usable with TEST_F.
struct RoomRoadsFrom : RoomRoads, testing::WithParamInterface<RoomRoads::Place> {};
INSTANTIATE_TEST_SUITE_P(, RoomRoadsFrom, testing::ValuesIn(RoomRoads::places()),
                         [](const auto& run) { return run.param.name; });

TEST_P(RoomRoadsFrom, EachRoadEndsInARoomThatHearsTheServer) {
    const Place& place = GetParam();
    start();
    // Chess makes the road change the game; domino checks that it also works when the game is
    // selected already.
    for (const std::string game : {"chess", "domino"}) {
        for (const Road& road : roads()) {
            // All needed bits must be on offer. Ranking offers 1 and the search needs 2: 1 & 2 is
            // 0, so the pair is skipped. A road that needs 0 is taken from everywhere.
            if ((place.offers & road.needs) != road.needs)
                continue;
            SCOPED_TRACE(road.name + (" from " + game));
            // Register keeps its values from one road to the next, so this one is emptied before
            // each.
            Register::getInstance().setValue("playedHighTable", {});
            place.reach(*this, game);
            // Read after the place has been reached, so that rooms left on the way there do not
            // count as the road's own exit.
            const int exits = server.count("exitRoom");
            road.take(*this);
            if (place.isRoom) {
                EXPECT_EQ(server.count("exitRoom"), exits + 1);
            }
            // Ends the test at the first road that fails, because the next one would start from
            // the wrong screen.
            ASSERT_NO_FATAL_FAILURE(expectArrival(road));
            ASSERT_NO_FATAL_FAILURE(returnToGrid());
        }
    }
}

TEST_F(RoomRoads, ARoomTappedAfterAnUnansweredPracticeRequestHearsTheServer) {
    start();
    askForPracticeInVain();
    press("GALERA");
    // The list's first seat can show a name only if the seats sent for the room have reached this
    // screen.
    EXPECT_EQ(showing<TableWidget>("table1").nickAt(0), "bia");
}

TEST_F(RoomRoads, AnInvitedRoomListsItsOwnLevelsNotThoseOfTheRoomBefore) {
    // The server goes by the room that it was told of last.
    const auto levels = [this] {
        return Value::List{server.last("initRoom").at(3) == Value("ABONADOS")
                               ? listOf("POKER_SL1", 50, 1000, 500, 0, 1)
                               : listOf("RANKEADAPRO_1", 100, 1500, 100, 0, 0)};
    };
    // The levels are worked out at each call, so the answer follows the latest "initRoom": a poker
    // level for "ABONADOS", a ranked pro level for anything else.
    server.replyWith("getAvaibleRankeadaProRooms", [=](const Value::List&) { return levels(); });
    start();
    const auto acceptPokersLounge = [this] {
        invite("POKERTEXAS", "ABONADOS", 0);
        press("Choice2Overlay/confirm");
        EXPECT_EQ(stack(), ROOMS + " > RankeadaProScreen");
    };
    openRoom("domino", "RANKEADAPRO");
    seatAt("DOMINO");
    // Both rooms use RankeadaProScreen, so the stack alone cannot tell them apart; only the levels
    // shown reveal whose list it is.
    acceptPokersLounge();
    EXPECT_TRUE(findShowing("POKER_SL1")) << "from a waiting table";
    EXPECT_FALSE(findShowing("RANKEADAPRO_1"));
    pressBack();
    pressBack();

    // From here the lists stay on their way. Opening the same room again must not ask twice, but
    // the change to another room must ask once more, even though the first answer is outstanding.
    server.hold("getAvaibleRankeadaProRooms");
    openRoom("domino", "RANKEADAPRO");
    const int asked = server.count("getAvaibleRankeadaProRooms");
    activeScreen().reinit();
    EXPECT_EQ(server.count("getAvaibleRankeadaProRooms"), asked) << "one list is enough for one room";
    acceptPokersLounge();
    EXPECT_EQ(server.count("getAvaibleRankeadaProRooms"), asked + 1) << "while the first list is on its way";
}

// Entering needs two things: the levels must have come, and the attempt to return to the stored
// game must be over. The count stays 0 after each wait until "reenterTable" fails, then becomes 1.
TEST_F(RoomRoads, TheTableBonusEntersOneTableHoweverLateTheAnswersCome) {
    const Value levels = Value::List{listOf("RANKEADAPRO_1", 100, 1500, 100, 0, 0)};
    for (const char* call : {"getAvaibleRooms", "getAvaibleRankeadaProRooms", "reenterTable"})
        server.hold(call);
    start();
    Register::getInstance().setValue("lastGameData", listOf("seed", "P1", 1, 4, "RANKEADAPRO", "DOMINO", 0, "ana", ""));
    acceptTableBonus();
    EXPECT_EQ(server.count("enterRankeadaPro"), 0) << "before the levels";
    server.answer("getAvaibleRankeadaProRooms", levels);
    wait(1s);
    EXPECT_EQ(server.count("enterRankeadaPro"), 0) << "on the way back to a game";
    server.raise("reenterTable", "game_already_ended");
    wait(1s);
    // Given as count and value, which leaves no doubt that one call with one argument is meant.
    EXPECT_EQ(server.calls("enterRankeadaPro"), std::vector<Value::List>(1, listOf("RANKEADAPRO_2")));

    // The list of rooms comes last of all, when the seat has already been requested. The spinner
    // checked below belongs to that request: a general message leaves it standing, an error
    // message ends it.
    server.answer("getAvaibleRooms", listOf("TREINO", "RANKEADAPRO"));
    roomCall("showGlobalMessage", "Manutenção às 3h");
    tap("ConfirmOverlay2/ok");
    EXPECT_TRUE(Dialogs::hasSimpleLoading());
    roomCall("onErrorMessage", "Mesa cheia");
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
    while (findShowing("ConfirmOverlay2"))
        pressBack();

    const auto payForTable = [this] {
        press("RANKEADAPRO_1");
        press("PayGameDialog/ok");
        EXPECT_TRUE(Dialogs::hasSimpleLoading());
    };
    payForTable();
    // Being removed by an error offers a way back to the table. When that is refused, the spinner
    // must go too, or the player could not pay for another table.
    roomCall("onMyPlayerRemovedDueError", "Erro", "ana", 4, 1, "seed", "P1");
    press("Choice2Overlay/confirm");
    server.answer("reenterTable", false);
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
    payForTable();
    roomCall("showGameUserInterface", "DOMINO", "P1", nullptr);
    // The message arrives while the table is opening. Once the table stands, neither the message
    // nor the spinner may cover it.
    roomCall("showGlobalMessage", "Manutenção às 3h");
    waitForTable();
    EXPECT_FALSE(Dialogs::hasSimpleLoading() || findShowing("ConfirmOverlay2"));
}

TEST_F(RoomRoads, NoRoadLeadsAwayFromARunningGameUnderAPlayersCard) {
    start();
    openRoom("chess", "GALERA");
    seatAt("CHESS");
    const std::string before = stack();
    openCard();
    // The stack to compare with was taken before the card was opened, so a match also means that
    // the card has closed. That is why each road below opens it again first.
    const auto expectStill = [&](const char* road) {
        wait(1s);
        EXPECT_EQ(stack(), before) << road;
        EXPECT_EQ(Selection::selectedGameType, "chess") << road;
        EXPECT_EQ(server.count("onPropagableAction"), 0) << road;
    };
    // The order matters: the invitation is shown while the table is still waiting, and is
    // confirmed only after the deal. It must therefore be refused on confirmation, with a text
    // that says so.
    invite("DOMINO", "RANKEADAPRO", 0);
    startGame("seed");
    tap("Choice2Overlay/confirm");
    expectStill("an invitation that came before the deal");
    EXPECT_TRUE(showsText(tr("cantLeaveInvite")));
    shot("invitation-refused");

    openCard();
    invite("DOMINO", "GALERA", 4);
    // Once the game runs, an invitation is not even shown.
    EXPECT_FALSE(findShowing("Choice2Overlay"));
    acceptTableBonus();
    expectStill("a table bonus");
    openCard();
    Entry::processIncomingRequest(FEED_LINK);
    expectStill("a link");
}

TEST_F(RoomRoads, InvitationsAreHeldBackUnderAnyScreenOfATournament) {
    start();
    openRound("chess");
    // The friends screen now lies on top, so the check must look at the tournament beneath it and
    // not only at the active screen.
    openFromMenu("tindrel");
    invite("DOMINO", "GALERA", 4);
    EXPECT_FALSE(findShowing("Choice2Overlay"));
}

TEST_F(RoomRoads, ASingleGameEditionReturnsToItsOwnGameFromAnother) {
    // Boots by itself, since start() has no edition. With a single game there is no grid, and the
    // rooms are the lowest screen.
    boot({.user = "ana", .portrait = true, .edition = "chess"});
    Entry::processIncomingRequest(FEED_LINK);
    EXPECT_EQ(server.last("initRoom").at(2), Value("domino"));
    seatAt("DOMINO");
    leave();
    pressBack();
    EXPECT_EQ(stack(), ROOMS);
    EXPECT_EQ(Selection::selectedGameType, "chess");
}

TEST_F(RoomRoads, TheNextTournamentTableRetiresTheOneThatShowsItsResult) {
    start();
    openRound("chess");
    seatAt("CHESS");
    startGame("first");
    call("endGame", Map{{"WINNER", ""}});
    wait(1s);
    // A weak reference watches the first table without keeping it alive, so expired() proves that
    // it was destroyed.
    const std::weak_ptr<GameScreen> first = ref(table());
    // Taken with the first table on top. The same text at the end means that the second table has
    // replaced it and not been stacked over it.
    const std::string screens = stack();

    roomCall("showGameUserInterface", "CHESS", "P1", nullptr);
    EXPECT_TRUE(Layout::isLandscape()) << "the device does not turn between two tables";
    call("enterPlayer", "NORTH", "caio", "av01");
    startGame("second");
    // Leaves time for what the finished table still had pending; none of it may reach the second
    // one, its players or its record.
    wait(40s);
    EXPECT_TRUE(first.expired());
    EXPECT_EQ(stack(), screens);
    EXPECT_EQ(table().getNick("NORTH"), "caio");
    EXPECT_EQ(server.count("onPropagableAction") + server.count("onEndGame"), 0);
    EXPECT_EQ(storedGame().at(0), Value("second"));
}

TEST_F(RoomRoads, AfterAJumpEveryTableInSightHasItsPlayers) {
    start();
    openRoom("domino", "GALERA");
    roomCall("setRoomFulness", listOf(0.5));
    press("bt4");
    shot("tables-after-jump");
    // A name in the first seat shows that a table far down the list has been filled, not merely
    // drawn.
    for (const int number : {27, 28, 33})
        EXPECT_EQ(showing<TableWidget>("table" + std::to_string(number)).nickAt(0), "bia") << number;
}

TEST_F(RoomRoads, FinalStandingsThatCameDuringTheResultPageTurnWithTheStage) {
    start();
    openRound("chess");
    seatAt("CHESS");
    startGame("first");
    call("endGame", Map{{"WINNER", ""}});
    wait(1s);
    // The standings arrive while the finished table still shows its result. Their screen may take
    // over only when that table is gone and the stage is upright again, with the background on the
    // matching frame.
    roomCall("showFinalStandings", listOf(), listOf(), listOf());
    waitUntil([] { return !GameFactory::currentGame(); }, 60s);
    wait(0.1s);
    EXPECT_EQ(stack(), ROOMS + " > TournamentChoiceScreen > TournamentFinalScreen");
    EXPECT_FALSE(Layout::isLandscape());
    EXPECT_EQ(activeScreen().background->currentFrame(), 1);
}

TEST_F(RoomRoads, AConversationOverATableThatClosesLeadsBackToTheRoom) {
    start();
    openRoom("chess", "GALERA");
    seatAt("CHESS");
    openCard();
    press("sendMessage");
    ASSERT_THAT(stack(), EndsWith("MessageScreen"));
    // The table closes underneath the conversation, which stays open but must turn with the stage.
    // Back then skips the vanished table and its card.
    call("forceClose");
    wait(1s);
    EXPECT_FALSE(Layout::isLandscape());
    EXPECT_EQ(activeScreen().background->currentFrame(), 1);
    pressBack();
    wait(1s);
    EXPECT_EQ(stack(), ROOMS + " > MobileRoomScreen");
    EXPECT_TRUE(activeScreen().onStage() && activeScreen().fitsOrientation());
}

TEST_F(RoomRoads, ACardThatOpenedWhileTheStageTurnedLeavesARoomThatFitsIt) {
    // Flips the flag and then announces the change, so that the screens lay themselves out anew.
    const auto turn = [] {
        Layout::isLand = !Layout::isLandscape();
        Rotation::changeOri();
    };
    const auto openUnknownTable = [this] {
        roomCall("showGameUserInterface", "UNKNOWN", "P1", nullptr);
        wait(0.5s);
    };
    start();
    turn();
    openRoom("chess", "GALERA");
    openUnknownTable();
    turn();
    openUnknownTable();
    // The case under test exists only if the covered room missed the second turn, hence the
    // ASSERT. Back from the card must then bring up a room that fits.
    ASSERT_FALSE(activeScreen().fitsOrientation()) << "the banner covers the room";
    roomCall("onShowUserProfile", "bia");
    wait(3s);
    ASSERT_EQ(stack(), ROOMS + " > MobileRoomScreen > UserInteractionScreen");
    pressBack();
    EXPECT_EQ(stack(), ROOMS + " > MobileRoomScreen");
    EXPECT_TRUE(activeScreen().onStage() && activeScreen().fitsOrientation());
}

TEST_F(RoomRoads, TheQuestionsOfAnEntryFeeFollowATurn) {
    server.reply("getTournamentDataAndType", listOf(tournamentLevel(2, "beginner", "kelTournament", 250)));
    start();
    openRooms("domino");
    for (const auto& [room, entry, dialog] : {std::tuple{"RANKEADAPRO", "RANKEADAPRO_1", "PayGameDialog"},
                                              std::tuple{"TORNEIO", "choice1", "SubscriptionDialog"}}) {
        SCOPED_TRACE(room);
        press(room);
        press(entry);
        // The turn comes while the dialog is open. The loop does not turn back, so the second
        // dialog is turned the other way.
        Layout::isLand = !Layout::isLandscape();
        Rotation::changeOri();
        wait(1s);
        ASSERT_TRUE(findShowing(dialog));
        EXPECT_EQ(showing(dialog).currentFrame(), Layout::orientationFrame());
        pressBack();
        pressBack();
        wait(1s);
    }
}

} // namespace
} // namespace kelmora::test
