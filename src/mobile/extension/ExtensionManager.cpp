/*
 * Builds and hands out the native services, and picks the configuration keys that depend on the
 * game or locale. Sign-in, leaderboard and achievements start as objects that do nothing. A login
 * request swaps in the native sign-in, whose success then swaps in the other two. Analytics and
 * push are native from the start, while the adverts are created at first use.
 */
#include "mobile/extension/ExtensionManager.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/NativeAchievementExtension.h"
#include "mobile/extension/NativeAdvertsExtension.h"
#include "mobile/extension/NativeAnalyticsExtension.h"
#include "mobile/extension/NativeGoogleSignInExtension.h"
#include "mobile/extension/NativeLeaderBoardExtension.h"
#include "mobile/extension/NativePushExtension.h"
#include "mobile/game/GameType.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/core/Log.h"

#include <algorithm>
#include <utility>

namespace kelmora {
namespace {

// The two lists differ on purpose: backgammon is in the family but not in the group.
constexpr std::string_view FAMILY_A[] = {"poker",  "spades",  "hearts",     "bingo",  "scala40",
                                         "trilha", "parchis", "backgammon", "quarlo", "brevant"};
constexpr std::string_view GROUP_A[] = {"poker", "spades", "hearts", "trilha", "parchis", "quarlo", "brevant", "bingo"};
constexpr std::string_view PUSH_LOCALES[] = {"_pt_BR", "_it_IT", "_es_ES", "_fr_FR"};

template <class List>
bool among(const List& list, std::string_view word) {
    return std::ranges::find(list, word) != std::end(list);
}

// The family is judged by `getAppName()`, whereas `groupSetting` goes by the game type. For
// backgammon the client id therefore comes from "google_client_id_a", but the leaderboard id from
// "google_leaderboard_id_b".
std::string familySetting(const std::string& key) {
    return configValue(key + (among(FAMILY_A, ExtensionManager::getAppName()) ? "_a" : "_b"));
}

} // namespace

ExtensionManager& ExtensionManager::getInstance() {
    // Never destroyed: screens still call their services while the process ends.
    static auto* const instance = new ExtensionManager;
    return *instance;
}

ExtensionManager::ExtensionManager()
    : signIn_(std::make_unique<GoogleSignInExtension>()), leaderBoard_(std::make_unique<LeaderBoardExtension>()),
      achievements_(std::make_unique<AchievementExtension>()), analytics_(std::make_unique<NativeAnalyticsExtension>()),
      push_(std::make_unique<NativePushExtension>()) {
    // Runs while the singleton is still being built, so nothing reached from here may call
    // `getInstance()`. Kit failures keep to this, because they are reported through the static
    // `log`.
    analytics_->init();
}

std::string ExtensionManager::getAppName() {
    using namespace QXStringUtils;
    // The replacement must come before the spaces go: "buraco canastra" gives "buraco", but in the
    // other order it would end up as "buracocanastra".
    return replaceAll(replaceFirst(Edition::getAppGameType(), "buraco canastra", "buraco"), " ", "");
}

void ExtensionManager::log(const std::string& message, bool toServer) {
    if (toServer)
        QXMESharedController::log(message);
    else
        logging::debug("log: " + message);
}

bool ExtensionManager::isOnline() {
    return ServerChoice::isONLINE();
}

std::string ExtensionManager::getOneSignalServiceId() {
    const std::string& locale = ResourceBundle::currentLocale;
    if (!among(PUSH_LOCALES, locale))
        throw std::runtime_error("getOneSignalServiceId(), locale not ok: " + locale);
    // The locale brings its own underscore, so "_it_IT" reads "push_app_id_it_IT".
    return configValue("push_app_id" + locale);
}

std::string ExtensionManager::getServiceId() {
    return familySetting("google_project_number");
}

std::string ExtensionManager::getServiceClientId() {
    return familySetting("google_client_id");
}

std::string ExtensionManager::getAndroidLeaderboardId() {
    return groupSetting("google_leaderboard_id");
}

std::string ExtensionManager::getAchievementId() {
    return configValue("google_achievement_id");
}

bool ExtensionManager::isOnAndroidLimitation() {
    const std::string game = Edition::getAppGameType();
    // The display name is "Scala 40", so the id form of the word has to be tried as well.
    return among(GROUP_A, game) || GameType::getGameType(game) == GameType::SCALA40 ||
           QXStringUtils::toUpperCase(game) == GameType::SCALA40;
}

std::string ExtensionManager::groupSetting(const std::string& key) {
    return configValue(key + (isOnAndroidLimitation() ? "_a" : "_b"));
}

GoogleSignInExtension& ExtensionManager::getSignInExtension(bool doLogin) {
    // `doLogin` is tested first so that a plain lookup does not use up the single start. The slot
    // keeps the old object until the native constructor has returned, and references to the old
    // one are invalid afterwards.
    if (doLogin && !std::exchange(nativeSignInStarted_, true))
        signIn_ = std::make_unique<NativeGoogleSignInExtension>(own([this](bool ok) { signInCallbackFnc(ok); }));
    return *signIn_;
}

void ExtensionManager::signInCallbackFnc(bool success) {
    if (success)
        loadAchievementsAndLeaderBoards();
    else
        log("The Google sign-in failed");
}

void ExtensionManager::loadAchievementsAndLeaderBoards() {
    // Each assignment builds the new service before it destroys the old one, so after a repeated
    // sign-in both are connected to the kit for a moment. References handed out earlier end here.
    leaderBoard_ = std::make_unique<NativeLeaderBoardExtension>();
    achievements_ = std::make_unique<NativeAchievementExtension>();
}

AdvertsExtension& ExtensionManager::getAdvertsExtension() {
    // This slot is null until the first call, so use this method and not `adverts_` itself.
    if (!adverts_)
        adverts_ = std::make_unique<NativeAdvertsExtension>();
    adverts_->init(); // does nothing once the kit has started
    return *adverts_;
}

} // namespace kelmora
