#include "mobile/graphics/screen/ScreenStack.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/LoadingScreen.h"
#include "mobile/graphics/social/network/FacebookRoomScreen.h"
#include "mobile/utils/Edition.h"

namespace kelmora {
namespace {

std::shared_ptr<Screen>& rootSlot() {
    // Never destroyed: the screens would outlive the services that they let go of.
    static auto* const slot = new std::shared_ptr<Screen>;
    return *slot;
}

/// The game choice screen answers Back by offering to quit, and the social lobby with a new lobby, so both are closed
/// outright.
void leave(Screen& screen) {
    if (dynamic_cast<GameChoiceScreen*>(&screen) || dynamic_cast<FacebookRoomScreen*>(&screen))
        screen.close();
    else
        screen.forceGoBack();
    // One that was closed before and pushed again may have stayed, and a walk must not wait on it for ever.
    if (&screen == &ScreenStack::getActiveScreen())
        screen.close();
}

} // namespace

Screen& ScreenStack::root() {
    if (!rootSlot())
        setRoot(make<Screen>());
    return *rootSlot();
}

void ScreenStack::setRoot(std::shared_ptr<Screen> root) {
    rootSlot() = std::move(root);
}

Screen& ScreenStack::getActiveScreen() {
    Screen* screen = &root();
    while (!screen->pushed_.empty())
        screen = screen->pushed_.back().get();
    return *screen;
}

bool ScreenStack::isTableActive() {
    return getActiveScreen().isTable();
}

bool ScreenStack::holds(const std::type_info& type) {
    for (const Screen* screen = &getActiveScreen(); screen != &root(); screen = screen->parentScreen())
        if (typeid(*screen) == type)
            return true;
    return false;
}

void ScreenStack::walkBackTo(const std::type_info& type, bool (*arrived)(), bool forceQuitGame) {
    while (!arrived()) {
        const auto active = ref(getActiveScreen());
        if (type == typeid(RoomChoiceScreen) && !Selection::selectedGameType.empty() && !holds(type)) {
            active->push<RoomChoiceScreen>(Selection::selectedGameType);
            return;
        }
        if (active->isTable()) {
            if (!forceQuitGame)
                return;
            startOver(make<GameChoiceScreen>());
        } else if (active.get() == &root() || activeAs<GameChoiceScreen>()) {
            // Past the first screen the stage would be left blank.
            return;
        } else if (activeAs<LoadingScreen>()) {
            return active->close();
        } else {
            leave(*active);
        }
    }
}

void ScreenStack::removeAll() {
    for (;;) {
        const auto active = ref(getActiveScreen());
        if (active->deleted)
            return LoginScreen::clearInstance();
        QXMESharedController::log("removeAll::::: activeScreen:::" + className(typeid(*active)));
        if (active.get() == &root())
            return LoginScreen::clearInstance();
        if (activeAs<LoadingScreen>())
            return active->close();
        if (active->isTable())
            active->close();
        else if (Edition::isSingle() && activeAs<RoomChoiceScreen>())
            active->close(false);
        else
            leave(*active);
    }
}

void ScreenStack::startOver(const std::shared_ptr<Screen>& first, int stageIndex) {
    guarded(&removeAll);
    while (Screen* parent = getActiveScreen().parentScreen())
        parent->removeScreen(getActiveScreen());
    root().addScreen(first, true, stageIndex);
}

} // namespace kelmora
