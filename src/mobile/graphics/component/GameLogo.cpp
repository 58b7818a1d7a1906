/*
 * Finds a game's logo by trying sources in a fixed order: a drawn symbol in the user's locale, a
 * remote image for a game that is not in Selection::gameTypes, a drawn symbol in the current and
 * then the base locale, and last an empty clip.
 */
#include "mobile/graphics/component/GameLogo.h"

#include "mobile/game/Selection.h"
#include "mobile/graphics/component/AsyncImage.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

constexpr double REMOTE_LOGO_SCALE = 0.9;

} // namespace

std::shared_ptr<Clip> gameLogo(const std::string& gameType) {
    const std::string game = QXStringUtils::toLowerCase(gameType);
    const std::string userLocale = ResourceBundle::getUserPreferredLocale();
    const std::string prefix = "logo_" + game;
    // For the game "Chess" and the locale "de" this looks for "logo_chessde".
    if (hasSymbol(prefix + userLocale))
        return makeClip(prefix + userLocale);
    if (!game.empty() && !CollectionUtils::contains(Selection::gameTypes, game)) {
        const std::string host = configValue(ServerChoice::isONLINE() ? "logo_host" : "logo_host_local");
        return make<AsyncImage>(host + "images/orbisk/game-logo/" + url::encode(game) + "-m" + userLocale + ".png",
                                REMOTE_LOGO_SCALE);
    }
    // An empty game type skips the download and comes here too.
    for (const std::string& locale : {ResourceBundle::currentLocale, std::string(ResourceBundle::BASE_LOCALE)})
        if (hasSymbol(prefix + locale))
            return makeClip(prefix + locale);
    return make<Clip>();
}

} // namespace kelmora
