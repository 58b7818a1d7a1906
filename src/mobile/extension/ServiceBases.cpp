// The do-nothing forms of the services. Each operation only names itself in the debug output.

#include "mobile/extension/AchievementExtension.h"
#include "mobile/extension/AnalyticsExtension.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/extension/GoogleSignInExtension.h"
#include "mobile/extension/LeaderBoardExtension.h"
#include "mobile/extension/PushExtension.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

/// Gives the empty answer: nothing, false or "".
template <class Answer = void>
Answer unavailable(const std::string& operation) {
    ExtensionManager::log(operation);
    // Value-initialisation gives false for bool and "" for std::string. With the default Answer,
    // returning void() is valid too, so one template serves every operation here.
    return Answer();
}

// Reads a comma-separated setting into a list of exactly COUNT ids.
std::vector<std::string> achievementIds(const std::string& key) {
    auto ids = QXStringUtils::split(ExtensionManager::groupSetting(key), ",");
    // Pads a short list with empty ids and cuts a long one, so getAchievements() can index both
    // lists without a range check. If COUNT were 4, "a,b" would become "a", "b", "", "".
    ids.resize(MobileAchievement::COUNT);
    return ids;
}

} // namespace

bool LeaderBoardExtension::isSupported() {
    return unavailable<bool>("LeaderBoardExtension.isSupported");
}
void LeaderBoardExtension::submitScore(int score) {
    unavailable("LeaderBoardExtension.submitScore " + std::to_string(score));
}
void LeaderBoardExtension::showLeaderboard() {
    unavailable("LeaderBoardExtension.showLeaderboard");
}

bool GoogleSignInExtension::isSignIn() {
    return unavailable<bool>("GoogleSignInExtension.isSignIn");
}
std::string GoogleSignInExtension::getGoogleUserId() {
    return unavailable<std::string>("GoogleSignInExtension.getGoogleUserId");
}
std::string GoogleSignInExtension::getGoogleEmail() {
    return unavailable<std::string>("GoogleSignInExtension.getGoogleEmail");
}
std::string GoogleSignInExtension::getPlayerName() {
    return unavailable<std::string>("GoogleSignInExtension.getPlayerName");
}
bool GoogleSignInExtension::signinSilently() {
    return unavailable<bool>("GoogleSignInExtension.signinSilently");
}
bool GoogleSignInExtension::logout() {
    return unavailable<bool>("GoogleSignInExtension.logout");
}
void GoogleSignInExtension::resetVariables() {
    unavailable("GoogleSignInExtension.resetVariables");
}
std::string GoogleSignInExtension::getAvatar() {
    return unavailable<std::string>("GoogleSignInExtension.getAvatar");
}
void GoogleSignInExtension::registerUser(ProfileCallback, ErrorCallback) {
    // Both callbacks are dropped uncalled, so a registration through this base reports neither a
    // profile nor an error.
    unavailable("GoogleSignInExtension.registerUser");
}
void GoogleSignInExtension::registerGoogleGamesGuestUser(ProfileCallback, ErrorCallback) {
    unavailable("GoogleSignInExtension.registerGoogleGamesGuestUser");
}

// Builds the list at the first call and keeps it, so later changes to the settings are not seen.
// The reference points to the member and is valid only as long as this object.
const std::vector<MobileAchievement>& AchievementExtension::getAchievements() {
    if (achievements_.empty()) {
        const auto googleIds = achievementIds("achievements_google");
        const auto iosIds = achievementIds("achievements_ios");
        // The two settings are paired by position: entry 3 of the Google list and entry 3 of the
        // iOS list must name the same achievement. Inserting an id in only one of them shifts all
        // pairs after it.
        for (unsigned index = 0; index < MobileAchievement::COUNT; ++index)
            achievements_.push_back({googleIds[index], iosIds[index]});
    }
    return achievements_;
}
void AchievementExtension::unlockAchievement(unsigned index) {
    unavailable("AchievementExtension.unlockAchievement " + std::to_string(index));
}
void AchievementExtension::incrementAchievement(unsigned index, unsigned, unsigned) {
    unavailable("AchievementExtension.incrementAchievement " + std::to_string(index));
}
void AchievementExtension::displayAchievements() {
    unavailable("AchievementExtension.displayAchievements");
}

std::string PushExtension::getPushToken() {
    return unavailable<std::string>("PushExtension.getPushToken");
}
void PushExtension::setTag(const Tags&) {
    unavailable("PushExtension.setTag");
}

// Does nothing once a start has succeeded. After a failed one started_ stays false, so a later
// call tries again.
void AnalyticsExtension::init() {
    if (started_)
        return;
    const std::string suffix = "_google_analytics_" + getOS();
    // The key for this game type comes first, and the brand's key is the fallback. With game type
    // "chess" and system "android" it looks for "chess_google_analytics_android"; if that is not
    // configured, brand "Abc" gives "abc_google_analytics_android". Only the brand is put into
    // lower case, so the game type must already match the configured key.
    std::string key = Edition::getAppGameType() + suffix;
    if (!ResourceBundle::getConfig().has(key))
        key = QXStringUtils::toLowerCase(configValue("brand")) + suffix;
    started_ = initImpl(configValue(key));
    if (!started_)
        ExtensionManager::log("AnalyticsExtension.init() GOOGLE ANALYTICS NOT SUPPORTED!");
}
// Keeps the id and passes it on twice, as the "&uid" field of the analytics and as the user of the
// crash reports.
void AnalyticsExtension::setUserId(const std::string& userId) {
    userId_ = userId;
    trackField("&uid", userId);
    setCrashLyticsUserId(userId);
}
// Names only the operation: the user id is left out of the debug output.
void AnalyticsExtension::setCrashLyticsUserId(const std::string&) {
    unavailable("AnalyticsExtension.setCrashLyticsUserId");
}
void AnalyticsExtension::trackScreenView(const std::string& screenName) {
    unavailable("AnalyticsExtension.trackScreenView " + screenName);
}
void AnalyticsExtension::trackEvent(const std::string& category, const std::string& action, const Text&, double,
                                    const Extras&) {
    unavailable("AnalyticsExtension.trackEvent " + category + " / " + action);
}
void AnalyticsExtension::trackSocialEvent(const std::string& network, const std::string& action, const Text&,
                                          const Extras&) {
    unavailable("AnalyticsExtension.trackSocialEvent " + network + " / " + action);
}
void AnalyticsExtension::trackTiming(const std::string& category, double, const Text&, const Text&, const Extras&) {
    unavailable("AnalyticsExtension.trackTiming " + category);
}
// Logs the field's name without its value, because setUserId() sends the user id through here.
void AnalyticsExtension::trackField(const std::string& field, const std::string&) {
    unavailable("AnalyticsExtension.trackField " + field);
}
bool AnalyticsExtension::isSupportedImpl() {
    return unavailable<bool>("AnalyticsExtension.isSupportedImpl");
}
// The false answer keeps started_ unset in init(), which then logs that analytics are not
// supported.
bool AnalyticsExtension::initImpl(const std::string&) {
    return unavailable<bool>("AnalyticsExtension.initImpl");
}

} // namespace kelmora
