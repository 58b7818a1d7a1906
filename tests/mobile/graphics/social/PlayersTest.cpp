/*
 * Runs the friend list, conversations, player card and player search against a scripted server,
 * mostly once per orientation. Tests prepare replies, boot, open a screen by the menu or directly,
 * and then push server calls or type. Messages travel both ways between the server, the screen and
 * a history in Register, so many checks compare what is shown with what is stored. Replies can be
 * held back and then answered or refused, which fixes the order of events while a message is on
 * its way. That order matters: the field, the list and the history each change at a different
 * moment.
 */
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/graphics/social/friends/MessageScreen.h"
#include "mobile/graphics/social/players/FoundPlayer.h"
#include "mobile/graphics/social/players/SearchScreen.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/LocaleFormat.h"
#include "platform/display/ScrollPane.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedSite.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;
using testing::EndsWith;

struct PlayersTest : TableTest {
    PlayersTest() {
        // The first list holds the friends who are online and the second those who are offline;
        // the list screen shows them in this order.
        server.reply("getTindrelFriends", listOf(listOf("bia", "Mariana"), listOf("caio", "JOANA")));
        server.reply("getTindrelFriendsLocation", Map{{"bia", "Buraco, mesa 12"}});
        server.reply("requestPlayerData", listOf(7, 12, 30, true, false));
        // Records come in a long form, with game, room, table and flags, and in a short one with
        // two flags after the nick. Both have to be parsed from one reply.
        server.reply("getPlayersSearch", listOf("bia:Dominó:Rankeada:4:true:false:true::DOMINO",
                                                "caio:Xadrez:Galera:2:true:true:false::CHESS", "duda:true:false",
                                                "edu:false:false", "fabi:Damas:Galera:0:true"));
        for (const char* action : {"addFriend", "removeFriend", "blockUser", "unblockUser", "sendTindrelMessage"})
            server.reply(action, {});
    }

    static Value stored(const std::string& key) { return Register::getInstance().getValue(key); }

    void press(std::string_view name) {
        tap(name);
        wait(1s);
    }
};

// The parameter is the orientation: true runs a test in portrait, false in landscape, and picture
// keeps the two sets of images apart by their suffix.
struct Players : PlayersTest, testing::WithParamInterface<bool> {
    bool portrait() const { return GetParam(); }
    void start() { boot({.user = "ana", .portrait = portrait()}); }
    void picture(const std::string& name) { shot("social-" + name + (portrait() ? "-portrait" : "-landscape")); }

    void openFromMenu(const char* button) {
        // In portrait the buttons lie behind the menu, which has to be opened first.
        if (portrait())
            press("userTop/menu");
        press(button);
    }

    void openCard() {
        activeScreen().addScreen(make<UserInteractionScreen>("bia"), true);
        wait(1s);
    }

    // Reads the nicks from the entries on display, in display order, so a test sees what the
    // player sees and not the data behind it.
    std::vector<std::string> rows() {
        std::vector<std::string> nicks;
        for (const Clip* row : allShowing<Clip>())
            if (row->symbolName() == "FriendListEntry")
                nicks.push_back(row->text("userName").text());
        return nicks;
    }
};

INSTANTIATE_TEST_SUITE_P(Both, Players, testing::Bool());

