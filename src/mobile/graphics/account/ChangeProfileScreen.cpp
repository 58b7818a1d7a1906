#include "mobile/graphics/account/ChangeProfileScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/web/UserRegisterService.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr int LONGEST_NICK = 12;

} // namespace

void ChangeProfileScreen::wire(Clip& layout) {
    check_.cancelCallbacks();
    TextField& nick = prepareField("nick", tr("formNick"), {}, user_->alias);
    map.erase("nick"); // so that a tap empties it whatever it holds
    nick.setMaxChars(LONGEST_NICK);
    nick.changed.connect(own(&ChangeProfileScreen::onTextChanged));
    layout.text("email").setText(shownEmail(*user_));
    layout.child("startPlay").onTap(own(&ChangeProfileScreen::onStartPlay));
    onTextChanged();
}

void ChangeProfileScreen::showAddress() {
    background->text("comunityPage").setText(communityPage(configValue("site_url_simple") + "/", field("nick").text()));
}

void ChangeProfileScreen::showVerdict(bool available, const std::string& text) {
    background->child("check").gotoAndStop(available ? 1 : 2);
    background->text("check.txt").setText(text);
}

void ChangeProfileScreen::onTextChanged() {
    check_.cancelCallbacks();
    showVerdict(false, tr("nickUnavaible"));
    showAddress();
    const std::string& nick = field("nick").text();
    if (nick == user_->alias)
        nickCheckResponse(true);
    else
        UserRegisterService::isNickAvailable(nick, check_.own(this, &ChangeProfileScreen::nickCheckResponse));
}

void ChangeProfileScreen::nickCheckResponse(bool available) {
    if (!background)
        return;
    showVerdict(available, tr(available ? "nickAvaible" : "nickUnavaible"));
    background->child("startPlay").setVisible(available);
}

void ChangeProfileScreen::onStartPlay() {
    const std::string nick = field("nick").text();
    if (nick == user_->alias)
        return logIn(*user_);
    if (!requireConnection())
        return;
    showSimpleLoading();
    const auto onChangeOk = own([this, nick] {
        removeSimpleLoading();
        user_->alias = QXStringUtils::toLowerCase(nick);
        logIn(*user_);
    });
    const auto onChangeError = own([this](const Value& error) {
        removeSimpleLoading();
        showVerdict(false, error.isNull() ? tr("error") : error.toString());
        background->child("startPlay").hide();
    });
    QXMESharedController::getInstance().propagateMethodWithErrorCallback(
        "MobileLoginHandler.changeNick", onChangeOk, onChangeError,
        {QXStringUtils::parseInt(user_->id).value_or(0), nick, user_->password});
}

} // namespace kelmora
