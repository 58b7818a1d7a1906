/*
 * Exercises the list of tables inside a room: paging, seats, player cards, chat, errors, free
 * tables, and the return to a stored game. The fixture taps into a room and then plays the
 * server's calls for page count, fullness and seated players, after which a test taps, swipes or
 * sends more calls. Page turns are animated, so checks wait 1.1 seconds after them, and the bar
 * ignores taps meanwhile. Seats in requests count from 0 and follow the server's numbering, which
 * need not match the number in a clip's name. In the domino rooms nine tables make a page.
 */
#include "LobbyTest.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/lobby/MobileRoomScreen.h"
#include "mobile/graphics/lobby/SessionsBar.h"
#include "mobile/graphics/lobby/TableWidget.h"

namespace kelmora::test {
namespace {

using testing::Contains;

class TableList : public TurnedLobbyTest {
protected:
    void openRoom(const std::string& game, bool inPortrait = false, int pages = 20) {
        openRooms(game, {.user = "ana", .portrait = inPortrait});
        enterRoom(pages);
    }

    // Enters and then sends what the server would, with the fullness after the page count because
    // the bar takes no taps before it. Position in a user list is the seat number and null is a
    // free seat. At four seats table 1 is full, table 2 has seat 1 taken, table 3 holds a bot and
    // table 5 is free at seat 1.
    void enterRoom(int pages = 20) {
        tap("GALERA");
        roomCall("setPages", pages);
        roomCall("setRoomFulness", listOf(0.99, 0.5, 0.2));
        roomCall("setTableUsers", Map{{1, listOf("bia", "caio", "duda", "edu")},
                                      {2, listOf(nullptr, "fabi")},
                                      {3, listOf("bot_1", "gil")},
                                      {5, listOf("hugo", nullptr, "iara")}});
    }

    TableWidget& table(int number) { return showing<TableWidget>("table" + std::to_string(number)); }
    SessionsBar& bar() { return showing<SessionsBar>("sessions"); }

