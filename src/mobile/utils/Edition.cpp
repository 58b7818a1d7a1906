/*
 * Works out which edition is running from the application id, the locale and configured lists. The
 * game word cut from the id is the key to the rest: it is looked up among the portal brands and
 * the pro games, and an app found in neither counts as a single game.
 */
#include "mobile/utils/Edition.h"

#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Application.h"

namespace kelmora {
namespace {

constexpr std::string_view PORTAL_BRANDS = "kelmora,dorvanti,sorbique,melvarin,vistrelo";

bool listed(std::string_view commaList, std::string_view entry) {
    return CollectionUtils::contains(QXStringUtils::split(commaList, ","), entry);
}

} // namespace

std::string Edition::getAppId() {
    return Application::get().descriptor().id;
}

std::string Edition::getAppVersion() {
    return Application::get().descriptor().version;
}

std::string Edition::getAppName() {
    return Application::get().descriptor().fileName;
}

std::string Edition::getAppGameType() {
    using namespace QXStringUtils;
    // With the locale "pt_BR" the last part gives "br", so "br.com.truco.mobile" loses "br.com."
    // and then ".mobile". An id that starts with another country keeps its prefix, and then
    // matches no plain game word.
    const std::string country = toLowerCase(split(ResourceBundle::currentLocale, "_").back());
    return replaceFirst(replaceFirst(getAppId(), country + ".com.", ""), ".mobile", "");
}

std::string Edition::getAppAndVersion() {
    return QXStringUtils::toUpperCase(getAppGameType()) + " " + getAppVersion();
}

bool Edition::isSingle() {
    return !listed(PORTAL_BRANDS, getAppGameType()) && !isSinglePRO();
}

bool Edition::isSinglePRO() {
    return listed(configValue("pro_games"), getAppGameType());
}

bool Edition::isSkinsMode() {
    return DeviceID::isIOS() && getAppGameType() == "truco" && isSingle();
}

std::string Edition::versionCheckWord() {
    return isSingle() ? getAppGameType() : "kelmora";
}

bool Edition::hasOfflineMode(std::string_view game) {
    return !game.empty() && listed(ResourceBundle::offlineGames, game);
}

} // namespace kelmora
