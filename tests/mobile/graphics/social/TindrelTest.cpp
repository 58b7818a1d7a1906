/*
 * Plays the server's side of private messages, friend requests and invitations, and checks what
 * the player sees, what the register keeps and what is sent back. An invitation comes in as a
 * server call, is confirmed once Dialogs::NOTICE_TIME has passed, and has to end on the right
 * screens with a request for the table, or in the store if the edition lacks the game. Messages
 * take another way: they are stored under a key made of the sender and the logged-in user, and a
 * separate list holds the notifications.
 */
#include "mobile/graphics/social/Tindrel.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/utils/NotificationManager.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedKits.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

struct Friends : TableTest {
    static Value stored(const std::string& key) { return Register::getInstance().getValue(key); }

    void acceptInvitation(const std::string& game, const std::string& room, int table) {
        // Forgets earlier calls, so that expectSeatRequest finds the request of this invitation
        // alone.
        server.forget();
        server.call("Tindrel.showInviteGameNotification", "bia", game, room, table);
        acceptInvitation();
    }

    void acceptInvitation() {
        // A yes that comes sooner is ignored, as the friend request test shows.
        wait(Dialogs::NOTICE_TIME);
        tap("Choice2Overlay/confirm");
        wait(2s);
        // The server would answer by opening the table.
        Dialogs::removeSimpleLoading();
    }

    void expectSeatRequest(const std::string& game, const std::string& room, int table) {
        EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > MobileRoomScreen");
        EXPECT_EQ(activeScreen<RoomScreen>().getGameType(), game);
        EXPECT_EQ(activeScreen<RoomScreen>().getRoomType(), room);
        // Exactly one call may be there: a table asked for twice fails just like one that was not
        // asked for.
        EXPECT_THAT(server.calls("enterTable"), ElementsAre(listOf("ana", table, -1)));
    }
};

TEST_F(Friends, messagesAreStoredWithOneNotificationForEachSenderAlsoAfterAReconnection) {
    boot({.user = "ana"});
    const auto sendThree = [&](const std::string& sender) {
        for (const char* text : {"um", "dois", "três"})
            server.call("Tindrel.onPrivateMessage", sender, text, 1.7e12);
        const Value history = stored("tindrel_msg_" + sender + "_ana");
        // The assertion leaves the lambda, not the test, so the next sender is still tried after a
        // short history.
        ASSERT_EQ(history.size(), 3u);
        EXPECT_EQ(history.at(2), Value(listOf("três", false, 1.7e12)));
    };
    sendThree("bia");

    // A time-out, unlike a hang-up, drops every endpoint.
    auto& link = QXMESharedController::getInstance();
    server.setSilent(true);
    waitUntil([&] { return !link.isConnected(); });
    server.setSilent(false);
    waitUntil([&] { return link.isConnected(); });
    // Being connected is not enough: what the time-out dropped needs a moment to be set up again
    // before caio's messages come.
    wait(5s);
    // Three entries are expected again. Endpoints lost in the reconnection would store nothing,
    // and endpoints set up twice would store each text twice.
    sendThree("caio");
    // Six messages have come in, but there are two senders.
    EXPECT_EQ(stored("local_notification_ana").size(), 2u);

    Tindrel::removeNotifications("bia");
    EXPECT_THAT(stored("local_notification_ana").asList(),
                ElementsAre(Value(listOf(tr("userSentYouAMessage", "caio"), 65280, "app//user_message", "caio"))));
}

