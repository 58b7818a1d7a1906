/*
 * Queues announced achievements behind an icon at the table and opens them one at a time, oldest
 * first. announce() adds to the queue and makes or pulses the icon. A tap runs openOldest(), which
 * takes the front entry, replaces an open window and dismisses the icon with the last entry.
 */
#include "mobile/graphics/table/AchievementNotices.h"

#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Bitmap.h"

namespace kelmora {

namespace {

constexpr double PULSE = 1.5;
constexpr int ICON_AT_REST = 18;
constexpr Seconds FADE = 0.5s;

} // namespace

void AchievementNotices::announce(Achievement achievement) {
    queue_.push_back(std::move(achievement));
    const Clip& place = table_.obj("achievement_place");
    if (!icon_) {
        icon_ = makeClip("AchievementsIcon");
        icon_->setName("achievementIcon");
        icon_->placeLike(place);
        icon_->onTap(own(&AchievementNotices::openOldest));
        // The count is written when the animation reaches its resting frame, and so includes
        // whatever was queued while it played. For this reason announce() does not update an icon
        // that is still playing.
        icon_->onFrame(ICON_AT_REST, own(&AchievementNotices::showCount));
    } else if (!icon_->playing()) {
        showCount();
        // Both scales are taken from the placeholder, not from the icon, so pulses that overlap do
        // not add up. From a scale of 1 the icon grows to 1.5 in half a second and is back at 1
        // after a full one.
        tween(*icon_, FADE).scale(place.scaleX() * PULSE);
        tween(*icon_, FADE).scale(place.scaleX()).delay(FADE);
    }
    table_.guiLayer->addChild(icon_).gotoAndPlay(1);
    SoundMananger::playSound("AchievementSound");
}

void AchievementNotices::showCount() {
    if (icon_)
        icon_->text("nAchievements").setText(static_cast<int>(queue_.size()));
}

void AchievementNotices::openOldest() {
    // The queue must not be empty here. The entry is moved out because the share button needs it
    // after the queue has dropped it.
    const Achievement achievement = std::move(queue_.front());
    queue_.pop_front();
    showCount();
    if (queue_.empty())
        dismiss(icon_);

    dismiss(window_);
    window_ = makeClip("AchievementWindow");
    window_->setName("achievementDialog");
    Clip& window = table_.guiLayer->addChild(window_);
    window.text("achievementName").setText(achievement.name);
    window.text("achievementDesc").setText(achievement.desc);
    // If the picture cannot be decoded, the layout's own medal stays in place.
    if (const auto picture = Image::decode(achievement.img)) {
        Clip& holder = window.child("image");
        holder.child("medal").hide();
        holder.add<Bitmap>(*picture).fitInto(holder.child("bg").bounds());
    }

    const auto close = [&window] {
        // Stops a second tap on either button during the fade, which would close or share again.
        window.setTouchable(false);
        tween(window, FADE).alpha(0).onEnd(window.own([&window] { window.removeFromParent(); }));
    };
    window.child("closeButton").onTap(window.own(close));
    window.child("shareButton").onTap(window.own([this, achievement, close] {
        share(achievement);
        close();
    }));
    window.setAlpha(0);
    // The next one is within reach again when this one can be read: a double click skips none.
    tween(window, FADE).alpha(1).onEnd(window.own([this] {
        if (icon_)
            icon_->raise();
    }));
}

void AchievementNotices::share(const Achievement& achievement) {
    const std::string link = configValue("site_games_url") + QXStringUtils::toLowerCase(table_.getGameName());
    const std::string message = tr("fbShareAchiev", achievement.name, table_.getRealName(), link);
    Screen::showSimpleLoading();
    // The spinner goes at once if the post is not started, and otherwise by the callback. The app
    // owns that callback, so it does not depend on the table still being there.
    if (!FacebookUtil::postImgOnFeed(message, achievement.name, configValue("imgs_url") + achievement.url, link,
                                     appOwner().own([] { Screen::removeSimpleLoading(); })))
        Screen::removeSimpleLoading();
}

} // namespace kelmora
