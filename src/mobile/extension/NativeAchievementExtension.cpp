/*
 * Passes achievement progress to the game-services kit. Showing the list takes two steps:
 * `displayAchievements` requests a load, and the kit's loaded signal opens the screen.
 */
#include "mobile/extension/NativeAchievementExtension.h"

#include "mobile/extension/ExtensionManager.h"
#include "platform/kits/GameServicesKit.h"

namespace kelmora {
namespace {

GameServicesKit& kit() {
    return GameServicesKit::get();
}

} // namespace

NativeAchievementExtension::NativeAchievementExtension() {
    if (!kit().supportsAchievements()) {
        ExtensionManager::log("Achievements are not supported");
        return;
    }
    kit().achievementsLoaded.connect(own([] {
        // Support is asked again because this runs later than the request that caused it.
        if (kit().supportsAchievements())
            kit().showAchievements();
    }));
    kit().achievementsFailed.connect(
        own([](const std::string& error) { ExtensionManager::log("Achievements error: " + error); }));
}

void NativeAchievementExtension::unlockAchievement(unsigned index) {
    // `index` is a position in `getAchievements()`; the kit knows the entry by its `googleId`.
    if (kit().supportsAchievements())
        kit().unlockAchievement(getAchievements().at(index).googleId);
}

// The total number of steps goes unused, as the kit is given only the increment.
void NativeAchievementExtension::incrementAchievement(unsigned index, unsigned increment, unsigned) {
    if (kit().supportsAchievements())
        kit().incrementAchievement(getAchievements().at(index).googleId, static_cast<int>(increment));
}

void NativeAchievementExtension::displayAchievements() {
    if (kit().supportsAchievements())
        kit().loadAchievements();
}

} // namespace kelmora
