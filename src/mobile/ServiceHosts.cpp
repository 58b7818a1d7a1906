/*
 * Lets the native services ask about the screens without knowing them. The advert host reads the
 * active screen afresh at each question, and the service host passes the loading sign on to
 * Dialogs.
 */
#include "mobile/ServiceHosts.h"

#include "mobile/extension/AdvertsExtension.h"
#include "mobile/extension/ServiceHost.h"
#include "mobile/graphics/component/ConfigScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/web/WebViewer.h"

namespace kelmora {
namespace {

class ScreenAdvertHost : public AdvertHost {
public:
    bool admitsAdverts() const override {
        // One obstacle is enough to refuse: the screen itself, an open web viewer, the settings or
        // the splash.
        return ScreenStack::getActiveScreen().admitsAdverts() && !WebViewer::isOpen() && !ConfigScreen::current &&
               !AppState::splashOnScreen;
    }

    void layOutBottomBar(bool /*withBanner*/) override {
        // A null bar means there is nothing to lay out.
        if (ScreenFooter* bar = ScreenStack::getActiveScreen().getBottomBar())
            bar->ajustBottomBar();
    }
};

class ScreenServiceHost : public ServiceHost {
public:
    void showLoading() override { Dialogs::showSimpleLoading(); }
    void removeLoading() override { Dialogs::removeSimpleLoading(); }
};

} // namespace

void installServiceHosts() {
    AdvertHost::install<ScreenAdvertHost>();
    ServiceHost::install<ScreenServiceHost>();
}

} // namespace kelmora
