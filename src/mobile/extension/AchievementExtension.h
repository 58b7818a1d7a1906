#pragma once

#include <string>
#include <vector>

namespace kelmora {

/// The ids of one achievement at the game services.
struct MobileAchievement {
    enum Index : unsigned { BOTS_EASY, BOTS_MEDIUM, BOTS_HARD, BOTS_TERMINATOR, LOGIN_STREAK, COUNT };

    std::string googleId;
    std::string iosId;
};

/// The achievements service. This base only knows the ids.
class AchievementExtension {
public:
    virtual ~AchievementExtension() = default;

    /// By `MobileAchievement::Index`.
    const std::vector<MobileAchievement>& getAchievements();

    virtual void unlockAchievement(unsigned index);
    virtual void incrementAchievement(unsigned index, unsigned increment, unsigned totalSteps);
    virtual void displayAchievements();

private:
    std::vector<MobileAchievement> achievements_;
};

} // namespace kelmora
