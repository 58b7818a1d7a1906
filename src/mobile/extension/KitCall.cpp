/*
 * Runs a group of kit calls and logs a standard exception; the calls after the failing one are
 * skipped.
 */
#include "mobile/extension/KitCall.h"

#include "mobile/extension/ExtensionManager.h"

namespace kelmora {

void callKit(const std::string& what, const std::function<void()>& calls) {
    try {
        calls();
    } catch (const std::exception& error) {
        ExtensionManager::log(what + " failed: " + error.what());
    }
}

} // namespace kelmora
