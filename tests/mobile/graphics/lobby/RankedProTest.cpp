/*
 * Drives the paid ranked levels of the lobby against a scripted server: the level list, the dialog
 * that asks for the fee, Play Now, and the poker lounge with its table list. The fixture scripts
 * seven levels before a test opens the rooms, and a test that needs other levels replaces that
 * reply first. Taps lead to requests that are checked through the server's record, while roomCall
 * plays the server's part towards the open room. An accepted entry becomes a table once
 * showGameUserInterface arrives.
 */
#include "LobbyTest.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/bonus/PayGameDialog.h"
#include "mobile/graphics/lobby/SessionsBar.h"
#include "mobile/graphics/table/GameScreen.h"

namespace kelmora::test {
namespace {

class RankedPro : public TurnedLobbyTest {
protected:
    // Builds the rows RANKEADAPRO_1 to RANKEADAPRO_7 in rising cost. The third field is fifteen
    // times the cost, so 200 gives 3000, but -1 for the dearest level. The online counts belong to
    // the rows by position: the second number, 31, appears on RANKEADAPRO_2.
    RankedPro() {
        Value::List levels;
        for (const int cost : {100, 200, 500, 2000, 10'000, 40'000, 100'000}) {
            const std::string id = "RANKEADAPRO_" + std::to_string(levels.size() + 1);
            levels.push_back(listOf(id, cost, cost == 100'000 ? -1 : cost * 15, cost, 0, 0));
        }
        server.reply("getAvaibleRankeadaProRooms", levels);
        server.reply("getUsersOnlineAtRankeadaPro", listOf(64, 31, 12, 8, 4, 0, 2));
    }

    int offeredCost() { return showing<PayGameDialog>("PayGameDialog").cost; }
};
IN_BOTH_ORIENTATIONS(RankedPro);

TEST_P(RankedPro, AnAffordableLevelIsEnteredThroughItsDialog) {
    openRooms("domino", {.user = "ana", .portrait = portrait()});
    tap("RANKEADAPRO");
    wait(0.1s);
    EXPECT_EQ(server.last("initRoom"), listOf("ana", "av01", "DOMINO", "RANKEADAPRO"));
    EXPECT_EQ(textOf("RANKEADAPRO_2/players"), "31");
    picture("ranked-pro");
    tap("RANKEADAPRO_5");
    EXPECT_FALSE(findShowing("PayGameDialog")) << "5000 coins do not cover it";

    // Counted before the dialog opens, to show that its balance comes from what the client already
    // holds and costs no new request.
    const int asked = server.count("getUserCoins");
    tap("RANKEADAPRO_1");
    EXPECT_THAT(textOf("PayGameDialog/saldo"), testing::EndsWith("5.000"));
    EXPECT_EQ(server.count("getUserCoins"), asked);
    pressBack();
    EXPECT_FALSE(findShowing("PayGameDialog"));
    tap("RANKEADAPRO_1");
    tap("PayGameDialog/ok");
    // Confirming the 100 coin level leaves this setting unset; confirming the 500 coin level
    // further down sets it.
    EXPECT_TRUE(setting("playedHighTable").isNull());
    roomCall("onErrorMessage", "Sala cheia");
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
    tap("ConfirmOverlay2/ok");

    // The first click opens the dialog, and the second must not confirm it. The one entry counted
    // is the level 1 request from above.
    doubleClick(portrait() ? "RANKEADAPRO_4" : "RANKEADAPRO_3");
    EXPECT_EQ(server.count("enterRankeadaPro"), 1) << "the fee is not paid unread";
    pressBack();
    tap("RANKEADAPRO_3");
    EXPECT_EQ(offeredCost(), 500);
    picture("ranked-pro-dialog");
    tap("PayGameDialog/ok");
    EXPECT_EQ(server.last("enterRankeadaPro"), listOf("RANKEADAPRO_3"));
    EXPECT_EQ(setting("playedHighTable"), true);
    roomCall("showGameUserInterface", "DOMINO", "P1", nullptr);
    waitUntil(&ScreenStack::isTableActive, 3s);
}

TEST_P(RankedPro, TheLevelsFollowTheBalanceAfterAGame) {
    openRooms("domino", {.user = "ana", .portrait = portrait()});
    tap("RANKEADAPRO");
    // The reply is changed before the table closes, so that the balance fetched on the return is
    // already the new one. With 20,000 coins the 10,000 level opens its dialog; with 0 even the
    // 100 level stays shut.
    const auto playAndReturnWith = [this](int coins) {
        wait(1s);
        roomCall("showGameUserInterface", "DOMINO", "P1", nullptr);
        waitForTable();
        server.reply("getUserCoins", coins);
        activeScreen<GameScreen>().forceClose();
        wait(1s);
    };
    playAndReturnWith(20'000);
    tap("RANKEADAPRO_5");
    EXPECT_EQ(offeredCost(), 10'000);
    pressBack();
    playAndReturnWith(0);
    tap("RANKEADAPRO_1");
    EXPECT_FALSE(findShowing("PayGameDialog"));
}

// A TEST_F on this fixture runs once and has no orientation parameter to read.
TEST_F(RankedPro, PlayNowOffersTheLevelThatSuitsTheCoins) {
    openRooms("domino").playOnline();
    wait(0.1s);
    EXPECT_EQ(offeredCost(), 200);
    tap("PayGameDialog/ok");
    EXPECT_EQ(server.count("enterRankeadaPro"), 0) << "it came up under the finger";
    // The same tap that was ignored at once is accepted after this time, and enters level 2.
    wait(Dialogs::NOTICE_TIME);
    tap("PayGameDialog/ok");
    EXPECT_EQ(server.last("enterRankeadaPro"), listOf("RANKEADAPRO_2"));

    roomCall("showGameUserInterface", "DOMINO", "P1", nullptr);
    waitForTable();
    // Keeps the request unanswered, so that the dialog which returns after the game can be seen
    // with its balance still blank.
    server.hold("getUserCoins");
    activeScreen<GameScreen>().forceClose();
    wait(0.1s);
    EXPECT_EQ(textOf("PayGameDialog/saldo"), "") << "the balance from before the game is no longer true";
    server.answer("getUserCoins", 4800);
    settle();
    EXPECT_THAT(textOf("PayGameDialog/saldo"), testing::EndsWith("4.800"));
}

TEST_F(RankedPro, PlayNowRefusesABalanceBelowTheCheapestLevel) {
    server.reply("getUserCoins", 99);
    RoomChoiceScreen& rooms = openRooms("domino");
    // 99 is one coin short of the cheapest level. The user object is set as well as the server's
    // reply, so both sides agree on the balance.
    QXMEUser::getInstance()->coins = 99;
    rooms.playOnline();
    wait(0.1s);
    EXPECT_EQ(offeredCost(), 100);
    EXPECT_TRUE(showsText(tr("youDontHaveMoneyToPlay")));
    tap("PayGameDialog/ok");
    EXPECT_FALSE(findShowing("PayGameDialog"));
    EXPECT_EQ(server.count("enterRankeadaPro"), 0);
}

TEST_P(RankedPro, TheLoungeOpensItsTableListAtTheChosenType) {
    server.reply("getAvaibleRooms", listOf("TREINO", "RALE", "ABONADOS"));
    // For POKER_SL3 the second field, 1000, is the figure in pingoTable, the fourth, 4000, is
    // shown as minCash, and the last, 8, is the page its table list opens at.
    server.reply("getAvaibleRankeadaProRooms",
                 listOf(listOf("POKER_SL1", 50, 1000, 500, 5000, 1), listOf("POKER_SL2", 250, 5000, 2500, 25'000, 4),
                        listOf("POKER_SL3", 1000, 20'000, 4000, 100'000, 8),
                        listOf("POKER_SL4", 10'000, -1, 90'000, "-", 12)));
    openRooms("pokertexas", {.user = "ana", .portrait = portrait()});
    tap("ABONADOS");
    wait(0.1s);
    EXPECT_EQ(textOf("POKER_SL3/minCash"), "4000");
    picture("lounge");

    tap("POKER_SL3");
    wait(0.1s);
    // Remembered before the page count arrives, because the table must stand in the same place
    // after the slide. At six tables a page, table 43 is the first of page 8: 7 x 6 + 1.
    const Point place = showing("table43").stageBounds().center();
    roomCall("setPages", 15);
    if (!portrait()) {
        EXPECT_FALSE(findShowing("table43")) << "its page has yet to slide in";
        EXPECT_EQ(server.calls("requestRoomTableUses"),
                  (std::vector{listOf("ana", 8), listOf("ana", 8), listOf("ana", 1)}));
    }
    roomCall("setRoomFulness", listOf(0.5));
    roomCall("setTableUsers", Map{{43, listOf(nullptr, "bia", nullptr, "caio")}, {45, listOf("duda", "edu", "fabi")}});
    wait(1.1s);
    EXPECT_EQ(showing<SessionsBar>("sessions").selectedPage(), 8);
    EXPECT_EQ(showing("table43").stageBounds().center(), place);
    EXPECT_EQ(textOf("pingoTable"), tr("tablePingo", 1000));
    EXPECT_EQ(showing("table43/tableMc").currentLabel(), "red");
    picture("lounge-tables");
    wait(6s);
    tap(portrait() ? "bt3" : "bt9");
    wait(1.1s);
    EXPECT_FALSE(findShowing("tableLimitAlert")) << "the same colour";
    tap(portrait() ? "bt1" : "bt7");
    wait(1.1s);
    EXPECT_EQ(showing("tableLimitAlert").currentLabel(), "blue");
    wait(7s);
    // A new page count during the stay runs the arrival again, so the alert for the page shows
    // once more.
    roomCall("setPages", 14);
    wait(1.1s);
    EXPECT_EQ(server.last("requestRoomTableUses"), listOf("ana", 1));
    EXPECT_TRUE(findShowing("tableLimitAlert")) << "every page count brings the player to the page anew";

    // Set before going back, so that the lounge learns of the 600 coins on its return. Back enters
    // the lounge's room again, which makes the third initRoom.
    server.reply("getUserCoins", 600);
    pressBack();
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > RankeadaProScreen");
    EXPECT_EQ(server.count("initRoom"), 3);
    settle();
    tap("POKER_SL3");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > RankeadaProScreen") << "it takes 4000 coins";
    pressBack();
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
}

} // namespace
} // namespace kelmora::test
