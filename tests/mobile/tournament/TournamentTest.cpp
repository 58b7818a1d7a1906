/*
 * Walks through the tournament screens against a scripted server, from the choice of a level
 * through the waiting room and the round to the final standings. The fixture supplies default
 * replies, openChoice and openRound bring the app to a known screen, and say delivers the calls
 * that the server makes by itself. A test changes a reply before the step that asks for it, or
 * holds the request and answers it later to fix the order of events. Some checks read static
 * members of the screens, which outlive a single screen object.
 */
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/tournament/TournamentChoiceScreen.h"
#include "mobile/tournament/TournamentFinalScreen.h"
#include "mobile/tournament/TournamentPreScreen.h"
#include "mobile/tournament/TournamentRoundScreen.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"
#include "support/wire/TournamentRecords.h"

namespace kelmora::test {
namespace {

Value team(int id, int pos, Value::List players, int wins, int points) {
    return TournamentRecord("Team", {{"id", id}, {"pos", pos}, {"players", players}, {"pv", wins}, {"pj", points}});
}

// All three maps are keyed by team id. A team may be missing from points or wins, and its players
// may be null, which the round screen shows as a bye.
Value game(int id, Map teams, Map points = {}, Map wins = {}) {
    return TournamentRecord("Game", {{"id", id}, {"teams", teams}, {"points", points}, {"teamsPVs", wins}});
}

/// Ana's pair pinned, then `count` teams with hers in last place.
Value::List standings(int count) {
    // The same record opens and closes the list, so the result has count + 1 entries. For
    // standings(3) these are Ana's pair, jogador1 with 1999 points, jogador2 with 1998, and Ana's
    // pair again at place 3.
    const Value mine = team(0, count, listOf("ana", "bia"), 0, 0);
    Value::List teams{mine};
    for (int id = 1; id < count; ++id)
        teams.push_back(team(id, id, listOf("jogador" + std::to_string(id)), 1, 2000 - id));
    teams.push_back(mine);
    return teams;
}

class Tournament : public AppTest {
protected:
    Tournament() {
        // These are defaults for the whole fixture. A test that needs other times or levels
        // replaces the reply before the screen asks for it. Level ids start at 0 and the choice
        // buttons at 1, so choice3 stands for level 2.
        server.reply("getOrderedTournamentTimes", listOf("14:00", "15:00", "16:00", "17:00"));
        server.reply("getTournamentDataAndType", listOf(tournamentLevel(0, "advanced", "top500", 0, false),
                                                        tournamentLevel(1, "intermediary", "top2000", 9000),
                                                        tournamentLevel(2, "beginner", "kelTournament", 250),
                                                        tournamentLevel(3, "freeLevel", "openTournament", 0)));
        // There is one list for each start after the first, and in it one count for each level.
        // The third start with level 1 therefore reads 6, and the second start with level 2 reads
        // 3.
        server.reply("getAllSubscribedPlayers", listOf(listOf(1, 2, 3, 4), listOf(5, 6, 7, 8), listOf(0, 0, 0, 0)));
        server.reply("getTournamentBonus", 35);
        server.reply("checkIfSubscribed", false);
    }

