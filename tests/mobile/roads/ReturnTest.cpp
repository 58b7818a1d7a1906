/*
 * Plays launch links, logins and losses of the link against a scripted server, then checks which
 * calls the app sent and which stack of screens it ended on. A test boots with a chosen user or
 * link, walks to a table, cuts the link or logs in, and reads the counts. Those counts run on
 * until server.forget() clears them, so it is called just before the step whose calls matter. What
 * an earlier game left behind sits in Register under "lastGameData", and several tests write that
 * entry themselves instead of playing the game.
 */
#include "PortalTest.h"
#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/GameResume.h"
#include "mobile/graphics/social/IncomingLinks.h"
#include "platform/device/Application.h"

namespace kelmora::test {
namespace {

using testing::ElementsAre;

/// The roads that begin with a login: launch links, and the way back to an interrupted game.
class Return : public PortalTest {
protected:
    // Reaches an app that is already running, through its "invoked" event; a link given to boot()
    // is there from the launch instead.
    static void handOver(const std::string& link) { Application::get().invoked.emit({"notification", {link}}); }

    /// Cuts the link in mid-game and again on the way back, and expects the app to find its seat.
    void expectReturnAfterACut(const std::string& room) {
        startGame("seed");
        wait(11min);
        // The second cut falls while the first request to re-enter is still unanswered. Since each
        // pass forgets the calls before it, the list checked below holds the second pass alone.
        for (int cuts = 0; cuts < 2; ++cuts) {
            server.forget();
            server.cut();
            waitUntil([this] { return server.count("reenterTable") > 0; }, 30s, "the request to re-enter");
        }
        // One element means one request after the second cut. The arguments run user, 4, 1, seed,
        // P1, whereas the stored "lastGameData" has the same values in the order seed, P1, 1, 4.
        EXPECT_THAT(server.calls("reenterTable"), ElementsAre(listOf("ana", 4, 1, "seed", "P1")));
        // The way back must not use the ordinary entrances. For a test that began with a link,
        // this also proves that the link is not followed a second time.
        EXPECT_EQ(server.count("enterTable") + server.count("enterTableFacebook"), 0);
        EXPECT_EQ(server.count("onPropagableAction"), 0);

        // Only now is the request granted. The seat that follows must lie over the room named by
        // the caller, with the same neighbour as before.
        server.answer("reenterTable", true);
        seatAt("DOMINO");
        EXPECT_EQ(stack(), ROOMS + " > " + room + " > DominoGameScreen");
        EXPECT_EQ(table().getNick("NORTH"), "bia");
    }
};

/// With a social kit, and without one.
class Links : public Return, public testing::WithParamInterface<bool> {
protected:
    // The kit has to be present or absent before boot() runs, so the parameter is applied in the
    // constructor, ahead of the test body.
    Links() { social.available = GetParam(); }

