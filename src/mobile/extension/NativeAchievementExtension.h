#pragma once

#include "mobile/extension/AchievementExtension.h"
#include "platform/core/Owner.h"

namespace kelmora {

/// The achievements over the game-services kit. Its listeners end with it, when a new sign-in replaces it.
class NativeAchievementExtension : public AchievementExtension, private Owner {
public:
    NativeAchievementExtension();

    void unlockAchievement(unsigned index) override;
    void incrementAchievement(unsigned index, unsigned increment, unsigned totalSteps) override;
    /// Loads them first; the platform's screen opens when they have arrived.
    void displayAchievements() override;
};

} // namespace kelmora
