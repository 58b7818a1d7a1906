#pragma once

#include "mobile/connection/Reply.h"

#include <memory>
#include <string>

namespace kelmora {

class WebViewer;

/// Opens the site's pages from anywhere in the app. Whatever address the server gives, only http and https are opened.
class SitePages {
public:
    // In the system browser
    static void openUrl(const std::string& url);
    /// The address that this method of the server answers with.
    static void openLink(const std::string& getter, const Args& args = {});
    /// A page of the site, by an address that logs the user in.
    static void openLoggedIn(const std::string& page, Seconds cacheTime);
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
    /// Of the selected game.
    static void openRules();
    /// In the user's language.
    static std::shared_ptr<WebViewer> openRulesPage(const std::string& gameName);
    /// Null unless a page is on show.
    static std::shared_ptr<WebViewer> getCurrentWebViewer();
    static void closeWebViewer();
};

} // namespace kelmora
