/*
 * Asks the server for notifications through the shared controller's cache; forcing shortens the
 * cache time to 10 ms for one call, since reading the flag clears it.
 */
#include "mobile/utils/NotificationManager.h"

#include "mobile/connection/QXMESharedController.h"

namespace kelmora {

void NotificationManager::getNotifications(Reply callback) {
    constexpr Seconds usualCacheTime = 5min;
    constexpr Seconds forcedCacheTime = 10ms;
    QXMESharedController::getInstance().get("MobileLoginHandler.getNotifications", std::move(callback),
                                            std::exchange(forceUpdate, false) ? forcedCacheTime : usualCacheTime);
}

} // namespace kelmora