TEST_P(Players, theFriendListFollowsTheServer) {
    start();
    server.call("Tindrel.onPrivateMessage", "Mariana", "Vamos jogar uma partida de buraco hoje à noite?", 1.7e12);
    openFromMenu("tindrel");
    picture("friends");
    EXPECT_THAT(rows(), ElementsAre("bia", "Mariana", "caio", "JOANA"));
    EXPECT_TRUE(showing("friend_Mariana").text("lastMsg").text().starts_with("Vamos jogar"));
    const std::string start = "Ganhei do campeão lá na Bahia! ";
    const std::string family = "👨\u200D👩\u200D👧\u200D👦";
    const std::string families = family + family + family + family + family;
    std::string accents = "e";
    while (accents.size() < 5000)
        accents += "\u0301";
    // The limit is 32 visible characters, not bytes or code points. The opening text has 31, so
    // one flag, one family or one accented e still fits before the ellipsis, though a family takes
    // 25 bytes. Five families are just five characters and stay whole. A lone e with endless
    // accents is one character too, so a byte limit cuts it at 639: one byte for e and 319 accents
    // of two bytes, with none split. Broken UTF-8 passes unchanged.
    const std::pair<std::string, std::string> messages[] = {
        {start + "🇧🇷🇧🇷", start + "🇧🇷…"},
        {start + families, start + family + "…"},
        {start + "e\u0301!", start + "e\u0301…"},
        {accents, accents.substr(0, 639) + "…"},
        {families, families},
        {"ಠ_ಠ😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂", "ಠ_ಠ😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂😂"},
        {"\uFEFFoi", "\uFEFFoi"},
        {"Ganhei do campe\xE3o", "Ganhei do campe\xE3o"},
        {"", ""},
    };
    for (const auto& [sent, shown] : messages) {
        server.call("MessageScreen.onPrivateMessage", "Mariana", sent, 1.7e12);
        EXPECT_EQ(showing("friend_Mariana").text("lastMsg").text(), shown);
    }

    // Going offline moves bia behind the friends who already were, a nick that is no friend adds
    // no row, and typing replaces the last message of caio.
    server.call("MessageScreen.onUserOffline", "bia");
    server.call("MessageScreen.onUserOnline", "stranger");
    server.call("MessageScreen.onTypingMessage", "caio", "go");
    EXPECT_THAT(rows(), ElementsAre("Mariana", "caio", "JOANA", "bia"));
    EXPECT_EQ(showing("friend_bia").text("location").text(), "Buraco, mesa 12");
    EXPECT_EQ(showing("friend_caio").text("lastMsg").text(), tr("writing"));
    if (!portrait()) {
        // "ana" is found inside Mariana and JOANA, so the filter matches any part of a nick and
        // ignores case.
        type("search/nick", "ana");
        pressKey(Key::Enter);
        EXPECT_THAT(rows(), ElementsAre("Mariana", "JOANA"));
    }

    // Holds the list weakly, so that its expiry after Back shows that nothing keeps the closed
    // screen alive.
    const std::weak_ptr<Screen> list = ref(activeScreen());
    wait(1s);
    pressBack();
    wait(1s);
    EXPECT_TRUE(list.expired());
    server.reply("getTindrelFriends", {});
    openFromMenu("tindrel");
    EXPECT_TRUE(findShowing("noFriends"));
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
}

TEST_P(Players, theNextMessageIsTypedWithoutAClick) {
    start();
    openFromMenu("tindrel");
    press("friend_bia");
    tap("textArea");
    // With the replies held, two messages are on their way while "va" is typed. Their answers must
    // not empty the field or take its focus, or "mos" would not complete "vamos".
    server.hold("sendTindrelMessage");
    stage.typeText("oi");
    pressKey(Key::Enter);
    stage.typeText("tudo bem?");
    tap("input/send");
    stage.typeText("va");
    for (int reply = 0; reply < 2; ++reply)
        server.answer("sendTindrelMessage", {});
    wait(1s);
    stage.typeText("mos");
    EXPECT_EQ(showing<TextField>("textToSend").text(), "vamos");
    ASSERT_EQ(server.count("sendTindrelMessage"), 2);
    EXPECT_EQ(server.last("sendTindrelMessage").at(1), Value("tudo bem?"));

    pressKey(Key::Enter);
    // A refusal puts the text back into the field with the cursor at its end, so "!" is added to
    // "vamos" and does not replace it.
    server.raise("sendTindrelMessage", "busy");
    Dialogs::onCancelCo();
    stage.typeText("!");
    EXPECT_EQ(showing<TextField>("textToSend").text(), "vamos!") << "a refused message is not typed over";

    pressKey(Key::Enter);
    stage.typeText("agora");
    pressKey(Key::Enter);
    // The refusal is for "vamos!" while "agora" still waits. The old text is not put back then,
    // and the field holds just what is typed next.
    server.raise("sendTindrelMessage", "busy");
    Dialogs::onCancelCo();
    stage.typeText("?");
    EXPECT_EQ(showing<TextField>("textToSend").text(), "?") << "the newer one is still on its way";
}

