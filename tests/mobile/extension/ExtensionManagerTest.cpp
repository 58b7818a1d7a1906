/*
 * Checks which configured ids an edition of the app ends up with. Each case changes the
 * application descriptor first and then asks for the ids, because the answer depends on the app
 * that is current at that moment.
 */
#include "mobile/extension/ExtensionManager.h"

#include "mobile/utils/Edition.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/device/Application.h"
#include "support/wire/ConfigOverride.h"

#include <gtest/gtest.h>

namespace kelmora::test {
namespace {

void becomeApp(const std::string& word) {
    Application::get().setDescriptor({"br.com." + word + ".mobile", "2.0", "App", "_pt_BR"});
}

TEST(ExtensionManagerTest, TheEditionChoosesItsIdsByFamilyAndByGroup) {
    // Each key's value is its own suffix, so joining two ids spells out the sets they came from.
    // For backgammon "ab" means the project number of set a with the leaderboard of set b, so the
    // two are chosen by different rules.
    for (const char* set : {"a", "b"})
        for (const std::string key : {"google_project_number_", "google_leaderboard_id_"})
            overrideConfig(key + set, set);
    for (const auto& [word, single, ids] : {std::tuple{"kelmora", false, "bb"},
                                            {"buracopro", false, "bb"},
                                            {"poker", true, "aa"},
                                            {"scala40", true, "aa"},
                                            {"backgammon", true, "ab"}}) {
        becomeApp(word);
        EXPECT_EQ(Edition::isSingle(), single) << word;
        EXPECT_EQ(ExtensionManager::getServiceId() + ExtensionManager::getAndroidLeaderboardId(), ids) << word;
    }
    // The app is still backgammon, left by the last row of the loop.
    ResourceBundle::currentLocale = "_en_US";
    EXPECT_EQ(Edition::getAppGameType(), "br.com.backgammon");
    EXPECT_THROW(ExtensionManager::getOneSignalServiceId(), std::runtime_error);
}

TEST(ExtensionManagerTest, TheVideoUnitIsTheAppsElseTheBrandsAndOffTheLiveServerTheTestOne) {
    // buraco canastra finds a unit under its first word, whereas chess has none of its own and
    // falls back on the brand's.
    overrideConfig("admob_kelmora_android_rewarded_video", "brand");
    overrideConfig("admob_buraco_android_rewarded_video", "own");
    for (const auto& [word, unit] : {std::pair{"buraco canastra", "own"}, {"chess", "brand"}}) {
        becomeApp(word);
        AdvertsExtension adverts;
        adverts.init();
        EXPECT_EQ(adverts.getAdRewardedUnitId(), unit);
    }
    // Both overrides are still in force, so the test unit has to win over them.
    ServerChoice::FORCE_SERVER = ServerChoice::LocalSite;
    EXPECT_EQ(ExtensionManager::getAds().getAdRewardedUnitId(), configValue("admob_test_rewarded_video"));
}

} // namespace
} // namespace kelmora::test
