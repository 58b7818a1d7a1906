#include "mobile/graphics/account/LoginScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/CoinsManager.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AccountChoice.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/account/CreateProfileScreen.h"
#include "mobile/graphics/account/OutsideLogin.h"
#include "mobile/graphics/account/PlayResumer.h"
#include "mobile/graphics/account/ProfileOKScreen.h"
#include "mobile/graphics/account/RememberPasswordScreen.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Application.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

using QXStringUtils::toLowerCase;
using QXStringUtils::trim;

constexpr const char* LISTENER_CLASS = "QXMELoginListener";
/// The push service may still be registering the device when the login ends.
constexpr Seconds PUSH_TOKEN_DELAY = 2s;

std::shared_ptr<LoginScreen>& instance() {
    // Never destroyed: its endpoint would outlive the server link.
    static auto* const slot = new std::shared_ptr<LoginScreen>;
    return *slot;
}

QXMESharedController& server() {
    return QXMESharedController::getInstance();
}
Register& store() {
    return Register::getInstance();
}
std::string storedText(const std::string& key) {
    return store().getValue(key).to<std::string>();
}
bool keepsConnected() {
    return !store().getValue("notKeepConnected").toBool();
}

/// Owns the login that waits for the link. It is not the screen's, since a new connection starts the screens over.
Owner& pendingLogin() {
    static Owner owner;
    return owner;
}

void logInOnceConnected(const std::string& nick, const std::string& pass) {
    pendingLogin().cancelCallbacks();
    server().completed.connect(pendingLogin().own([nick, pass] {
        const auto login = LoginScreen::getInstance();
        login->init();
        login->doLogin(nick, pass);
    }));
    if (!AppState::splashOnScreen)
        showOfflineNotice("youNeedInternetToLogin");
    AppState::reconnect();
}

void rememberUser(const QXMEUser& user) {
    if (!user.newUser && store().getValue("oldUser").isNull())
        store().setValue("oldUser", true);
    if (!isGuestAddress(user.email))
        store().setValue("nonGuestAlreadyUsed", true);
    store().setValue("facebookConnect", false);
    store().setValue("lastLogin", user.alias);
    store().saveValue("lastPassword", user.password);
}

void registerForPushes() {
    const std::string token = ExtensionManager::getInstance().getPushExtension().getPushToken();
    if (token.empty())
        return;
    after(PUSH_TOKEN_DELAY, appOwner().own([token] {
        if (server().isConnected())
            server().propagateMethod("MobileLoginHandler.setPushToken", token, Edition::getAppId());
        const std::string locale = ResourceBundle::getUserPreferredLocale().substr(1);
        ExtensionManager::getInstance().getPushExtension().setTag({{"locale", locale}});
    }));
}

} // namespace

std::shared_ptr<LoginScreen> LoginScreen::getInstance(bool create) {
    if (!instance() && create)
        instance() = make<LoginScreen>();
    return instance();
}

void LoginScreen::clearInstance() {
    if (!instance() || !instance()->parent())
        return;
    instance()->endpoint_.reset();
    std::exchange(instance(), nullptr)->removeFromParent();
}

LoginScreen::LoginScreen()
    : AccountForm("LoginScreenHoriz"), social_(std::make_unique<SocialLogin>(*this)),
      google_(std::make_unique<GoogleLogin>(*this)) {}

LoginScreen::~LoginScreen() = default;

void LoginScreen::init() {
    endpoint_ = std::make_unique<QXMEShared>(this);
    shared = std::make_unique<QXMEShared>();
    if (parentScreen())
        AccountForm::init();
}

void LoginScreen::reinit() {
    listenForTable(false);
    AccountForm::reinit();
}

void LoginScreen::listenForTable(bool listening) {
    curClassName = listening ? "QXMERoomSystemListener" : LISTENER_CLASS;
}

bool LoginScreen::hasClassAvailableForInvocation(const std::string& className) const {
    return className == LISTENER_CLASS || Screen::hasClassAvailableForInvocation(className);
}

void LoginScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    calls.add("onLoginOk", this, &LoginScreen::onLoginConfirmed);
    calls.add("onLoginError", this, &LoginScreen::onErrorMessage);
    calls.add("onErrorMessage", this, &LoginScreen::onErrorMessage);
    calls.add("onUserAlreadyConnected", this, &LoginScreen::onUserAlreadyConnected);
    calls.add("chooseNick", this, &LoginScreen::chooseNick);
    calls.add("setAuthenticationCode", this, &LoginScreen::setAuthenticationCode);
    calls.add("onUserRegistered", this, &LoginScreen::onUserRegistered);
    calls.add("updateResumePlayData", [](const Value& record) { PlayResumer::updateResumePlayData(record); });
    calls.add("resumePlay", this, &LoginScreen::resumePlay);
    calls.add("askIfIsOrbiskUser", social_.get(), &SocialLogin::askIfIsOrbiskUser);
}

// The form

void LoginScreen::wire(Clip& layout) {
    TextField& nick = prepareField("loginField", fieldHint("emailOrNickUpper"), {290, 180}, storedText("lastLogin"));
    // With a password to fill in, a player who is kept connected has been logged in already.
    TextField& pass = prepareField("passwordField", fieldHint("password"), {400, 250},
                                   keepsConnected() ? "" : storedText("lastPassword"));
    const auto submit = own([this] { onLogin(); });
    // Nobody can read what stands there, so the on-screen keyboard always begins anew.
    stage().softKeyboardShown.connect(pass.own([&pass](bool shown) {
        if (shown && pass.hasFocus())
            pass.setText("");
    }));
    pass.focusIn.connect(own([this, &pass] {
        // Nor must what is typed be added to a password that was remembered or has been sent.
        if (std::exchange(map["passwordField"], {}) == pass.text() || keyboardActive)
            pass.setText("");
    }));
    nick.submitted.connect(pass.own(&TextField::focus));
    pass.submitted.connect(submit);
    layout.child("loginButton").onTap(submit);

    layout.child("rememberPass").gotoAndStop(keepsConnected() ? "on" : "off");
    layout.child("rememberPass").onTap(own(&LoginScreen::toggleKeepConnected));
    layout.child("lostPassword").onTap(own([this] { push<RememberPasswordScreen>(); }));
    layout.child("createProfile").onTap(own([this] { push<CreateProfileScreen>(); }));
    layout.child("facebook").onTap(own(&LoginScreen::facebookConnect));
    layout.child("google").onTap(own(&LoginScreen::googleConnect));
}

void LoginScreen::toggleKeepConnected() {
    store().saveValueSoon("notKeepConnected", keepsConnected());
    background->child("rememberPass").gotoAndStop(keepsConnected() ? "on" : "off");
}

std::string LoginScreen::typed(const std::string& holder) const {
    return background ? field(holder).text() : "";
}

// The ways in

void LoginScreen::onLogin(const Text& nick, const Text& pass) {
    QXMESharedController::log("LoginScreen.onLogin");
    // The answer of another way in may come late.
    if (!QXMEUser::isNotLogged())
        return doLogin();
    store().setValue("facebookConnect", false);
    const std::string login = nick && pass ? *nick : typed("loginField");
    const std::string password = nick && pass ? *pass : typed("passwordField");
    if (trim(login).empty())
        return onErrorMessage(tr("pleaseInputEmailOrNick"));
    store().setValue("lastLogin", login);
    store().saveValue("lastPassword", password);
    map["passwordField"] = typed("passwordField");
    // The next connection would prefer those that the app was launched with.
    for (const char* credential : {"nick", "token"})
        Application::get().dropLaunchParameter(credential);
    if (server().isConnected())
        doLogin(login, password);
    else
        logInOnceConnected(login, password);
}

