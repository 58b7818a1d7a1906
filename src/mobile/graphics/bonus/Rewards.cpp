/*
 * Sends an offer's analytics event. Alias and deed are joined directly, so callers begin the deed
 * with a space.
 */
#include "mobile/graphics/bonus/Rewards.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"

namespace kelmora {

void trackOffer(const std::string& category, const std::string& action, const std::string& deed, double value) {
    ExtensionManager::getAnalytics().trackEvent(category, action, QXMEUser::currentAlias() + deed, value);
}

} // namespace kelmora
