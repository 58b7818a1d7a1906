/*
 * Drives the social lobby, the private table and incoming links by taps, keys and scripted
 * answers, then checks the screens, the server calls and the kit's requests. The fixture sets
 * default replies before the app boots, and a test changes them ahead of the step that reads them.
 * A tap leaves a request or dialog open with the scripted kit, so respond and finishDialog have to
 * follow the press they answer. The chosen view, the tour flag and the open dialog are static or
 * stored state shared with the screens, which is why tests set or clear them between steps.
 */
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/TableWidget.h"
#include "mobile/graphics/social/IncomingLinks.h"
#include "mobile/graphics/social/network/FacebookMyTableScreen.h"
#include "mobile/graphics/social/network/FacebookRoomScreen.h"
#include "mobile/graphics/social/network/ScheduledGame.h"
#include "mobile/graphics/social/network/TutorialCard.h"
#include "mobile/graphics/web/UserRegisterService.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/LocaleFormat.h"
#include "platform/display/Image.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedKits.h"
#include "support/platform/ScriptedSite.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using enum SocialKit::Notice::Kind;
using Lobby = FacebookRoomScreen;

struct NetworkLobby : TableTest {
    NetworkLobby() {
        kit.loggedIn = true;
        server.reply("getNumPlays", listOf(3, 2));
        server.reply("getAllUsers", 812);
        server.reply("requestUsersOnlinePerRoom", listOf());
        // The users of the tables arrive through a separate call from the server and not in the
        // reply, so the handler pushes them as soon as they are asked for.
        server.on("requestRoomTableUses", [this](const Value::List&) {
            server.call("QXMERoomSystemListener.setTableUsers", Map{{1, listOf("bia", "", "caio", "")}});
        });
        const Bytes face = makeClip("avBot4")->snapshot().encodePng();
        site.serve("/face.png", std::string(face.begin(), face.end()));
    }

    // The view must be in the static selectedFrame before the push, because the screen is handed
    // just the game and the room type. The stored flag says that the tour is over, hence the
    // negation: withTour = true stores false and the cards appear. The id 1001 is the one that the
    // feed request later carries as /1001.
    void open(Lobby::View view, bool withTour = false, bool portrait = false) {
        boot({.user = "ana", .portrait = portrait});
        FacebookUtil::facebookID = "1001";
        Register::getInstance().setValue("TUTORIAL_ana", !withTour);
        Lobby::selectedFrame = view;
        activeScreen().push<Lobby>("buraco", "RANKEADA");
        wait(3s);
    }

    void openPrivateTable() {
        boot({.user = "ana"});
        chooseGame("domino");
        showAllRooms();
        activeScreen().push<FacebookMyTableScreen>();
        wait(1s);
    }

    void press(std::string_view name) {
        tap(name);
        wait(2.5s);
    }

    static Json person(const std::string& id, const char* presence = "offline", bool usesApp = false) {
        return Json::Object{{"uid", id},
                            {"name", "José " + id},
                            {"pic_square", "https://pictures.test/face.png"},
                            {"online_presence", presence},
                            {"is_app_user", usesApp}};
    }

    void respond(const std::string& path, const Json& response) {
        kit.noticed.emit({RequestResponse, path, response.dump(), "", std::vector<SocialProfile>()});
        wait(0.5s);
    }

    // Ends the kit's dialog with the given outcome. The body has a request id for a cancelled
    // dialog too, so success can be told by the kind alone.
    void finishDialog(SocialKit::Notice::Kind how) {
        kit.noticed.emit({how, "", R"({"request":"55"})"});
        wait(0.5s);
    }

    ScriptedSite site;
    ScriptedSocialKit& kit = scripted<ScriptedSocialKit>();
};

TEST_F(NetworkLobby, typingOpensTheChatAndEscapeClosesIt) {
    open(Lobby::PortalRoom);
    // No field is tapped first. The letter that opens the chat must also be kept, or the server
    // would get "i" for "oi". The second round shows that typing still works after Enter.
    for (const std::string line : {"oi", "ola"}) {
        for (const char letter : line)
            stage.typeText(std::string(1, letter));
        wait(1s);
        pressKey(Key::Enter);
        EXPECT_EQ(server.last("userSendMessage"), listOf(line));
    }
    EXPECT_TRUE(findShowing("chatInput"));
    shot("network-chat");
    pressBack();
    stage.typeText("");
    wait(1s);
    EXPECT_FALSE(findShowing("chatInput"));
}

