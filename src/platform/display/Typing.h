#pragma once

#include "platform/core/Signal.h"

#include <string_view>

namespace kelmora {

/// What is typed on the device's keyboard while no field has the focus.
inline Signal<std::string_view>& unclaimedTyping() {
    static Signal<std::string_view> typed;
    return typed;
}

} // namespace kelmora