TEST_F(Friends, longMessagesOfAnEarlierVersionAreShortenedAtTheStart) {
    const std::string key = "tindrel_msg_bia_ana";
    // Saved before the boot, because it is the start that shortens: 65,000 characters become
    // 1,000, while the flag and the time stay as they were.
    Register::getInstance().saveValue(key, listOf(listOf(std::string(65'000, 'a'), false, 1.7e12)));
    boot({.user = "ana"});
    wait(1s);
    EXPECT_EQ(Register().getValue(key), Value(listOf(listOf(std::string(1000, 'a'), false, 1.7e12))));
}

TEST_F(Friends, withNobodyLoggedInNothingIsStoredAndTheServersStatusIsNotRemembered) {
    boot({.online = true});
    server.call("Tindrel.onPrivateMessage", "bia", "oi", 1);
    server.call("Tindrel.onChangeMyStatus", "INVISIBLE");
    // Without a nick the key ends in the underscore. A message would land here if the missing user
    // went unnoticed.
    EXPECT_TRUE(stored("tindrel_msg_bia_").isNull());
    // The status takes effect for the running app but is not written to the register.
    EXPECT_EQ(Tindrel::status, "INVISIBLE");
    EXPECT_TRUE(stored("lastTindrelStatus").isNull());
}

TEST_F(Friends, aFriendRequestIsAnsweredEitherWay) {
    boot({.user = "ana"});
    for (const bool accept : {true, false}) {
        server.call("Tindrel.onConfirmFriendAdd", "bia");
        shot("friend-request");
        if (accept) {
            // This first tap comes too early and must do nothing. The one after the wait counts.
            tap("Choice2Overlay/confirm");
            EXPECT_EQ(server.count("confirmFriend"), 0) << "it came up under the finger";
            wait(Dialogs::NOTICE_TIME);
        }
        // Cancel is tapped without a wait: a no is taken at once.
        tap(accept ? "Choice2Overlay/confirm" : "Choice2Overlay/cancel");
        EXPECT_EQ(findShowing("Choice2Overlay"), nullptr);
        EXPECT_EQ(server.last("confirmFriend"), listOf("bia", accept));
        // Cleared first, so that the true below can come only from the server's answer.
        NotificationManager::forceUpdate = false;
        server.answer("confirmFriend", nullptr);
        EXPECT_TRUE(NotificationManager::forceUpdate);
    }
}

TEST_F(Friends, aFriendRequestThatThePlayerOpensIsAnsweredAtOnce) {
    server.reply("getNotifications", listOf("Pedido de amizade;0;app//friend_request;bia"));
    boot({.user = "ana"});
    tap("notification");
    tapText("Pedido de amizade");
    // There is no wait here, unlike above: the player opened the question himself, so it did not
    // come up under his finger.
    tap("Choice2Overlay/confirm");
    EXPECT_EQ(server.last("confirmFriend"), listOf("bia", true));
}

TEST_F(Friends, aTapThatAnInvitationIgnoredIsNotTheFirstHalfOfADoubleClick) {
    boot({.user = "ana"});
    server.call("Tindrel.showInviteGameNotification", "bia", "BURACO", "GALERA", 12);
    // Sixty to the left of the centre is still on the button, but also over a game's tile on the
    // screen behind it.
    const Point yesOverATile = showing("Choice2Overlay/confirm").stageBounds().center() - Point{60, 0};
    clickAt(yesOverATile);
    ASSERT_TRUE(findShowing("Choice2Overlay"));
    pressBack();
    // The same point now hits the tile. If the ignored click had been remembered, the two would
    // make a double click, and more than the room choice would open.
    clickAt(yesOverATile);
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
}

TEST_F(Friends, anInvitationOpensItsTableFromWhereverThePlayerIs) {
    boot({.user = "ana"});
    // A game that the app does not know raises no question at all.
    server.call("Tindrel.showInviteGameNotification", "bia", "NOSUCHGAME", "GALERA", 1);
    EXPECT_EQ(findShowing("Choice2Overlay"), nullptr);

    server.call("Tindrel.showInviteGameNotification", "bia", "BURACO", "GALERA", 12);
    shot("invitation");
    tap("Choice2Overlay/cancel");
    EXPECT_EQ(stack(), "GameChoiceScreen");

    acceptInvitation("BURACO", "GALERA", 12);
    expectSeatRequest("buraco", "GALERA", 12);
    acceptInvitation("BURACO", "GALERA", 5);
    expectSeatRequest("buraco", "GALERA", 5);
    // The player is in that room already, so just the table is asked for. The count covers this
    // one invitation, because acceptInvitation forgets the calls before it.
    EXPECT_EQ(server.count("initRoom"), 0);
    acceptInvitation("BURACO", "RANKEADA", 5);
    expectSeatRequest("buraco", "RANKEADA", 5);
    acceptInvitation("CHESS", "RALE", 3);
    expectSeatRequest("chess", "RALE", 3);

    // This room type has a screen of its own and no table to choose, so initRoom is expected in
    // place of enterTable.
    acceptInvitation("DOMINO", "RANKEADAPRO", 0);
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > RankeadaProScreen");
    EXPECT_THAT(server.last("initRoom"), testing::IsSupersetOf({Value("DOMINO"), Value("RANKEADAPRO")}));
    acceptInvitation("DAMAS", "GALERA", 8);
    expectSeatRequest("damas", "GALERA", 8);

    // Both spellings of a lounge are understood, and the level sent counts from zero:
    // bingo_level_2 gives 1 and LEVEL_3 gives 2.
    for (const auto& [lounge, level] : {std::pair{"bingo_level_2", 1}, {"LEVEL_3", 2}}) {
        acceptInvitation("BINGO", lounge, 0);
        EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen") << lounge;
        EXPECT_EQ(server.last("enterBingoGame").at(0), Value(level)) << lounge;
    }
    openTable<GameScreen>("BINGO", "bingo_level_3");
    for (const char* sameLounge : {"bingo_level_3", "LEVEL_3"}) {
        acceptInvitation("BINGO", sameLounge, 0);
        EXPECT_TRUE(Screen::isTableActive()) << "the cards bought there are for the round that it waits for";
    }
}

TEST_F(Friends, anInvitationLeadsAwayFromAWaitingTableButNeverFromARunningGame) {
    boot({.user = "ana"});
    acceptInvitation("DOMINO", "GALERA", 4);
    openTable<GameScreen>("DOMINO");
    // The player sits at a table of this game and room already, so accepting changes nothing. The
    // next invitation names another room and does lead away.
    acceptInvitation("DOMINO", "GALERA", 4);
    EXPECT_TRUE(Screen::isTableActive());
    acceptInvitation("DOMINO", "RANKEADA", 4);
    expectSeatRequest("domino", "RANKEADA", 4);

    openTable<GameScreen>("DOMINO", "RANKEADA");
    seatPlayers();
    // The question comes up while the table still waits, and the game begins underneath it. So the
    // check has to be made when the player confirms, not just when the invitation arrives.
    server.call("Tindrel.showInviteGameNotification", "bia", "CHESS", "GALERA", 1);
    // The qualified call runs GameScreen's own version even if the table overrides it.
    table().GameScreen::beginDistribution();
    wait(Dialogs::NOTICE_TIME);
    tap("Choice2Overlay/confirm");
    wait(1s);
    EXPECT_TRUE(showsText(tr("cantLeaveInvite")));

    NotificationManager::forceUpdate = false;
    // With the game running, neither kind of question may interrupt. The forced update of the
    // notifications is what remains of them.
    server.call("Tindrel.showInviteGameNotification", "bia", "CHESS", "GALERA", 1);
    server.call("Tindrel.onConfirmFriendAdd", "bia");
    EXPECT_EQ(findShowing("Choice2Overlay"), nullptr);
    EXPECT_TRUE(NotificationManager::forceUpdate);
}

TEST_F(Friends, anInvitationOutlivesTheWaitingTableUnderIt) {
    boot({.user = "ana"});
    acceptInvitation("DOMINO", "GALERA", 4);
    openTable<GameScreen>("DOMINO");
    // Needed here because acceptInvitation without arguments does not forget the earlier calls,
    // and the domino request would spoil the exact match at the end.
    server.forget();
    server.call("Tindrel.showInviteGameNotification", "bia", "CHESS", "GALERA", 3);
    call("forceClose");
    wait(2s);
    shot("invitation-after-table");
    // Arrives while the invitation is still open. It must neither replace it nor wait behind it.
    server.call("Tindrel.onConfirmFriendAdd", "caio");
    acceptInvitation();
    EXPECT_FALSE(findShowing("Choice2Overlay")) << "one question at a time";
    expectSeatRequest("chess", "GALERA", 3);
}

TEST_F(Friends, aSingleGameEditionSendsInvitationsToOtherGamesToTheStore) {
    boot({.user = "ana", .edition = "buraco"});
    acceptInvitation("CHESS", "GALERA", 3);
    // The edition has one game, so the confirmation opens the store and no table.
    EXPECT_THAT(scripted<ScriptedDevice>().openedLinks, ElementsAre(testing::HasSubstr("/store/apps/dev?")));
    EXPECT_TRUE(showsText("bia")) << "the question is there when he comes back";
    tap("Choice2Overlay/cancel");
    EXPECT_FALSE(findShowing("Choice2Overlay"));

    acceptInvitation("BURACO", "GALERA", 3);
    expectSeatRequest("buraco", "GALERA", 3);
    acceptInvitation("BURACO", "RANKEADAPRO", 0);
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > RankeadaProScreen");
}

TEST_F(Friends, aGameRequestThatOpenedTheAppIsConsumedAndFollowed) {
    using enum SocialKit::Notice::Kind;
    auto& social = scripted<ScriptedSocialKit>();
    boot({.user = "ana"});
    // The notice says only that a request opened the app, so its contents have to be fetched
    // first.
    social.noticed.emit({.kind = AppInviteOpened});
    wait(2s);
    EXPECT_EQ(social.requests.at(0).path, "/me/apprequests");
    // The data field is JSON inside a JSON string and has to be parsed a second time. Its room
    // type comes in lower case and must still lead to GALERA.
    social.noticed.emit(
        {RequestResponse, "/me/apprequests",
         R"({"data":[{"id":"1/2","data":"{\"gameType\":\"BURACO\",\"roomType\":\"galera\",\"tableNumber\":7}"}]})", "",
         std::vector<SocialProfile>()});
    wait(2s);
    // The request is deleted once read, so it is not followed again later. The slash in its id is
    // escaped to keep it from splitting the path.
    EXPECT_EQ(social.requests.at(1).method + " " + social.requests.at(1).path, "DELETE 1%2F2");
    expectSeatRequest("buraco", "GALERA", 7);
}

} // namespace
} // namespace kelmora::test
