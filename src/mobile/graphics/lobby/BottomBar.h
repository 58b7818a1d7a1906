#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

class ProfileHeader;
class WebViewer;

/// The strip of buttons at the foot of the lobby screens. Its statics open the site's pages from anywhere in the app;
/// whatever address the server gives, only http and https are opened.
class BottomBar : public Clip {
public:
    BottomBar() : Clip("LobbyBottomBar") {}
    void setUp() override { init(); }

    /// Takes the layout of the present orientation.
    void init();
    /// Shows the buttons that suit the active screen and the login state.
    void refreshButtons();
    void ajustBottomBar();
    void updateCoins();

    void setTop(ProfileHeader* header);
    ProfileHeader* getTop() const { return top_.lock().get(); }

    /// The header's page if there is a header, else the site's; the login when nobody is logged in.
    void openPerformanceClicked();
    void openAchievementsClicked();

    static void gotoMainMenu();

    // In the system browser
    static void openUrl(const std::string& url);
    static void openPerformance();
    static void openLastWinners();
    static void openGameRanking();
    static void openAchievementsLink();

    // In the web viewer
    static void openWebViewer(const std::string& url);
    static void openMatchReport() { openMatchReportWebView(); }
    static void openMatchReportWebView();
    static void openCoinExtract() { openCreditsReportWebView(); }
    static void openCreditsReportWebView();
    static void openRules();
    /// Null unless a page is on show.
    static std::shared_ptr<WebViewer> getCurrentWebViewer();
    static void closeWebViewer();

private:
    void wireButtons();
    void toggleSupportForm();
    void openChat();
    void toggleFriends();
    void openSearch();

    double initY_ = 0;
    std::weak_ptr<ProfileHeader> top_;
    std::weak_ptr<Clip> supportForm_;
};

} // namespace kelmora
