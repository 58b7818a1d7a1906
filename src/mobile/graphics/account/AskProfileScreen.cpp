#include "mobile/graphics/account/AskProfileScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/account/CreateProfileScreen.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/ProfileOKScreen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

GoogleSignInExtension& signIn() {
    return ExtensionManager::getInstance().getSignInExtension(true);
}

} // namespace

void AskProfileScreen::wire(Clip& layout) {
    layout.child("screen.have").onTap(own([this] { addScreen(LoginScreen::getInstance()); }));
    layout.child("screen.dontHave").onTap(own(&AskProfileScreen::dontHaveProfile));
    layout.child("createProfile").onTap(own([this] { push<CreateProfileScreen>(); }));
}

void AskProfileScreen::dontHaveProfile() {
    if (!requireConnectionToLogIn())
        return;
    showSimpleLoading();
    if (ResourceBundle::currentLocale == ResourceBundle::BASE_LOCALE)
        signIn().registerUser(own(&AskProfileScreen::profileCreated), own(&AskProfileScreen::registerGuestUser));
    else
        registerGuestUser();
}

void AskProfileScreen::registerGuestUser() {
    if (signIn().getPlayerName().empty())
        return simpleGuestRegister();
    signIn().registerGoogleGamesGuestUser(own(&AskProfileScreen::profileCreated),
                                          own(&AskProfileScreen::simpleGuestRegister));
}

void AskProfileScreen::simpleGuestRegister() {
    QXMESharedController::getInstance().propagateMethodCallback(
        "MobileLoginHandler.registerGuestUser", own([this](const Value& user) {
            profileCreated(user.isRecord() ? user.to<std::shared_ptr<QXMEUser>>() : nullptr);
        }),
        DeviceID::getDeviceID(), DeviceID::getDeviceOS());
}

void AskProfileScreen::profileCreated(std::shared_ptr<QXMEUser> user) {
    removeSimpleLoading();
    if (!user) {
        showError(tr("error"));
        return;
    }
    if (user->newUser)
        QXMEUser::forceMyAvatarURL = signIn().getAvatar();
    if (user->newUser && isGuestAddress(user->email))
        push<ProfileOKScreen>(std::move(user));
    else
        logIn(*user);
}

} // namespace kelmora
