/*
 * Runs the native services (sign-in, adverts, analytics, achievements, leaderboard and push)
 * against scripted kits and a scripted server. A test installs the kits it needs, calls the
 * extensions through ExtensionManager, and lets run carry out the work that is due. Results come
 * back through callbacks, the kits' own records, the server's calls and the Register. Order
 * matters: kits and configuration are put in place before the service that uses them is first
 * touched.
 */
#include "mobile/extension/ExtensionManager.h"
#include "mobile/extension/ServiceHost.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/utils/Register.h"
#include "platform/kits/KitCore.h"
#include "support/platform/Sandbox.h"
#include "support/platform/ScriptedKits.h"
#include "support/wire/ConfigOverride.h"
#include "support/wire/ScriptedServer.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

struct RecordingHost : ServiceHost {
    int spinners = 0;

    void showLoading() override { ++spinners; }
};

struct NativeServices : testing::Test, Owner {
    static ExtensionManager& services() { return ExtensionManager::getInstance(); }

    void run(Seconds span = 0s) {
        Scheduler::getInstance().advance(span);
        server.names();
    }

    // Success and failure write to the same list, an alias or an error text, so one comparison
    // checks the kind, number and order of the outcomes.
    void registerUser() {
        services().getSignInExtension(true).registerUser(
            own([this](std::shared_ptr<QXMEUser> user) { outcomes.push_back(user->alias); }),
            own([this](const std::string& error) { outcomes.push_back(error); }));
        run();
    }

    ScriptedServer server;
    RecordingHost& host = scripted<RecordingHost>();
    std::vector<std::string> outcomes;
};

TEST_F(NativeServices, withNoKitEveryCallReturnsAndASignInFailsAtOnce) {
    // The core is the one kit present here. It goes in before any service is used, so that its
    // start is counted, and it must start once however many services are reached.
    struct CountingCore : KitCore {
        int starts = 0;
        void initialise() override { ++starts; }
    };
    const auto& core = scripted<CountingCore>();
    ExtensionManager::getAds().loadRewardedVideo();
    ExtensionManager::getAds().showRewardedVideo();
    ExtensionManager::getAnalytics().trackEvent("UI", "tap");
    registerUser();
    services().getSignInExtension().registerGoogleGamesGuestUser({}, own([this] { outcomes.push_back("no token"); }));

    EXPECT_THAT(outcomes, ElementsAre(testing::HasSubstr("google play games error: false"), "no token"));
    EXPECT_FALSE(ExtensionManager::getAds().isRewardedVideoReady());
    EXPECT_EQ(services().getPushExtension().getPushToken(), "");
    // A sign-in that fails at once must not leave a loading spinner on the screen.
    EXPECT_EQ(host.spinners, 0);
    EXPECT_EQ(core.starts, 1);
}

TEST_F(NativeServices, aVideoIsReadyFromItsLoadUntilItIsShown) {
    overrideConfig("admob_kelmora_android_rewarded_video", "unit-7");
    auto& kit = scripted<ScriptedAdvertKit>();
    AdvertsExtension& ads = ExtensionManager::getAds();
    // Nothing is loaded yet, so this must not reach the kit; timesShown is 1 at the end, for the
    // later call alone.
    ads.showRewardedVideo();
    ads.loadRewardedVideo();
    run();
    EXPECT_TRUE(ads.isRewardedVideoReady());
    ads.showRewardedVideo();
    // With no further video to be had, a ready state after the next load could only be left over
    // from the one already shown.
    kit.hasVideos = false;
    ads.loadRewardedVideo();
    run();
    EXPECT_FALSE(ads.isRewardedVideoReady());
    EXPECT_EQ(kit.timesShown, 1);
    EXPECT_EQ(kit.requestedUnits.at(0), "unit-7");
}

TEST_F(NativeServices, eventsCarryTheUserIdOnceThereIsOne) {
    auto& kit = scripted<ScriptedAnalyticsKit>();
    AnalyticsExtension& analytics = ExtensionManager::getAnalytics();
    // Sent before the id is known, so its userId is null. Setting the id sends an event of its own
    // and also passes the id to the crash reports.
    analytics.trackSocialEvent("facebook", "victory shared");
    analytics.setUserId("42");
    analytics.trackEvent("UI", "Rate Inside App", "Score: 4", 4);

    std::vector<std::string> events;
    for (const auto& event : kit.events)
        events.push_back(event.name + event.parameters.dump());
    EXPECT_THAT(
        events,
        ElementsAre(
            R"(share{"action":"victory shared","destination":null,"extraParams":null,"origin":"facebook","userId":null})",
            R"(trackField{"&uid":"42"})",
            R"(trackEvent{"action":"Rate Inside App","category":"UI","extraParams":null,"label":"Score: 4","userId":"42","value":4})"));
    EXPECT_TRUE(kit.crashReports);
    EXPECT_EQ(kit.crashUserId, "42");
}

