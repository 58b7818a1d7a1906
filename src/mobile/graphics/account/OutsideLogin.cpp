/*
 * Logs a player in through an outside account, the social network's or Google's, and hands the
 * outcome to the server or to the `LoginScreen`. `SocialLogin::start` gets the user's id and
 * token, keeps them in the screen's shared fields and sends them; if the server does not know the
 * account, `askIfIsOrbiskUser` joins it to the current user or shows the dialog.
 * `GoogleLogin::start` ends in `onGoogleResponse`, `onGoogleError` or `onGoogleCancel`, and each
 * of them clears `startedAt_`, which lets the next sign-in begin.
 */
#include "mobile/graphics/account/OutsideLogin.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/ProfileOKScreen.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/screen/StageLayer.h"
#include "mobile/graphics/web/UserRegisterService.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

/// Nobody refuses this fast: the device has, for lack of a permission.
constexpr Seconds REFUSED_BY_DEVICE = 300ms;

// Earlier credentials are dropped first, or a login that has to be forced could be taken for
// theirs. The dialog passes both flags as true, although it is shown when nobody is logged in.
void sendSocialLogin(bool alreadyLogged, bool newAccount) {
    LoginScreen::sentCredentials.reset();
    QXMESharedController::getInstance().propagateMethod(
        "MobileLoginHandler.facebookConnect", LoginScreen::facebookID, LoginScreen::accessToken,
        DeviceID::getDeviceID(), DeviceID::getDeviceOS(), FacebookUtil::gameRequestFriendId, alreadyLogged, newAccount);
}

/// Asks whether an unknown social account is a new player's, or belongs to one who has a profile already.
class AskOrbiskUserDialog : public Clip, public StageLayer {
public:
    AskOrbiskUserDialog() : Clip("AskOrbiskUserDialog") {}

    void setUp() override {
        gotoAndStop(Layout::orientationFrame());
        // Once dismissed, the dialog may be gone, so what follows in both handlers uses nothing of
        // it: a free function and a static method.
        child("newUser").onTap(own([this] {
            dismiss();
            sendSocialLogin(true, true);
        }));
        child("hasUser").onTap(own([this] {
            dismiss();
            WebViewer::openUrl(SocialLogin::associationPage());
        }));
    }

    void dismiss() override { removeFromParent(); }
};

} // namespace

void SocialLogin::start() {
    if (!requireConnectionToLogIn())
        return;
    // A late answer to an earlier attempt must not send a second login or take away the loading
    // sign of this one. It has to come before the new callbacks are made.
    cancelCallbacks();
    Register::getInstance().setValue("facebookConnect", true);
    ExtensionManager::getAnalytics().trackEvent("UI Events", "click", "facebookConnect");
    Dialogs::showSimpleLoading();
    const bool started = FacebookUtil::login(own([this](const SocialOutcome& outcome) {
        if (!outcome.success)
            return Dialogs::removeSimpleLoading();
        FacebookUtil::getUserId(own([](const std::string& id) {
            LoginScreen::facebookID = id;
            LoginScreen::accessToken = FacebookUtil::getAccessToken();
            sendSocialLogin(!QXMEUser::isNotLogged(), false);
        }));
    }));
    // No outcome is awaited from a login that did not start, so the loading sign is removed here.
    if (!started)
        Dialogs::removeSimpleLoading();
}

void SocialLogin::askIfIsOrbiskUser() {
    Dialogs::removeSimpleLoading();
    if (QXMEUser::isNotLogged())
        return StageBands::showRebuilt([] { return make<AskOrbiskUserDialog>(); });
    QXMESharedController::getInstance().propagateMethod("MobileLoginHandler.associateFacebookAccount",
                                                        LoginScreen::facebookID, FacebookUtil::getAccessToken(),
                                                        QXMEUser::currentAlias());
    // Emitted right after the call is sent; no reply is awaited here.
    screen_.facebookLoaded.emit();
}

std::string SocialLogin::associationPage() {
    // A missing value is sent as the text "null". Escaping also keeps the "?" and "&" inside the
    // nested application address from being read as parameters of this page.
    const auto escaped = [](const std::optional<std::string>& text) { return url::escape(text.value_or("null")); };
    const std::string site = QXStringUtils::replaceFirst(configValue("site_url"), "http://", "https://");
    return site + "index.jsp?page=facebook_associate&facebook_user_id=" + escaped(FacebookUtil::fbUid) +
           "&access_token=" + escaped(FacebookUtil::accessToken) +
           "&facebook_app_url=" + escaped(site + "facebook/app/?" + AppState::URL) +
           "&signed_request=" + escaped(FacebookUtil::signedRequest) + "&new_user=true";
}

void GoogleLogin::start() {
    if (startedAt_ || !requireConnectionToLogIn())
        return;
    startedAt_ = Scheduler::getInstance().now();
    // A reply that is lost with the link calls nobody back.
    QXMESharedController::getInstance().connectionError.connect(own(this, &GoogleLogin::onGoogleCancel));
    const auto onUser = own([this](const std::shared_ptr<QXMEUser>& user) { onGoogleResponse(user); });
    // This way shows no loading sign, and its failure just clears `startedAt_`, without a message.
    if (DeviceID::isUsingBrowserId())
        return UserRegisterService::googleLogin(onUser, own(this, &GoogleLogin::onGoogleCancel));
    Dialogs::showSimpleLoading();
    ExtensionManager::getInstance().getSignInExtension(true).registerUser(
        onUser, own([this](const std::string& error) { onGoogleError(error); }));
}

void GoogleLogin::onGoogleResponse(const std::shared_ptr<QXMEUser>& user) {
    Dialogs::removeSimpleLoading();
    startedAt_.reset();
    if (!user)
        return screen_.onErrorMessage(tr("googleAccessDeny"));
    // A known account logs in with the alias and password from the reply. A new one goes on to its
    // profile, unless somebody is logged in already: then `onLogin` just goes back.
    if (!user->newUser || !QXMEUser::isNotLogged())
        return screen_.onLogin(user->alias, user->password);
    QXMEUser::forceMyAvatarURL = ExtensionManager::getInstance().getSignInExtension().getAvatar();
    Screen::getActiveScreen().push<ProfileOKScreen>(user);
}

void GoogleLogin::onGoogleError(const std::string& error) {
    // Reads the start time and frees the next sign-in in one step, ahead of the returns below.
    const auto startedAt = std::exchange(startedAt_, std::nullopt);
    if (error == "ANOTHER_ERROR")
        return screen_.onErrorMessage(tr("googleAccessDeny3"));
    // Without the text: it may be the server's, and quote the token that it refused.
    QXMESharedController::log("The Google login failed");
    if (error == GoogleSignInExtension::UNSUPPORTED_ERROR)
        return screen_.onErrorMessage(tr("notSupported"));
    if (QXStringUtils::contains(error, "@"))
        return screen_.onErrorMessage(error);
    // A failure after 120 ms passes this check and leads to the settings; one after 2 s is
    // reported as a plain denial. So is one whose start time a lost connection has cleared, as
    // there is nothing to measure.
    if (!startedAt || Scheduler::getInstance().now() - *startedAt >= REFUSED_BY_DEVICE)
        return screen_.onErrorMessage(tr("googleAccessDeny"));
    QXButton& button = Dialogs::showOverlay(tr("googleAccessDeny2", Edition::getAppName()))->okButton();
    button.setLabel(tr("txtPermissionButton"));
    button.onTap(button.own(&RateUtils::openSettings));
}

} // namespace kelmora