TEST_P(Players, aConversationIsShownStoredOnceAndCleared) {
    start();
    server.call("Tindrel.onPrivateMessage", "bia", "Oi! Tudo bem?", 1.7e12);
    openFromMenu("tindrel");
    press("friend_bia");
    // Opening the conversation clears the notice that its message had left.
    EXPECT_EQ(stored("local_notification_ana"), Value(listOf()));

    // The field stops at 1000 characters. Blank text is not sent at all, and other text is trimmed
    // first, which is why one call is counted after the two presses.
    type("textToSend", std::string(1001, 'a'));
    EXPECT_EQ(showing<TextField>("textToSend").text().size(), 1000u);
    showing<TextField>("textToSend").setText("");
    type("textToSend", "  ");
    press("input/send");
    type("textToSend", " Tudo! Vamos jogar? ");
    press("input/send");
    ASSERT_EQ(server.count("sendTindrelMessage"), 1);
    EXPECT_EQ(server.last("sendTindrelMessage").at(1), Value("Tudo! Vamos jogar?"));
    EXPECT_EQ(showing<TextField>("textToSend").text(), "");
    // The same message reaches both listeners but may be stored just once. The history of bia then
    // has three entries: her first message, the reply and this one. As her conversation is open,
    // the one notice left is that of caio.
    for (const std::string listener : {"Tindrel", "MessageScreen"}) {
        server.call(listener + ".onPrivateMessage", "bia", "Vamos, estou na mesa 12", 1.7e12);
        server.call(listener + ".onPrivateMessage", "caio", "Psiu", 1.7e12);
    }
    picture("conversation");
    EXPECT_EQ(stored("tindrel_msg_bia_ana").size(), 3u);
    EXPECT_EQ(stored("tindrel_msg_caio_ana").size(), 1u);
    EXPECT_EQ(stored("local_notification_ana").size(), 1u);
    type("textToSend", "Tudo! Vamos jogar?");
    press("input/send");
    EXPECT_EQ(server.count("sendTindrelMessage"), 2) << "the same text as before";

    press("trash");
    press("Choice2Overlay/confirm");
    EXPECT_EQ(stored("tindrel_msg_bia_ana"), Value(listOf()));
    EXPECT_FALSE(showsText("Vamos, estou na mesa 12"));

    // Holding the reply keeps "Tchau" on its way, so the second click meets a message that is
    // still unanswered and must be ignored.
    server.hold("sendTindrelMessage");
    type("textToSend", "Tchau");
    tap("input/send");
    press("input/send");
    EXPECT_EQ(server.count("sendTindrelMessage"), 3) << "a double click sends one message";
    server.raise("sendTindrelMessage", "busy");
    EXPECT_EQ(stored("tindrel_msg_bia_ana"), Value(listOf())) << "a refused message";
    EXPECT_FALSE(activeScreen<MessageScreen>().background->child<ScrollPane>("list").content().numChildren())
        << "it does not look sent either";
    Dialogs::onCancelCo();
    press("input/send");
    // The block on sending again has to end by itself. The press before this wait is the fourth
    // call and the one after it the fifth, although no answer came.
    wait(10s);
    press("input/send");
    EXPECT_EQ(server.count("sendTindrelMessage"), 5) << "the first one's answer may never come";
    pressBack();
    EXPECT_EQ(stack(), portrait() ? "GameChoiceScreen > FriendListScreen" : "GameChoiceScreen");
    // The answer arrives after the conversation was closed. The message must still be written to
    // the history, so storing it cannot depend on the screen.
    server.answer("sendTindrelMessage", {});
    EXPECT_EQ(stored("tindrel_msg_bia_ana").size(), 1u);
}

