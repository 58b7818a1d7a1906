#pragma once

#include "mobile/graphics/account/HeaderPage.h"

namespace kelmora {

/// The portal's achievements in two views: the player's own list, and the ranking of the players by theirs.
class AchievementsPage : public HeaderPage {
public:
    explicit AchievementsPage(ProfileHeader& owner) : HeaderPage(owner, "AchievementsPage") {}
    void open() override;
    void onClose() override { content_.cancelCallbacks(); }

    /// Adds a box for each row, from `top` down; `max` 0 is all.
    static void populate(const Value& data, Clip& container, bool showBg, unsigned max, double top);

private:
    void openAchievementList();
    void openAchievementRanking();
    void offerGames();
    void requestList();
    void requestRanking(std::size_t scope);
    void showList(const Value& rows);
    void showRanking(const Value& rows);
    void showOwnRanking(const Value& line);

    bool obtained_ = true;
    std::string selectedGame_;
    /// Owns the reply to the last request for content, so that an earlier one cannot fill the wrong view.
    Owner content_;
};

} // namespace kelmora
