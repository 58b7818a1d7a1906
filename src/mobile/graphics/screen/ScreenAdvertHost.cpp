/*
 * Answers the advert service from live state: adverts need the active screen's consent, with no
 * web viewer, `MenuTop::configScreen` or splash up, and the banner flag goes to that screen's
 * bottom bar, if it has one.
 */
#include "mobile/graphics/screen/ScreenAdvertHost.h"

#include "mobile/graphics/lobby/BottomBar.h"
#include "mobile/graphics/lobby/MenuTop.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/social/WebViewer.h"

namespace kelmora {

bool ScreenAdvertHost::admitsAdverts() const {
    return ScreenStack::getActiveScreen().admitsAdverts() && !WebViewer::isOpen() && !MenuTop::configScreen &&
           !AppState::splashOnScreen;
}

void ScreenAdvertHost::layOutBottomBar(bool withBanner) {
    if (BottomBar* bar = ScreenStack::getActiveScreen().getBottomBar())
        bar->ajustBottomBar(withBanner);
}

} // namespace kelmora