TEST_P(Players, aLongConversationHoldsOnlyTheBubblesAboutItsView) {
    start();
    constexpr std::size_t length = 300;
    Value::List messages;
    for (std::size_t i = 0; i < length; ++i)
        messages.emplace_back(listOf("Mensagem " + std::to_string(i), i % 2 == 0, 1.7e12));
    // The history is planted in storage before the conversation opens, so all 300 messages are
    // loaded at once.
    Register::getInstance().setValue("tindrel_msg_bia_ana", std::move(messages));
    openFromMenu("tindrel");
    press("friend_bia");
    auto& list = activeScreen<MessageScreen>().background->child<ScrollPane>("list");

    std::set<std::string> seen;
    // Walks from the opening position to the top in steps of 50. The bound of -50 lets the last
    // step pass zero, so the top is visited even if the height is no multiple of 50. The texts
    // differ, so 300 entries in the set mean that each message came into view, while fewer than 60
    // bubbles existed at each stop.
    for (double position = list.scrollPosition(); position > -50; position -= 50) {
        list.scrollTo(position);
        EXPECT_LT(list.content().numChildren(), 60);
        for (const auto& bubble : list.content().children())
            if (bubble->boundsIn(list).intersects(list.localBounds()))
                seen.insert(dynamic_cast<Clip&>(*bubble).text("message").text());
    }
    EXPECT_EQ(seen.size(), length);
    list.scrollTo(list.maxScrollPosition() / 2);
    picture("conversation-long");
}

TEST_F(PlayersTest, aQuestionStaysInFrontOfTheConversationThatOpensBesideTheList) {
    boot({.user = "ana"});
    // The friends are held back so that the question is already open when their arrival puts the
    // conversation beside the list. The question has to stay in front, or its button could not be
    // tapped.
    server.hold("getTindrelFriends");
    FriendListScreen::openConversation("bia");
    activeScreen().showOptionDialog("Sair?", {tr("no")}, {tr("yes")});
    server.answer("getTindrelFriends", listOf(listOf("bia"), listOf()));
    ASSERT_EQ(activeScreen<MessageScreen>().nick, "bia");
    shot("social-question-over-conversation");
    tap("Choice2Overlay/confirm");
    EXPECT_EQ(activeScreen<MessageScreen>().nick, "bia");
}

TEST_P(Players, turningTheDeviceKeepsTheConversationOnlyInLandscape) {
    start();
    openFromMenu("tindrel");
    press("friend_bia");
    // Turns to the orientation that the test did not start in, so the portrait run ends in
    // landscape, where the conversation has room beside the list and is kept.
    Layout::isLand = portrait();
    Rotation::changeOri();
    wait(1s);
    EXPECT_EQ(stack(), std::string("GameChoiceScreen > FriendListScreen") + (portrait() ? " > MessageScreen" : ""));
    EXPECT_EQ(rows().size(), 4u);
}

