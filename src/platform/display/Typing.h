#pragma once

#include "platform/core/Signal.h"
#include "platform/display/Events.h"

#include <string_view>

namespace kelmora {

/// What is typed on the device's keyboard while no field has the focus.
inline Signal<std::string_view>& unclaimedTyping() {
    static Signal<std::string_view> typed;
    return typed;
}

/// A key that no field has used; `Stage::keyPressed` tells of every key. Back and Menu are never used by one.
inline Signal<Key>& unclaimedKey() {
    static Signal<Key> pressed;
    return pressed;
}

/// A key of `Stage::keyPressed` has come up. Its repeats while it is held have no release.
inline Signal<Key>& keyReleased() {
    static Signal<Key> released;
    return released;
}

} // namespace kelmora
