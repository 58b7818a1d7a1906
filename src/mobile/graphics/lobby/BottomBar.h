/*
 * Declares the lobby's footer, which takes its screen hooks from ScreenFooter and the web pages it
 * opens from SitePages.
 */
#pragma once

#include "mobile/graphics/screen/ScreenBars.h"
#include "mobile/graphics/web/SitePages.h"

namespace kelmora {

/// The strip of buttons at the foot of the lobby screens.
class BottomBar : public ScreenFooter, public SitePages {
public:
    BottomBar() : ScreenFooter("LobbyBottomBar") {}
    void setUp() override { init(); }

    void init() override;
    void refreshButtons() override;
    void ajustBottomBar() override;
    void updateCoins() override;
    void openPerformanceClicked() override;
    void openAchievementsClicked() override;

    static void gotoMainMenu();

private:
    void wireButtons();
    void toggleSupportForm();
    void openChat();
    void toggleFriends();
    void openSearch();

    // The resting y, measured in init; refreshButtons and ajustBottomBar both return the bar to
    // it.
    double initY_ = 0;
    // Held weakly, since the stage decides how long the form lives.
    std::weak_ptr<Clip> supportForm_;
};

} // namespace kelmora
