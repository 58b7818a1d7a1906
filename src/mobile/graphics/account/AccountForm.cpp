#include "mobile/graphics/account/AccountForm.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/account/BrandLogo.h"
#include "mobile/graphics/account/CreateProfileScreen.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/utils/DeviceID.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

/// A lifted field stays this far below the top of the screen.
constexpr double LIFT_MARGIN = 24;

} // namespace

void AccountForm::init() {
    if (background)
        return;
    Screen::init();
    build();
}

void AccountForm::reinit() {
    if (background)
        build();
}

void AccountForm::deInit() {
    Screen::deInit();
    // Its listeners are about to be cancelled, and it may hold a typed password.
    if (const auto layout = std::exchange(background, nullptr))
        layout->removeFromParent();
}

void AccountForm::build() {
    // The player may be typing as the device turns.
    const TextField* focus = stage().focus();
    const std::string focused = focus && background && focus->isInside(*background) ? focus->parent()->name() : "";
    replaced_ = background;
    lastOri = isLandscape();
    const auto fresh = makeClip(symbol_);
    fresh->gotoAndStop(layoutFrame());
    Clip& layout = setBackground(fresh);
    localizeLogo(layout.child("logo"), {"_en_US", "_es_ES", "_de_DE", "_it_IT", "_fr_FR"});
    layout.child("back").onTap(own(&Screen::back));
    wire(layout);
    replaced_.reset();
    initBackground();
    if (!focused.empty()) {
        TextField& input = field(focused);
        const std::string typed = input.text();
        input.focus();
        input.setText(typed); // a password field may have emptied itself
    }
}

TextField& AccountForm::prepareField(const std::string& holder, const std::string& hint, Lift lift,
                                     const std::string& initial) {
    TextField& input = field(holder);
    input.setHint(hint);
    input.setText(replaced_ ? replaced_->text(holder + ".text").text() : initial);
    if (!replaced_)
        map[holder] = initial;
    lifts_[holder] = lift;
    input.onPress(own(&AccountForm::removeText));
    background->child(holder).onTap(input.own(&TextField::focus));
    watchKeyboard(input);
    input.submitted.connect(own(&AccountForm::goToNextFieldOnPressEnter));
    return input;
}

void AccountForm::onKeyboardActivate() {
    Screen::onKeyboardActivate();
    const TextField* input = stage().focus();
    if (!input || !background)
        return;
    const Lift lift = lifts_[input->parent()->name()];
    const double room = input->boundsIn(*background).y * background->scaleY() - LIFT_MARGIN;
    background->setY(-std::min(isLandscape() ? lift.landscape : lift.portrait, room));
}

void AccountForm::logIn(const QXMEUser& user) {
    const auto login = LoginScreen::getInstance();
    login->init();
    login->completed.connect(own(&AccountForm::onLoginOk));
    login->onLogin(user.alias, user.password);
}

void AccountForm::onLoginOk() {
    // The login may have named an interrupted game, and the room choice selects its own when it is uncovered.
    const std::string game = Selection::selectedGameType;
    close();
    Selection::selectedGameType = game;
}

std::shared_ptr<ConfirmOverlay2> AccountForm::showError(const std::string& message) {
    return showOverlay(message.substr(0, message.find_first_of("\r\n")), &getActiveScreen() != this);
}

void AccountForm::offerRegistration() {
    Clip& link = background->child("createProfile");
    link.setVisible(!DeviceID::isIOS());
    link.onTap(own([this] { switchTo(make<CreateProfileScreen>()); }));
}

} // namespace kelmora