void LoginScreen::doLogin(const Text& nick, const Text& pass) {
    const std::string login = nick.value_or(QXStringUtils::removeInvalidCharacters(typed("loginField")));
    const std::string password = pass.value_or(typed("passwordField"));
    pendingLogin().cancelCallbacks();
    loggedIn = !QXMEUser::isNotLogged();
    QXMESharedController::log(std::string("LoginScreen.doLogin: loggedIn=") + (loggedIn ? "true" : "false"));
    if (loggedIn) {
        if (parentScreen())
            goBack();
        return;
    }
    if (!AppState::splashOnScreen)
        showSimpleLoading();
    server().propagateMethod("MobileLoginHandler.checkAppVersion", Edition::getAppVersion(), DeviceID::getDeviceOS(),
                             Edition::isSingle() ? Edition::getAppGameType() : "kelmora");
    server().propagateMethod("MobileLoginHandler.login", trim(toLowerCase(login)), trim(password),
                             DeviceID::getDeviceID(), DeviceID::getDeviceOS());
    sentCredentials = {login, password};
    loggedIn = true;
}

void LoginScreen::facebookConnect() {
    social_->start();
}

void LoginScreen::googleConnect() {
    google_->start();
}

void LoginScreen::forceLogin() {
    showSimpleLoading();
    const bool social = !sentCredentials;
    const Credentials login = sentCredentials.value_or(Credentials{facebookID.value_or(""), accessToken.value_or("")});
    server().propagateMethod("MobileLoginHandler.forceLogin", trim(toLowerCase(login.nick)), trim(login.password),
                             DeviceID::getDeviceID(), DeviceID::getDeviceOS(), social);
}

// The server's answers

void LoginScreen::onLoginConfirmed(const std::shared_ptr<QXMEUser>& user) {
    if (!user)
        return onErrorMessage(tr("error"));
    const auto self = ref(*this); // the listeners may start the screens over
    loggedIn = true;
    rememberUser(*user);
    removeSimpleLoading();
    CoinsManager::userCoinsCache = user->coins;
    QXMEUser::setInstance(user);
    server().cleanCache();
    if (watchVideo)
        watchVideo->checkIfCanShow();

    const std::string status = storedText("lastTindrelStatus");
    server().propagateMethod("MobileLoginHandler.setTindrelStatus", status.empty() ? "ONLINE" : status);
    server().propagateMethod("MobileLoginHandler.activateCoinMode");
    registerForPushes();
    ExtensionManager::getAnalytics().setUserId(user->id);
    completed.emit();
    resumePlay();
}

void LoginScreen::resumePlay() {
    PlayResumer::resume(*this);
}

void LoginScreen::onErrorMessage(const std::string& message) {
    loggedIn = !QXMEUser::isNotLogged();
    lastError_ = showError(message);
}

void LoginScreen::onUserAlreadyConnected(const std::string& nick) {
    if (const auto error = lastError_.lock())
        error->removeFromParent();
    QXMEUser::setInstance(nullptr);
    removeSimpleLoading();
    drawConfirmOverlay(tr("onUserAlreadyConnected", nick), {tr("no"), lifetime().own([] { loggedIn = false; })},
                       {tr("yes"), lifetime().own(this, &LoginScreen::forceLogin)});
}

void LoginScreen::chooseNick(const std::vector<std::shared_ptr<QXMEUser>>& users) {
    removeSimpleLoading();
    const auto onChosen = lifetime().own([this](const std::string& nick, const std::string& password) {
        if (QXMEUser::isNotLogged())
            store().setValue("lastLoginChoice", nick);
        onLogin(nick, password);
    });
    StageBands::showRebuilt([users, chosen = AccountChoice::ChoiceCallback(onChosen)] {
        const auto choice = make<AccountChoice>();
        choice->offer(users, chosen);
        return choice;
    });
}

void LoginScreen::setAuthenticationCode(const Text& code) {
    if (code)
        return DeviceID::setDeviceID(*code);
    loggedIn = false;
    removeSimpleLoading();
}

void LoginScreen::onUserRegistered(const std::shared_ptr<QXMEUser>& user, const std::string& password,
                                   const std::string& email) {
    removeSimpleLoading();
    if (!user)
        return;
    user->setPassword(password);
    user->setEmail(email);
    getActiveScreen().push<ProfileOKScreen>(user);
}

} // namespace kelmora
