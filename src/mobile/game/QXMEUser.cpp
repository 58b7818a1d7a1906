#include "mobile/game/QXMEUser.h"

#include "mobile/utils/QXStringUtils.h"

namespace kelmora {
namespace {

std::shared_ptr<QXMEUser> instance;

} // namespace

std::shared_ptr<QXMEUser> QXMEUser::getInstance() { return instance; }

void QXMEUser::setInstance(std::shared_ptr<QXMEUser> user) { instance = std::move(user); }

std::string QXMEUser::currentAlias() { return instance ? instance->alias : ""; }

bool QXMEUser::isLoggedAsGuestUser() { return instance && QXStringUtils::contains(instance->email, "@guest"); }

bool QXMEUser::isNotLogged() { return !instance || instance->id == OFFLINE_ID; }

} // namespace kelmora
