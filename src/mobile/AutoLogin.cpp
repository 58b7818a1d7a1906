/*
 * Decides, after each connection, whether and how the player is logged in again.
 * `recallInterruptedGame` has to run first, since it notes whether there was a game record, and
 * both the choice of login and the automatic login depend on that. The login then goes either
 * through the social network or by nick and password, which come from the launch parameters or
 * from the register. If the stored password is empty, the attempt is repeated when the keychain
 * answers late.
 */
#include "mobile/AutoLogin.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/game/StoredGame.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/social/IncomingLinks.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "platform/device/Application.h"
#include "platform/device/Keychain.h"

namespace kelmora {
namespace {

// In milliseconds, like the wall clock and the start time it is compared with.
constexpr std::chrono::milliseconds RESUMABLE_AGE = 10min;

std::string parameter(const std::string& name) {
    return Application::get().launchParameter(name).value_or("");
}

std::string stored(const std::string& key) {
    return Register::getInstance().getValue(key).to<std::string>();
}

/// The nick that was chosen for the remembered login, if it belongs to it.
std::string getLastLogin() {
    const std::string login = stored("lastLogin");
    const std::string choice = stored("lastLoginChoice");
    // With the login "ana", the choice "ana.bia" is used, while "rui.bia" belongs to another login
    // and gives "ana". An empty login stays empty whatever the choice says.
    return !login.empty() && choice.starts_with(login + ".") ? choice : login;
}

void readLaunchParameters() {
    AppState::URL = parameter("url");
    // A parameter that is absent and one that holds the word "null" both mean no.
    AppState::logedByFacebook = Application::get().launchParameter("fbUid").value_or("null") != "null";
    // A fingerprint of one character or none is ignored; "ab" becomes "FP_AB".
    if (const std::string fingerprint = parameter("fp"); fingerprint.size() > 1)
        DeviceID::setDeviceID("FP_" + QXStringUtils::toUpperCase(fingerprint));
}

} // namespace

void AutoLogin::recallInterruptedGame() {
    Register& store = Register::getInstance();
    auto game = StoredGame::read();
    // Noted before the record may be cleared, so a record that is too old to resume still counts
    // for the login.
    hadGameRecord_ = game.has_value();
    // A game begun 9 minutes ago is recent, one begun 11 minutes ago is not and comes back only
    // after a lost connection.
    const bool recent = game && game->startTime > Scheduler::getInstance().wallClock() - RESUMABLE_AGE.count();
    const bool disconnected = store.getValue("disconected").toBool();
    if (game && (recent || disconnected)) {
        Selection::selectedRoomType = game->roomType;
        Selection::selectedGameType = QXStringUtils::toLowerCase(game->gameType);
        // The app may be closed before the login that leads back.
        if (disconnected) {
            // The flag is cleared below, so from the next start on only the renewed time keeps
            // this game resumable.
            game->startTime = Scheduler::getInstance().wallClock();
            game->save();
        }
    } else {
        StoredGame::clear();
    }
    store.saveValue("disconected", false);
}

void AutoLogin::logIn() {
    ++successConnectionCount_;
    readLaunchParameters();
    if (IncomingLinks::choosesLogin(hadGameRecord_))
        logInThroughSocialNetwork();
    else if (wantsAutomaticLogin())
        logInWithCredentials();
}

bool AutoLogin::wantsAutomaticLogin() const {
    // From the second connection on, the login is automatic even for a player who chose not to
    // stay connected.
    return successConnectionCount_ > 1 || !Register::getInstance().getValue("notKeepConnected").toBool() ||
           parameter("token").size() > 1 || hadGameRecord_ ||
           QXMESharedController::getInstance().hasMethodsWaitingToRetry();
}

void AutoLogin::logInWithCredentials() {
    // Nick and token count only as a pair; if either is absent, both values come from the
    // register.
    const bool handedOver = !parameter("nick").empty() && !parameter("token").empty();
    const std::string nick = handedOver ? parameter("nick") : getLastLogin();
    if (nick.empty())
        return;
    const std::string password = handedOver ? parameter("token") : stored("lastPassword");
    // Only a stored password can be empty here, as a token handed over has been checked above.
    if (password.empty())
        return Keychain::get().answeredLate.connect(own(&AutoLogin::onKeychainOpened));
    const auto login = LoginScreen::getInstance();
    login->init();
    login->doLogin(nick, password);
}

void AutoLogin::onKeychainOpened() {
    // Otherwise the next connection finds the password there.
    if (QXMESharedController::getInstance().isConnected() && QXMEUser::isNotLogged() && !ScreenStack::isTableActive())
        logInWithCredentials();
}

void AutoLogin::logInThroughSocialNetwork() {
    if (AppState::logedByFacebook) {
        const Application& application = Application::get();
        FacebookUtil::setUidAndAccessToken(application.launchParameter("fbUid"),
                                           application.launchParameter("accessToken"));
        FacebookUtil::setSignedRequest(application.launchParameter("signedRequest"));
    }
    const auto login = LoginScreen::getInstance();
    login->init();
    // Connected before the login starts, so that its end cannot be missed.
    login->facebookLoaded.connect(own([] { IncomingLinks::followWaiting(); }));
    login->facebookConnect();
}

} // namespace kelmora
