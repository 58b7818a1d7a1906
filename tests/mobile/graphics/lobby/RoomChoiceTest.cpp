/*
 * Covers the screen where a player picks a room of the chosen game, with its first-visit Play Now
 * view and tutorial, the player panel below the rooms, and the ranking screen reached from it.
 * Tests script the replies, open the rooms through the lobby helpers, then tap or drag and compare
 * the visible texts, the screen stack and the recorded requests. Replies must be in place before
 * the step that asks for them, since the panel loads on a drag, or at once when there are few
 * rooms. User, register and selection are shared singletons or statics, which several tests set
 * directly to reach a state.
 */
#include "LobbyTest.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/lobby/RankingScreen.h"
#include "support/platform/ScriptedDevice.h"

namespace kelmora::test {
namespace {

class RoomChoice : public TurnedLobbyTest {
protected:
    // Makes lines of place, nick and points. The nick index is the place modulo six, so the list
    // starts "1:joca:9000", "2:Regras:4500", "3:dona_lu:3000", and place 6 wraps to marina. Points
    // use integer division: place 7 gets 1285. A list of two lines or more therefore holds
    // "Regras", which a test below relies on.
    static Value rankingOf(int length) {
        const char* nicks[] = {"marina", "joca", "Regras", "dona_lu", "zeca77", "tiago"};
        Value::List lines;
        for (int place = 1; place <= length; ++place)
            lines.push_back(std::to_string(place) + ":" + nicks[place % 6] + ":" + std::to_string(9000 / place));
        return lines;
    }

