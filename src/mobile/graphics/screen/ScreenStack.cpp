/*
 * Follows the last entry of each `pushed_` list from one root down to the active screen, and
 * climbs the parents to search back up. The walks close the active screen round after round and
 * read it afresh each time, since closing changes it. A loading screen is told to close and ends
 * the walk at once. `startOver` therefore runs `removeAll` first, takes off by hand what that
 * left, and only then adds the new first screen.
 */
#include "mobile/graphics/screen/ScreenStack.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/LoadingScreen.h"
#include "mobile/utils/Edition.h"

namespace kelmora {
namespace {

std::shared_ptr<Screen>& rootSlot() {
    // Never destroyed: the screens would outlive the services that they let go of.
    static auto* const slot = new std::shared_ptr<Screen>;
    return *slot;
}

void leave(Screen& screen) {
    screen.leaveStack();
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

std::vector<Screen*> ScreenStack::all() {
    std::vector<Screen*> screens;
    // The lambda is handed itself as `self`, as it has no name to call itself by. A parent is
    // listed before its children.
    const auto collect = [&screens](const auto& self, Screen& screen) -> void {
        screens.push_back(&screen);
        for (const auto& child : screen.pushed_)
            self(self, *child);
    };
    collect(collect, root());
    return screens;
}

Screen& ScreenStack::getActiveScreen() {
    Screen* screen = &root();
    while (!screen->pushed_.empty())
        screen = screen->pushed_.back().get();
    return *screen;
}

bool ScreenStack::activeIs(ScreenRole role) {
    return getActiveScreen().role() == role;
}

bool ScreenStack::isTableActive() {
    return getActiveScreen().isTable();
}

bool ScreenStack::holds(const std::type_info& type) {
    // The loop ends on reaching the root without comparing it, so the root's own class is not
    // found.
    for (const Screen* screen = &getActiveScreen(); screen != &root(); screen = screen->parentScreen())
        if (typeid(*screen) == type)
            return true;
    return false;
}

void ScreenStack::walkBackTo(bool (*arrived)(), bool forceQuitGame) {
    while (!arrived()) {
        // The shared reference keeps the screen alive while it is being closed and dropped from
        // the stack.
        const auto active = ref(getActiveScreen());
        if (active->isTable()) {
            if (!forceQuitGame)
                return;
            // The loop then goes round again, so `arrived` judges the new first screen.
            startOver(Areas::get().makeGameChoice());
        } else if (active.get() == &root() || activeIs(ScreenRole::GameChoice)) {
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
            return Areas::get().dropLoginScreen();
        QXMESharedController::log("removeAll::::: activeScreen:::" + className(typeid(*active)));
        if (active.get() == &root())
            return Areas::get().dropLoginScreen();
        if (activeAs<LoadingScreen>())
            return active->close();
        if (active->isTable())
            active->close();
        else if (Edition::isSingle() && activeIs(ScreenRole::RoomChoice))
            active->close(false);
        else
            leave(*active);
    }
}

void ScreenStack::startOver(const std::shared_ptr<Screen>& first) {
    guarded(&removeAll);
    // Only the root has no parent, so this strips the stack from the top down to it.
    while (Screen* parent = getActiveScreen().parentScreen())
        parent->removeScreen(getActiveScreen());
    root().addScreen(first, true);
}

} // namespace kelmora
