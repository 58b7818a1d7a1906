#pragma once

#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

/// The active screen and those under it that are a T, uppermost first.
template <class T = Screen>
std::vector<T*> openScreens() {
    std::vector<T*> found;
    for (Screen* screen = &ScreenStack::getActiveScreen(); screen; screen = screen->parentScreen())
        if (auto* match = dynamic_cast<T*>(screen))
            found.push_back(match);
    return found;
}

} // namespace kelmora