TEST_F(NativeServices, aGoogleSignInRegistersTheUserAndEnablesAchievements) {
    auto& identity = scripted<ScriptedIdentityKit>();
    auto& games = scripted<ScriptedGameServicesKit>();
    overrideConfig("achievements_google_b", "easy,medium,hard,ten,streak");
    server.reply("registerGoogleGamesGuestUser", QXMEUser("7", "ana7"));
    server.connectClient();
    // Made before the sign-in, this unlock and the score below it are dropped, not queued: neither
    // appears in the kit's records at the end.
    services().getAchievementsExtension().unlockAchievement(MobileAchievement::BOTS_EASY);
    services().getLeaderBoardExtension().submitScore(1);

    registerUser();
    EXPECT_THAT(outcomes, ElementsAre("ana7"));
    const Value::List sent = server.last("registerGoogleGamesGuestUser");
    // The first two arguments are skipped, and the rest must be the identity kit's user details in
    // this order.
    EXPECT_EQ(Value::List(sent.begin() + 2, sent.end()),
              listOf("g-1", "ana", identity.user.photoUrl, identity.user.idToken, true));

    // Neither a refreshed token nor a second sign-in has a caller, a spinner or a second set of listeners.
    identity.tokenUpdated.emit(identity.user);
    identity.signedIn.emit(identity.user);
    services().getAchievementsExtension().unlockAchievement(MobileAchievement::BOTS_HARD);
    services().getAchievementsExtension().displayAchievements();
    services().getLeaderBoardExtension().submitScore(500);
    run();
    // One registration came from the user's call and one from each of the two signals. The caller
    // was still answered once, and the single unlock, display and score show that no listener was
    // doubled.
    EXPECT_EQ(server.count("registerGoogleGamesGuestUser"), 3);
    EXPECT_EQ(outcomes.size(), 1u);
    EXPECT_EQ(host.spinners, 1);
    EXPECT_THAT(games.unlocked, ElementsAre("hard"));
    EXPECT_EQ(games.achievementsShown, 1);
    EXPECT_THAT(games.scores, ElementsAre(500));
    EXPECT_FALSE(server.logged(identity.user.idToken) || wasLogged(identity.user.idToken));
}

TEST_F(NativeServices, aRefusedSignInIsRetriedOnceWithoutTheGamesScopes) {
    auto& identity = scripted<ScriptedIdentityKit>();
    server.fail("registerGoogleGamesGuestUser", "banned");
    server.connectClient();
    // Three failures are scripted for three calls, yet just two of them surface as ANOTHER_ERROR.
    // The remaining one is absorbed by another attempt, which sets the kit up again with no
    // scopes.
    identity.failures = {7, IdentityKit::SIGN_IN_CANCELLED, IdentityKit::SIGN_IN_REQUIRED};
    registerUser();
    EXPECT_EQ(identity.setUps.size(), 1u);
    EXPECT_TRUE(Register::getInstance().getValue("notGooglePlay").toBool());
    registerUser();
    registerUser();

    // The last text is the server's own refusal, so by then the kit had let the user in and the
    // registration was sent.
    EXPECT_THAT(outcomes, ElementsAre("ANOTHER_ERROR", "ANOTHER_ERROR", "banned"));
    ASSERT_EQ(identity.setUps.size(), 2u);
    EXPECT_TRUE(identity.setUps[1].scopes.empty());
}

TEST_F(NativeServices, thePushTokenWaitsForTheConnectionAndAGrantOpensNoSettings) {
    auto& kit = scripted<ScriptedPushKit>();
    kit.status = PushKit::Authorisation::NotDetermined;
    // The services start before the client connects, so the token has to be held back and then
    // sent once, together with the app's id.
    services();
    run();
    server.connectClient();
    run(1s);
    EXPECT_THAT(server.calls("setPushToken"), ElementsAre(listOf("push-token", "br.com.kelmora.mobile")));
    EXPECT_EQ(kit.settingsOpened, 0);

    // A change to Denied, unlike the earlier flow, does send the user to the settings.
    kit.status = PushKit::Authorisation::Denied;
    kit.authorisationChanged.emit();
    EXPECT_EQ(kit.settingsOpened, 1);
}

TEST_F(NativeServices, aNotificationReachesTheShellOnlyWhenWellFormedAndIsNotLogged) {
    auto& kit = scripted<ScriptedPushKit>();
    // The services must exist before the kit emits, or nobody would be listening.
    services();
    // The custom part is JSON text held as a string inside the outer JSON, so it has to be parsed
    // a second time and can be broken on its own.
    const auto wrap = [](const char* custom) {
        return Json(Json::Object{{"extras", Json::Object{{"custom", custom}}}}).dump();
    };
    Register& store = Register::getInstance();
    store.setValue("lastGameData", "untouched");
    // These fail at successive depths: no JSON at all, no extras, broken custom text, and a number
    // where an object is expected. None of them may touch the stored value.
    for (const std::string& payload : {std::string("not json"), std::string("{}"), wrap("{"), wrap(R"({"a":3})")})
        kit.notified.emit({.payload = payload});
    EXPECT_EQ(store.getValue("lastGameData"), "untouched");

    // Well formed but without a login, this replaces the old game data with null, so a stale game
    // is not entered.
    kit.notified.emit({.payload = wrap(R"({"a":{"action":"enterGame","data":"TRUCO"}})")});
    EXPECT_TRUE(store.getValue("lastGameData").isNull());

    kit.notified.emit(
        {.payload = wrap(R"({"a":{"action":"enterGame","login":"ana","pass":"hunter2","data":"TRUCO,RANKEADA"}})")});
    EXPECT_EQ(store.getValue("lastPassword"), "hunter2");
    // The data is split at its comma, and the second part ends up at index 4 of the stored list.
    EXPECT_EQ(store.getValue("lastGameData").at(4), "RANKEADA");
    EXPECT_FALSE(wasLogged("hunter2"));
}

} // namespace
} // namespace kelmora::test
