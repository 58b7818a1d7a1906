/*
 * Signs the user in through the identity kit, with the game-services kit beside it, and registers
 * the account with the server. `registerUser` stores the caller's callbacks and starts a sign-in;
 * the kit's signal then leads through `onSignedIn` to `sendRegistration`. Either that method or
 * `giveUp` takes the stored callbacks out, so a later event cannot call them again. The identity
 * kit supplies the token, and the game player supplies the preferred name.
 */
#include "mobile/extension/NativeGoogleSignInExtension.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/extension/KitCall.h"
#include "mobile/extension/NativeExtensionConfig.h"
#include "mobile/extension/ServiceHost.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Register.h"

namespace kelmora {
namespace {

constexpr const char* OTHER_ERROR = "ANOTHER_ERROR";

// Gives the part before the '@'. Without one, `find` returns `npos` and the whole text is kept.
std::string nameOf(const IdentityKit::User& user) {
    return user.email.substr(0, user.email.find('@'));
}

} // namespace

NativeGoogleSignInExtension::NativeGoogleSignInExtension(Callback<bool> signInCallback)
    : signInCallback_(std::move(signInCallback)) {
    // Wrapped separately, so that a failure of the game services still leaves the identity sign-in
    // to be set up.
    callKit("Setting up the game services", [this] { setUpGameServices(); });

    IdentityKit& kit = IdentityKit::get();
    // The listeners are connected before `setUpIdentity`, so that a signal raised during the setup
    // is not missed.
    kit.signedIn.connect(own([this](const IdentityKit::User& user) { onSignedIn(user); }));
    kit.signedOut.connect(own([this] { resetVariables(); }));
    kit.failed.connect(own([this](int status, const auto& user) { onSignInError(status, user); }));
    kit.tokenFailed.connect(own([] { ExtensionManager::log("The Google token could not be refreshed"); }));
    kit.tokenUpdated.connect(own([this](const IdentityKit::User& user) {
        user_.idToken = user.idToken;
        if (signedIn_)
            sendRegistration();
    }));
    setUpIdentity(true);
}

void NativeGoogleSignInExtension::setUpGameServices() {
    using enum GameServicesKit::Provider;
    NativeExtensionConfig::initNativeExtensions();
    GameServicesKit& kit = GameServicesKit::get();
    if (!kit.supports(PlayGames) && !kit.supports(GameCenter))
        return ExtensionManager::log("No game service is supported");
    kit.signedIn.connect(own([this] { onGamesSignedIn(); }));
    kit.signInFailed.connect(own([this] { signInCallback_(false); }));
    kit.authTokenReceived.connect(own([this](const Json& token) { authUtilToken_ = token.dump(); }));
    // Play Games wins where both are supported. Only it is given a service id.
    if (kit.supports(PlayGames))
        kit.initialise(PlayGames, ExtensionManager::getServiceId());
    else
        kit.initialise(GameCenter, {});
}

void NativeGoogleSignInExtension::setUpIdentity(bool withGames) {
    if (!IdentityKit::get().isSupported())
        return;
    IdentityKit::Options options{.gamesSignIn = withGames, .serverClientId = ExtensionManager::getServiceClientId()};
    if (withGames)
        options.scopes = {"/auth/games", "/auth/games_lite"};
    IdentityKit::get().setUp(options);
}

bool NativeGoogleSignInExtension::signinSilently() {
    return signedIn_ || IdentityKit::get().signIn();
}

bool NativeGoogleSignInExtension::logout() {
    const bool signedOut = IdentityKit::get().signOut();
    // A refused sign-out keeps the user signed in. If the kit raised its signed-out signal during
    // the call, `signedIn_` is already false and stays so.
    signedIn_ = signedIn_ && !signedOut;
    return signedOut;
}

void NativeGoogleSignInExtension::resetVariables() {
    initialized = signedIn_ = false;
    user_ = {};
    player_ = {};
    authUtilToken_.clear();
}

void NativeGoogleSignInExtension::registerUser(ProfileCallback profileCreated, ErrorCallback errorCallback) {
    // Stored before the branches, since both `giveUp` and a sign-in that ends at once need them.
    // They replace a pair still waiting.
    profileCreated_ = std::move(profileCreated);
    errorCallback_ = std::move(errorCallback);
    if (!IdentityKit::get().isSupported())
        giveUp(UNSUPPORTED_ERROR);
    else if (!initialized)
        startSignIn();
    else if (signedIn_)
        sendRegistration();
    else
        giveUp(OTHER_ERROR);
}

void NativeGoogleSignInExtension::registerGoogleGamesGuestUser(ProfileCallback profileCreated,
                                                               ErrorCallback errorCallback) {
    profileCreated_ = std::move(profileCreated);
    errorCallback_ = std::move(errorCallback);
    // Starts no sign-in of its own, so without a token from an earlier one the caller gets the
    // error.
    sendRegistration();
}

void NativeGoogleSignInExtension::startSignIn() {
    // Set before the kit is called, because `giveUp` clears it on failure; set afterwards, it
    // would block a new attempt.
    initialized = true;
    if (!IdentityKit::get().signIn())
        giveUp(OTHER_ERROR);
}

void NativeGoogleSignInExtension::onSignedIn(const IdentityKit::User& user) {
    signedIn_ = true;
    user_ = user;
    QXMESharedController::log("Google sign-in: " + user.id + ", " + user.email + ", " + nameOf(user) + ", " +
                              user.givenName + " " + user.familyName + ", " + user.photoUrl);
    // The guard lets the sign-in callback run even if registration throws, so the leaderboard and
    // achievements are still loaded.
    callKit("Registering the Google user", [this] { sendRegistration(); });
    signInCallback_(true);
}

void NativeGoogleSignInExtension::onSignInError(int status, const std::optional<IdentityKit::User>& user) {
    signedIn_ = false;
    // Only the id and email are kept. The token is left empty, which makes `sendRegistration`
    // refuse this user.
    user_ = user ? IdentityKit::User{.id = user->id, .email = user->email} : IdentityKit::User{};
    QXMESharedController::log("signed failed");
    Register::getInstance().saveValue("notGooglePlay", true);

    // An account without a games profile refuses the games scopes but may still sign in.
    const bool refusedGames = status == IdentityKit::SIGN_IN_REQUIRED || status == IdentityKit::SIGN_IN_CANCELLED;
    // The single retry is used up only by a refusal of the games scopes: the first one passes on
    // to the lines below, the second gives up. The caller's callbacks stay stored, so the retry
    // answers the same request.
    if (!refusedGames || std::exchange(retriedWithoutGames_, true))
        return giveUp(OTHER_ERROR);
    IdentityKit::get().disconnect();
    setUpIdentity(false);
    startSignIn();
}

void NativeGoogleSignInExtension::onGamesSignedIn() {
    GameServicesKit& kit = GameServicesKit::get();
    // Without a player the earlier alias stays, and registration falls back on the email name if
    // that is empty.
    if (const auto player = kit.player()) {
        player_ = *player;
        if (kit.supportsAuthToken())
            kit.requestAuthToken();
    }
    kit.registerPlayer();
}

void NativeGoogleSignInExtension::sendRegistration() {
    // Tested before the callbacks are taken out, so that `giveUp` can still report to the caller.
    if (user_.idToken.empty())
        return giveUp(OTHER_ERROR);
    // The reply handlers hold copies of their own, so a new request can store its pair while this
    // one is under way.
    const auto profileCreated = std::exchange(profileCreated_, {});
    const auto errorCallback = std::exchange(errorCallback_, {});
    // The callers take the spinner away, so a token refresh, which has no caller, shows none.
    if (profileCreated || errorCallback)
        ServiceHost::get().showLoading();
    const auto onReply = [profileCreated, errorCallback](const Value& reply) {
        if (reply.isRecord())
            profileCreated(reply.to<std::shared_ptr<QXMEUser>>());
        else
            errorCallback(OTHER_ERROR);
    };
    QXMESharedController::getInstance().propagateMethodWithErrorCallback(
        "MobileLoginHandler.registerGoogleGamesGuestUser", own(onReply),
        own([errorCallback](const Value& error) { errorCallback(error.to<std::string>()); }),
        {DeviceID::getDeviceID(), DeviceID::getDeviceOS(), user_.id,
         player_.alias.empty() ? nameOf(user_) : player_.alias, user_.photoUrl, user_.idToken, true});
}

void NativeGoogleSignInExtension::giveUp(const std::string& error) {
    QXMESharedController::log("Google registration failed: " + error);
    // The state is cleared and the callback moved out before it runs, so it may call
    // `registerUser` again: that starts a fresh sign-in, and its new callbacks are not wiped here.
    initialized = signedIn_ = false;
    profileCreated_ = {};
    std::exchange(errorCallback_, {})(error);
}

} // namespace kelmora
