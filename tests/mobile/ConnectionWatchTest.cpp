/*
 * Runs the whole app against a scripted server and checks what it does when the link is made, cut,
 * silent, refused or lost for a long time. The tests set the server's answers and the stored
 * settings first, start the app with boot or launch, change the state of the link, let time pass,
 * and then read Entry::offlineMode, the screen stack, the shown texts and the counted calls. Many
 * waits are chosen to fall just before or just after a timed step of the reconnection, so changing
 * a retry interval means recalculating them.
 */
#include "mobile/Entry.h"
#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/account/AskProfileScreen.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Application.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedSite.h"

namespace kelmora::test {
namespace {

class ConnectionWatchTest : public AppTest {
protected:
    // Counts connection attempts by their log line, so the result covers the time since the log
    // was last emptied. Call forgetLog first to measure one stretch, and keep the searched words
    // equal to what the app logs.
    static int attempts() {
        return static_cast<int>(std::ranges::count_if(
            loggedLines(), [](const std::string& line) { return line.find("Connecting to") != line.npos; }));
    }

    // Stores a record whose entry 6 is the time of the game, in wall clock milliseconds. An age of
    // 9min puts that stamp 540000 ms in the past.
    void storeGameRecord(std::chrono::milliseconds age) {
        store.setValue("lastGameData", listOf("seed", "P1", 0, 3, "GALERA", "TRUCO",
                                              Scheduler::getInstance().wallClock() - age.count(), "ana"));
    }

    Register& store = Register::getInstance();
};

TEST_F(ConnectionWatchTest, AConnectionIsFollowedByTheLoginAndThreeCalls) {
    boot({.user = "ana", .locale = "_en_US"});
    EXPECT_EQ(QXMEUser::currentAlias(), "ana");
    // boot was given only a user name, so this password is the one that the fixture supplies.
    EXPECT_EQ(server.last("login").at(1), Value("secret"));
    EXPECT_EQ(server.last("checkAppVersion"), listOf(Entry::getAppVersion(), "desktop linux", "kelmora"));
    EXPECT_EQ(server.last("setDeviceLocale"), listOf("_en_US"));
    EXPECT_EQ(server.last("getMaxChannels"), listOf("Linux"));
    EXPECT_EQ(SoundMananger::MAX_CHANNELS, 8);
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

TEST_F(ConnectionWatchTest, ACutLinkGivesTheNoticeThenOfflineModeThenAFreshFirstScreen) {
    boot({.user = "ana"});
    // A weak pointer lets the test see that the screen was destroyed; a shared one would keep it
    // alive.
    const std::weak_ptr<Screen> first = ref(activeScreen());
    activeScreen().push<PlainScreen>();
    server.goDown();
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("reconnectingMsg") + " 1"));
    // The notice needs the higher child index, or the splash screen would be drawn over it.
    EXPECT_GT(stage.childIndex(showing("AlertMsg")), stage.childIndex(showing("NewSplashScreen")));
    // Both the first screen and the one pushed on it are gone while the app is still trying to
    // reconnect.
    EXPECT_EQ(stack(), "");
    EXPECT_TRUE(first.expired());
    shot("shell-reconnecting-landscape");

    // With the 0.5 s above this makes 2.9 s without a link, still short of offline mode. The next
    // 0.2 s reaches 3.1 s, so the limit lies between the two.
    wait(2.4s);
    EXPECT_FALSE(Entry::offlineMode);
    wait(0.2s);
    EXPECT_TRUE(Entry::offlineMode);
    EXPECT_FALSE(QXMEUser::getInstance());
    EXPECT_FALSE(findShowing("NewSplashScreen"));
    const std::weak_ptr<Screen> offline = ref(activeScreen());

