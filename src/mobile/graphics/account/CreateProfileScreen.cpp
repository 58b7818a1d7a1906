#include "mobile/graphics/account/CreateProfileScreen.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/ProfileOKScreen.h"
#include "mobile/graphics/web/UserRegisterService.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

LoginScreen& listeningLogin() {
    LoginScreen& login = *LoginScreen::getInstance();
    login.init();
    return login;
}

void openTerms() {
    WebViewer::openUrl(configValue("site_url") + "index.jsp?page=download/term" +
                       ResourceBundle::getUserPreferredLocale() + "?app=true");
}

bool isBlank(const TextField& field) {
    return field.text().empty() || field.text() == field.hint();
}

} // namespace

void CreateProfileScreen::wire(Clip& layout) {
    TextField& email = prepareField("emailField", "E-MAIL", {300, 300});
    TextField& pass = prepareField("pass1Field", fieldHint("password"), {410, 410});
    TextField& confirmation = prepareField("pass2Field", QXStringUtils::toUpperCase(tr("confirmPass")), {520, 520});
    email.submitted.connect(pass.own(&TextField::focus));
    pass.submitted.connect(confirmation.own(&TextField::focus));
    confirmation.submitted.connect(own(&CreateProfileScreen::createProfile));
    layout.child("createProfile").onTap(own(&CreateProfileScreen::createProfile));
    layout.child("facebook").onTap(own([] { listeningLogin().facebookConnect(); }));
    layout.child("google").onTap(own([] { listeningLogin().googleConnect(); }));
    layout.child("termsOfService").onTap(own(&openTerms));
}

void CreateProfileScreen::createProfile() {
    const TextField& email = field("emailField");
    TextField& pass = field("pass1Field");
    TextField& confirmation = field("pass2Field");
    if (isBlank(email))
        return onError("pleaseInsertEmail");
    if (isBlank(pass))
        return onError("pleaseInsertPassword");
    if (isBlank(confirmation))
        return onError("pleaseConfirmPassword");
    if (pass.text() != confirmation.text()) {
        pass.setText("");
        confirmation.setText("");
        return onError("passwordsDoNotMatch");
    }
    showSimpleLoading();
    UserRegisterService::registerUser(email.text(), pass.text(), own(&CreateProfileScreen::onOK),
                                      own(&CreateProfileScreen::onError));
}

void CreateProfileScreen::onOK(std::shared_ptr<QXMEUser> user) {
    removeSimpleLoading();
    ExtensionManager::getAnalytics().trackEvent("UI Events", "novo cadastro", "novo cadastro");
    switchTo(make<ProfileOKScreen>(std::move(user)));
}

void CreateProfileScreen::onError(const std::string& key) {
    showError(tr(key));
}

} // namespace kelmora
