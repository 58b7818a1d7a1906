#include "mobile/game/QXMEUser.h"

#include "mobile/game/AvatarLoader.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora {
namespace {

std::shared_ptr<QXMEUser> instance;

} // namespace

std::shared_ptr<QXMEUser> QXMEUser::getInstance() {
    return instance;
}

void QXMEUser::setInstance(std::shared_ptr<QXMEUser> user) {
    instance = std::move(user);
}

std::string QXMEUser::currentAlias() {
    return instance ? instance->alias : "";
}

bool QXMEUser::isLoggedAsGuestUser() {
    return instance && QXStringUtils::contains(instance->email, "@guest");
}

bool QXMEUser::isNotLogged() {
    return !instance || instance->id == OFFLINE_ID;
}

void QXMEUser::getUserAvatar(const std::string& nick, Clip& target, const std::string& /*url*/,
                             const std::optional<std::string>& avatarName) {
    AvatarLoader::getInstance().show(nick, target, avatarName);
}

void QXMEUser::cleanAvatars(Clip& target) {
    AvatarLoader::getInstance().clear(target);
}

void QXMEUser::encodeAndSaveAvatar(const Image& picture) {
    saveEncodedAvatar(picture, picture.encodePng());
}

void QXMEUser::saveEncodedAvatar(const Image& picture, const Bytes& encoded) {
    AvatarLoader::saveOwn(picture, encoded);
}

} // namespace kelmora
