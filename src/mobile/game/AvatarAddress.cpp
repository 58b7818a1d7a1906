/*
 * Works out where a player's picture is from the form of the nick and the stored avatar name. The
 * first rule that fits decides, so their order matters: the default drawing, the two kinds of
 * bots, a linked social account, a lookup by nick, and last a named file on the picture site.
 */
#include "mobile/game/AvatarAddress.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/utils/AvatarBotChooser.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

using namespace QXStringUtils;

std::string pictureSite() {
    if (!ServerChoice::isONLINE()) {
        return configValue("avatar_test_site_url");
    }
    // Paths are appended directly to the result, so the configured address must end in a slash.
    return replaceFirst(replaceFirst(configValue("site_url"), "https://", "http://"), "www.", "cdn.");
}

} // namespace

std::optional<std::string> avatarAddress(const std::string& nick, const std::optional<std::string>& avatarName) {
    // An empty name or one starting with "av01" means the default drawing. A missing name is a
    // different case: the picture is then asked for by nick further down.
    if (avatarName && (avatarName->empty() || avatarName->starts_with("av01"))) {
        return std::nullopt;
    }
    if (contains(nick, "avBot")) {
        // "avBot7" gives "res/avBot7.png"; a nick with no number after "avBot" falls back to
        // picture 0.
        return "res/avBot" + std::to_string(parseInt(split(nick, "avBot")[1]).value_or(0)) + ".png";
    }
    if (contains(nick, "bot_") || contains(nick, "bot-")) {
        return AvatarBotChooser::getBotAvatarURL(nick);
    }
    if (const Value& socialId = QXMEUser::facebookUsersMap.getValue(nick); socialId.toBool()) {
        return configValue("social_picture_url") + url::encode(socialId.toString()) + "/picture?width=166&height=218";
    }
    if (!avatarName) {
        return pictureSite() + "photos.jsp?nick=" + url::encode(nick);
    }
    // Drawn avatars are stored as PNG and photos as JPG, so "am_3" becomes "avatars/am_3.png".
    const bool drawn = contains(*avatarName, "am_") || contains(*avatarName, "avv");
    return pictureSite() + "avatars/" + url::encode(*avatarName) + (drawn ? ".png" : ".jpg");
}

} // namespace kelmora
