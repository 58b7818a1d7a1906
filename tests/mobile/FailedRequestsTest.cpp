/*
 * Checks that a request which fails, hangs or cannot be sent is told to the player, loses nothing
 * that was typed and opens or stores nothing by mistake. Player gathers the ways to reach the
 * controls, and tables of Case name a server call with the steps that trigger it. The
 * parameterised tests hold that call, run the steps, then raise an error or answer, and compare
 * texts, settings and opened pages. A held or failing answer must be set before the steps run, or
 * the default reply would get there first. The single tests at the end cover rewards, photos,
 * bingo and practice tables.
 */
#include "mobile/game/QXMEUser.h"
#include "mobile/game/TournamentRecords.h"
#include "mobile/graphics/account/AskProfileScreen.h"
#include "mobile/graphics/account/ChangeProfileScreen.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/component/Card.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/social/friends/MessageScreen.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/graphics/table/GameMenu.h"
#include "mobile/serialization/BingoCard.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Resources.h"
#include "platform/display/Image.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedKits.h"

#include <gmock/gmock.h>

#include <fstream>

namespace kelmora::test {
namespace {

using Steps = std::initializer_list<std::string_view>;

// Typed as a bug report and as an opinion, and searched for again on the screen after the failure.
const std::string LONG_TEXT = "A mesa parou no meio da partida de ontem à noite.";

/// The one tournament level of a game, as the server sends it.
struct OpenLevel : SerializationBase {
    Map toMap() const override { return {{"index", 2}, {"type", "freeLevel"}, {"title", "openTournament"}}; }
    std::string getClassName() const override { return "com.vorlune.mobile.graphics.tournament.QXMETournamentData"; }
    void describe(RecordFields&) override {}
};

/// The ways to each control that asks the server for something.
struct Player : TableTest {
    using AppTest::activeScreen, AppTest::boot, AppTest::chooseGame, AppTest::server, AppTest::showAllRooms;
    using AppTest::scrollTo, TableTest::call, TableTest::table;

    // These answers let the screens on the way to a control open normally. They are set before the
    // app boots, so a case or a test can still replace one of them with its own reply, failure or
    // hold.
    Player() {
        server.reply("getTindrelFriends", listOf(listOf("bia"), listOf()));
        server.reply("requestPlayerData", listOf(7, 12, 30, false, false));
        server.reply("getOrderedTournamentTimes", listOf("14:00", "15:00"));
        server.reply("getTournamentDataAndType", listOf(OpenLevel()));
        server.reply("getTournamentBonus", 35);
        server.reply("getCardPrice", 100);
        server.reply("getTimeLeftToStart", 60000);
    }