    /// Cuts the link, and expects one login on the way back.
    void expectLogin(const std::string& road, const std::string& user) {
        server.forget();
        server.cut();
        // Waiting for the sum of both calls lets a login by the wrong road end the wait and fail
        // below, instead of timing out.
        waitUntil([this] { return server.count("login") + server.count("facebookConnect") > 0; }, 30s, "a login");
        // Gives a second, unwanted login time to show itself before the count is compared with 1.
        wait(1s);
        EXPECT_EQ(server.last(road).at(0), Value(user));
        EXPECT_EQ(server.count("login") + server.count("facebookConnect"), 1);
    }
};
INSTANTIATE_TEST_SUITE_P(, Links, testing::Bool(), [](const auto& run) { return run.param ? "Kit" : "NoKit"; });

// With the kit the remembered user comes in by "facebookConnect", without it by "login"; both must
// end in the same seat request. The two cuts at the end show that the link has been used up.
TEST_P(Links, OneAtLaunchLeadsARememberedUserToTheGameOnce) {
    boot({.user = "ana", .link = FEED_LINK});
    EXPECT_EQ(server.count(GetParam() ? "facebookConnect" : "login"), 1);
    EXPECT_EQ(server.count("facebookConnect") + server.count("login"), 1);
    EXPECT_THAT(server.calls("enterTableFacebook"), ElementsAre(listOf("ana", 42, -1)));
    EXPECT_FALSE(showsText(tr("notSupported")));
    seatAt("DOMINO");
    expectReturnAfterACut("MobileRoomScreen");
}

// The link is held through both cuts and the return to the table, where any "enterTableFacebook"
// would fail the helper. It is followed at the first login after the table has closed.
TEST_P(Links, OneHandedOverAtATableWaitsUntilItsGameIsOver) {
    boot({.user = "ana"});
    openRoom("domino", "GALERA");
    press("table4/avatar3");
    seatAt("DOMINO");
    handOver(FEED_LINK);
    expectReturnAfterACut("MobileRoomScreen");
    call("forceClose");
    // While the link is pending, the kit logs in with the id "1001"; without the kit it is the
    // plain login of ana.
    GetParam() ? expectLogin("facebookConnect", "1001") : expectLogin("login", "ana");
    EXPECT_THAT(server.calls("enterTableFacebook"), ElementsAre(listOf("ana", 42, -1)));
    // The pending link is gone, so both variants now use the plain login. expectLogin() has
    // cleared the counts, so the 0 below speaks of this second login alone.
    expectLogin("login", "ana");
    EXPECT_EQ(server.count("enterTableFacebook"), 0);
}

// Ana arrives with launch parameters and links, then logs out. After bia has logged in by hand, a
// cut must bring back bia by plain login, with nothing left of ana's parameters or friend id.
TEST_P(Links, TheyReachNoOtherUser) {
    Application::get().setLaunchParameter("nick", "ana");
    Application::get().setLaunchParameter("token", "secret");
    boot({.user = "ana", .link = "kelmora:x"});
    EXPECT_EQ(QXMEUser::currentAlias(), "ana");
    IncomingLinks::processIncomingRequest(FEED_LINK);
    activeScreen().logout();
    EXPECT_EQ(FacebookUtil::gameRequestFriendId, -1);
    acceptLogin("bia");
    type("loginField", "bia");
    press("loginButton");
    expectLogin("login", "bia");
}

TEST_F(Return, ACutAtATableLeadsBackToIt) {
    boot({.user = "ana"});
    openRoom("domino", "GALERA");
    press("table4/avatar3");
    seatAt("DOMINO");
    expectReturnAfterACut("MobileRoomScreen");
}

// Three things happen to the record of the domino game in turn: a login that gets no answer, an
// offline spell, and a practice game of chess. It must outlive them all and still lead to a
// request once the server is back.
TEST_F(Return, ACutAtTheLoginAndAPracticeGameLeaveAnOldGameItsWayBack) {
    boot({.user = "ana"});
    openRoom("domino", "GALERA");
    press("table4/avatar3");
    seatAt("DOMINO");
    startGame("seed");
    wait(11min);
    // Must precede the cut: the login is then asked for but stays open, and the server goes down
    // in the middle of it.
    server.hold("login");
    server.forget();
    server.cut();
    waitUntil([this] { return server.count("login") > 0; }, 30s, "the next login");
    server.goDown();
    waitUntil([] { return AppState::offlineMode; });
    openPractice<GameScreen>("chess");
    wait(11min);
    leave();
    // A list means that a game to return to is on record; null, as expected at the end, means that
    // there is none.
    EXPECT_TRUE(storedGame().isList()) << "after the practice game";
    acceptLogin("ana");
    server.comeUp();
    waitUntil([this] { return server.count("reenterTable") > 0; }, 90s, "the request to re-enter");

    // A player who has been led back is not to be pulled there after every later loss of the link.
    server.answer("reenterTable", false);
    pressBack();
    openPractice<GameScreen>("chess");
    leave();
    EXPECT_TRUE(storedGame().isNull());
}

// The request is made while the old table still stands. That table closes a moment later, and its
// closing must not take away the loading sign that belongs to the request; only the new table may.
TEST_F(Return, TheSpinnerOutlastsTheOldTable) {
    boot({.user = "ana"});
    openRoom("domino", "GALERA");
    press("table4/avatar3");
    seatAt("DOMINO");
    GameResume{"MobileLoginHandler", "ana", 4, 1, "seed", "P1"}.request();
    wait(0.1s);
    table().forceClose();
    wait(2s);
    EXPECT_EQ(stack(), ROOMS + " > MobileRoomScreen");
    EXPECT_TRUE(Dialogs::hasSimpleLoading());
    server.answer("reenterTable", true);
    seatAt("DOMINO");
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
}

TEST_F(Return, ACutInARankedProGameLeadsBackToIt) {
    boot({.user = "ana", .portrait = true});
    openRoom("domino", "RANKEADAPRO");
    press("RANKEADAPRO_1");
    press("PayGameDialog/ok");
    seatAt("DOMINO");
    expectReturnAfterACut("RankeadaProScreen");
}

TEST_F(Return, ACutLeadsBackToATournamentUntilThePlayerLeavesIt) {
    const std::string waitingRoom = ROOMS + " > TournamentPreScreen";
    // Gives the stack as it stands one second after the login that follows a cut. It also clears
    // the counts, so the "exitRoom" checked later is counted from here.
    const auto cutLink = [this] {
        server.forget();
        server.cut();
        waitUntil([this] { return server.count("login") > 0; }, 30s, "the next login");
        wait(1s);
        return stack();
    };
    boot({.user = "ana"});
    // The first pass finds the round still running, the second finds that the next tournament is
    // due. The app is booted once, so the second pass also starts from what the first left behind.
    for (const bool over : {false, true}) {
        openRound("domino");
        seatAt("DOMINO");
        startGame("seed");
        EXPECT_EQ(cutLink(), waitingRoom);
        roomCall(over ? "onNextTournamentStarts" : "setTimeRemainingRound", "00:30:00");
        // Asks for the return a second time, after the login has already led back. A repeated
        // return would leave the room again and raise the count to 2.
        server.call("QXMELoginListener.resumePlay");
        wait(1s);
        EXPECT_EQ(server.count("exitRoom"), 1) << "the login led back twice";
        EXPECT_EQ(cutLink(), waitingRoom) << "nobody has left";
        roomCall(over ? "onNextTournamentStarts" : "setTimeRemainingRound", "00:30:00");
        pressBack();
        // Back was pressed in the waiting room, so the next login has no tournament to return to
        // and ends at the choice of games.
        EXPECT_EQ(cutLink(), "GameChoiceScreen");
    }
}

TEST_F(Return, AFeedLinkLeadsThroughTheLoginToASeatOnce) {
    // Set before boot(), because the link at launch already brings on the login.
    acceptLogin("ana");
    boot({.online = true, .link = FEED_LINK});
    EXPECT_THAT(server.calls("enterTableFacebook"), ElementsAre(listOf("ana", 42, -1)));
    seatAt("DOMINO");
    EXPECT_EQ(stack(), ROOMS + " > FacebookMyTableScreen > DominoGameScreen");
    // The first seat was reached over FacebookMyTableScreen, but the way back goes through the
    // ordinary room screen.
    expectReturnAfterACut("MobileRoomScreen");
}

TEST_F(Return, AGameRequestLeadsThroughTheLoginToASeatOnce) {
    acceptLogin("ana");
    boot({.online = true, .link = REQUEST_LINK});
    // The link alone does not tell the room; the seat is asked for after the server has described
    // the request. It then goes by the plain "enterTable", not the call of the feed link.
    describeRequest("GALERA");
    EXPECT_THAT(server.calls("enterTable"), ElementsAre(listOf("ana", 4, -1)));
    seatAt("DOMINO");
    expectReturnAfterACut("MobileRoomScreen");
}

// No startGame() here: the player is seated but nothing has been dealt, so there is no game to
// return to and the link may be followed at the next login.
TEST_F(Return, AGameRequestHandedOverBeforeAGameBeginsIsFollowedAfterACut) {
    boot({.user = "ana"});
    openRoom("domino", "GALERA");
    press("table4/avatar3");
    seatAt("DOMINO");
    handOver(REQUEST_LINK);
    server.forget();
    server.cut();
    waitUntil([this] { return server.count("setTindrelStatus") > 0; }, 30s, "the next login");
    describeRequest("GALERA");
    EXPECT_THAT(server.calls("enterTable"), ElementsAre(listOf("ana", 4, -1)));
}

TEST_F(Return, ATypedLoginWinsOverThatOfTheLaunch) {
    Application::get().setLaunchParameter("nick", "ana");
    Application::get().setLaunchParameter("token", "secret");
    boot({.user = "ana"});
    server.goDown();
    wait(20s);
    activeScreen().addScreen(LoginScreen::getInstance());
    type("loginField", "bia");
    server.comeUp();
    // Clears earlier logins, so that the wait below cannot be satisfied by one of them.
    server.forget();
    press("loginButton");
    waitUntil([this] { return server.count("login") > 0; }, 30s, "a login");
    EXPECT_EQ(server.last("login").at(0), Value("bia"));
}

TEST_P(Links, OneThatLeadsNowhereLeavesTheWayToTheInterruptedGame) {
    // The record reads seed, P1, 1, 4, room, game, 0, user and an empty text. Together with
    // "disconected" it is written before boot(), so the app starts as after a game that was cut
    // off.
    Register::getInstance().setValue("lastGameData", listOf("seed", "P1", 1, 4, "GALERA", "DOMINO", 0, "ana", ""));
    Register::getInstance().setValue("disconected", true);
    boot({.user = "ana", .link = GetParam() ? "kelmora://open" : REQUEST_LINK});
    wait(1s);
    EXPECT_EQ(server.count("reenterTable"), 1);
}

TEST_F(Return, TheNextUserMeetsNothingOfAGameThatTheLastOneLost) {
    boot({.user = "ana"});
    openRoom("domino", "GALERA");
    press("table4/avatar3");
    seatAt("DOMINO");
    startGame("seed");
    server.cut();
    waitUntil([this] { return server.count("reenterTable") > 0; }, 30s, "the request to re-enter");
    // From here on a cut is not followed by a new connection, which leaves ana's request to
    // re-enter open when the user changes. A spinner in bia's room would come from that request.
    server.call("QXMESharedController.setReconnectionAllowed", false);
    server.cut();
    wait(20s);
    ASSERT_EQ(stack(), "GameChoiceScreen");
    acceptLogin("bia");
    activeScreen().addScreen(LoginScreen::getInstance());
    type("loginField", "bia");
    press("loginButton");
    EXPECT_EQ(stack(), "GameChoiceScreen");
    openRoom("domino", "GALERA");
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
}

TEST_F(Return, ALoginLeadsBackToThePracticeThatWasBegunWithoutOne) {
    boot({.online = true});
    openRoom("truco", "TREINO");
    seatAt("TRUCO");
    startGame("seed");
    server.cut();
    // The first "checkAppVersion" belongs to the boot, so a count above 1 means that the app has
    // connected anew.
    waitUntil([this] { return server.count("checkAppVersion") > 1; }, 30s, "the next connection");
    wait(5s);
    // Nobody is logged in yet, so the practice must wait; the login below is what asks for it.
    EXPECT_EQ(server.count("resumeSingleGame"), 0);
    acceptLogin("ana");
    activeScreen().addScreen(LoginScreen::getInstance());
    type("loginField", "ana");
    press("loginButton");
    EXPECT_EQ(server.count("resumeSingleGame"), 1);
}

// The chess practice comes between the cut domino game and the login. The room joined must be
// domino's, which shows that the practice did not take the record's place.
TEST_F(Return, ALoginAfterAPracticeGameLeadsBackToTheGameThatWasCut) {
    Register::getInstance().setValue("lastGameData", listOf("seed", "P1", 1, 4, "GALERA", "DOMINO", 0, "ana", ""));
    Register::getInstance().setValue("disconected", true);
    boot({.online = true});
    openPractice<GameScreen>("chess");
    leave();
    acceptLogin("ana");
    activeScreen().addScreen(LoginScreen::getInstance());
    type("loginField", "ana");
    press("loginButton");
    EXPECT_EQ(server.last("initRoom").at(2), Value("domino"));
    EXPECT_EQ(server.count("reenterTable"), 1);
}

// The refused resume concerned truco. If its game stayed selected, the chess room opened
// afterwards would be joined under the wrong name.
TEST_F(Return, APracticeThatIsGoneLeavesTheRoomsOfOtherGamesTheirOwn) {
    boot({.online = true});
    Register::getInstance().setValue("lastGameData", listOf("seed", "P1", 1, 4, "TREINO", "TRUCO", 0, "ana", ""));
    openPractice<GameScreen>("chess");
    leave();
    acceptLogin("ana");
    server.reply("resumeSingleGame", false);
    activeScreen().addScreen(LoginScreen::getInstance());
    type("loginField", "ana");
    press("loginButton");
    ASSERT_EQ(server.count("resumeSingleGame"), 1);
    openRoom("chess", "RANKEADAPRO");
    EXPECT_EQ(server.last("initRoom").at(2), Value("CHESS"));
}

// A domino game is on record, yet the player logged in from bingo, and that choice decides where
// the login leads.
TEST_F(Return, ALoginFromTheBingoRoomsLeadsToBingo) {
    Register::getInstance().setValue("nonGuestAlreadyUsed", true);
    server.reply("getAvaibleRooms", listOf("LEVEL_1"));
    boot({.online = true});
    Register::getInstance().setValue("lastGameData", listOf("seed", "P1", 1, 4, "GALERA", "DOMINO", 0, "ana", ""));
    acceptLogin("ana");
    openRoom("bingo", "LEVEL_1");
    type("loginField", "ana");
    press("loginButton");
    EXPECT_EQ(server.count("enterBingoGame"), 1);
}

TEST_F(Return, ALoginAnsweredAtAPracticeTableLeavesItInPeace) {
    Register::getInstance().setValue("lastLogin", "ana");
    Register::getInstance().setValue("lastPassword", "secret");
    boot({.online = true});
    ASSERT_EQ(server.count("login"), 1);
    openPractice<GameScreen>("chess");
    // An ordinary room, practice and a tournament each have their own way back, so the late answer
    // is tried with a record of each. None may disturb the practice table.
    for (const char* room : {"GALERA", "TREINO", "TORNEIO"}) {
        Register::getInstance().setValue("lastGameData", listOf("seed", "P1", 1, 4, room, "DOMINO", 0, "ana", ""));
        server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "secret"));
        EXPECT_FALSE(Dialogs::hasSimpleLoading()) << room;
        EXPECT_TRUE(ScreenStack::isTableActive()) << room;
    }
    EXPECT_EQ(server.count("resumeSingleGame") + server.count("getTournamentDataAndType"), 0);
}