TEST_F(NetworkLobby, thePrivateTableLogsInBeforeItCallsFriends) {
    kit.loggedIn = false;
    openPrivateTable();
    press("moreFriends");
    EXPECT_TRUE(kit.loggedIn);
    EXPECT_EQ(kit.gameRequests.size(), 1u);
    respond("me/friends", Json::Object{{"data", Json::Array{Json::Object{{"id", "9"}, {"first_name", "Bia"}}}}});
    EXPECT_TRUE(findShowing("friend_9")) << "the friends are known only now";
    kit.loggedIn = false;
    press("shareOnFeed");
    ASSERT_TRUE(kit.loggedIn);
    EXPECT_EQ(kit.requests.back().path, "/me");
    respond("/me", Json::Object{{"name", "Ana"}});
    EXPECT_EQ(kit.stories.size(), 1u);
}

TEST_F(NetworkLobby, withoutAKitThePrivateTableSaysSo) {
    kit.available = false;
    openPrivateTable();
    // Back has to close the notice and stop there; an equal stack shows that it did not take the
    // table screen along.
    const std::string before = stack();
    for (const char* button : {"moreFriends", "shareOnFeed"}) {
        press(button);
        EXPECT_TRUE(showsText(tr("notSupported"))) << button;
        pressBack();
        EXPECT_FALSE(showsText(tr("notSupported"))) << button;
        EXPECT_EQ(stack(), before) << button;
    }
}

TEST_F(NetworkLobby, theViewsLeadFromTheGamePickerToARoomAndBack) {
    open(Lobby::GamePicker, false, true);
    shot("network-picker");
    EXPECT_TRUE(showsText("812 ONLINE"));
    const std::string game = Selection::gameTypes.at(1);
    // Clears the recorded calls, so that the zero count of initRoom below covers just the changes
    // of game: picking one must not enter a room.
    server.forget();
    press("pick_" + Selection::gameTypes.at(0));
    press("anotherGame");
    press("pick_" + game);
    shot("network-partner");
    EXPECT_EQ(server.count("initRoom"), 0);
    EXPECT_EQ(showing("freePlays").text("plays").text(), "5");
    EXPECT_THAT(scripted<ScriptedSpeaker>().names(), Contains(HasSubstr("TurnWonSound")));

    // Must be in place before playKelmora loads the room. The figure shown is 1 + 20 + 300 = 321:
    // the other game's galera and the tournament level count, the 9 in treino do not.
    server.reply("requestUsersOnlinePerRoom",
                 listOf(Map{{"galera_" + Selection::gameTypes.at(0), 1}},
                        Map{{"rankeada_" + game, 20}, {"treino_" + game, 9}, {"torneio_" + game + "_Level30", 300}}));
    // A weak reference does not keep the lobby alive, so its expiry proves that the next view
    // replaced this screen instead of covering it. The old room is left before a new one is
    // entered, hence exitRoom as the first call.
    const std::weak_ptr<Screen> first = ref(activeScreen());
    server.forget();
    press("playKelmora");
    shot("network-room");
    EXPECT_TRUE(first.expired());
    EXPECT_EQ(server.names().front(), "MobileLoginHandler.exitRoom");
    EXPECT_THAT(server.calls("initRoom"), ElementsAre(ElementsAre("ana", testing::_, game, "RANKEADA"),
                                                      ElementsAre("ana", testing::_, game, "FACEBOOK")));
    EXPECT_TRUE(showsText("321 " + tr("online")));
    press("chooseRoom/galera");
    EXPECT_EQ(activeScreen<Lobby>().getRoomType(), "GALERA");
    press("freePlace");
    EXPECT_EQ(server.count("enterFreeChair"), 1);

    // The lines B and C are shown joined, without their break. The first Back closes the overlay
    // and keeps the view; the second goes from the room to the picker.
    server.call("QXMERoomSystemListener.onErrorMessage", "A\nB\nC");
    wait(1s);
    EXPECT_TRUE(showsText("BC"));
    pressBack();
    EXPECT_FALSE(findShowing("errorOverlay"));
    EXPECT_EQ(Lobby::selectedFrame, Lobby::PortalRoom);
    pressBack();
    EXPECT_EQ(Lobby::selectedFrame, Lobby::GamePicker);
    server.call("QXMERoomSystemListener.exitRoomByError", "Fim");
    wait(11s);
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_FALSE(Layout::isLandscape());
}

