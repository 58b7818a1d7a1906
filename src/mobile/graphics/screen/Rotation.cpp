#include "mobile/graphics/screen/Rotation.h"

#include "mobile/game/GameFactory.h"
#include "mobile/graphics/component/ConfigScreen.h"
#include "mobile/graphics/component/PhotoEditor.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/web/WebViewer.h"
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
        if (Screen::watchVideo)
            Screen::watchVideo->placeAtEdge();
        ConfigScreen::removeCurrent();
        if (WebViewer::isOpen())
            WebViewer::current()->reInit();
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

} // namespace kelmora
