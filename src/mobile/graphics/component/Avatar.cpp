/*
 * Puts a player's picture into the holder clip, either from bytes the caller hands over or by a
 * lookup under the player's name. Both routes clear the holder for that name before asking for or
 * drawing anything. lookedUpName_ is set by the lookup and reset by the other route, so showSameAs
 * can tell which one to repeat from another avatar.
 */
#include "mobile/graphics/component/Avatar.h"

#include "mobile/game/AvatarLoader.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/utils/QXStringUtils.h"
#include "platform/art/SymbolClass.h"
#include "platform/display/Image.h"

namespace kelmora {

namespace {

const SymbolClass<Avatar> avatarSymbol{"Avatar"};

bool isLocalBot(const std::string& nick) {
    return QXStringUtils::contains(nick, "bot-");
}

} // namespace

void Avatar::setUp() {
    onTap(own(&Avatar::openPlayerCard));
}

void Avatar::disableClick() {
    off(Pointer::Tap, own(&Avatar::openPlayerCard));
}

void Avatar::loadAvatar(const std::string& name, const Bytes& picture, const std::string& seat) {
    if (picture.empty())
        return lookUp(name, std::nullopt);

    AvatarLoader::getInstance().clear(holder(), name);
    lookedUpName_.reset();
    playerName = name;
    avatarImg = picture;
    position = seat;
    // When the name is the alias of the current user, who already has a picture, the passed bytes
    // are not decoded. Bytes that cannot be decoded end the call without `complete`.
    if (const auto user = QXMEUser::getInstance(); user && user->avatarImg && user->alias == name)
        QXMEUser::getUserAvatar(name, holder());
    else if (const auto decoded = AvatarLoader::decode(picture))
        AvatarLoader::draw(*decoded, holder());
    else
        return;
    complete.emit();
}

void Avatar::showPlayer(const std::string& nick, const std::optional<std::string>& avatarId) {
    playerName = nick;
    avatarImg.clear();
    // A bot's picture follows from its nick. The id is outside text and never names a file here.
    lookUp(nick, isLocalBot(nick) ? std::nullopt : avatarId);
}

void Avatar::lookUp(const std::string& name, const std::optional<std::string>& avatarId) {
    lookedUpName_ = name;
    avatarId_ = avatarId;
    AvatarLoader::getInstance().clear(holder(), name);
    // An absent id differs from every string, so a lookup by name alone still goes out.
    if (avatarId != "av01")
        QXMEUser::getUserAvatar(name, holder(), {}, avatarId);
}

void Avatar::showSameAs(const Avatar& other) {
    if (!other.lookedUpName_)
        return loadAvatar(other.playerName, other.avatarImg, other.position);
    playerName = other.playerName;
    avatarImg.clear();
    lookUp(*other.lookedUpName_, other.avatarId_);
}

void Avatar::openPlayerCard() {
    // The name is read at the tap, so the card follows the player shown last.
    if (!QXMEUser::isNotLogged() && !playerName.empty() && playerName != QXMEUser::currentAlias() &&
        !isLocalBot(playerName))
        Areas::get().openPlayerCard(playerName);
}

} // namespace kelmora
