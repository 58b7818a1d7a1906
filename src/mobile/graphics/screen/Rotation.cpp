#include "mobile/graphics/screen/Rotation.h"

#include "mobile/game/GameFactory.h"
#include "mobile/graphics/component/ConfigScreen.h"
#include "mobile/graphics/component/PhotoEditor.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/utils/Register.h"

namespace kelmora {

void Rotation::changeOri() {
    if (AppState::splashOnScreen) {
        Layout::isLand = !Layout::isLandscape();
        return;
    }
    guarded([] {
        Layout::initScreenSize();
        Screen& active = ScreenStack::getActiveScreen();
        active.reinit();
        active.refreshLoginState();
        if (const auto login = Areas::get().loginScreen(false))
            login->reinit();
        PhotoEditor::cancelPhoto();
        ConfigScreen::removeCurrent();
    });
}

void Rotation::restoreAspectRatio() {
    // Tables are drawn for landscape only. This one asks again as it closes.
    if (GameFactory::currentGame())
        return;
    if (Register::getInstance().getValue("preferredOrientation").isNull())
        Layout::isLand = false;
    Layout::loadPreferredOrientation();
    Layout::turnTo(Layout::isLandscape());
    Areas::get().loginScreen()->reinit();
}

void Rotation::fitActiveScreen() {
    // Behind the banner the stage turns for the table that is about to cover it.
    if (Screen& active = ScreenStack::getActiveScreen(); !Screen::loadingBanner && !active.fitsOrientation())
        active.reinit();
}

} // namespace kelmora
