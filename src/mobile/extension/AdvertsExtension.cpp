/*
 * Picks the rewarded video's unit ids from the configuration, starts the kit through the subclass
 * hooks and passes bottom bar changes to the host. `init` stores the Android unit that
 * `getAdRewardedUnitId` gives while online, so it has to run first. `loadRewardedVideo` looks both
 * ids up afresh and does not depend on it.
 */
#include "mobile/extension/AdvertsExtension.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/GameFactory.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Guard.h"

#include <utility>

namespace kelmora {
namespace {

/// The app's own unit, else the brand's, else none.
std::string configuredUnit(const std::string& platform) {
    for (const std::string& name : {ExtensionManager::getAppName(), QXStringUtils::toLowerCase(configValue("brand"))}) {
        const std::string key = "admob_" + name + "_" + platform + "_rewarded_video";
        if (ResourceBundle::getConfig().has(key))
            return configValue(key);
    }
    return {};
}

} // namespace

void AdvertsExtension::init() {
    if (started_)
        return;
    rewardedUnitId_ = configuredUnit("android");
    started_ = initAdvertsImpl();
}

bool AdvertsExtension::canShowAdOnCurrentScreen() {
    return !GameFactory::currentGame() && AdvertHost::get().admitsAdverts();
}

void AdvertsExtension::loadRewardedVideo() {
    guarded([this] { loadRewardedVideoImpl(configuredUnit("android"), configuredUnit("ios")); });
}

std::string AdvertsExtension::getAdRewardedUnitId() const {
    return ExtensionManager::isOnline() ? rewardedUnitId_ : configValue("admob_test_rewarded_video");
}

void AdvertsExtension::onCloseInterestial() {
    // The callback is taken out before it runs, so it fires once, and a successor that it
    // registers meanwhile is kept.
    std::exchange(onInterstitialClosed_, {})();
}

void AdvertsExtension::layOutBottomBar(bool withBanner) const {
    if (globalBannerEnabled_)
        guarded([withBanner] { AdvertHost::get().layOutBottomBar(withBanner); });
}

} // namespace kelmora