    server.comeUp();
    // The early retries come 15 s apart, so this wait includes the next one.
    wait(15s);
    EXPECT_FALSE(Entry::offlineMode);
    EXPECT_TRUE(offline.expired());
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_EQ(QXMEUser::currentAlias(), "ana");
}

TEST_F(ConnectionWatchTest, AnImmediateReconnectionTakesTheNoticeAway) {
    boot({.user = "ana", .portrait = true});
    // Unlike goDown, cut drops the link but leaves the server reachable, so the first new attempt
    // succeeds. The waits add up to 3.1 s, when a failed reconnection would already have led to
    // offline mode.
    server.cut();
    wait(1s);
    shot("shell-reconnecting-portrait");
    wait(2.1s);
    EXPECT_FALSE(Entry::offlineMode);
    EXPECT_FALSE(findShowing("AlertMsg"));
}

TEST_F(ConnectionWatchTest, OfflineModeTakesTheNoticeAwayWhileTheServerIsSilent) {
    boot({.user = "ana"});
    // The held version check leaves the new connection unfinished. The app must then give up
    // waiting and go offline although the server can be reached.
    server.hold("checkNetworkVersion");
    server.cut();
    wait(4s);
    EXPECT_TRUE(Entry::offlineMode);
    EXPECT_FALSE(findShowing("AlertMsg"));
}

TEST_F(ConnectionWatchTest, ALoadingScreenDoesNotSaveOldScreensFromAReconnection) {
    boot({.user = "ana"});
    // This screen lies under the loading screen, and the weak pointer shows that the reconnection
    // removes it too and not just the top one.
    const std::weak_ptr<Screen> covered = ref(activeScreen().push<PlainScreen>());
    activeScreen().showLoading();
    server.cut();
    wait(4s);
    EXPECT_TRUE(covered.expired());
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

TEST_F(ConnectionWatchTest, SilenceShowsTheCheckingNoticeUntilTrafficReturns) {
    boot({.online = true});
    server.setSilent(true);
    waitUntil([&] { return showsText(tr("checkingConn")); }, 30s);
    shot("shell-checking");
    server.setSilent(false);
    server.sendHeartbeat();
    waitUntil([&] { return !findShowing("AlertMsg"); }, 5s);

    // The second silence ends without any traffic: opening a practice game has to take the notice
    // away by itself.
    server.setSilent(true);
    waitUntil([&] { return findShowing("AlertMsg") != nullptr; }, 30s);
    openPractice<GameScreen>("chess");
    EXPECT_FALSE(findShowing("AlertMsg")) << "over a game that needs no connection";
}

// The parameter is the user handed to boot, so both tests run once for each value of the suite
// below.
class HangingUpTest : public ConnectionWatchTest, public testing::WithParamInterface<const char*> {};

TEST_P(HangingUpTest, IsNoReasonToCallWithoutEnd) {
    // The last of the calls that follow a connection.
    server.on("getMaxChannels", [this](const Value::List&) { server.cut(); });
    boot({.online = true, .user = GetParam()});
    // One attempt each 15 s gives 40 in these 600 s. The bounds of 30 and 50 leave room for a few
    // immediate ones, but fail if every hang-up is answered with a new call at once.
    wait(10min);
    EXPECT_GT(server.count("checkNetworkVersion"), 30);
    EXPECT_LT(server.count("checkNetworkVersion"), 50);

    // This replaces the handler that cut the link, so the next timed attempt, due within 19 s,
    // gives a connection that lasts.
    server.reply("getMaxChannels", 8);
    wait(19s);
    EXPECT_FALSE(Entry::offlineMode);
    // The link has to live for a while before its loss earns an immediate attempt again. After the
    // cut, 3.1 s would be enough to go offline if the app waited for the next timed attempt.
    wait(20s);
    server.cut();
    wait(3.1s);
    EXPECT_FALSE(Entry::offlineMode) << "a lasting link is worth an attempt at once";
}

TEST_P(HangingUpTest, DoesNotCountAfterAnOutage) {
    server.on("getMaxChannels", [this](const Value::List&) { server.cut(); });
    boot({.online = true, .user = GetParam()});
    wait(1min);
    // A real outage follows a minute of short connections. After it, the first cut must be met
    // with an immediate attempt, though the new link has not lasted as in the test above.
    server.goDown();
    server.reply("getMaxChannels", 8);
    wait(1min);
    server.comeUp();
    waitUntil([] { return !Entry::offlineMode; }, 20s);
    server.cut();
    wait(3.1s);
    EXPECT_FALSE(Entry::offlineMode);
}

INSTANTIATE_TEST_SUITE_P(LoggedOutAndIn, HangingUpTest, testing::Values("", "ana"));

TEST_F(ConnectionWatchTest, RetriesSlowDownAndEndInAQuestion) {
    launch();
    waitUntil([] { return Entry::offlineMode; });
    forgetLog();
    // The first nine tries come at a fixed 15 s, which makes 135 s.
    wait(9 * 15s);
    EXPECT_EQ(attempts(), 9);
    // From the tenth try on, try n comes 1.6 * n seconds after the one before it. For n = 10 that
    // is 16 s, so nothing may happen yet at 15.5 s.
    wait(15.5s);
    EXPECT_EQ(attempts(), 9);
    wait(0.5s);
    EXPECT_EQ(attempts(), 10);

    // Tries 11 to 40.
    wait(1.6s * (11 + 40) * 15 - 1s);
    EXPECT_FALSE(showsText(tr("errorReconnecting")));
    wait(1s);
    EXPECT_EQ(attempts(), 40);
    ASSERT_TRUE(showsText(tr("errorReconnecting")));
    // No timed attempt follows the question; the OK button below starts the next one.
    wait(5min);
    EXPECT_EQ(attempts(), 40);

    server.comeUp();
    tapText("OK");
    EXPECT_FALSE(Entry::offlineMode);
}

TEST_F(ConnectionWatchTest, AfterTheLastRetryEveryWayToLogInTriesOnceMore) {
    boot();
    // The tries take 135 + 16 + 1224 = 1375 s, about 23 minutes, so 25 minutes are enough to reach
    // the question.
    waitUntil([&] { return showsText(tr("errorReconnecting")); }, 25min, "the question");
    // Closing the question, rather than confirming it, leaves the app offline with its timed
    // retries ended, so attempts counted below come from the tapped controls.
    tap("ConfirmOverlay2/close");
    // Empties the log, taps the control, dismisses its notice and returns how many attempts that
    // one tap caused.
    const auto tries = [&](const char* control) {
        forgetLog();
        tap(control);
        EXPECT_TRUE(showsText(tr("youNeedInternetToLogin"))) << control;
        tap("ConfirmOverlay2/ok");
        return attempts();
    };
    EXPECT_EQ(tries("profile/profile"), 1);
    activeScreen().push<AskProfileScreen>();
    EXPECT_EQ(tries("dontHave"), 1);
    activeScreen().addScreen(LoginScreen::getInstance());
    type("loginField", "bia");
    for (const char* control : {"loginButton", "google", "facebook"})
        EXPECT_EQ(tries(control), 1) << control;
}

TEST_F(ConnectionWatchTest, ASecondTapOnLoginLeavesTheRunningAttemptAlone) {
    boot({.portrait = true});
    // With the answer held back, the attempt started by the first tap stays open during the second
    // tap and the timed retry.
    server.hold("checkNetworkVersion");
    server.comeUp();
    tap("profile/profile");
    tap("ConfirmOverlay2/ok");
    tap("profile/profile");
    wait(16s); // past the next timed one
    EXPECT_EQ(server.count("checkNetworkVersion"), 1);
    EXPECT_TRUE(showsText(tr("youNeedInternetToLogin")));
    // Only now does the attempt finish, and its success must also remove the notice that the
    // second tap left.
    server.answer("checkNetworkVersion", true);
    EXPECT_FALSE(Entry::offlineMode);
    EXPECT_FALSE(findShowing("ConfirmOverlay2"));
}

TEST_F(ConnectionWatchTest, AConnectionTakesTheNoticeOfPlayOnlineAway) {
    boot();
    chooseGame("domino");
    tap("playRank");
    ASSERT_TRUE(showsText(tr("noInternetConection")));
    server.comeUp();
    // The connection comes from a timed retry, with the notice still open and nothing tapped.
    waitUntil([] { return !Entry::offlineMode; });
    wait(1s);
    shot("shell-connected-after-play-online");
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_FALSE(findShowing("ConfirmOverlay2"));
}

TEST_F(ConnectionWatchTest, AServerThatAnswersLateLeavesAPracticeGameAlone) {
    boot();
    server.hold("checkNetworkVersion");
    server.comeUp();
    wait(15s);
    // Without a connected client waiting for its answer, the rest of the test would prove nothing.
    ASSERT_TRUE(server.hasClient());
    openPractice<GameScreen>("chess");
    // Opening the game may already have ended the waiting connection, and an answer needs a
    // client. Either way the table has to survive the next minute.
    if (server.hasClient())
        server.answer("checkNetworkVersion", true);
    wait(60s);
    EXPECT_TRUE(ScreenStack::isTableActive());

    // From here on the check is answered at once, so the first retry after the table is closed can
    // succeed.
    server.reply("checkNetworkVersion", true);
    activeScreen().close();
    wait(20s);
    EXPECT_FALSE(Entry::offlineMode);
}

TEST_F(ConnectionWatchTest, TheFirstTapTellsOfMaintenanceAndWithoutItEachControlItsReason) {
    ScriptedSite site;
    // The part after the semicolon is the text shown to the player. With "OK" there, as served
    // further down, each control gives its own reason instead.
    site.serve("/grid_status.jsp", "false;Voltamos ao meio-dia.");
    boot();
    tap("profile/profile");
    EXPECT_TRUE(showsText("Voltamos ao meio-dia."));
    site.serve("/grid_status.jsp", "false;OK");
    // Only the text after the last round is checked, so an earlier round may still show the
    // maintenance text.
    for (int taps = 0; taps < 3; ++taps) {
        tap("ConfirmOverlay2/ok");
        tap("profile/profile");
    }
    EXPECT_TRUE(showsText(tr("youNeedInternetToLogin")));
}

TEST_F(ConnectionWatchTest, ALinkThatComesAndGoesDoesNotFloodTheStatusPage) {
    ScriptedSite site;
    boot({.online = true});
    // Five losses about a second apart must share one request. A loss a minute later may ask
    // again, which makes two.
    for (int losses = 0; losses < 5; ++losses) {
        server.cut();
        wait(1s);
    }
    EXPECT_EQ(site.requests("/grid_status.jsp").size(), 1u);
    wait(1min);
    server.cut();
    settle();
    EXPECT_EQ(site.requests("/grid_status.jsp").size(), 2u);
}

TEST_F(ConnectionWatchTest, RetriesGoOnAtATableAndSuccessClosesIt) {
    boot();
    activeScreen().push<PlainTable>();
    // Away from a table the question appears after about 23 minutes, so by now it would have been
    // shown.
    wait(25min);
    EXPECT_FALSE(showsText(tr("errorReconnecting")));
    server.comeUp();
    // The gap before try 40 is 1.6 * 40 = 64 s, and a gap of that length still fits into this
    // wait.
    wait(70s);
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

TEST_F(ConnectionWatchTest, ALoginElsewhereSignsThisDeviceOut) {
    boot({.user = "ana"});
    // The server forbids the reconnection before it drops the link; the order matters, since a
    // plain cut leads to an immediate attempt.
    server.call("QXMESharedController.setReconnectionAllowed", false);
    server.cut();
    wait(1s);
    EXPECT_TRUE(showsText(tr("logedOtherDevice")));
    shot("shell-signed-out");
    // Clears the recorded calls, so the login count below covers only the new connection. The
    // removed password shows that the sign-out also reaches the store.
    server.forget();
    wait(3s);
    EXPECT_FALSE(Entry::offlineMode);
    EXPECT_EQ(server.count("login"), 0);
    EXPECT_FALSE(store.getValue("lastPassword").toBool());
}

TEST_F(ConnectionWatchTest, ARefusedVersionDemandsTheUpdateAndEndsTheApp) {
    // Must be set before the launch, because the version is checked on the first connection.
    server.reply("checkNetworkVersion", false);
    launch({.online = true});
    wait(8s);
    ASSERT_TRUE(showsText(tr("mandatoryUpdate")));
    shot("shell-mandatory-update");
    tapText("OK");
    EXPECT_EQ(scripted<ScriptedDevice>().openedLinks.size(), 1u);
    // The link is opened first and the app ends within the next second, not in the same step as
    // the tap.
    EXPECT_FALSE(Application::get().hasExited());
    wait(1s);
    EXPECT_TRUE(Application::get().hasExited());
}

TEST_F(ConnectionWatchTest, AnOutdatedAppMayPutTheUpdateOff) {
    // A refusal by this call only warns, while a false from checkNetworkVersion ends the app.
    server.reply("checkAppVersion", false);
    boot({.online = true});
    tapText(tr("later"));
    EXPECT_FALSE(showsText(tr("updateWarning")));
    EXPECT_TRUE(scripted<ScriptedDevice>().openedLinks.empty());
}

TEST_F(ConnectionWatchTest, NotKeepingConnectedSkipsOnlyTheFirstLogin) {
    store.setValue("notKeepConnected", true);
    boot({.user = "ana"});
    EXPECT_EQ(server.count("login"), 0);
    // The setting holds back the login at the start. After a lost link the user is logged in
    // again, which gives the one call.
    server.cut();
    wait(1s);
    EXPECT_EQ(server.count("login"), 1);
}

TEST_F(ConnectionWatchTest, ARecentGameRecordSelectsItsRoom) {
    // 9 minutes is still recent, while the 11 minutes used below are too old. The type is stored
    // as "TRUCO" but selected in lower case.
    storeGameRecord(9min);
    boot({.online = true});
    EXPECT_EQ(Selection::selectedGameType, "truco");
    EXPECT_EQ(Selection::selectedRoomType, "GALERA");
}

TEST_F(ConnectionWatchTest, AGameThatTheLostLinkInterruptedOutlastsARestartBeforeTheLogin) {
    storeGameRecord(11min);
    // This flag keeps a record that would otherwise be dropped at 11 minutes.
    store.setValue("disconected", true);
    boot({.online = true});
    EXPECT_EQ(Selection::selectedGameType, "truco");
    // Entry 6 was 11 minutes old, so a value from the last minute shows that the time was renewed.
    EXPECT_GT(store.getValue("lastGameData").at(6).to<std::int64_t>(),
              Scheduler::getInstance().wallClock() - std::chrono::milliseconds(1min).count());
}

TEST_F(ConnectionWatchTest, AnOldGameRecordIsDroppedButStillForcesTheLogin) {
    storeGameRecord(11min);
    store.setValue("notKeepConnected", true);
    boot({.user = "ana"});
    EXPECT_TRUE(store.getValue("lastGameData").isNull());
    EXPECT_EQ(Selection::selectedGameType, "");
    // notKeepConnected alone gives no login at the start, so this one comes from the record,
    // although it was too old to select a game.
    EXPECT_EQ(server.count("login"), 1);
}

TEST_F(ConnectionWatchTest, AShortGameRecordIsSkipped) {
    // Only two of the eight entries are there, so the room, the type and the time are missing. The
    // record must be removed without stopping the start.
    store.setValue("lastGameData", listOf("seed", "P1"));
    store.setValue("disconected", true);
    boot({.online = true});
    EXPECT_TRUE(store.getValue("lastGameData").isNull());
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

} // namespace
} // namespace kelmora::test
