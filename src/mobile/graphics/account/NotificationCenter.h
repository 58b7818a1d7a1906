#pragma once

#include "mobile/serialization/Value.h"
#include "platform/display/Clip.h"

namespace kelmora {

class ProfileHeader;

/// The counter on a header's badge, and the box of notifications that a tap on it unfolds.
class NotificationCenter : private Owner {
public:
    /// `badgeGroup` holds the counter `notification`. A table's bar has no header, and so no profile to complete.
    NotificationCenter(ProfileHeader* header, Clip& badgeGroup);

    /// Counts again: the server's list, the reminder to complete the profile, and the unread messages.
    void refresh();
    /// Tells whether the box was open.
    bool closeNotifications();

private:
    struct Notification {
        std::string text;
        Color color = 0;
        std::string route;
        std::string sender;

        bool operator==(const Notification&) const = default;
    };

    Clip& counter() const { return badgeGroup_.child("notification"); }
    void onGotNotifications(const Value& lines);
    void openNotificationBox();
    void follow(const Notification& entry);
    void forget(const Notification& entry);

    ProfileHeader* header_;
    Clip& badgeGroup_;
    /// None before the first count.
    std::optional<std::vector<Notification>> notificationData_;
    std::shared_ptr<Clip> box_;
};

} // namespace kelmora
