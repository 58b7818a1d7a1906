/*
 * Drives the settings overlay through a booted app with scripted device kits and a scripted
 * server, and checks both what shows and what is stored. The fixture keeps a shared pointer to the
 * overlay, so a test can still ask about it after it has left the stage. A test boots first, then
 * opens the overlay, taps rows by name and reads the outcome from the register, the stage or the
 * server's log. The last test needs neither boot nor overlay and puts a single icon on the stage.
 */
#include "mobile/graphics/component/ConfigScreen.h"

#include "mobile/graphics/component/SettingIcons.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"
#include "support/platform/ScriptedKits.h"

namespace kelmora::test {
namespace {

class ConfigScreenTest : public AppTest {
protected:
    void openSettings() {
        settings = make<ConfigScreen>();
        StageBands::show(*settings);
        settings->setX(0);
    }

    // Joins the names in the order allShowing yields them, each with a trailing space, so a
    // comparison covers order as well as presence and the expected strings must end in a space.
    std::string rows() const {
        std::string names;
        for (const Clip* clip : allShowing<Clip>())
            if (clip->symbolName() == "ConfigItem")
                names += clip->name() + " ";
        return names;
    }

    static bool stored(const std::string& key) { return Register::getInstance().getValue(key).toBool(); }

    std::shared_ptr<ConfigScreen> settings;
};

TEST_F(ConfigScreenTest, TheRowsDependOnUserEditionAndScreen) {
    boot({.user = "ana", .edition = "buraco"});
    openSettings();
    shot("shell-settings-landscape");
    EXPECT_EQ(rows(), "changeAvatar tableExtract privacyPolitics moreGames language changeOrientation version ");
    EXPECT_LE(settings->child("bg").stageBounds().bottom(), stage.stageHeight() + 12);
    tap("privacyPolitics");
    EXPECT_EQ(scripted<ScriptedWebViews>().addresses.back(),
              configValue("site_url") + "download/term_pt_BR.jsp?app=true");
}

TEST_F(ConfigScreenTest, OverATableThereIsNoOrientationRow) {
    boot();
    // The overlay goes inside the pushed table instead of through openSettings, since the rows
    // depend on what it lies over. The assignment within the call still fills the fixture's
    // pointer.
    activeScreen().push<PlainTable>().addChild(settings = make<ConfigScreen>()).setX(0);
    shot("shell-settings-table");
    EXPECT_EQ(rows(), "privacyPolitics language version ");
}

TEST_F(ConfigScreenTest, TheSwitchesStoreWhatTheyShow) {
    auto& motor = scripted<ScriptedVibrationKit>();
    // With the system volume at 0 the sound row opens as off, so the first tap switches sound on
    // and the second is the one that stores soundDisabled.
    Device::get().facts.systemVolume = 0;
    boot({.portrait = true});
    openSettings();
    shot("shell-settings-portrait");
    EXPECT_EQ(settings->child("sound").currentLabel(), "off");
    tap("sound");
    EXPECT_TRUE(SoundMananger::enabled);
    EXPECT_FALSE(stored("soundDisabled"));
    tap("sound");
    EXPECT_TRUE(stored("soundDisabled"));

    // Vibration is tapped twice, so it ends up not disabled, and the pair makes one 300 ms
    // vibration instead of two. The other two rows are tapped once and end with their flag set.
    for (const char* name : {"vibration", "vibration", "notifications", "disconect"})
        tap(settings->child(name));
    EXPECT_EQ(motor.vibrations, std::vector{300ms});
    EXPECT_TRUE(stored("notificationsDisabled") && stored("notKeepConnected") && !stored("vibrationDisabled"));
    wait(1s);
    // A newly constructed Register is asked here, not the shared instance, so the value must have
    // reached storage and not just memory.
    EXPECT_EQ(Register().getValue("notKeepConnected"), true) << "a desktop's session may end the app at any moment";
}

TEST_F(ConfigScreenTest, AChangeOfLanguageRetranslatesTheOpenScreensAndThoseBelow) {
    boot({.online = true, .locale = "_en_US"});
    const auto label = [] {
        return ref(activeScreen().push<PlainScreen>().add<TextField>(Size{200, 40}, TextStyle{}, "Fechar"));
    };
    // The order of these two calls matters: each pushes its own screen, so the second covers the
    // first, and closing the top one later uncovers a label that was out of sight when the
    // language changed.
    const auto below = label();
    const auto onTop = label();
    openSettings();
    tapText("Language");
    shot("shell-languages-landscape");
    tapText("français");
    EXPECT_TRUE(Screen::hasSimpleLoading());
    wait(0.5s);
    EXPECT_FALSE(Screen::hasSimpleLoading());
    EXPECT_TRUE(showsText("Réglages") && showsText("Langue") && showsText("Version "));
    EXPECT_EQ(onTop->text(), "Fermer");
    EXPECT_EQ(server.last("setDeviceLocale"), listOf("_fr_FR"));
    shot("shell-settings-french");
    activeScreen().close();
    EXPECT_EQ(below->text(), "Fermer");
}

TEST_F(ConfigScreenTest, AChangeOfLanguageReachesTheCoinBalanceAndAWaitingTable) {
    boot({.user = "ana"});
    const auto choose = [this](const char* language) {
        openSettings();
        tap("language");
        tapText(language);
        wait(1s);
        // Each openSettings makes a new overlay, so the old one is taken off first; otherwise the
        // next tap by name could find rows in both.
        settings->removeFromParent();
    };
    EXPECT_TRUE(showsText("5.000"));
    choose("english");
    EXPECT_TRUE(showsText("5,000"));
    openTable<GameScreen>("TRUCO");
    wait(2s);
    choose("français");
    wait(1s);
    EXPECT_TRUE(showsText("En attente des autres joueurs"));
}

TEST_F(ConfigScreenTest, TheOrientationRowTurnsTheAppAndRemembersIt) {
    boot();
    openSettings();
    tap("changeOrientation");
    wait(3s);
    // The turn closes the overlay while the fixture's pointer keeps the object alive, so its empty
    // parent is the evidence.
    EXPECT_FALSE(settings->parent());
    EXPECT_EQ(stage.orientation(), Orientation::Portrait);
    EXPECT_EQ(Register::getInstance().getValue("preferredOrientation"), Value("portrait"));
    openSettings();
    tap("language");
    shot("shell-languages-portrait");
}

TEST_F(ConfigScreenTest, AnIconForcesThePlayerToTheStoredChoiceAndFlipsIt) {
    auto& icon = stage.add<SoundIcon>();
    EXPECT_TRUE(SoundMananger::enabled);
    wait(1s);
    tap(icon);
    EXPECT_TRUE(stored("soundDisabled") && !SoundMananger::enabled);
    tap(icon);
    EXPECT_TRUE(!stored("soundDisabled") && SoundMananger::enabled);
}

} // namespace
} // namespace kelmora::test