TEST_P(Players, theCardActsOnThePlayerAndIsNotShownAgain) {
    // The site has to exist before the card opens, since the gem picture is requested from it. Its
    // number, 7, is the first value of the player data.
    ScriptedSite site;
    start();
    openCard();
    picture("card");
    for (const char* ofAGame : {"rules", "matchReport", "performance"})
        EXPECT_FALSE(findShowing(std::string("LobbyBottomBar/") + ofAGame)) << ofAGame;
    EXPECT_EQ(site.requests("/images/orbisk/brasao/gem-7-zoom.png").size(), 1u);
    // The rows build on each other: bia starts as a friend who is not blocked, so each button
    // first offers to undo or block and then the opposite. The label is checked before the press
    // because it names the call that will follow.
    for (const auto& [button, call, done] : {std::tuple{"block", "blockUser", "userBlocked"},
                                             {"block", "unblockUser", "userUnblocked"},
                                             {"addFriend", "removeFriend", "friendRemoved"},
                                             {"addFriend", "addFriend", "friendAdded"}}) {
        EXPECT_EQ(showing(button).text("txt").text(), tr(call));
        press(button);
        EXPECT_EQ(server.last(call), listOf("bia"));
        EXPECT_TRUE(showsText(tr(done, "bia")));
        Dialogs::onCancelCo();
    }
    server.reply("getUserProfileLink", "https://site.test/bia");
    // This is no web address, so the press on sendHome must open nothing and the profile stays the
    // single opened link.
    server.reply("getHomageLink", "file:///etc/passwd");
    press("showProfile");
    press("sendHome");
    EXPECT_THAT(scripted<ScriptedDevice>().openedLinks, ElementsAre("https://site.test/bia"));

    server.reply("getPlayerPerformance", listOf(40, 20, 2, 62, 1, 1800, 15, "65%", 3, 7, 0.25, "Mestre", 9, ""));
    press("showPerformance");
    picture("performance");
    EXPECT_TRUE(showsText("15º"));
    // With no figures for the yearly ranking, the 15º of the previous one has to disappear instead
    // of standing under the wrong heading.
    server.reply("getPlayerPerformance", {});
    press("rankingType");
    press("item3");
    EXPECT_EQ(server.last("getPlayerPerformance").at(0), Value("bia"));
    EXPECT_EQ(server.last("getPlayerPerformance").at(2), Value("yearly"));
    EXPECT_FALSE(showsText("15º"));
    pressBack();
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_TRUE(activeScreen().showing());
}

TEST_P(Players, aStrangerIsWrittenToFromTheCard) {
    server.reply("getTindrelFriends", listOf(listOf(), listOf()));
    server.reply("requestPlayerData", listOf(1, 0, 0, false, false));
    start();
    openCard();
    press("sendMessage");
    EXPECT_EQ(activeScreen<MessageScreen>().nick, "bia");
    picture("stranger");
    press("addUser");
    EXPECT_EQ(server.last("addFriend"), listOf("bia"));
    Dialogs::onCancelCo();
    // Once bia has been added, the button to add her must go.
    EXPECT_FALSE(findShowing("addUser"));

    server.call("Tindrel.showInviteGameNotification", "bia", "DOMINO", "GALERA", 3);
    wait(Dialogs::NOTICE_TIME);
    press("Choice2Overlay/confirm");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > MobileRoomScreen");
}

TEST_F(PlayersTest, withOneConversationOverAnotherEachMessageIsShownAndStoredOnce) {
    server.reply("getNotifications", Value::List());
    boot({.user = "ana", .portrait = true});
    // Delivers each message to both listeners. With two conversations stacked, the covered one is
    // still alive, so a message could be taken in several times; two entries per nick, "oi" and
    // the later text, show that it was not.
    const auto send = [&](const char* nick, const char* text) {
        for (const std::string listener : {"Tindrel", "MessageScreen"})
            server.call(listener + ".onPrivateMessage", nick, text, 1.7e12);
    };
    for (const char* nick : {"bia", "caio"}) {
        send(nick, "oi");
        press("notification");
        tapText(tr("userSentYouAMessage", nick));
        wait(1s);
    }
    send("caio", "vamos?");
    send("bia", "cadê você?");
    EXPECT_TRUE(showsText("vamos?"));
    pressBack();
    EXPECT_TRUE(showsText("cadê você?"));
    EXPECT_EQ(stored("tindrel_msg_caio_ana").size(), 2u);
    EXPECT_EQ(stored("tindrel_msg_bia_ana").size(), 2u);
}

