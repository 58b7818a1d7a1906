/*
 * Collects a player's notifications, counts them on a badge and unfolds them as a list. `refresh`
 * asks the server, and the reply goes to `onGotNotifications`, which adds the profile reminder and
 * the locally stored entries and keeps the result in `notificationData_`. A tap on the counter
 * builds the box from that list, so an open box shows the count from which it was built. A tap on
 * an entry goes to `follow`, which picks the destination by the entry's route.
 */
#include "mobile/graphics/account/NotificationCenter.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/account/PanelParts.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/screen/Feedback.h"
#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/social/Tindrel.h"
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/utils/NotificationManager.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/anim/Tween.h"
#include "platform/display/ScrollPane.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

/// From the middle of the counter to the corner of the first entry.
constexpr Point BOX_OFFSET{-224, 40};
/// A long list ends above the bottom bar.
constexpr double BOTTOM_MARGIN = 96;
constexpr double CORNER_RADIUS = 12;
constexpr Seconds PULSE_TIME = 0.15s;
constexpr Color REMINDER_COLOR = 0xFF0000;

/// Decimal, or hexadecimal after "0x"; black for anything else.
Color readColor(const std::string& text) {
    // "16711680" and "0xFF0000" give the same red. The mask drops what lies above the lower 24
    // bits, so "0x80FF0000" gives it too.
    return static_cast<Color>(std::strtoul(text.c_str(), nullptr, text.starts_with("0x") ? 16 : 10)) & 0xFFFFFF;
}

} // namespace

NotificationCenter::NotificationCenter(ProfileHeader* header, Clip& badgeGroup)
    : header_(header), badgeGroup_(badgeGroup) {
    counter().onTap(own([this](PointerEvent& tap) {
        tap.stopPropagation();
        // The result tells whether a box was open, which makes the tap a toggle.
        if (!closeNotifications())
            openNotificationBox();
    }));
}

void NotificationCenter::refresh() {
    if (QXMEUser::isNotLogged()) {
        closeNotifications();
        counter().hide();
    } else if (QXMESharedController::getInstance().isConnected()) {
        NotificationManager::getNotifications(own([this](const Value& lines) { onGotNotifications(lines); }));
    }
}

void NotificationCenter::onGotNotifications(const Value& lines) {
    // The player may have logged out before the reply came; the earlier list then stays as it is.
    const auto user = QXMEUser::getInstance();
    if (!user)
        return;
    std::vector<Notification> entries;
    // A line reads `text;color;route;sender`. The sender may be missing, but a line of fewer than
    // three fields is skipped.
    for (const Value& line : lines.isList() ? lines.asList() : Value::List())
        if (const auto fields = QXStringUtils::split(line.to<std::string>(), ";"); fields.size() >= 3)
            entries.push_back({fields[0], readColor(fields[1]), fields[2], fields.size() > 3 ? fields[3] : ""});
    if (header_ && hasIncompleteProfile(*user))
        entries.push_back({tr("completeYourProfile"), REMINDER_COLOR, "app//profile", "Kelmora"});
    for (const auto& row : completeRows(Register::getInstance().getValue("local_notification_" + user->alias), 4)) {
        const Notification local{cellText(row, 0), readColor(cellText(row, 1)), cellText(row, 2), cellText(row, 3)};
        // Without a header, a stored entry that equals an earlier one in all four fields is left
        // out.
        if (header_ || std::ranges::find(entries, local) == entries.end())
            entries.push_back(local);
    }

    counter().text("text").setText(static_cast<int>(entries.size()));
    counter().setVisible(!entries.empty());
    // Has to run before the new list replaces the old one, whose size it compares. The first count
    // does not pulse, nor does a change from two entries to two others.
    if (!entries.empty() && notificationData_ && notificationData_->size() != entries.size() && !isTweening(counter()))
        tween(counter(), PULSE_TIME).scale(1.3).repeat(3, true);
    notificationData_ = std::move(entries);
}

void NotificationCenter::openNotificationBox() {
    if (!notificationData_)
        return;
    auto& pane = badgeGroup_.add<ScrollPane>(Size{});
    box_ = ref(pane);
    pane.setPosition(counter().position() + BOX_OFFSET);
    Size column;
    for (const Notification& entry : *notificationData_) {
        Clip& row = pane.content().add<Clip>("NotificationBox");
        row.text("text").setText(entry.text);
        row.child("color").setTint(entry.color);
        row.setY(column.height);
        row.onTap(own([this, entry] { follow(entry); }));
        const Rect area = row.child("hitbox").bounds();
        column = {area.width, column.height + area.height};
    }
    // Needs the pane's position, set above. If the stage ends at 900 in the pane's coordinates,
    // 804 remain: a column 1000 high is cut to that and scrolls, one of 180 keeps its height.
    const double room = pane.globalToLocal({0, Layout::stage().stageHeight()}).y - BOTTOM_MARGIN;
    pane.setViewport({column.width, std::min(column.height, room)}, CORNER_RADIUS);
    Feedback::addButtonFeedback(*box_);
}

bool NotificationCenter::closeNotifications() {
    const auto box = std::exchange(box_, nullptr);
    if (box)
        box->removeFromParent();
    return box != nullptr;
}

void NotificationCenter::follow(const Notification& entry) {
    closeNotifications();
    if (entry.route == "app//user_message") {
        Tindrel::removeNotifications(entry.sender);
        forget(entry);
        FriendListScreen::openConversation(entry.sender);
    } else if (entry.route == "app//profile") {
        if (header_)
            header_->openProfileData();
    } else if (entry.route == "app//friend_request") {
        forget(entry);
        Tindrel::showConfirmFriendDialog(entry.sender);
    } else if (entry.route == "app//market") {
        RateUtils::goToDefaultMarketORStore();
    } else {
        SitePages::openLink("getLogedLink", {entry.route});
    }
}

void NotificationCenter::forget(const Notification& entry) {
    // The list may have been counted anew since the box was built, so the entry is sought by value
    // and may be gone.
    if (const auto found = std::ranges::find(*notificationData_, entry); found != notificationData_->end())
        notificationData_->erase(found);
}

} // namespace kelmora