    // Stores a game at table 14. Seed, room and alias are the parts that decide whether it is
    // taken up again; the rest returns in the reenterTable request.
    static void storeGame(const std::string& seed, const std::string& room, const std::string& alias) {
        Register::getInstance().setValue("lastGameData", listOf(seed, "P2", 1, 14, room, "DOMINO", 0, alias, ""));
    }
};
IN_BOTH_ORIENTATIONS(TableList);

TEST_P(TableList, ASeatTapOpensTheTable) {
    openRoom("domino", portrait());
    EXPECT_EQ(server.last("initRoom"), listOf("ana", "av01", "domino", "GALERA"));
    EXPECT_EQ(server.last("requestRoomTableUses"), listOf("ana", 1));
    picture("tables");

    tap("table1/tableMc");
    // avatar2 is seat 1, where fabi sits. avatar3 is seat 2 and free, so the next tap sends table
    // 2, seat 2.
    tap("table2/avatar2");
    EXPECT_EQ(server.count("enterTable"), 0) << "a full table and a taken seat ask for nothing";
    tap("table2/avatar3");
    EXPECT_EQ(server.last("enterTable"), listOf("ana", 2, 2));
    roomCall("showGameUserInterface", "DOMINO", "P1", nullptr);
    waitUntil(&ScreenStack::isTableActive, 3s);
    // Moving on to the table must not leave the room on the server.
    EXPECT_EQ(server.count("exitRoom"), 0);
}

TEST_P(TableList, PagesByTheBarWithSeatsThatArrivedEarlierAndLeavesByBack) {
    openRoom("domino", portrait());
    // Held weakly, to prove at the end that nothing keeps the room alive once it has been left.
    const std::weak_ptr<Screen> room = ref(activeScreen());
    EXPECT_EQ(bar().child("bt1.border").currentFrame(), 17);
    // Fullness came for three pages, so the fourth button has no border.
    EXPECT_FALSE(bar().child("bt4.border").visible());
    // Table 38 is on page 5, tables 37 to 45, which has not been opened yet. The seat must be kept
    // until the page is shown, and since ana is the user, the table also becomes the last one
    // selected.
    roomCall("addUserOnTable", "ana", 38, 3);
    EXPECT_EQ(RoomScreen::lastSelectedTableNumber, 38);

    tap("bt5");
    wait(1.1s);
    EXPECT_THAT(server.calls("requestRoomTableUses"), Contains(listOf("ana", 5)));
    EXPECT_EQ(table(38).nickAt(3), "ana");
    EXPECT_TRUE(touchPoint(table(38)));
    EXPECT_FALSE(findShowing("table1"));
    roomCall("removeUserFromTable", "ana", 38);
    EXPECT_EQ(table(38).nickAt(3), "");

    pressBack();
    wait(1s);
    EXPECT_EQ(server.last("exitRoom"), listOf("ana"));
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
    EXPECT_TRUE(room.expired());
}

TEST_F(TableList, ASwipeTurnsOnePageAtATimeAndStopsAtTheEnds) {
    openRoom("domino", false, 2);
    // Negative values drag to the left and lead to the next page. The drag runs over the tables
    // and must not count as a tap on one.
    const auto swipe = [&](double by) { dragAt({560, 330}, {560 + by, 330}); };
    swipe(200);
    wait(1.1s);
    EXPECT_EQ(bar().selectedPage(), 1);
    // The tap on bt1 follows while the page is still turning and is dropped, so page 2 stays
    // selected.
    swipe(-200);
    tap("bt1");
    wait(1.1s);
    EXPECT_EQ(bar().selectedPage(), 2) << "the bar is deaf while a page turns";
    swipe(-200);
    wait(1.1s);
    EXPECT_TRUE(touchPoint(table(10)));
    // One request for each page really shown. The swipes against either end ask for nothing.
    EXPECT_EQ(server.count("requestRoomTableUses"), 2);
    EXPECT_EQ(server.count("enterTable"), 0);
}

TEST_F(TableList, AClickThatSlipsTurnsNoPage) {
    openRoom("domino");
    const Point seat = table(1).child("avatar1").stageBounds().center();
    // Both slips are too small for a page turn and count as clicks on bia. The first selects her
    // and the second, 1.1 seconds later, opens her card.
    for (const Point slip : {Point{-1, -20}, {-8, 0}}) {
        dragAt(seat, seat + slip, 0.1s);
        wait(1.1s);
        EXPECT_EQ(bar().selectedPage(), 1);
    }
    EXPECT_TRUE(stack().ends_with("UserInteractionScreen")) << "the click counts";
    EXPECT_EQ(server.count("enterTable"), 0);
}

TEST_F(TableList, AHugeRoomKeepsOnlyTheTablesInSightAndIgnoresImpossibleSeats) {
    // Two billion pages still fit a 32-bit int, but at nine tables each the 18 billion tables do
    // not, so table numbers and positions must not be computed for the whole room in that type.
    openRoom("dominomano", true, 2'000'000'000);
    // This game has seats 0 and 1. One below, one above and a huge number must all be dropped
    // without touching a nick.
    for (const int seat : {-1, 2, 2'000'000'000})
        roomCall("addUserOnTable", "intruso", 4, seat);
    EXPECT_EQ(table(4).nickAt(0) + table(4).nickAt(1), "");
    // With two seats the second player is drawn at avatar3, so the request carries seat 1 and not
    // 2.
    tap("table4/avatar3");
    EXPECT_EQ(server.last("enterTable"), listOf("ana", 4, 1));
    roomCall("hideSimplesLoadingScreen");

    const Clip& list = *table(4).parent();
    // A page is 918 high here, so 500 pages of wheel lead from page 1 to page 501. That page holds
    // tables 4501 to 4509, and 4503 must be within reach.
    stage.pointers().wheel({320, 600}, {0, -918.0 * 500});
    wait(1s);
    EXPECT_EQ(bar().selectedPage(), 501);
    EXPECT_EQ(textOf("bt3/room"), "501");
    EXPECT_THAT(server.calls("requestRoomTableUses"), Contains(listOf("ana", 501)));
    // The number of children must stay small however far the list has been scrolled.
    EXPECT_LT(list.numChildren(), 40);
    EXPECT_TRUE(touchPoint(table(4503)));

    wait(3s);
    Scheduler& clock = Scheduler::getInstance();
    // At rest, the next scheduled work must be more than a frame away. No deadline at all counts
    // as infinitely far.
    EXPECT_GT(clock.nextDeadline().value_or(Instant::max()) - clock.now(), Scheduler::FRAME) << "it ticks at rest";
}

TEST_F(TableList, FreeTablesAndTheListView) {
    openRoom("domino", true);
    tap("changeView");
    EXPECT_EQ(table(2).y() - table(1).y(), 104);
    picture("tables-list");

    // The filter puts tables from distant pages directly under each other: 77 follows 5 at one
    // row's height. Table 5 keeps its known players, and the page bar is hidden until the filter
    // is off.
    server.reply("getFreeTables", listOf(5, 77));
    tap("onlyFreeTables");
    EXPECT_FALSE(findShowing("table1") || findShowing("sessions"));
    EXPECT_EQ(table(77).y() - table(5).y(), 104);
    EXPECT_EQ(table(5).nickAt(0), "hugo");
    tap("onlyFreeTables");
    EXPECT_TRUE(findShowing("table1") && findShowing("sessions"));

    tap("freeTable");
    EXPECT_EQ(server.last("enterFreeChair"), listOf("ana"));
    // The request is never answered here, so the spinner has to end by its own time-out.
    wait(25.1s);
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
}

TEST_P(TableList, MultiSizeTablesGoByTheServersSeatNumbers) {
    openRoom("sketch", portrait());
    picture("tables-sketch");
    EXPECT_EQ(table(1).nickAt(0), "") << "four-seat tables have the odd seats";
    EXPECT_EQ(table(1).nickAt(3), "edu");
    EXPECT_FALSE(findShowing("table3/chair0") || findShowing("table3/chair2")) << "a bot hides its own and free chairs";
    tap("table3/chair1");
    EXPECT_EQ(textOf("table3/name1"), "gil");
    // Chair 2 of a four-seat table is seat 5 to the server: 2 x 2 + 1.
    tap("table2/chair2");
    EXPECT_EQ(server.last("enterTable"), listOf("ana", 2, 5));
}

TEST_P(TableList, NicksKeepApartAtFullTables) {
    openRoom("sketch", portrait());
    const Value::List nicks =
        listOf("Eduardo_1987", "marianinha22", "bia", "ZeDoBaralho", "caio", "Fabiana_RJ", "gilberto", "helena_maria");
    roomCall("setTableUsers", Map{{4, nicks}, {5, nicks}, {6, nicks}});
    for (const int number : {4, 5, 6})
        tap("table" + std::to_string(number) + "/chair0");
    picture("tables-nicks");
    EXPECT_FALSE(table(5).text("name3").overlaps(table(6).text("name7"))) << "between two tables";

    // Compares the six names of the upper table with the eight of the lower one, pair by pair.
    for (int above = 0; above < 6; ++above)
        for (int below = 0; below < 8; ++below)
            EXPECT_FALSE(
                table(4).text("name" + std::to_string(above)).overlaps(table(6).text("name" + std::to_string(below))));

    for (const char* symbol : {"SketchTable6", "SketchTable8", "PokerTable"}) {
        const auto drawing = makeClip(symbol);
        // Runs through name0, name1 and so on until one is missing, and compares each with those
        // before it, so every pair is tested once whatever the size of the table.
        for (int slot = 0; const auto* name = drawing->find<TextField>("name" + std::to_string(slot)); ++slot)
            for (int earlier = 0; earlier < slot; ++earlier)
                EXPECT_FALSE(name->overlaps(drawing->text("name" + std::to_string(earlier)))) << symbol << " " << slot;
    }
}

TEST_F(TableList, ASecondTapOnAPlayerAsksForTheirCard) {
    openRoom("domino");
    tap("table3/avatar1");
    EXPECT_FALSE(table(3).find("bubble")) << "a bot has no card";
    tap("table1/avatar1");
    // After 3.1 seconds the bubble is gone, and the next tap on this player counts as a first one
    // again.
    wait(3.1s);
    EXPECT_FALSE(table(1).find("bubble"));

    tap("table1/avatar1");
    // With one player's bubble open, a tap on another just closes it. The tap after that opens the
    // bubble, and one more asks for the card.
    tap("table1/avatar3");
    EXPECT_FALSE(table(1).find("bubble"));
    tap("table1/avatar3");
    picture("tables-bubble");
    tapAt(showing("table1/avatar3").stageBounds().center());
    EXPECT_TRUE(stack().ends_with("UserInteractionScreen"));

    const Point seat = table(5).child("avatar1").stageBounds().center();
    // The second click comes 0.2 seconds later, once on the same spot and once 40 to the side.
    // Both must count for the player clicked first.
    for (const Point beside : {Point{}, {40, -14}}) {
        pressBack();
        wait(1s);
        clickAt(seat);
        wait(0.2s);
        clickAt(seat + beside);
        EXPECT_TRUE(stack().ends_with("UserInteractionScreen")) << "quickly, " << beside.x << " beside the player";
    }
    pressBack();
    wait(1s);
    // Two quick drags on the same seat must scroll and not pass for a double tap. The four seconds
    // after them let that attempt lapse before the slow press is tried.
    dragAt(seat, seat + Point{0, 60}, 0.2s);
    dragAt(seat, seat + Point{0, 60}, 0.2s);
    EXPECT_TRUE(stack().ends_with("MobileRoomScreen")) << "two swipes are no taps";
    wait(4s);
    stage.pointers().press(seat);
    wait(0.5s);
    stage.pointers().release(seat);
    wait(0.2s);
    clickAt(seat);
    EXPECT_TRUE(stack().ends_with("UserInteractionScreen")) << "after a slow first tap";
    EXPECT_EQ(server.count("enterTable"), 0);
}

TEST_F(TableList, APlayersCardLeavesTheNicksOfTheTableAsTheyWere) {
    openRoom("maumau");
    doubleClick("table1/avatar1");
    EXPECT_TRUE(stack().ends_with("UserInteractionScreen"));
    pressBack();
    wait(1s);
    EXPECT_EQ(textOf("table1/name1"), "caio");
    // A lower child index is drawn underneath, so the avatar has to stay below the nick when the
    // card closes.
    EXPECT_LT(table(1).childIndex(table(1).child("avatar1")), table(1).childIndex(table(1).text("name1")));
}

TEST_P(TableList, ChatAndErrors) {
    openRoom("domino", portrait());
    if (portrait())
        tap("userTop/menu");
    tap(portrait() ? "MenuTopMc/chat" : "LobbyBottomBar/chat");
    roomCall("onUserMessage", "bia", "boa noite!");
    wait(1s);
    picture("tables-chat");
    type("chatInput", "oi");
    tap("sendButton");
    EXPECT_EQ(server.last("userSendMessage"), listOf("oi"));
    pressBack();
    wait(1s);
    // In portrait the chat was opened from the menu, which is still open and needs a back of its
    // own.
    if (portrait())
        pressBack();

    roomCall("showMessage", "Boa sorte!");
    picture("tables-message");
    EXPECT_TRUE(showsText("Boa sorte!"));

    roomCall("exitRoomByError", "A sala foi fechada para manutenção.");
    picture("tables-error");
    // Left alone, the error closes the room after ten seconds.
    wait(10s);
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");

    enterRoom();
    roomCall("exitRoomByError", "De novo");
    // Back leaves before the timer runs out. Eleven seconds later it must not have closed the
    // screen that is now on top.
    pressBack();
    wait(11s);
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen") << "the timer ends with its room";

    enterRoom();
    // The plus turns each lambda into a plain function pointer, which gives both pairs the same
    // type, as the braced list needs.
    for (const auto& [part, open] : {std::pair{"chatInput", +[] { activeScreen().openChat(); }},
                                     std::pair{"user", +[] { activeScreen().currentHeader()->openProfile(); }}}) {
        open();
        wait(1s);
        EXPECT_TRUE(findShowing(part));
        roomCall("exitRoomByError", "Outra vez");
        wait(11s);
        EXPECT_FALSE(findShowing(part));
        EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > MobileRoomScreen") << "only what was open closes";
    }

    activeScreen().currentHeader()->openProfileData();
    type("userName", "Ana");
    roomCall("exitRoomByError", "Mais uma");
    tap("errorOverlay/ok");
    // Nine seconds here and two after the save cross the ten second limit while the save is
    // unanswered, and the form must survive that.
    wait(9s);
    tap("profile/save");
    wait(2s);
    EXPECT_TRUE(findShowing("userName")) << "the form stays for the answer that it awaits";
}

TEST_F(TableList, AStoredGameIsReenteredAndRetriedUntilItHasEnded) {
    openRooms("domino");
    // Each case spoils one condition: no seed, another room, another player. None may lead to a
    // request.
    for (const auto& [seed, room, alias] :
         {std::tuple{"", "GALERA", "ana"}, {"s1", "RANKEADA", "ana"}, {"s1", "GALERA", "bia"}}) {
        storeGame(seed, room, alias);
        enterRoom();
        wait(0.1s);
        pressBack();
    }
    EXPECT_EQ(server.count("reenterTable"), 0);

    // The room is stored in lower case and still matches GALERA.
    storeGame("s1", "galera", "ana");
    tap("GALERA");
    wait(0.1s);
    EXPECT_EQ(server.last("reenterTable"), listOf("ana", 14, 1, "s1", "P2"));
    // A call without users must not take off the spinner of the pending return.
    roomCall("setTableUsers", nullptr);
    EXPECT_TRUE(Dialogs::hasSimpleLoading());

    // The first attempt ends with an error that offers a retry, and the second is scripted before
    // "yes" is tapped. Once the server says that the game has ended, the stored data is erased, so
    // it is not tried again.
    server.raise("reenterTable", "busy");
    server.fail("reenterTable", "game_already_ended");
    tapText(tr("yes"));
    wait(0.1s);
    EXPECT_EQ(server.count("reenterTable"), 2);
    EXPECT_TRUE(showsText(tr("game_already_ended")));
    EXPECT_TRUE(setting("lastGameData").isNull());
}

TEST_F(TableList, TurningTheDeviceKeepsThePageAndTheSeats) {
    openRoom("domino", true);
    roomCall("addUserOnTable", "zeca", 20, 0);
    tap("bt3");
    // The device turns right after the tap, while the page is still sliding. Page 3, tables 19 to
    // 27, must remain, with zeca at table 20 from before the turn.
    Layout::isLand = true;
    Rotation::changeOri();
    wait(3s);
    roomCall("setTableUsers", nullptr);
    EXPECT_EQ(bar().selectedPage(), 3);
    EXPECT_EQ(table(20).nickAt(0), "zeca");
    EXPECT_TRUE(touchPoint(table(27)));
}

TEST_F(TableList, ThePageBarWaitsForTheFullnessAndAlwaysShowsItsArrows) {
    openRooms("domino", {.user = "ana"});
    tap("GALERA");
    roomCall("setPages", 20);
    roomCall("setTableUsers", Map());
    tap("bt2");
    EXPECT_EQ(bar().selectedPage(), 1);
    // Even an empty list wakes the bar. Then back has nowhere to go from page 1, next turns to
    // page 2, and the tap on bt2 changes nothing more.
    roomCall("setRoomFulness", Value::List());
    for (const char* button : {"sessions/back", "sessions/next", "bt2"})
        tap(button);
    EXPECT_EQ(bar().selectedPage(), 2);
}

TEST_F(TableList, NothingIsSentForAUserWhoHasGone) {
    openRoom("domino");
    QXMEUser::setInstance(nullptr);
    // Clears the requests made on entering, so that what is left can come from the three taps
    // alone.
    server.forget();
    tap("table4/tableMc");
    tap("freeTable");
    tap("bt2");
    EXPECT_THAT(server.names(), testing::IsEmpty());
}

} // namespace
} // namespace kelmora::test
