/*
 * Builds the links to the store and to the system settings and hands them to the device, as a web
 * page or as a system link. The store's site and the maker's id come from the config bundle.
 */
#include "mobile/utils/RateUtils.h"

#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Device.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

std::string storeSite() {
    return configValue("store_url") + "/store/apps/";
}

} // namespace

void RateUtils::goToDefaultMarketORStore() {
    std::string game = Edition::getAppId();
    // Leaves the bare game word, to which goToMarketOrStore adds its own prefix and suffix:
    // "br.com.vistrelo.mobile" would become "vistrelo".
    for (const char* affix : {"br.com.", "it.com.", "us.com.", "es.com.", "fr.com.", ".mobile"})
        game = QXStringUtils::replaceFirst(game, affix, "");
    goToMarketOrStore(game);
}

void RateUtils::goToMarketOrStore(const std::string& game) {
    // The portals of all markets share one store page.
    const bool portal = game == "vistrelo" || game == "melvarin" || game == "dorvanti";
    // For "melvarin" the id is "air.br.com.kelmora.mobile".
    const std::string page = "details?id=air.br.com." + url::encode(portal ? "kelmora" : game) + ".mobile";
    // Only Android has the store's app.
    if (DeviceID::isAndroid())
        Device::get().openSystemLink("market://" + page);
    else
        Device::get().openUrl(storeSite() + page);
}

void RateUtils::goToMoreGames() {
    Device::get().openUrl(storeSite() + "dev?id=" + url::encode(configValue("store_developer_id")) + "&hl=pt_BR");
}

// An Android intent link that names the Settings app as its target, so it means something on that
// platform only.
void RateUtils::openSettings() {
    Device::get().openSystemLink("intent:#Intent;action=android.intent.action.MAIN;"
                                 "category=android.intent.category.LAUNCHER;"
                                 "component=com.android.settings/.Settings;end");
}

} // namespace kelmora
