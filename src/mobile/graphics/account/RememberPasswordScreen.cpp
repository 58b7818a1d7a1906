/*
 * Passes the typed address or nick to UserRegisterService and, once an answer comes, gives its
 * place to a RememberPasswordOk built with that answer.
 */
#include "mobile/graphics/account/RememberPasswordScreen.h"

#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/web/UserRegisterService.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

void RememberPasswordScreen::wire(Clip& layout) {
    prepareField("emailField", fieldHint("emailOrNickUpper"), {});
    layout.child("rememberPassword").onTap(own(&RememberPasswordScreen::send));
    offerRegistration();
}

void RememberPasswordScreen::send() {
    const std::string& account = field("emailField").text();
    if (account.empty()) {
        showError(tr("pleaseInputEmailOrNick"));
        return;
    }
    showSimpleLoading();
    // Runs for a refusal as well as an acceptance; the flag picks the frame of the next screen.
    // Refused in landscape gives 2 + 2 = 4, accepted in portrait gives 1.
    const auto onResponse = own([this](bool accepted) {
        removeSimpleLoading();
        switchTo(make<RememberPasswordOk>(accepted));
    });
    UserRegisterService::sendForgotPassEmail(account, onResponse,
                                             own([this](const std::string& key) { showError(tr(key)); }));
}

void RememberPasswordOk::wire(Clip& layout) {
    layout.child("backButton").onTap(own(&Screen::back));
    offerRegistration();
}

// A refusal starts with a newly made form, so the account has to be typed again.
void RememberPasswordOk::onGoback() {
    if (accepted_)
        close();
    else
        switchTo(make<RememberPasswordScreen>());
}

} // namespace kelmora