    // Taps the controls one after another and remembers the texts shown before each tap, so that
    // those before the last one remain in beforeLastTap. The pause lets a screen open before the
    // next step looks for its control.
    void taps(Steps steps) {
        for (const std::string_view step : steps) {
            beforeLastTap = texts();
            tap(step);
            wait(0.7s);
        }
    }
    void logIn(Steps steps = {}) {
        boot({.user = "ana"});
        taps(steps);
    }
    // By default ana is logged in. Passing an empty Launch boots without a user and without a
    // server, as the offline cases do.
    void inRooms(Steps steps, const Launch& how = {.user = "ana"}) {
        boot(how);
        chooseGame("domino");
        showAllRooms();
        taps(steps);
    }
    // The button is looked up in the header of the current screen and not by name on the whole
    // stage, where another control could match.
    void inProfile(const std::string& button) {
        logIn({"userTop/profile/profile"});
        tap(activeScreen().currentHeader()->child("user." + button));
    }
    // The last two values of the reply say whether the player is a friend and is blocked. With
    // both true, the same buttons remove the friend and lift the block. The reply must be set
    // before the card asks for it.
    void onCard(std::string_view button, bool friendAndBlocked = false) {
        server.reply("requestPlayerData", listOf(7, 12, 30, friendAndBlocked, friendAndBlocked));
        logIn();
        activeScreen().addScreen(make<UserInteractionScreen>("bia"), true);
        wait(1s);
        tap(button);
    }
    void inConversation() {
        logIn();
        activeScreen().push<MessageScreen>("bia");
        wait(1s);
    }
    // Leads to an offer behind the daily bonus, with the profile fields of the user filled in
    // first. takenAlready names a setting to mark as true, which changes the offer that comes up:
    // "playOnPC" leads on to the page-like reward, the default to the tournament page.
    void onOffer(const char* takenAlready = "none") {
        logIn();
        QXMEUser& user = *QXMEUser::getInstance();
        user.avatar = user.name = user.sex = "F";
        user.birthDate = 1;
        Register::getInstance().setValue(takenAlready, true);
        server.call("GameChoiceScreen.showDailyBonus", 300, 1, listOf(100, 200, 300, 500, 1000), true);
        taps({"more"});
    }
    // Opens a practice table for any kind of start, with or without a server or a user, and runs
    // the steps once the game has had time to begin.
    void atPractice(const Launch& how, Steps steps) {
        boot(how);
        openPractice<GameScreen>("buraco");
        chooseLevel(BotLevel::Easy);
        wait(5s);
        taps(steps);
    }
    // Brings an online game to the player's own turn at SOUTH. deal runs after the distribution
    // has begun and before the turn is given, so a case can lay out its cards or bets there. The
    // wait and the drain let the table finish before the case taps.
    void onTurn(
        const std::string& game, const std::string& room, const std::function<void()>& deal = [] {}) {
        openOnline<GameScreen>(game, room);
        seatPlayers();
        call("beginDistribution");
        deal();
        call("setCurrentPlayer", "SOUTH");
        wait(2.1s);
        drain();
    }
    void atCacheta() {
        // The nine cards form three complete groups: 07 in c, o and p, then o08 to o10, and e11 to
        // e13.
        const auto hand =
            listOf("e13a13", "c07a07", "o07a07", "p07a07", "o08a08", "o09a09", "o10a10", "e11a11", "e12a12");
        openOnline<GameScreen>("CACHETA");
        seatPlayers();
        call("beginDistributionCacheta", table().directions, Map(), false);
        call("distributeCardsCacheta", 60, listOf("c05b05"), Map{{"SOUTH", hand}}, "SOUTH", "c13b13", "e04b04", false,
             "SOUTH", Map{{"SOUTH", 10}}, false);
        drain();
        wait(2s);
    }
    // The first entry of the list tells whether the tutorial is done; with false the table opens
    // with the tutorial.
    void atBingo(bool tutorialDone = true) {
        openOnline<GameScreen>("BINGO", "bingo_level_1", listOf(tutorialDone, false));
    }
    // Builds a card of five rows, each number 15 above the one to its left: row 1 is 1, 16, 31,
    // 46, 61 and row 5 is 5, 20, 35, 50, 65. The card is sent before the start of the game, and
    // its game id of 1 matches the id passed to bingoStarted.
    void withBingoCard() {
        BingoCard card;
        card.bingoCardId = card.bingoGameId = 1;
        for (int row = 1; row <= 5; ++row)
            card.numbers.push_back({row, row + 15, row + 30, row + 45, row + 60});
        atBingo();
        call("setBingoCards", listOf(card));
        call("bingoStarted", 1);
        wait(3s);
    }
    // Needs the bug dialog to be open. The send button goes through taps, so the texts of the
    // filled form are remembered.
    void writeReport() {
        tapText(tr("txtBugReportOpt2"));
        type("msg", LONG_TEXT);
        taps({"send"});
    }
    // The picture has to be supplied before the gallery is chosen, because the app asks for it on
    // that tap.
    void choosePhoto() {
        scripted<ScriptedGallery>().supply(Image(400, 400, 0xFF0000, 1).encodePng());
        tapText(tr("galery"));
        wait(1s);
    }
    // Sends a photo while the bonus for the first one is still open, going through the same
    // gallery and OK steps as a player.
    void sendFirstPhoto() {
        QXMEUser::getInstance()->avatar = "av01";
        PhotoChange::giveAvatarBonus = true;
        PhotoChange::sendPhoto();
        choosePhoto();
        taps({"okButton"});
    }

