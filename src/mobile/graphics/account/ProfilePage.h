#pragma once

#include "mobile/graphics/account/HeaderPage.h"

namespace kelmora {

/// The player's own card: picture, nick, level and totals, with the ways to the other pages and to the logout.
class ProfilePage : public HeaderPage {
public:
    explicit ProfilePage(ProfileHeader& owner) : HeaderPage(owner, "ProfilePage") {}
    void open() override;

private:
    void wireButtons();
    void wireStatusSwitch();
    void showStatus(bool choosing);
    void onLogout();
    void onGotMyLevel(const Value& level);
    void onGotMyLevelProgress(const Value& fraction);
    void onGotTotalAchievsAndTrophies(const Value& totals);
    void checkEmailConfirm(const Value& confirmed);
};

} // namespace kelmora
