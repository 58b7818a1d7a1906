#pragma once

#include <functional>
#include <string>

namespace kelmora {

/// Runs calls into a native kit. A failure goes to the device's log only, since the app works without any kit.
void callKit(const std::string& what, const std::function<void()>& calls);

} // namespace kelmora
