#pragma once

#include "mobile/extension/AchievementExtension.h"
#include "mobile/extension/AdvertsExtension.h"
#include "mobile/extension/AnalyticsExtension.h"
#include "mobile/extension/GoogleSignInExtension.h"
#include "mobile/extension/LeaderBoardExtension.h"
#include "mobile/extension/PushExtension.h"

namespace kelmora {

/// The facade of the native services. Every slot always holds an object that is safe to call, so callers never test
/// for availability. Do not keep a reference to a service: a sign-in replaces some of them.
class ExtensionManager : private Owner {
public:
    static ExtensionManager& getInstance();
    static AdvertsExtension& getAds() { return getInstance().getAdvertsExtension(); }
    static AnalyticsExtension& getAnalytics() { return *getInstance().analytics_; }

    /// The word that forms the adverts' configuration keys.
    static std::string getAppName();
    /// Stays on the device unless `toServer`.
    static void log(const std::string& message, bool toServer = false);
    static bool isVerboseLog() { return false; }
    static bool isOnline();

    /// Throws for a build locale that has no push application.
    static std::string getOneSignalServiceId();
    static std::string getServiceId();
    static std::string getServiceClientId();
    static std::string getAndroidLeaderboardId();
    static std::string getAchievementId();
    /// Whether the app is in the first of the two groups of leaderboard and achievement ids.
    static bool isOnAndroidLimitation();
    /// The configuration value of the key for this app's group.
    static std::string groupSetting(const std::string& key);

    /// The first call with `doLogin` starts the native sign-in.
    GoogleSignInExtension& getSignInExtension(bool doLogin = false);
    void signInCallbackFnc(bool success);
    void loadAchievementsAndLeaderBoards();

    LeaderBoardExtension& getLeaderBoardExtension() { return *leaderBoard_; }
    AchievementExtension& getAchievementsExtension() { return *achievements_; }
    PushExtension& getPushExtension() { return *push_; }
    AdvertsExtension& getAdvertsExtension();

private:
    ExtensionManager();

    std::unique_ptr<GoogleSignInExtension> signIn_;
    std::unique_ptr<LeaderBoardExtension> leaderBoard_;
    std::unique_ptr<AchievementExtension> achievements_;
    std::unique_ptr<AnalyticsExtension> analytics_;
    std::unique_ptr<PushExtension> push_;
    std::unique_ptr<AdvertsExtension> adverts_;
    bool nativeSignInStarted_ = false;
};

} // namespace kelmora