    // Replies that differ from the defaults must be set before this call, because the times and
    // levels are asked for on the way.
    void openChoice(bool portrait = false, const std::string& locale = {}) {
        boot({.user = "ana", .portrait = portrait, .locale = locale});
        chooseGame("domino");
        showAllRooms();
        // The counts are static and are filled in before the tap, so that the tournament screen
        // finds them when it opens. Level 3 then shows 150 and level 2 shows 42.
        RoomChoiceScreen::onlineUsers = {{"torneio_domino_Level0", 150}, {"torneio_domino_Level1", 42}};
        tap("TORNEIO");
        wait(1s);
    }
    void openRound() {
        openChoice();
        // Level 3 asks for no fee, so one tap leads to the waiting room, and the server's call
        // then opens the round.
        tap("choice4");
        say("initTournamentRound", 1);
    }
    template <class... A>
    void say(const std::string& method, const A&... args) {
        server.call("QXMERoomSystemListener." + method, args...);
    }
    static const std::string& textAt(std::string_view path) { return activeScreen().background->text(path).text(); }
    // The rows are taken to be the last child of the scrolled clip. Anything added after them
    // there would make this return the wrong clip, or throw if it is no Clip.
    static const Clip& rows() {
        return dynamic_cast<const Clip&>(*activeScreen().background->child("sc").children().back());
    }
    // The layout is switched first, because reinit builds the screen again for the orientation
    // that is then in force.
    void turnDevice() {
        Layout::turnTo(!Layout::isLandscape());
        activeScreen().reinit();
        settle();
    }
};

// The parameter is true for portrait. It also goes into the names of the shots, so that the two
// runs don't write over each other.
class TournamentRoad : public Tournament, public testing::WithParamInterface<bool> {
protected:
    void look(const std::string& what) { shot("tournament-" + what + (GetParam() ? "-portrait" : "-landscape")); }
};

TEST_P(TournamentRoad, LeadsFromTheFeeToTheFinalStandings) {
    // Portrait runs with the default locale and landscape with _en_US, which is why the balance at
    // the end is expected as 7.500 in one and 7,500 in the other.
    openChoice(GetParam(), GetParam() ? "" : "_en_US");
    FacebookUtil::facebookID = "77";
    look("choice");
    tap("choice3");
    look("fee");
    tap("SubscriptionDialog/ok");
    EXPECT_EQ(server.last("initRoom").at(2), Value("DOMINO"));
    EXPECT_EQ(server.last("initRoom").at(4), Value(2));
    // The 42 is the online count of level 2, taken from the Level1 entry that openChoice has set.
    EXPECT_EQ(server.last("getTournamentBonus"), listOf("domino", 42));
    say("onNextTournamentStarts", "01:00:00");
    say("updateUsersCount", 150, 60);
    wait(1s);
    EXPECT_EQ(textAt("sc.startTime"), "00:59:59");
    EXPECT_NEAR(showing("termometer/bar").height(), 108, 0.1);
    look("waiting");
    tap("remember");
    EXPECT_EQ(server.last("subscribePlayerInTournament"), listOf("domino", 2, "14:00"));
    EXPECT_TRUE(showsText(tr("tournamentReminderSet")));

    say("setTimeRemainingRound", "00:12:00");
    say("updateResults", standings(8));
    const Map mine{{0, listOf("ana", "bia")}, {1, listOf("jogador1", "Maria_Eduarda")}};
    // The three games cover different shapes of row: the user's pair against another team, a team
    // whose opponent is null, and four teams of which only one has points.
    say("onStartRound",
        listOf(game(1, mine), game(2, {{2, nullptr}, {3, listOf("caio")}}, {{2, 9}, {3, 3000}}),
               game(3, {{4, listOf("davi")}, {5, listOf("eva")}, {6, listOf("fred")}, {7, listOf("gil")}}, {{5, 12}})),
        1, 5);
    EXPECT_EQ(textAt("gamesTab.curRound"), "1/5");
    EXPECT_FALSE(showing("TournamentGameRow").child("leftTrophy").visible());
    tap("classTab");
    say("updateRoundGame", game(1, mine, {{0, 2500}, {1, 300}}, {{0, 1}, {1, 0}}));
    EXPECT_TRUE(showsText("BYE"));
    look("games");
    tap("classTab");
    // Ana's pair starts last of eight. The result gives it 1 win and 2500 points and leaves
    // jogador1 with none, so the best of the rest is jogador2 with 1 win and 1998 points, and the
    // pair moves up to first.
    EXPECT_EQ(TournamentRoundScreen::myPosition, 1);
    look("standings");

    Value::List teams{team(0, 1, listOf("ana", "bia"), 5, 12500)};
    // Second place has 5 wins, as many as Ana's pair, but 9000 / 2 = 4500 points against 12500, so
    // the order agrees with wins first and points second.
    for (int place = 2; place <= 7; ++place)
        teams.push_back(team(place, place, listOf("jogador" + std::to_string(place)), 7 - place, 9000 / place));
    say("showFinalStandings", teams, listOf(300, 150, 80), listOf(listOf(12, 9), listOf(30)), listOf(2500, 800));
    EXPECT_EQ(textAt("levelHeader"), "V$");
    look("final");
    // Seeing the final standings doesn't leave the room. The back press does, and it must do so
    // exactly once.
    EXPECT_EQ(server.count("exitRoom"), 0);
    // The new balance is in place before the back press, so that the amount checked below can't be
    // one read before the tournament.
    server.reply("getUserCoins", 7500);
    pressBack();
    EXPECT_EQ(server.calls("exitRoom"), std::vector<Value::List>(1, listOf("ana")));

    wait(2s);
    EXPECT_TRUE(showsText(GetParam() ? "7.500" : "7,500")) << "the balance after the tournament";

    // The fee is not asked for twice.
    tap("choice3");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > TournamentChoiceScreen > TournamentPreScreen");
    // Two steps back reach the rooms, so the next tap on TORNEIO opens the levels afresh and asks
    // for the times again.
    pressBack();
    pressBack();
    server.reply("getOrderedTournamentTimes", listOf("15:00", "16:00", "17:00", "18:00"));
    tap("TORNEIO");
    wait(1s);
    tap("choice3");
    EXPECT_TRUE(findShowing("SubscriptionDialog")) << "the next hour has its own";
    tap("SubscriptionDialog/ok");
    pressBack();
    // The alias changes while the start stays at 15:00, so the new question can come only from the
    // change of user.
    QXMEUser::getInstance()->alias = "bia";
    tap("choice3");
    EXPECT_TRUE(findShowing("SubscriptionDialog")) << "and so has the next user";
}

INSTANTIATE_TEST_SUITE_P(Orientations, TournamentRoad, testing::Bool());

TEST_F(Tournament, AStartThatHasPassedIsNotOfferedNorTakenForTheNext) {
    openChoice();
    tap("choice3");
    tap("SubscriptionDialog/ok");
    // The reply has to change before the back press, since returning to the levels is what fetches
    // the times again.
    server.reply("getOrderedTournamentTimes", listOf("15:00", "16:00", "17:00", "18:00"));
    pressBack();
    EXPECT_EQ(textAt("time1.time"), "15:00") << "back from the waiting room";
    tap("choice3");
    EXPECT_TRUE(findShowing("SubscriptionDialog")) << "the next start has a fee of its own";

    server.reply("getOrderedTournamentTimes", listOf("16:00", "17:00", "18:00", "19:00"));
    // The wait is a little over a minute, within which the open screen fetches the times by
    // itself. The fee dialog stays up meanwhile and must then act on the new first start.
    wait(61s);
    EXPECT_EQ(textAt("time1.time"), "16:00") << "while the levels are open";
    wait(Dialogs::NOTICE_TIME);
    tap("SubscriptionDialog/ok");
    tap("remember");
    EXPECT_EQ(server.last("subscribePlayerInTournament"), listOf("domino", 2, "16:00"));
    pressBack();

    // The third of these times is 18:00. After the next refresh 18:00 stands second, so a choice
    // kept by position would subscribe for 19:00.
    tap("time3");
    server.reply("getOrderedTournamentTimes", listOf("17:00", "18:00", "19:00", "20:00"));
    wait(61s);
    tap("choice3");
    EXPECT_EQ(server.last("subscribePlayerInTournament"), listOf("domino", 2, "18:00")) << "the time that was chosen";
}

TEST_F(Tournament, TimesThatComeLastKeepTheFeesQuestionAndReachNoOtherScreen) {
    // A held request stays open until the test answers it, so the levels and the fee can be used
    // here before any time is known.
    server.hold("getOrderedTournamentTimes");
    openChoice();
    tap("choice3");
    // The times arrive behind the open fee dialog. It must stay, and the reminder afterwards must
    // carry the first of them.
    server.answer("getOrderedTournamentTimes", listOf("14:00", "15:00", "16:00", "17:00"));
    wait(Dialogs::NOTICE_TIME);
    tap("SubscriptionDialog/ok");
    tap("remember");
    EXPECT_EQ(server.last("subscribePlayerInTournament"), listOf("domino", 2, "14:00"));
    pressBack();

    wait(61s);
    tap("choice4");
    wait(7s);
    // Both late answers arrive while the waiting room is in front. With the levels held, any
    // request for them that the answers set off would stay open and show as loading.
    server.hold("getTournamentDataAndType");
    server.answer("getOrderedTournamentTimes", listOf("15:00", "16:00", "17:00", "18:00"));
    server.answer("getOrderedTournamentTimes", listOf("15:00", "16:00", "17:00", "18:00"));
    wait(1s);
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
}

TEST_F(Tournament, LaterTimesSubscribeButLockedAndDearLevelsStayShut) {
    openChoice();
    tap("time3");
    // The third start takes the second list of subscribers, where level 1 has 6.
    EXPECT_EQ(textAt("choice2.enter.players"), "6");
    tap("choice1");
    EXPECT_EQ(server.count("subscribePlayerInTournament"), 0);
    tap("choice2");
    EXPECT_EQ(server.last("subscribePlayerInTournament"), listOf("domino", 1, "16:00"));
    // The answer carries the level and its new count, so only the number on that button changes. A
    // null answer, as further down, means that the player was subscribed already.
    server.answer("subscribePlayerInTournament", listOf(1, 7));
    EXPECT_EQ(textAt("choice2.enter.players"), "7");
    tap("box/ok");
    tap("choice2");
    server.answer("subscribePlayerInTournament", nullptr);
    EXPECT_TRUE(showsText(tr("alreadySubscribed")));
    tap("box/ok");

    // At the first start the buttons lead into the tournament and show players online. At a later
    // start they subscribe and show subscribers.
    tap("time1");
    EXPECT_EQ(textAt("choice4.enter.players"), "150");
    tap("choice1");
    tap("choice2");
    tap("SubscriptionDialog/ok");
    pressBack();
    EXPECT_FALSE(findShowing("SubscriptionDialog"));
    EXPECT_TRUE(ScreenStack::activeAs<TournamentChoiceScreen>());
    pressBack();
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
}

TEST_F(Tournament, ASingleLevelIsOpenAndCountedAsTheBeginners) {
    // The record ends in the same false that keeps level 0 shut in the test above, yet a level
    // that stands alone can be chosen.
    server.reply("getTournamentDataAndType", listOf(tournamentLevel(2, "advanced", "kelTournament", 0, false)));
    server.reply("subscribePlayerInTournament", listOf(2, 4));
    openChoice();
    EXPECT_FALSE(findShowing("choice2"));
    // The id is 2, and the count comes from the Level1 entry. At the second start the count is the
    // third number of the first list, 3, until the subscription answers with 4.
    EXPECT_EQ(textAt("choice1.enter.players"), "42");
    tap("time2");
    EXPECT_EQ(textAt("choice1.enter.players"), "3");
    tap("choice1");
    EXPECT_EQ(textAt("choice1.enter.players"), "4");
}

TEST_F(Tournament, AnInvitationChoosesItsLevelOnceTheLevelsAreKnown) {
    // With the levels held, the invitation is accepted before the app knows which levels exist, so
    // it has to be remembered until the answer comes.
    server.hold("getTournamentDataAndType");
    boot({.user = "ana"});
    // The last argument is the level with its sign turned: -3 leads to level 3, and -2 in the next
    // test to level 2.
    server.call("Tindrel.showInviteGameNotification", "bia", "DOMINO", "TORNEIO", -3);
    wait(Dialogs::NOTICE_TIME);
    tapText(tr("yes"));
    wait(3s);
    server.answer("getTournamentDataAndType", listOf(tournamentLevel(3, "freeLevel", "openTournament", 0)));
    EXPECT_EQ(activeScreen<TournamentPreScreen>().selectedLevel, 3);
    server.call("Tindrel.showInviteGameNotification", "bia", "DOMINO", "GALERA", 1);
    EXPECT_FALSE(showsText(tr("yes")));
}

TEST_F(Tournament, AFeeThatIsAskedForUnaskedIsNotAcceptedByATapMeantForTheLevels) {
    openChoice();
    server.call("Tindrel.showInviteGameNotification", "bia", "DOMINO", "TORNEIO", -2);
    wait(Dialogs::NOTICE_TIME);
    tapText(tr("yes"));
    waitUntil([this] { return findShowing("SubscriptionDialog") != nullptr; });
    // The dialog opened by itself a moment ago, so this tap falls within NOTICE_TIME and must do
    // nothing. The same tap is accepted after the wait.
    tap("SubscriptionDialog/ok");
    EXPECT_TRUE(findShowing("SubscriptionDialog"));
    wait(Dialogs::NOTICE_TIME);
    tap("SubscriptionDialog/ok");
    EXPECT_EQ(activeScreen<TournamentPreScreen>().selectedLevel, 2);
}

TEST_F(Tournament, AnInvitationToTheFirstLevelIsFollowedFromTheTournamentsThemselves) {
    openChoice();
    // Level 0 has no negative form, so it arrives as a plain 0 and must still be taken as a level.
    server.call("Tindrel.showInviteGameNotification", "bia", "DOMINO", "TORNEIO", 0);
    wait(Dialogs::NOTICE_TIME);
    tapText(tr("yes"));
    wait(3s);
    EXPECT_EQ(activeScreen<TournamentPreScreen>().selectedLevel, 0);
}

TEST_F(Tournament, ARefusedReminderCanBeAskedForAgain) {
    server.fail("subscribePlayerInTournament", "refused");
    openChoice();
    tap("choice4");
    // The count runs on over both rounds, so it shows that the second tap sends a request of its
    // own and isn't blocked by the first refusal.
    for (const int attempts : {1, 2}) {
        tap("remember");
        EXPECT_EQ(server.count("subscribePlayerInTournament"), attempts);
        tap("ConfirmOverlay2/ok");
        EXPECT_FALSE(showsText(tr("tournamentReminderSet")));
    }
    server.reply("subscribePlayerInTournament", listOf(3, 1));
    tap("remember");
    EXPECT_TRUE(showsText(tr("tournamentReminderSet")));
}

TEST_F(Tournament, AResumedTournamentOpensItsWaitingRoomWhichSurvivesATurn) {
    openChoice();
    pressBack();
    // The stored fields come back in another order when the table is entered again: user, fourth,
    // third, first, second, which gives ana, 4, 1, seed, P1.
    Register::getInstance().setValue("lastGameData", listOf("seed", "P1", 1, 4, "TORNEIO", "DOMINO", 0, "ana", "2"));
    TournamentChoiceScreen::resume(2);
    say("onNextTournamentStarts", "00:00:05");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > TournamentPreScreen");
    // The start is empty because the waiting room was opened by resume, without a time having been
    // chosen.
    EXPECT_EQ(server.last("checkIfSubscribed"), listOf("domino", 2, ""));
    // The five seconds are counted by the screen, so building it again must carry on from the time
    // left. After two seconds 00:00:03 remains.
    turnDevice();
    wait(2s);
    EXPECT_EQ(textAt("sc.startTime"), "00:00:03");
    EXPECT_EQ(server.count("initRoom"), 2);

    say("initTournamentRound", 1);
    say("reenterTable");
    wait(1s);
    EXPECT_EQ(server.calls("reenterTable"), std::vector<Value::List>(1, listOf("ana", 4, 1, "seed", "P1")));
}

TEST_F(Tournament, TheQueueIsOfferedOnlyWhileNoOtherBoxIsOpen) {
    openChoice();
    tap("choice4");
    // The error box is open when the first offer comes, so the offer has to be made again after
    // the box is closed.
    say("onErrorMessage", "Calma");
    say("showEnterQueueDialog", 3, 1);
    EXPECT_TRUE(ScreenStack::activeAs<TournamentPreScreen>());
    tap("box/ok");
    say("showEnterQueueDialog", 3, 1);
    EXPECT_TRUE(showsText(tr("tournamentQueueDesc", 3)));
    // Closing the box declines the place in the queue and must send nothing. Only its ok button
    // calls enterQueue.
    tap("box/close");
    EXPECT_EQ(server.count("enterQueue"), 0);
    say("showEnterQueueDialog", 4, 1);
    tap("box/ok");
    server.answer("enterQueue", true);
    EXPECT_TRUE(showsText(tr("enterQueueOk")));
}

TEST_F(Tournament, TheRoundGoesOnUnderTheTable) {
    openRound();
    say("setTimeRemainingRound", "00:10:00");
    say("showGameUserInterface", "DOMINO", "P1");
    wait(3s);
    auto& table = activeScreen<GameScreen>();
    // Three seconds pass with the table in front, so the static time shows that the round screen
    // goes on counting underneath.
    EXPECT_EQ(TournamentRoundScreen::remainingRoundTime, "00:09:57");
    say("showEnterQueueDialog", 3, 1);
    EXPECT_FALSE(showsText(tr("tournamentQueueDesc", 3)));
    say("showWarningGameEnded", 1, "Tempo esgotado");
    EXPECT_TRUE(showsText("Tempo esgotado"));
    // The table closes while the warning is showing. The warning must outlast it, as the next tap
    // still needs its button.
    table.forceClose();
    tap("box/ok");

    tap("mainMenu");
    tapText(tr("no"));
    EXPECT_TRUE(ScreenStack::activeAs<TournamentRoundScreen>());
    tap("mainMenu");
    tapText(tr("yes"));
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_EQ(server.count("exitRoom"), 1);
}

TEST_F(Tournament, TheStandingsComeInBatchesAndATurnKeepsTabAndClock) {
    openRound();
    // This makes 120 entries with the pinned one. They are drawn 51 at a time, so the rows number
    // 51, then 102, then 120.
    say("updateResults", standings(119));
    say("setTimeNextRound", "00:01:00");
    tap("classTab");
    EXPECT_EQ(rows().numChildren(), 51);
    const Rect window = activeScreen().background->child("sc.hitbox").stageBounds();
    for (const int drawn : {102, 120}) {
        // Each flick drags from the bottom of the window to its top. The limit of 30 ends the loop
        // if no more rows are drawn, and the check after it then fails.
        for (int flick = 0; flick < 30 && rows().numChildren() < drawn; ++flick)
            dragAt({window.center().x, window.bottom() - 10}, {window.center().x, window.y + 10});
        EXPECT_EQ(rows().numChildren(), drawn);
    }
    const std::string time = textAt("round.time");
    turnDevice();
    EXPECT_EQ(rows().numChildren(), 51);
    EXPECT_EQ(textAt("round.time"), time);
    EXPECT_EQ(textAt("round.title"), tr("nextRoundIn"));
}

TEST_F(Tournament, TheBandFollowsTheUsersGameAndOnlyTheRoundsTimeReachesTheTableAtOnce) {
    openRound();
    say("updateResults", standings(3));
    const Value duel = game(1, {{0, listOf("ana", "bia")}, {1, listOf("jogador1")}});
    // The first value is a game with Ana in it and the second is null, so the band has to appear
    // and then go away again.
    for (const Value& own : {duel, Value()}) {
        say("endTournamentTurn", listOf(own));
        tap("classTab");
        EXPECT_EQ(findShowing("myPlayerListBackground") != nullptr, !own.isNull());
    }

    say("setTimeRemainingRound", "00:10:00");
    wait(0.7s);
    // The second time comes 0.7 s after the first. If the ticks still ran from the first, two
    // would fall within the 2.2 s in all and leave 00:00:58. Counted from the second, one falls
    // within 1.5 s and leaves 00:00:59.
    say("setTimeNextRound", "00:01:00");
    EXPECT_EQ(TournamentRoundScreen::remainingRoundTime, "00:10:00");
    wait(1.5s);
    EXPECT_EQ(TournamentRoundScreen::remainingRoundTime, "00:00:59") << "its seconds count from the server's word";
}

TEST_F(Tournament, OnlyTheRoundScreenClosesAChatThatIsAskedForAgain) {
    // The chat is asked for twice in a row, so the result is false just where the second request
    // closes what the first has opened.
    const auto staysOpen = [] {
        activeScreen().openChat();
        activeScreen().openChat();
        return activeScreen().background->child<Chat>("chat").open;
    };
    openChoice();
    tap("choice4");
    EXPECT_TRUE(staysOpen());
    say("initTournamentRound", 1);
    EXPECT_FALSE(staysOpen());
    say("showFinalStandings", standings(2), listOf(), listOf());
    EXPECT_TRUE(staysOpen());
}

TEST_F(Tournament, TheFinalStandingsLeadToTheNextTournament) {
    openRound();
    // The weak pointer doesn't keep the round screen alive, so it expires once the final standings
    // have replaced the screen and nothing else holds it.
    const std::weak_ptr round = ref(activeScreen());
    say("showFinalStandings", standings(2), listOf(), listOf(listOf(12, 0)));
    EXPECT_TRUE(showsText("12"));
    wait(1s);
    EXPECT_TRUE(round.expired());
    say("onNextTournamentStarts", "15:00");
    EXPECT_EQ(server.last("checkIfSubscribed"), listOf("domino", 3, "15:00"));
}

} // namespace
} // namespace kelmora::test