TEST_F(NetworkLobby, practiceOpensOverTheLobbyWhichThenHasItsRoomAgain) {
    open(Lobby::PortalRoom);
    press("chooseRoom/treino");
    wait(2s);
    EXPECT_EQ(table().getRoomType(), "TREINO");
    table().forceClose();
    wait(1s);
    EXPECT_EQ(stack(), "GameChoiceScreen > FacebookRoomScreen");
    EXPECT_EQ(Selection::selectedRoomType, "RANKEADA");
}

TEST_F(NetworkLobby, friendsAreOrderedPagedAndInvited) {
    open(Lobby::OwnTable);
    // The order can be read off these four: D and C are present without the app, B is present and
    // uses it, and A is offline. The fillers bring the list to 45, enough for a second page.
    Json::Array friends{person("A"), person("B", "active", true), person("C", "idle"), person("D", "active")};
    while (friends.size() < 45)
        friends.push_back(person(std::to_string(friends.size())));
    respond("fql", Json::Object{{"data", friends}});
    shot("network-table");
    EXPECT_TRUE(server.logged("VISIBLE SETED"));
    for (const std::string id : {"D", "C", "B", "A"}) {
        // An invited friend gives up the first place, so the same button reaches D, C, B and A in
        // turn.
        press("friend0");
        EXPECT_EQ(kit.gameRequests.back().recipients, id);
        finishDialog(DialogFinished);
        EXPECT_TRUE(showsText(tr("gameRequestSent", "José " + id)));
        Dialogs::onCancelCo();
    }

    // A cancelled invitation is not reported with the next request's success.
    press("friend0");
    finishDialog(DialogCancelled);
    press("callFriends");
    finishDialog(DialogFinished);
    // A dialog at this point would name the friend whose invitation was cancelled.
    EXPECT_FALSE(Dialogs::co);

    press("nextFriends");
    respond("fql", Json::Object{{"data", friends}});
    EXPECT_TRUE(findShowing("friend4") && findShowing("previousFriends"));
    EXPECT_FALSE(findShowing("friend5") || findShowing("nextFriends"));

    // The cancelled case runs first, so a message left over from the finished one cannot hide a
    // wrong result.
    for (const auto outcome : {DialogCancelled, DialogFinished}) {
        press("shareOnFeed");
        respond("/1001", Json::Object{{"name", "Ana"}});
        finishDialog(outcome);
        EXPECT_EQ(showsText(tr("facebookWallFeedback")), outcome == DialogFinished);
        EXPECT_EQ(stack(), "GameChoiceScreen > FacebookRoomScreen");
    }
    Dialogs::onCancelCo();
    press("myTable/tableMc");
    EXPECT_EQ(server.last("enterTableFacebook"), listOf("ana", 7, -1));
}

