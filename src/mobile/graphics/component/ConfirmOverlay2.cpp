#include "mobile/graphics/component/ConfirmOverlay2.h"

#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/ScreenStack.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {
namespace {

const SymbolClass<ConfirmOverlay2> messageBox{"ConfirmOverlay2"};

/// Brings a box drawn for the normal layout to the middle of a wide one.
constexpr double WIDE_INSET = 75;

} // namespace

void ConfirmOverlay2::setMessage(const std::string& message) {
    text("box.msg").setText(ResourceBundle::getI18nMessage(message));
}

QXButton& ConfirmOverlay2::okButton() const {
    return child<QXButton>("box.ok");
}

StageBands::Rules& ConfirmOverlay2::showIn(Band band) {
    StageBands::Rules& rules = StageBands::add(*this, band).onTurn(own(&ConfirmOverlay2::layOut));
    // Screens empty the shared slot as they are built, and a notice outlasts them.
    if (band == Band::Notice && Dialogs::co.get() == this)
        Dialogs::co.reset();
    layOut();
    return rules;
}

void ConfirmOverlay2::layOut() {
    const bool overTable = ScreenStack::isTableActive() && Layout::isLandscape();
    gotoAndStop(Layout::orientationFrame());
    overTable ? Layout::scaleWide(*this) : Layout::scaleObj(*this);
    setX(overTable ? WIDE_INSET * scaleX() : 0);
}

void ConfirmOverlay2::dismiss() {
    const auto self = ref(*this);
    if (Dialogs::co == self)
        Dialogs::co.reset();
    closed.emit();
    removeFromParent();
}

} // namespace kelmora