TEST_F(Return, ALoginFromTheRoomsOfAnotherGameResumesUnderItsOwn) {
    Register::getInstance().setValue("nonGuestAlreadyUsed", true);
    server.on("login", [this](const Value::List&) {
        // The resume data goes out before onLoginOk, so that it is known by the time the login
        // takes effect.
        server.call("QXMELoginListener.updateResumePlayData", listOf("seed", "P1", 1, 4, "GALERA", "DOMINO", 0, "ana"));
        server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "secret"));
    });
    boot({.online = true});
    openRoom("chess", "GALERA");
    type("loginField", "ana");
    press("loginButton");
    EXPECT_EQ(server.count("reenterTable"), 1);
    server.answer("reenterTable", false);
    pressBack();
    EXPECT_EQ(stack(), ROOMS);
    // The rooms were opened for chess and the resumed game was domino; after the refusal, screen
    // and selection must at least name the same game.
    EXPECT_EQ(activeScreen<RoomChoiceScreen>().gameType, Selection::selectedGameType);
}

// The practice request never gets an answer and the spinner ends by itself. The next room must
// still receive its seats, which is what makes its own spinner vanish.
TEST_F(Return, ARoomOpenedAfterAnUnansweredPracticeResumeHearsTheServer) {
    Register::getInstance().setValue("lastGameData", listOf("seed", "P1", 1, 4, "TREINO", "HEARTS", 0, "ana", ""));
    Register::getInstance().setValue("disconected", true);
    boot({.user = "ana"});
    ASSERT_EQ(server.count("resumeSingleGame"), 1);
    waitUntil([] { return !Dialogs::hasSimpleLoading(); });
    openRoom("domino", "GALERA");
    EXPECT_FALSE(Dialogs::hasSimpleLoading()) << "the seats have not arrived";
}

// The guest registration returns the known user ana, whose login brings a domino game with it.
// Although a chess room was tapped, domino is the game joined.
TEST_F(Return, AReturningGuestResumesUnderTheInterruptedGame) {
    server.reply("registerGuestUser", QXMEUser("7", "ana", "secret"));
    server.on("login", [this](const Value::List&) {
        server.call("QXMELoginListener.updateResumePlayData", listOf("seed", "P1", 1, 4, "GALERA", "DOMINO", 0, "ana"));
        server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "secret"));
    });
    boot({.online = true});
    openRoom("chess", "GALERA");
    press("dontHave");
    ASSERT_EQ(server.count("login"), 1);
    EXPECT_EQ(server.last("initRoom").at(2), Value("domino"));
    EXPECT_EQ(server.count("reenterTable"), 1);
}

} // namespace
} // namespace kelmora::test