TEST_P(Players, theSearchSendsItsFormAndLeadsToAPlayer) {
    start();
    openFromMenu("search");
    type("sc/nick", "a");
    press("sc/age");
    press("item2");
    press("sc/sex");
    press("item2");
    press("sc/online");
    picture("search");
    press("sc/search");
    picture("results");
    // The untouched form sends "", -1, 32 and false at these places, as the search at a table
    // shows. The nick, the two menus and the tick account for the differences.
    EXPECT_EQ(server.last("getPlayersSearch"), listOf("a", 1, 70, "", true, false, false, false));
    EXPECT_FALSE(findShowing("inviteButton"));
    // The button in the record of bia leads to her own table, 4, in the game and room that the
    // record names, here in lower case.
    if (portrait()) {
        press("found_bia/button");
        EXPECT_THAT(server.last("initRoom"), ElementsAre("ana", testing::_, "domino", "rankeada"));
        EXPECT_EQ(server.last("enterTable"), listOf("ana", 4, -1));
        return;
    }
    press("found_duda/avatar");
    EXPECT_THAT(stack(), EndsWith("UserInteractionScreen"));
    pressBack();
    EXPECT_TRUE(findShowing("found_duda"));
    pressBack();
    EXPECT_FALSE(findShowing("SearchScreen"));
}

TEST_F(PlayersTest, atATableTheSearchInvitesThoseWhoCanCome) {
    openOnline<GameScreen>("DOMINO");
    wait(3s);
    table().guiLayer->add<SearchScreen>(true);
    press("sc/search");
    shot("social-invite");
    EXPECT_EQ(server.last("getPlayersSearch"), listOf("", -1, 32, "", false, false, false, false));
    // Here caio sits at table 2 of another game, and edu has false where duda has true, so duda
    // alone can be invited.
    EXPECT_FALSE(findShowing("found_caio/inviteButton"));
    EXPECT_FALSE(findShowing("found_edu/inviteButton"));
    press("found_duda/inviteButton");
    EXPECT_EQ(server.last("inviteFriendToGame"), listOf("duda"));
}

TEST_F(PlayersTest, recordsGiveTheirStatusAndTimesTheirStamp) {
    // The flag after the table number has to be exactly true, so "no" means offline. With the flag
    // set, an empty table number gives available and a number gives playing, whether or not the
    // game is a known one. An empty record is offline.
    for (const auto& [record, status] : {std::pair<const char*, std::string>{"a:true:false", "Online"},
                                         {"a:Xadrez:Galera:2:no", "Offline"},
                                         {"a:CHESS:galera::true", tr("avaible")},
                                         {"a:Ludo:galera::true", tr("avaible")},
                                         {"a:Xadrez:Rankeada:2:true:true", tr("playing")},
                                         {"a:Peteca:Galera:2:true:false", tr("playing")},
                                         {"", "Offline"}})
        EXPECT_EQ(FoundPlayer::parse(record).statusText(), status) << record;
    // The status text follows the locale at the time of the call. The locale is static, so it is
    // set back before the checks that follow.
    ResourceBundle::userPreferredLocale = "_fr_FR";
    EXPECT_EQ(FoundPlayer::parse("").statusText(), "Hors ligne");
    ResourceBundle::userPreferredLocale = "_pt_BR";
    // In a tournament the table number is not compared, so 9 matches 1. Without TORNEIO it has to
    // agree. CHESS and chess are the same game.
    EXPECT_TRUE(FoundPlayer::parse("a:::9:true:false:false:TORNEIO:CHESS").sitsAt("chess", 1));
    EXPECT_FALSE(FoundPlayer::parse("a:::9:true:false:false::CHESS").sitsAt("chess", 1));

    LocalTime moment = toLocalTime(Scheduler::getInstance().wallClock());
    // Keeps today's date from the scheduler's clock and sets just the time, because a stamp of
    // today is shown as hours and minutes and an older one starts with its day and month.
    moment.hour = 9;
    moment.minute = 5;
    EXPECT_EQ(MessageScreen::formatTime(static_cast<double>(toEpochMs(moment))), "09:05");
    EXPECT_THAT(MessageScreen::formatTime(static_cast<double>(toEpochMs({2001, 3, 5, 0, 9, 5}))),
                testing::StartsWith("5 mar"));
    // A stamp far beyond what a date can hold must give no text instead of a nonsense date.
    EXPECT_EQ(MessageScreen::formatTime(1e300), "");
}

} // namespace
} // namespace kelmora::test
