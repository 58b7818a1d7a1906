#pragma once

#include "mobile/connection/Reply.h"

namespace kelmora {

/// Fetches the player's notifications, at most once in five minutes unless forced.
class NotificationManager {
public:
    /// The next fetch asks the server whatever the cache holds.
    static inline bool forceUpdate = false;

    /// The reply is a list of texts.
    static void getNotifications(Reply callback);
};

} // namespace kelmora
