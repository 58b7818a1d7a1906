/*
 * Picks the web address from the configuration by the chosen server, and uses plain http off the
 * live one.
 */
#include "mobile/utils/ServerChoice.h"

#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

std::string ServerChoice::getSiteUrl() {
    return isONLINE() ? configValue("site_url")
                      : QXStringUtils::replaceFirst(configValue("site_url_local"), "https", "http");
}

} // namespace kelmora
