#include "mobile/graphics/web/SitePages.h"

#include "mobile/game/GameFactory.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/PointerRouter.h"
#include "platform/net/Url.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

using Opener = void (*)(const std::string&);

constexpr Seconds MATCH_REPORT_CACHE_TIME = 60min;

/// Owns the answer that the player waits for.
Owner& awaitedLink() {
    static auto* const owner = new Owner;
    return *owner;
}

/// The page opens even if the screen that asked for it has gone, but not after Back or a tap for another one.
Reply opening(Opener open) {
    awaitedLink().cancelCallbacks();
    // At a table the play goes on.
    const bool blocks = !GameFactory::currentGame();
    if (blocks)
        Dialogs::showSimpleLoading(Dialogs::SPINNER_TIMEOUT, appOwner().own(&awaitedLink(), &Owner::cancelCallbacks));
    return awaitedLink().own([open, blocks](const Value& link) {
        if (blocks)
            Dialogs::removeSimpleLoading();
        // A quick answer comes between the halves of a double click.
        static Instant nextPage{};
        const Instant now = Scheduler::getInstance().now();
        if (!link.isString() || !url::isWeb(link.asString()) || now < nextPage)
            return;
        nextPage = now + PointerRouter::DOUBLE_CLICK_TIME;
        open(link.asString());
    });
}

} // namespace

void SitePages::openUrl(const std::string& url) {
    WebViewer::openUrl(url);
}

void SitePages::openLink(const std::string& getter, const Args& args) {
    askServer(getter, args, opening(&openUrl));
}

void SitePages::openLoggedIn(const std::string& page, Seconds cacheTime) {
    askServerCached("getLogedLink", {page}, opening(&openUrl), cacheTime);
}

void SitePages::openPerformance() {
    askServerCached("getProfileLink", {}, opening(&openUrl));
}

void SitePages::openLastWinners() {
    openLink("getLastWinnersLink", {Selection::gameOrNull()});
}

void SitePages::openGameRanking() {
    openLink("getGameRankingLink", {Selection::gameOrNull()});
}

void SitePages::openAchievementsLink() {
    openLink("getAchievementsLink", {Selection::gameOrNull()});
}

void SitePages::openMatchReportWebView() {
    askServerCached("getGameScoreReportLink", {Selection::gameOrNull()}, opening(&openWebViewer),
                    MATCH_REPORT_CACHE_TIME);
}

void SitePages::openCreditsReportWebView() {
    askServerCached("getCreditsReportLink", {}, opening(&openWebViewer));
}

void SitePages::openRules() {
    openRulesPage(Selection::selectedGameType);
}

std::shared_ptr<WebViewer> SitePages::openRulesPage(const std::string& gameName) {
    return WebViewer::open(configValue("site_url") + "game/minimalGameRules.jsp?game=" + url::encode(gameName) +
                           "&hl=" + ResourceBundle::getUserPreferredLocale().substr(1));
}

void SitePages::openWebViewer(const std::string& url) {
    constexpr std::string_view PLAIN = "http:";
    const bool mustBeSecure = DeviceID::isIOS() && url.starts_with(PLAIN);
    WebViewer::open(mustBeSecure ? "https:" + url.substr(PLAIN.size()) : url);
}

std::shared_ptr<WebViewer> SitePages::getCurrentWebViewer() {
    return WebViewer::isOpen() ? WebViewer::current() : nullptr;
}

void SitePages::closeWebViewer() {
    if (const auto viewer = WebViewer::current())
        viewer->close();
}

} // namespace kelmora
