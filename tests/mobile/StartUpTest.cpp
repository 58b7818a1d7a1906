/*
 * Runs the app's start-up against a scripted server, device, stage and kits, then checks which
 * screen shows, what was stored and what was sent. Device facts, launch parameters, stored values
 * and kits are put in place before the launch, because start-up reads them. Tests that watch the
 * splash call launch and let time pass in measured waits. Those that need the app already running
 * call boot. A few change the surroundings afterwards to see the running app recover.
 */
#include "mobile/Entry.h"
#include "mobile/game/GameFactory.h"
#include "mobile/game/GameType.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Application.h"
#include "platform/device/Keychain.h"
#include "support/app/AppTest.h"
#include "support/platform/ScriptedKits.h"

namespace kelmora::test {
namespace {

using StartUpTest = AppTest;

// The parameter is true for portrait, so one body covers both orientations.
class StartUpInOrientation : public AppTest, public testing::WithParamInterface<bool> {};

TEST_P(StartUpInOrientation, WithNoServerTheSplashGivesWayToOfflineModeInAboutFiveSeconds) {
    const bool portrait = GetParam();
    launch({.portrait = portrait});
    wait(2.9s);
    EXPECT_TRUE(findShowing("NewSplashScreen"));
    EXPECT_TRUE(showsText(Entry::getAppVersion()));
    EXPECT_EQ(stage.size(), (portrait ? Size{640, 1137} : Size{1137, 640}));
    shot(portrait ? "shell-splash-portrait" : "shell-splash-landscape");

    // The waits add up: at 2.9 seconds only the splash counts, at 3.9 offline mode is on with the
    // next screen lying beneath the splash, and by 5.7 the splash has gone.
    wait(1s);
    EXPECT_TRUE(Entry::offlineMode);
    EXPECT_LT(stage.childIndex(activeScreen()), stage.childIndex(showing("NewSplashScreen")));
    wait(1.8s);
    EXPECT_FALSE(Entry::splashOnScreen);
    EXPECT_FALSE(findShowing("NewSplashScreen"));
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_TRUE(Entry::hasOfflineMode("chess"));
    EXPECT_FALSE(Entry::hasOfflineMode("truco"));
}

INSTANTIATE_TEST_SUITE_P(Both, StartUpInOrientation, testing::Bool());

TEST_F(StartUpTest, EveryGameOfThePortalHasItsTable) {
    launch({});
    for (const std::string_view game : GameType::ALL)
        EXPECT_TRUE(GameFactory::hasTable(game)) << game << " is missing from Tables.cpp";
}

TEST_F(StartUpTest, TheSplashLoopsUntilTheServerAnswers) {
    // Fifteen seconds is far beyond the 3.9 at which a launch without a server is already offline,
    // so a splash still up then is waiting for the held reply.
    server.hold("checkNetworkVersion");
    launch({.online = true});
    wait(15s);
    EXPECT_TRUE(Entry::splashOnScreen);
    server.answer("checkNetworkVersion", true);
    wait(2.2s);
    EXPECT_FALSE(findShowing("NewSplashScreen"));
}

TEST_F(StartUpTest, OnMobileDataAloneItSaysSoAndNeverConnects) {
    // The last flag of wlan0 is all that differs from the next test's device: false here stops the
    // connection, true there allows it.
    Device::get().facts.networkInterfaces = {{"mobile0", "", true}, {"wlan0", "", false}};
    launch({.online = true});
    wait(20s);
    EXPECT_FALSE(server.hasClient());
    EXPECT_TRUE(showsText(tr("isIn3g")));
    tap("ConfirmOverlay2/ok");
    EXPECT_TRUE(findShowing("NewSplashScreen"));
}

TEST_F(StartUpTest, WiFiBesideMobileDataLetsItGoOn) {
    Device::get().facts.networkInterfaces = {{"mobile0", "", true}, {"wlan0", "", true}};
    boot({.online = true});
    EXPECT_TRUE(server.hasClient());
}

TEST_F(StartUpTest, ABundleThatCannotBeReadEndsTheAppWithAFailure) {
    // The last field ends the name of the bundle looked for, so _de_DE leads to the config_de_DE
    // file named in the expected error.
    Application::get().setDescriptor({"de.com.kelmora.mobile", "1.0", "Kelmora", "_de_DE"});
    launch();
    wait(5s);
    EXPECT_TRUE(takeError("bundles/config_de_DE.properties"));
    EXPECT_TRUE(Application::get().hasExited());
    EXPECT_EQ(Application::get().exitStatus(), EXIT_FAILURE);
}

TEST_F(StartUpTest, LocaleParametersAreTakenOnlyWhenTheyNameALocale) {
    // A bare language such as "it" is passed over and the locale stays _pt_BR, while "fr_fr" is
    // accepted and reaches the server as _fr_FR.
    Application::get().setLaunchParameter("locale", "it");
    Application::get().setLaunchParameter("userLocale", "fr_fr");
    boot({.online = true});
    EXPECT_EQ(ResourceBundle::currentLocale, "_pt_BR");
    EXPECT_EQ(server.last("setDeviceLocale"), listOf("_fr_FR"));
}

TEST_F(StartUpTest, WithoutAPreferenceAPhoneOfFiveInchesRunsInPortrait) {
    // At 160 dots to the inch, 800 by 480 is 5 by 3 inches, small enough for the stage to be
    // turned.
    stage.setScreen({800, 480}, 160);
    Entry::start();
    wait(0.1s);
    EXPECT_EQ(stage.size(), (Size{480, 800}));
    EXPECT_EQ(Register::getInstance().getValue("preferredOrientation"), Value("portrait"));
}

TEST_F(StartUpTest, TheOrientationStoredOnATabletDoesNotTurnAPhone) {
    stage.setScreen({1137, 640}, 160);
    Layout::initScreenSize();
    // Clearing the value in memory forces the next start to decide from what is stored.
    Layout::isLand.reset();

    stage.setScreen({640, 1137}, 320);
    Entry::start();
    wait(0.1s);
    EXPECT_EQ(stage.size(), (Size{640, 1137}));

    Layout::isLand = true;
    Layout::initScreenSize();
    Layout::isLand.reset();
    Layout::loadPreferredOrientation();
    EXPECT_TRUE(Layout::isLandscape()) << "what is chosen on the phone holds there";
}

TEST_F(StartUpTest, TheAutomaticLoginFollowsWhenALockedKeychainOpens) {
    // The using declaration makes learn public, so the test can deliver the password after
    // start-up.
    struct LockedKeychain : Keychain {
        using Keychain::learn;
    };
    auto& keychain = Keychain::install<LockedKeychain>();
    Register::getInstance().setValue("lastLogin", "ana");
    acceptLogin("ana");
    boot({.online = true});
    EXPECT_EQ(server.count("login"), 0);

    keychain.learn("lastPassword", "secret");
    wait(1s);
    EXPECT_EQ(QXMEUser::currentAlias(), "ana");
}

TEST_F(StartUpTest, TheServicesStartAndVibrationWorksBeforeTheSettingsAreOpened) {
    auto& push = scripted<ScriptedPushKit>();
    auto& adverts = scripted<ScriptedAdvertKit>();
    auto& motor = scripted<ScriptedVibrationKit>();
    boot();
    Screen::vibrate(300ms);
    EXPECT_EQ(push.tags["game"], "kelmora");
    EXPECT_EQ(adverts.requestedUnits.size(), 1u);
    EXPECT_EQ(motor.vibrations, std::vector{300ms});
}

TEST_F(StartUpTest, KitsThatFailAtTheirStartLeaveTheAppUsableAndTheVideoComesOnceItsKitStarts) {
    struct BrokenAnalytics : ScriptedAnalyticsKit {
        bool start() override { throw std::runtime_error("no account"); }
    };
    // The flag lets the same kit fail at boot and succeed later, without a restart of the app.
    struct LateAdverts : ScriptedAdvertKit {
        bool broken = true;
        void initialisePlatform() override {
            if (broken)
                throw std::runtime_error("no network");
        }
    };
    scripted<BrokenAnalytics>();
    auto& adverts = scripted<LateAdverts>();
    boot({.user = "ana"});
    chooseGame("domino");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen");
    EXPECT_TRUE(adverts.requestedUnits.empty());

    // Going back and choosing the game again gives the kit its second chance; the finished video
    // must then be reported once, with its 10.
    adverts.broken = false;
    showAllRooms();
    pressBack();
    chooseGame("domino");
    tap("playBtn");
    adverts.finishVideo(10);
    settle();
    EXPECT_EQ(server.calls("onAdViwed"), std::vector<Value::List>{listOf(10)});
}

} // namespace
} // namespace kelmora::test