    // Scripts what the panel asks for when it loads, so call it before the rooms are opened. The
    // winners keep their order, counted from 0: player_3 is edu.
    void scriptPlayerPanel() {
        server.reply("getPlayerPerformance", listOf(120, 80, 3, 203, 1, 1530, 42, "59%", 7, 12, 0.4, "Mestre", 5, ""));
        server.reply("getMyAchievements",
                     Value::List(6, listOf("Canastreiro", "", "Faça 50 canastras", 10, 0.5, 25, 50)));
        server.reply("requestMyRanking", "42:ana:1530");
        server.reply("requestRankingData", rankingOf(20));
        Value::List winners;
        for (const char* nick : {"bia", "caio", "duda", "edu", "fabi"})
            winners.push_back(listOf(nick, ""));
        server.reply("getLastWinners", winners);
    }
};
IN_BOTH_ORIENTATIONS(RoomChoice);

TEST_P(RoomChoice, ANewPlayerMeetsPlayNowAndThenTheTutorialOnce) {
    boot({.portrait = portrait()});
    chooseGame("domino");
    EXPECT_FALSE(findShowing("LobbyBottomBar"));
    picture("play-now");
    tap("playRank");
    EXPECT_TRUE(showsText(tr("noInternetConection")));
    tap("ConfirmOverlay2/ok");

    tap("otherRoom");
    picture("tutorial");
    tap("tutorial/ok");
    // Still the same moment as the tap on ok, so the next tap plays the second half of a double
    // tap and has to be ignored. Frame 2 is the first slide.
    Clip& slides = showing("tuto");
    tap(slides);
    EXPECT_EQ(slides.currentFrame(), 2) << "a double tap must not skip the first slide";
    wait(1s);
    picture("tutorial-slide");
    // Starting on frame 2, one tap fewer than there are frames goes past the last slide. With five
    // frames, four taps lead to 3, 4, 5 and then out of the tutorial.
    for (int left = slides.totalFrames() - 1; left > 0; --left)
        tap("tuto");
    EXPECT_FALSE(findShowing("tutorial"));
    EXPECT_TRUE(findShowing("LobbyBottomBar"));

    // Leaving and choosing the game again shows that the tutorial is remembered as seen.
    pressBack();
    chooseGame("domino");
    tap("otherRoom");
    EXPECT_FALSE(findShowing("tutorial"));
}

TEST_P(RoomChoice, TheFormOfTheDailyBonusLeavesPlayNowAsItWas) {
    boot({.user = "ana", .portrait = portrait()});
    // With these values a signed-in user still lands on Play Now, which the form is then opened
    // over. The online count is sent before the game is chosen and has to be there when the view
    // appears.
    QXMEUser::getInstance()->newUser = true;
    QXMEUser::getInstance()->avatar = "photo";
    Register::getInstance().setValue("oldUser", {});
    Register::getInstance().setValue("playOnPC", true);
    server.call("GameChoiceScreen.setUsersOnline", Map{{"domino", 1}});
    chooseGame("domino");
    EXPECT_EQ(textOf("playRank/txt"), "1 online");
    const auto openForm = [this] {
        server.call("RoomChoiceScreen.showDailyBonus", 300, 1, listOf(100, 200, 300, 500, 1000), true);
        EXPECT_TRUE(showsText(tr("completeProfile")));
        tap("DailyBonusPopUp/more");
        wait(0.1s);
    };
    // The header counts as in front when a touch can reach its menu button. Play Now normally
    // covers it, the form brings it forward, and each way out of the form must put it back behind.
    const auto isHeaderInFront = [this] { return touchPoint(showing("userTop/menu")).has_value(); };
    EXPECT_FALSE(isHeaderInFront());
    openForm();
    type("userName", "Ana Lima");
    tap("profile/save");
    // Back is pressed while the save is still unanswered. The form closes, and the answer that
    // comes later must still be reported without bringing the header forward.
    pressBack();
    pressBack();
    EXPECT_FALSE(findShowing("profile/save"));
    server.answer("updateUserData", true);
    EXPECT_TRUE(showsText(tr("updateDataSucess")));
    tap("ConfirmOverlay2/ok");
    EXPECT_FALSE(isHeaderInFront());
    picture("play-now-after-form");

    openForm();
    // Opening the menu from the header closes the form. Portrait shows a menu with a config entry,
    // landscape goes straight to the settings screen.
    tap("userTop/menu");
    EXPECT_FALSE(findShowing("profile/save"));
    EXPECT_TRUE(touchPoint(showing(portrait() ? "MenuTopMc/config" : "ConfigScreen")));
    pressBack();
    EXPECT_FALSE(isHeaderInFront());

    openForm();
    tap("userTop/back");
    // The tap on the header's back must close the form and not fall through to the button beneath
    // it, which would leave Play Now.
    EXPECT_TRUE(findShowing("playBot")) << "Play Now's own button lies under the header's";
}

TEST_P(RoomChoice, OfflineOnlyPracticePlays) {
    openRooms("domino", {.portrait = portrait()});
    picture("rooms-offline");
    for (const char* room : {"RANKEADAPRO", "TORNEIO", "GALERA", "RANKEADA"}) {
        tap(room);
        EXPECT_TRUE(showsText(tr("youNeedInternetToPlayWithOtherPpl"))) << room;
        tap("ConfirmOverlay2/ok");
    }
    // Practice needs no server, so it reaches a table although no user or connection was given.
    tap("TREINO");
    waitUntil(&ScreenStack::isTableActive, 3s);
    EXPECT_EQ(Selection::selectedRoomType, "TREINO");
}

TEST_F(RoomChoice, TheWinnersHeadingShowsWithoutWinners) {
    server.reply("getLastWinners", Value::List());
    Clip& layout = *openRooms("buraco", {.user = "ana"}).background;
    const Point start = showing("GALERA").stageBounds().center();
    // A drag of 100 upwards from a room makes the panel load; the wait gives it time to arrive.
    dragAt(start, start - Point{0, 100});
    wait(2s);
    const Clip& winners = layout.child("list.content.sc.panel.winners");
    // An assertion that stops the test, because scrolling to a hidden block and taking its picture
    // would prove nothing.
    ASSERT_TRUE(winners.visible());
    scrollTo(winners);
    shot("lobby-no-winners");
}

TEST_P(RoomChoice, ShowsCountsAndLoadsThePlayerPanelOnTheFirstDrag) {
    scriptPlayerPanel();
    Clip& layout = *openRooms("buraco", {.user = "ana", .portrait = portrait(), .locale = "_en_US"}).background;
    EXPECT_EQ(server.last("requestUsersOnline"), listOf("buraco"));
    // Keys join room and game in lower case, so "galera_buraco" feeds GALERA. RANKEADA has no
    // entry here and shows 0.
    server.call("RoomChoiceScreen.setUsersOnline", Map{{"treino_buraco", 310},
                                                       {"galera_buraco", 1204},
                                                       {"rankeadapro_buraco", 88},
                                                       {"torneio_buraco_Level1", 16}});
    EXPECT_EQ(textOf("GALERA/players"), "1204");
    EXPECT_EQ(textOf("RANKEADA/players"), "0");
    // Nothing of the panel is fetched until the player first drags the list.
    EXPECT_EQ(server.count("getPlayerPerformance"), 0);
    picture("rooms");

    // The drag begins on a room on purpose: it must scroll and load the panel without entering
    // that room.
    const Point start = showing("GALERA").stageBounds().center();
    dragAt(start, start - Point{0, 100});
    wait(2s);
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
    EXPECT_EQ(server.last("getMyAchievements"), listOf("notHave", "buraco"));
    // The third value is the period and the last one tells whether to rank friends only; the taps
    // below change them to "day" and true.
    EXPECT_EQ(server.last("requestRankingData"), listOf("buraco", 20, "allways", false));

    Clip& panel = layout.child("list.content.sc.panel");
    for (const char* block : {"stats", "achievBar", "rankingPanel"}) {
        scrollTo(panel.child(block));
        EXPECT_TRUE(panel.child(block).visible()) << block;
        picture(std::string("panel-") + block);
    }
    EXPECT_TRUE(showsText("Regras")) << "a nick is never translated";
    EXPECT_EQ(panel.text("winners.player_3.nick").text(), "edu");

    // The second line lacks its points and must be left out instead of shown half filled. The
    // reply is set before the period changes, as that tap fetches the rows anew.
    server.reply("requestRankingData", listOf("1:bia:10", "2:short"));
    scrollTo(panel.child("rankingPanel.friendsCheckbox"));
    tap("rankingPanel/day");
    EXPECT_EQ(server.last("requestMyRanking"), listOf("buraco", "day"));
    tap("friendsCheckbox");
    EXPECT_EQ(server.last("requestRankingData"), listOf("buraco", 20, "day", true));
    // One request came from loading the panel and one from the change of period. The friends box
    // reloads the list but not the player's own place.
    EXPECT_EQ(server.count("requestMyRanking"), 2);
    EXPECT_FALSE(showsText("Regras") || showsText("short"));
}

TEST_F(RoomChoice, FewRoomsLoadThePanelAtOnceAndTheListIsCached) {
    scriptPlayerPanel();
    // With just two rooms the panel is there without a drag. For chess no achievements are
    // requested.
    server.reply("getAvaibleRooms", listOf("TREINO", "GALERA"));
    openRooms("chess");
    EXPECT_TRUE(findShowing("stats"));
    EXPECT_EQ(server.count("getMyAchievements"), 0);
    pressBack();
    chooseGame("chess");
    EXPECT_TRUE(findShowing("GALERA"));
    // The second visit shows the rooms from the list kept from the first.
    EXPECT_EQ(server.count("getAvaibleRooms"), 1);
}

TEST_F(LobbyTest, RoomsWithPeopleAskForALoginFirst) {
    openRooms("buraco", {.online = true});
    tap("GALERA");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > AskProfileScreen");
    pressBack();
    // This flag decides which screen a guest meets: without it the profile question, with it the
    // login. In neither case may a room be entered first.
    Register::getInstance().setValue("nonGuestAlreadyUsed", true);
    tap("RANKEADAPRO");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > LoginScreen");
    EXPECT_EQ(server.count("initRoom"), 0);
}

TEST_P(RoomChoice, ABingoLoungeIsAskedForByItsLevel) {
    server.reply("getAvaibleRooms", listOf("LEVEL_1", "LEVEL_2:300", "LEVEL_3"));
    // The refusal is scripted ahead, so the tap runs the whole way: request, error text, and the
    // spinner taken off again.
    server.fail("enterBingoGame", "Salão cheio");
    auto& rooms = openRooms("bingo", {.user = "ana", .portrait = portrait()});
    picture("rooms-bingo");
    tap("LEVEL_3");
    // Lounges are numbered from 0 in the request, so LEVEL_3 is sent as 2, while the selected room
    // type keeps the 3.
    EXPECT_EQ(server.last("enterBingoGame"), listOf(2, false, false));
    EXPECT_EQ(Selection::selectedRoomType, "bingo_level_3");
    EXPECT_TRUE(showsText("Salão cheio"));
    EXPECT_FALSE(Dialogs::hasSimpleLoading());

    // Clears the record, so that the request read next can come from playBingo alone.
    server.forget();
    rooms.playBingo();
    EXPECT_EQ(server.last("enterBingoGame").at(0), 2);
}

TEST_P(RoomChoice, TheSkinsLayoutHasItsOwnPlayButtonAndNoBar) {
    // Set before boot, so that the app already starts on this device.
    scripted<ScriptedDevice>().facts.manufacturer = DeviceFacts::IOS;
    boot({.user = "ana", .portrait = portrait(), .edition = "truco"});
    showAllRooms();
    picture("rooms-skins");
    EXPECT_FALSE(findShowing("LobbyBottomBar"));
    tap("jogar");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > RankeadaProScreen");
}

TEST_P(RoomChoice, TheRankingScreenAsksByPeriodAndReplacesItsRows) {
    openRooms("chess", {.user = "ana", .portrait = portrait()});
    tap("openRanking");
    EXPECT_FALSE(findShowing("LobbyBottomBar/chat")) << "there is none here";
    EXPECT_EQ(server.last("requestMyRanking"), listOf("chess", "ana", "DAY"));
    roomCall("setMyRanking", "42:ana:1530");
    // An entry without its three parts is ignored: the place stays 42 from the call before.
    roomCall("setMyRanking", "short");
    roomCall("setRanking", rankingOf(30));
    EXPECT_EQ(textOf("myPos"), "42º");
    picture("ranking");

    tap("allways");
    EXPECT_EQ(server.last("requestRanking"), listOf("chess", 0, 100, "ALLWAYS"));
    // New rows replace the old ones. joca, first in the earlier list, must be gone.
    roomCall("setRanking", listOf("1:bia:10"));
    EXPECT_TRUE(showsText("bia"));
    EXPECT_FALSE(showsText("joca"));
    tap("RankingScreenHoriz/back");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
}

TEST_P(RoomChoice, AVisitorsRankingBecomesHisOwnHoweverHeLogsIn) {
    acceptLogin("ana");
    Register::getInstance().setValue("nonGuestAlreadyUsed", true);
    openRooms("chess", {.online = true, .portrait = portrait()});
    // The first round logs in by typing on the login screen, the second by a login event from the
    // server. Both must return to the ranking with the period that the visitor had chosen.
    for (const bool typed : {true, false}) {
        // As a practice game leaves it that the server has never opened.
        QXMEUser::setInstance(std::make_shared<QXMEUser>(QXMEUser::OFFLINE_ID, tr("player")));
        // Empties the record for each round, so that the count of 0 speaks of this visitor and not
        // of the round before.
        server.forget();
        tap("openRanking");
        EXPECT_EQ(textOf("myPos") + textOf("myNick"), "0ºJogador");
        EXPECT_EQ(server.count("requestMyRanking"), 0);
        // Chosen while still a visitor; the request after the login has to carry WEEK and not the
        // period the screen opens with.
        tap("week");
        if (typed) {
            tap("LobbyBottomBar/performance");
            type("loginField", "ana");
            tap("loginButton");
        } else {
            server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "secret"));
        }
        wait(1s);
        ASSERT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > RankingScreen");
        EXPECT_EQ(server.last("requestMyRanking"), listOf("chess", "ana", "WEEK"));
        pressBack();
    }
}

TEST_F(RoomChoice, TheRankingSpeaksTheLanguageThatWasChosenOverIt) {
    openRooms("chess", {.user = "ana", .locale = "_en_US"});
    server.reply("getTindrelFriends", listOf(Value::List(), Value::List()));
    // Answers whenever the place is requested, so the ranking is filled on opening and also if it
    // asks again after the change of language.
    server.on("requestMyRanking", [this](const Value::List&) { roomCall("setMyRanking", "42:ana:1530"); });
    tap("openRanking");
    EXPECT_EQ(textOf("myPoints"), "1530 points");
    tap("LobbyBottomBar/tindrel");
    tap("userTop/menu");
    tap("language");
    tapText("español");
    wait(1s);
    // Two steps back uncover the ranking, which stayed open underneath while the language changed.
    pressBack();
    pressBack();
    ASSERT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > RankingScreen");
    EXPECT_EQ(textOf("myPoints"), "1530 puntos");
}

} // namespace
} // namespace kelmora::test