TEST_F(NetworkLobby, anEventIsSignedAndSentWithItsGuests) {
    open(Lobby::OwnTable);
    press("scheduleEvent");
    respond("fql", Json::Object{{"data", Json::Array{person("1"), person("2"), person("3")}}});
    // Picked before the search hides it: a choice must outlive the filter, and guests_id is then
    // "3,1", in the order of picking.
    press("friend_3");
    type("nameSearch", "JOSE 1");
    wait(1s);
    EXPECT_FALSE(findShowing("friend_3"));
    press("friend_1");
    type("eventName", "Buraco & café");
    // The field takes the day first, so this is 5 March, while the description has the month
    // first, 3/5/2031 in percent-encoding. 25:00 is no time of day; the end enters the signature
    // as NaN and the event is still sent.
    retype("curDate", "5/3/2031");
    retype("initTime", "20:05");
    retype("endTime", "25:00");
    shot("network-event");
    site.serve("/service/facebook_post_event", "");
    press("scheduleButton");
    EXPECT_TRUE(showsText(tr("eventCreatedWithSucess")));

    auto sent = site.requests("/service/facebook_post_event").at(0);
    const std::string start = std::to_string(toEpochMs({2031, 3, 5, 0, 20, 5}));
    EXPECT_EQ(sent.method, "POST");
    EXPECT_EQ(sent.query["guests_id"], "3,1");
    EXPECT_EQ(sent.query["name"], "Buraco & café");
    // User, name, OPEN, start in milliseconds and end are joined without separators. The name is
    // signed as typed, not percent-encoded, so another order or encoding gives another signature.
    EXPECT_EQ(sent.query["signed_request"],
              UserRegisterService::hashHmac(UserRegisterService::signingKey(), "anaBuraco & caféOPEN" + start + "NaN"));
    EXPECT_THAT(sent.query["description"], HasSubstr("&date=3%2F5%2F2031-20%3A05"));
    ScheduledGame undated;
    undated.date = "5/3";
    EXPECT_FALSE(undated.requestUrl());

    Dialogs::onCancelCo();
    press("anotherGame");
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

TEST_F(NetworkLobby, theTourSurvivesTheLobbyAndEndsForGood) {
    const auto expectCard = [this](int card) {
        EXPECT_TRUE(
            showsText(ResourceBundle::getTutorialMessages().getString("tutorialc" + std::to_string(card) + "m1")))
            << card;
    };
    const auto next = [this](int times) {
        while (times-- > 0)
            press("btnPlay/next");
    };
    // Steps and cards are not counted alike: five steps on from card 1, btn2 leads to card 5. The
    // lobby changes to OwnTable and back to PortalRoom on the way, and the card must be there
    // after both changes.
    open(Lobby::PortalRoom, true);
    press("btn1");
    press("btnPlay/previous");
    expectCard(1);
    next(5);
    shot("network-tour");
    press("btn2");
    expectCard(5);
    EXPECT_EQ(Lobby::selectedFrame, Lobby::OwnTable);
    next(1);
    press("btn2");
    expectCard(2);
    EXPECT_EQ(Lobby::selectedFrame, Lobby::PortalRoom);
    next(7);
    press("btn2");
    expectCard(6);
    next(2);
    press("btn1");
    press("chooseRoom/galera");
    EXPECT_FALSE(findShowing("TutorialCard"));

    press("menuButton");
    press("tutButton");
    EXPECT_TRUE(findShowing("TutorialCard"));
    EXPECT_FALSE(TutorialCard::hasEnded());
}

TEST_F(NetworkLobby, aFeedLinkLeadsToTheFriendsTableInBothOrientations) {
    boot({.user = "ana"});
    // The link's userId 42 is the table to enter. Its friendFbId 9 decides whose name the feed
    // request asks for, so the answer below comes from /9 and not from the player's own id.
    IncomingLinks::processIncomingRequest(
        "kelmora://open?feed=true&userId=42&gameType=chess&friendNick=bia&friendFbId=9");
    EXPECT_EQ(server.last("enterTableFacebook"), listOf("ana", 42, -1));
    Dialogs::removeSimpleLoading();
    const Json picture = Json::Object{{"data", Json::Object{{"url", "https://pictures.test/face.png"}}}};
    respond(
        "me/friends",
        Json::Object{{"data", Json::Array{Json::Object{{"id", "9"}, {"first_name", "Bia"}, {"picture", picture}}}}});
    server.call("QXMERoomSystemListener.addUserOnTableFacebook", "bia", 42, 0);
    press("friend_9");
    EXPECT_EQ(kit.gameRequests.back().recipients, "9");
    finishDialog(DialogFinished);
    EXPECT_TRUE(showsText(tr("gameRequestSent", "Bia")));
    Dialogs::onCancelCo();
    shot("network-own-landscape");

    // The seat was filled by a server call before the turn and is not sent again, so bia's name
    // has to be carried over into the portrait layout.
    Layout::isLand = false;
    Rotation::changeOri();
    wait(1s);
    shot("network-own-portrait");
    EXPECT_EQ(showing<TableWidget>("myTable").nickAt(0), "bia");
    press("shareOnFeed");
    respond("/9", Json::Object{{"name", "Bia"}});
    EXPECT_THAT(kit.stories.at(0).link, HasSubstr("userId=42&gameType=chess&roomType=FACEBOOK"));
    finishDialog(DialogFinished);
    Dialogs::onCancelCo();
    press("back");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
}

} // namespace
} // namespace kelmora::test
