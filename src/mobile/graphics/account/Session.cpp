/*
 * Ends the player's session on this device. Both ways out share one helper, which clears the user
 * from static fields, the register, the launch parameters and the caches. The return to the login
 * also logs out of the sign-in extension and rebuilds the screens. Its order matters: the old
 * screens go first, then the user's data, and only then are the new screens made.
 */
#include "mobile/graphics/account/Session.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/CoinsManager.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/GameResume.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/SupportTicket.h"
#include "mobile/graphics/table/TableInvitations.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/Register.h"
#include "platform/device/Application.h"

namespace kelmora {
namespace {

/// All that the next user of this device must not meet.
void forgetUser() {
    FacebookUtil::logout();
    TableInvitations::forgetFriend();
    LoginScreen::loggedIn = false;
    LoginScreen::sentCredentials.reset();
    for (const char* login : {"lastLogin", "lastLoginChoice"})
        Register::getInstance().setValue(login, {});
    Register::getInstance().saveValue("lastPassword", {});
    for (const char* credential : {"nick", "token", "fbUid", "accessToken", "signedRequest"})
        Application::get().dropLaunchParameter(credential);
    QXMEUser::setInstance(nullptr);
    QXMESharedController::getInstance().cleanCache();
    userOwner().cancelCallbacks();
    CoinsManager::forgetCredits();
    GameResume::stopWaiting();
    SupportTicket::draft.clear();
}

} // namespace

void Session::returnToLogin() {
    ExtensionManager::getInstance().getSignInExtension().logout();
    ScreenStack::removeAll();
    const bool single = Edition::isSingle();
    // A single-game edition keeps its game type, because the room choice below is built from it.
    if (!single)
        Selection::selectedGameType.clear();
    Selection::selectedRoomType.clear();
    // Before the new screens are built, so that they do not show the user who has just left.
    forgetUser();

    const std::shared_ptr<Screen> first =
        single ? std::shared_ptr<Screen>(make<RoomChoiceScreen>(Selection::selectedGameType))
               : make<GameChoiceScreen>();
    ScreenStack::startOver(first);
    first->addScreen(LoginScreen::getInstance());
    first->updateCoins();
    // PayGameDialog decides from this cache whether the player can pay, so the former user's
    // balance must not stay in it.
    CoinsManager::userCoinsCache = 0;
}

// Leaves the screen stack and the selected game and room as they are.
void Session::signOutLocally() {
    forgetUser();
}

} // namespace kelmora