    // Answers all held requests of the call, not just one, so a second request sent by mistake
    // would open a second page and be noticed. The recorded calls are then cleared, and the next
    // use counts only newer requests.
    void answerLink(const std::string& call) {
        for (int pending = server.count(call); pending > 0; --pending)
            server.answer(call, "https://site.example/page");
        server.forget();
        settle(); // a web view tells of its page later
    }
    /// In the app or in the browser.
    static int pagesOpened() {
        return static_cast<int>(scripted<ScriptedWebViews>().addresses.size() +
                                scripted<ScriptedDevice>().openedLinks.size());
    }

    // What was on the screen before the latest step made through taps. A failure may lead back
    // there, so these texts are allowed after it.
    std::set<std::string> beforeLastTap;

    /// The whole store as it would be found after a restart.
    static std::string settings() {
        // Saving first brings the file up to date with the settings in memory. The raw bytes are
        // returned, good for comparing but not for reading.
        Register::getInstance().save();
        std::ifstream file(resources::dataDirectory() + "/qxmobile.qxreg", std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    // Icons are left out because their text is no message, and a set makes repeated texts count
    // once.
    std::set<std::string> texts() const {
        std::set<std::string> all;
        for (const TextField* field : allShowing<TextField>())
            if (!field->isIcon() && !field->text().empty())
                all.insert(field->text());
        return all;
    }
    /// Finds the message, and that nothing stands between the player and its button.
    void expectTold(const std::string& message) {
        // A spinner still on the screen would keep the player from acting, so it must be gone
        // before the message counts as told.
        EXPECT_FALSE(Dialogs::hasSimpleLoading());
        ASSERT_TRUE(showsText(message)) << testing::PrintToString(texts());
        if (findShowing("ConfirmOverlay2"))
            tap("ConfirmOverlay2/ok");
    }
};

// name is the server call, optionally with an underscore and a suffix that tells apart two ways to
// the same call. message is a key of the resource bundle and not the shown text.
struct Case {
    const char* name;
    // A plain function pointer, so the lambdas in the tables cannot capture anything and reach the
    // app only through the Player they get.
    void (*act)(Player&);
    /// What the player typed and must find again, or a control that must still be there.
    std::string kept{};
    const char* message = "error";
};

/// "addFriend_card" is a case of the call "addFriend".
std::string callOf(const Case& given) {
    const std::string name = given.name;
    return name.substr(0, name.find('_'));
}

struct WithCase : Player, testing::WithParamInterface<Case> {
    // kept may be a text on the screen or the name of a control, and finding either is enough. An
    // empty one has nothing to check.
    void expectKept() const {
        const std::string& kept = GetParam().kept;
        EXPECT_TRUE(kept.empty() || showsText(kept) || findShowing(kept)) << kept;
    }
};

// GoogleTest uses these as test names, so within a table they must be unique and made of letters,
// digits and underscores.
const auto caseName = [](const auto& info) { return info.param.name; };

// clang-format off
const Case ANSWERED_BY_AN_EXCEPTION[] = {
    {"sendTindrelMessage", [](Player& p) { p.inConversation(); p.type("textToSend", "Oi!"); p.tap("input/send"); }, "Oi!"},
    {"addFriend_conversation", [](Player& p) { p.inConversation(); p.tap("addUser"); }, "addUser"},
    {"blockUser_conversation", [](Player& p) { p.inConversation(); p.tap("blockUser"); }, "blockUser"},
    {"addFriend_card", [](Player& p) { p.onCard("addFriend"); }},
    {"removeFriend", [](Player& p) { p.onCard("addFriend", true); }},
    {"blockUser_card", [](Player& p) { p.onCard("block"); }},
    {"unblockUser", [](Player& p) { p.onCard("block", true); }},
    {"getUserProfileLink", [](Player& p) { p.onCard("showProfile"); }},
    {"getHomageLink", [](Player& p) { p.onCard("sendHome"); }},
    {"getPlayerPerformance_card", [](Player& p) { p.onCard("showPerformance"); }},
    {"requestPlayerData", [](Player& p) { p.logIn(); p.activeScreen().push<UserInteractionScreen>("bia"); }},
    {"getTindrelFriends", [](Player& p) { p.logIn({"tindrel"}); }},
    {"confirmFriend", [](Player& p) { p.logIn(); p.server.call("Tindrel.onConfirmFriendAdd", "bia"); p.wait(1s); p.tapText(tr("yes")); }},
    {"getPlayersSearch", [](Player& p) { p.logIn({"search"}); p.type("sc/nick", "bia"); p.tap("sc/search"); }, "bia"},

    {"getAvaibleRooms", [](Player& p) { p.logIn(); p.chooseGame("domino"); }},
    {"getAvaibleRankeadaProRooms", [](Player& p) { p.inRooms({"RANKEADAPRO"}); }},
    {"getFreeTables", [](Player& p) { p.inRooms({"GALERA"}, {.user = "ana", .portrait = true}); Dialogs::removeSimpleLoading(); p.taps({"onlyFreeTables"}); }},
    {"getGameScoreReportLink", [](Player& p) { p.inRooms({"matchReport"}); }},
    {"getCreditsReportLink", [](Player& p) { p.logIn({"extract"}); }},
    {"getLogedLink_support", [](Player& p) { p.logIn({"bug"}); p.tapText(tr("txtBugReportOpt3")); }},
    {"getLogedLink_notification", [](Player& p) {
         // The first field is the title that is tapped two lines below, so both must stay the
         // same.
         p.server.reply("getNotifications", listOf("Promoção;0;promo.jsp;"));
         p.logIn({"notification"});
         p.tapText("Promoção"); }},
    {"sendTicket", [](Player& p) { p.logIn({"bug"}); p.writeReport(); }, {}, "ticketNotSent"},

    {"sendTicket_rating", [](Player& p) {
         Register::getInstance().setValue("rating_playedGames", 5);
         p.logIn({"star3"});
         p.type("opinion", LONG_TEXT);
         p.taps({"RatingOverlay/send"}); }, LONG_TEXT, "feedbackNotSent"},
    {"requestRankingData", [](Player& p) {
         p.server.reply("getAvaibleRooms", listOf("TREINO"));
         p.inRooms({});
         // The checkbox lies further down in the list and must be scrolled into view before it can
         // be tapped.
         p.scrollTo(p.activeScreen().background->child("list.content.sc.panel.rankingPanel.friendsCheckbox"));
         p.tap("friendsCheckbox"); }},

    {"getTournamentDataAndType", [](Player& p) { p.inRooms({"TORNEIO"}); }},
    {"getTournamentTimesUrl", [](Player& p) { p.inRooms({"TORNEIO", "plusBtn"}); }},
    {"subscribePlayerInTournament_later", [](Player& p) { p.inRooms({"TORNEIO", "time2", "choice1"}); }},
    {"subscribePlayerInTournament_next", [](Player& p) { p.inRooms({"TORNEIO", "choice1", "remember"}); }, "remember"},
    {"enterQueue", [](Player& p) {
         // The dialog is opened by a call from the server, so the player has to be at the
         // tournament choice before it arrives.
         p.inRooms({"TORNEIO", "choice1"});
         p.server.call("QXMERoomSystemListener.showEnterQueueDialog", 3, 1);
         p.tap("box/ok"); }},

    {"registerGuestUser", [](Player& p) { p.boot({.online = true}); p.activeScreen().push<AskProfileScreen>(); p.tap("dontHave"); }},
    {"changeNick", [](Player& p) {
         p.boot({.online = true});
         p.activeScreen().push<ChangeProfileScreen>(std::make_shared<QXMEUser>("31", "guest31", "pw"));
         p.type("nick", "zeca");
         p.tap("startPlay"); }, "zeca"},
    {"updateUserData", [](Player& p) { p.inProfile("profile"); p.type("userName", "Ana Lima"); p.tap("save"); }, "Ana Lima"},
    {"requestMyTrophies", [](Player& p) { p.inProfile("trophy"); }},
    {"getMyAchievements", [](Player& p) { p.inProfile("achievements"); }},
    {"getAchievementRanking", [](Player& p) { p.inProfile("achievements"); p.tap("ranking"); }},
    {"getPlayerPerformance_own", [](Player& p) { p.inProfile("performance"); }},

    {"getTournamentLandingPageURL", [](Player& p) { p.onOffer(); }},
    {"onAncorageBonus", [](Player& p) {
         p.logIn();
         p.server.call("GameChoiceScreen.showAncorageBonus", "TRUCO", 500, "RANKEADAPRO_2");
         p.wait(Dialogs::NOTICE_TIME);
         p.tap("AncorageBonus/ok"); }},

    {"onAdViwed", [](Player& p) { auto& adverts = scripted<ScriptedAdvertKit>(); p.onOffer(); adverts.finishVideo(10); }},

    {"checkIfCanCallEndFriendlyPropose", [](Player& p) { p.onTurn("SPADES", "RANKEADA"); GameMenu::offerAnulation(); }},
    {"canRaiseBet", [](Player& p) {
         // The bets and the cash are set inside deal, so they are in place before the turn reaches
         // SOUTH.
         p.onTurn("SPADES", "RANKEADAPRO", [&] {
             p.call("showInitialBetDialog", 100, 1000);
             for (const char* seat : {"SOUTH", "EAST", "NORTH", "WEST"})
                 p.call("setPlayerCash", seat, 800, 5000, 100); });
         // The bet button may be hidden behind pro_ficha; it is opened only if needed, as a tap on
         // a missing control would end the case early.
         if (!p.findShowing("betButton"))
             p.taps({"pro_ficha"});
         p.taps({"betButton"}); }},
    {"onPass", [](Player& p) {
         p.onTurn("DOMINO", "GALERA", [&] {
             p.call("refreshFull", listOf("46", "66", "16"), listOf("00"), listOf("22"), listOf("55"), listOf("33"), "66"); });
         p.taps({"dominoPassButton"}); }, "dominoPassButton"},
    {"trucoPlay", [](Player& p) {
         // The card dealt here is the one looked for below by its value. It is tapped first and
         // then played by a tap on the table.
         p.onTurn("TRUCO", "GALERA", [&] { p.call("createDeck"); p.call("distribute", "SOUTH", "c13"); p.call("showVira", "e03"); });
         for (Card* card : p.allShowing<Card>())
             if (card->value() == "c13")
                 p.tap(*card);
         p.tapAt({290, 220}); }},
    {"onPlayMobile", [](Player& p) { p.atCacheta(); p.tapAt(p.table().obj("deck").stageBounds().center()); }},
    {"onOnGoodClikedMobile", [](Player& p) { p.atCacheta(); p.taps({"cacheta_na_boa"}); }, "cacheta_na_boa"},
    {"enterBingoGame", [](Player& p) { p.server.reply("getAvaibleRooms", listOf("LEVEL_1")); p.logIn(); p.activeScreen().push<RoomChoiceScreen>("bingo").playBingo(); }},
    {"checkBuyCard", [](Player& p) { p.atBingo(); p.tap("lobbyBuyBtn"); }, "lobbyBuyBtn"},
    {"callBingo", [](Player& p) { p.withBingoCard(); p.tap("cardA/bingoButton"); }},
    {"getPrizeLeft", [](Player& p) { p.server.reply("callBingo", false); p.withBingoCard(); p.tap("cardA/bingoButton"); }},
};

// A case that keeps the default message expects the text "noInternet" in the test below; the login
// cases name their own.
const Case WITHOUT_A_SERVER[] = {
    {"rules", [](Player& p) { p.inRooms({"rules"}, {}); }},
    {"matches", [](Player& p) { p.inRooms({"matchReport"}, {}); }},
    {"privacy", [](Player& p) { p.inRooms({"userTop/menu", "privacyPolitics"}, {}); }},
    {"tableRules", [](Player& p) { p.atPractice({}, {"MenuIcon", "menuModern/rules"}); }},
    {"report", [](Player& p) { p.atPractice({}, {"MenuIcon", "menuModern/bug"}); p.writeReport(); }, LONG_TEXT},
    {"search", [](Player& p) { p.atPractice({}, {"MenuIcon", "menuModern/search"}); p.type("sc/nick", "bia"); p.tap("sc/search"); }, "bia"},
    {"search_linkLostAtTheTable", [](Player& p) {
         // Here the search is opened with a working link, which is lost only before the button is
         // tapped.
         p.atPractice({.user = "ana"}, {"MenuIcon", "menuModern/search"});
         p.server.goDown();
         p.tap("sc/search"); }},
    {"login", [](Player& p) {
         // Without a user, the performance button leads to the login form.
         p.inRooms({"performance"}, {});
         p.type("loginField", "bia");
         p.type("passwordField", "pw");
         p.tap("loginButton"); }, "bia", "youNeedInternetToLogin"},
    {"google", [](Player& p) { p.inRooms({"performance", "google"}, {}); }, {}, "youNeedInternetToLogin"},
    {"facebook", [](Player& p) { p.inRooms({"performance", "facebook"}, {}); }, {}, "youNeedInternetToLogin"},
};

/// Each names its control, which has been tapped once.
const Case ASKING_ONCE[] = {
    {"addFriend_card", [](Player& p) { p.onCard("addFriend"); }, "addFriend"},
    {"blockUser_card", [](Player& p) { p.onCard("block"); }, "block"},
    {"addFriend_conversation", [](Player& p) { p.inConversation(); p.tap("addUser"); }, "addUser"},
    {"subscribePlayerInTournament", [](Player& p) { p.inRooms({"TORNEIO", "time2", "choice1"}); }, "choice1"},
};

/// Each names its control, which has been tapped once.
const Case SITE_PAGES[] = {
    {"getGameScoreReportLink", [](Player& p) { p.inRooms({"matchReport"}); }, "matchReport"},
    {"getCreditsReportLink", [](Player& p) { p.logIn({"extract"}); }, "extract"},
    {"getTournamentTimesUrl", [](Player& p) { p.inRooms({"TORNEIO", "plusBtn"}); }, "plusBtn"},
    {"getUserProfileLink", [](Player& p) { p.onCard("showProfile"); }, "showProfile"},
};
// clang-format on

using AServerException = WithCase;
INSTANTIATE_TEST_SUITE_P(Of, AServerException, testing::ValuesIn(ANSWERED_BY_AN_EXCEPTION), caseName);

// The call is held while the steps run, so the state can be recorded with the request on its way
// and compared after the error.
TEST_P(AServerException, IsToldAndChangesNothing) {
    const std::string call = callOf(GetParam());
    server.hold(call);
    GetParam().act(*this);
    ASSERT_GT(server.count(call), 0);
    // Taken after the steps, which may change settings themselves, so the comparison covers only
    // what the failure does.
    const std::string stored = settings();
    std::set<std::string> known = texts();

    // The steps may have sent the call more than once, and each of these requests has to fail.
    for (int pending = server.count(call); pending > 0; --pending)
        server.raise(call, {});
    wait(0.3s);
    shot(std::string("failure-") + GetParam().name);
    expectTold(tr(GetParam().message));
    expectKept();
    // Compared inside EXPECT_TRUE, which does not print the two binary stores when they differ.
    EXPECT_TRUE(settings() == stored);
    // Allowed are the texts from the time of the request, those before the last tap and the
    // message itself. Anything else, such as a success notice, fails the test.
    known.merge(beforeLastTap);
    known.insert(tr(GetParam().message));
    EXPECT_THAT(texts(), testing::IsSubsetOf(known));
    EXPECT_TRUE(scripted<ScriptedDevice>().openedLinks.empty());
}

using AnImpatientPlayer = WithCase;
INSTANTIATE_TEST_SUITE_P(Of, AnImpatientPlayer, testing::ValuesIn(ASKING_ONCE), caseName);

TEST_P(AnImpatientPlayer, AsksAgainOnlyAfterAnAnswerOrInVain) {
    const std::string call = callOf(GetParam());
    const std::string& control = GetParam().kept;
    server.hold(call);
    GetParam().act(*this);
    // The steps have already tapped the control once. This second tap comes while the first
    // request is open and must not send another.
    tap(control);
    EXPECT_EQ(server.count(call), 1);
    server.raise(call, {});
    expectTold(tr("error"));
    // The error has freed the control, so this tap asks again. That request stays unanswered, and
    // after 10 s the control must work once more, which gives the third call.
    tap(control);
    EXPECT_EQ(server.count(call), 2);
    wait(10s);
    tap(control);
    EXPECT_EQ(server.count(call), 3);
}

using ASitePage = WithCase;
INSTANTIATE_TEST_SUITE_P(Of, ASitePage, testing::ValuesIn(SITE_PAGES), caseName);

TEST_P(ASitePage, HasTheSpinnerUntilItsLinkComesAndOpensOnce) {
    const std::string call = callOf(GetParam());
    server.hold(call);
    GetParam().act(*this);
    wait(0.5s);
    shot("site-page-" + call);
    EXPECT_TRUE(Dialogs::hasSimpleLoading());
    // Taps the place of the control and not the control itself, as the spinner is up at this
    // moment. It must not lead to a second page.
    tapAt(showing<DisplayObject>(GetParam().kept).stageBounds().center());
    answerLink(call);
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
    EXPECT_EQ(pagesOpened(), 1);
}

using NoConnection = WithCase;
INSTANTIATE_TEST_SUITE_P(For, NoConnection, testing::ValuesIn(WITHOUT_A_SERVER), caseName);

TEST_P(NoConnection, IsToldAtOnceAndWhatWasTypedStays) {
    GetParam().act(*this);
    wait(0.2s);
    shot(std::string("offline-") + GetParam().name);
    // The message is compared by content because one side is a std::string; two char pointers
    // would be compared by address. "error" stands for the usual case and becomes "noInternet".
    expectTold(tr(GetParam().message == std::string("error") ? "noInternet" : GetParam().message));
    wait(16s); // past the next attempt to connect
    expectKept();
    EXPECT_TRUE(scripted<ScriptedWebViews>().addresses.empty());
}

using FailedRequests = Player;

TEST_F(FailedRequests, ASitePageThatWasGivenUpWithBackOpensOnlyWhenAskedForAgain) {
    server.hold("getTournamentTimesUrl");
    inRooms({"TORNEIO", "plusBtn"});
    pressBack();
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
    // The answer comes after the player went back, so it must open nothing. The next tap has to
    // send a new request, whose answer does open the page.
    answerLink("getTournamentTimesUrl");
    EXPECT_EQ(pagesOpened(), 0);
    tap("plusBtn");
    answerLink("getTournamentTimesUrl");
    EXPECT_EQ(pagesOpened(), 1);
}

TEST_F(FailedRequests, AtATableASitePageIsAwaitedWithoutASpinnerAndOpensOnce) {
    server.hold("getCreditsReportLink");
    // tableExtract is tapped twice while the answer is held back, and still only one page may
    // open.
    atPractice({.user = "ana"}, {"MenuIcon", "menuModern/config", "tableExtract", "tableExtract"});
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
    answerLink("getCreditsReportLink");
    EXPECT_EQ(pagesOpened(), 1);
}

TEST_F(FailedRequests, ADoubleClickOpensASitePageOnceHoweverQuickTheServer) {
    server.reply("getTournamentTimesUrl", "https://site.example/page");
    inRooms({"TORNEIO"});
    // The server answers at once, so the page may already be there at the second click. A later
    // single tap must open it again, so the block on repeats has to be a short one.
    doubleClick("plusBtn");
    settle();
    EXPECT_EQ(pagesOpened(), 1);
    tap("plusBtn");
    EXPECT_EQ(pagesOpened(), 2);
}

TEST_F(FailedRequests, ARoomListIsAskedForAgain) {
    server.fail("getAvaibleRooms", "busy");
    logIn();
    chooseGame("domino");
    settle();
    Dialogs::onCancelCo();
    server.reply("getAvaibleRooms", listOf("TREINO", "GALERA"));
    // Nothing is tapped after the failure; the app has to ask again by itself within 15 s.
    waitUntil([&] { return findShowing("TREINO"); }, 15s, "the rooms");
}

TEST_F(FailedRequests, ARewardThatWasNotPaidIsOfferedAgain) {
    server.fail("onFbPageLiked", "busy");
    server.fail("onPhotoSent", "busy");
    // With playOnPC marked as taken, leaving the offer with Back sends onFbPageLiked, which fails
    // here. The reward must not stay marked as received.
    onOffer("playOnPC");
    pressBack();
    settle();
    expectTold(tr("error"));
    EXPECT_FALSE(Register::getInstance().getValue("likedFB").toBool());

    // The same rule for the photo bonus: the request went out once, but its failure leaves
    // avatarSent unset or false.
    sendFirstPhoto();
    EXPECT_EQ(server.count("onPhotoSent"), 1);
    EXPECT_FALSE(Register::getInstance().getValue("avatarSent").toBool());
}

TEST_F(FailedRequests, ARewardWhoseAnswerIsLostWithTheLinkIsOfferedAgain) {
    onOffer("playOnPC");
    pressBack();
    settle();
    sendFirstPhoto();
    // Reads both marks in the order likedFB, avatarSent.
    const auto taken = [] {
        const Register& store = Register::getInstance();
        return listOf(store.getValue("likedFB").toBool(), store.getValue("avatarSent").toBool());
    };
    EXPECT_EQ(server.count("onFbPageLiked") + server.count("onPhotoSent"), 2);
    // The rewards are marked as taken as soon as they are requested, before an answer. The lost
    // link must take back both marks and make the photo bonus available again.
    EXPECT_EQ(taken(), listOf(true, true));
    server.cut();
    wait(1s);
    EXPECT_EQ(taken(), listOf(false, false));
    EXPECT_TRUE(PhotoChange::giveAvatarBonus);
}

TEST_F(FailedRequests, ABingoCardThatCouldNotBeChangedStaysInPlay) {
    server.fail("changeCard", "busy");
    withBingoCard();
    call("showGiftLoaded", listOf("BINGO_PU_CHANGE"), listOf(12));
    wait(0.5s);
    // Chooses the power-up, closes its explanation and applies it to the card.
    taps({"BINGO_PU_CHANGE", "closeInfo", "cardA"});
    EXPECT_EQ(server.count("changeCard"), 1);
    expectTold(tr("error"));
    // The failed change must leave the card usable, so its bingo button still has to reach the
    // server.
    tap("cardA/bingoButton");
    EXPECT_EQ(server.count("callBingo"), 1);
}

TEST_F(FailedRequests, ABingoTutorialThatTheServerDidNotEndComesAgain) {
    server.fail("endBingoTutorial", "busy");
    // Starts with the tutorial not yet done, which brings up the exit control tapped next.
    atBingo(false);
    taps({"tutorial/exit"});
    expectTold(tr("error"));
    EXPECT_FALSE(Register::getInstance().getValue("bingoTutorialReward").toBool());
}

TEST_F(FailedRequests, APhotoIsNotSavedOverALinkThatWasLostAtAPracticeTable) {
    PhotoChange::giveAvatarBonus = true;
    atPractice({.user = "ana"}, {"MenuIcon", "menuModern/config", "changeAvatar"});
    choosePhoto();
    // The link is lost after the photo was chosen and before it is confirmed, so the check has to
    // happen at the OK button.
    server.goDown();
    taps({"okButton"});
    expectTold(tr("youNeedInternetToChangeAvatar"));
    // The key must never have been written, which is stricter than the false expected after a
    // refused photo.
    EXPECT_TRUE(Register::getInstance().getValue("avatarSent").isNull());
}

TEST_F(FailedRequests, TheStandInOfAPracticeTableIsNotLoggedIn) {
    // Connected but without a user, so the player at this practice table has no account behind it.
    atPractice({.online = true}, {"MenuIcon", "menuModern/config"});
    EXPECT_FALSE(findShowing("tableExtract"));
    taps({"changeAvatar"});
    expectTold(tr("youNeedToLoginToChangeAvatar"));
    // Even a forced update of the coins must not ask the server, as there is nobody logged in to
    // ask for.
    table().forceUpdateCoins();
    EXPECT_EQ(server.count("getUserCoins"), 0);
}

} // namespace
} // namespace kelmora::test
