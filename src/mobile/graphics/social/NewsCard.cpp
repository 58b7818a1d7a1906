/*
 * Builds a card for one news item, as a picture panel or as a banner, and reacts to taps on it.
 * Both drawing methods return their close button, so the constructor wires it in one place.
 * Closing just emits `dismissed`; taking the card off the list is up to whoever listens. A tap on
 * the link goes to `followLink`, which chooses between a game in the app and a web page.
 */
#include "mobile/graphics/social/NewsCard.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/component/AsyncImage.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Box.h"

namespace kelmora {
namespace {

constexpr int PANEL_HEIGHT = 165;
constexpr int BANNER_HEIGHT = 144;
constexpr int WIDE_BANNER_ROOM = 960;
constexpr double PANEL_CLOSE_SIZE = 62;
constexpr double PICTURE_RADIUS = 8;
constexpr Seconds LINK_CACHE_TIME = 10min;
constexpr std::string_view ROUTE_PREFIX = "orbisk";
constexpr std::string_view GAME_ROUTE = "orbisk/games/";

// "orbisk/games/sueca" selects "sueca" if that is among the unlocked games and the game choice is
// active; otherwise the tap does nothing.
void followRoute(const std::string& route) {
    if (!route.starts_with(GAME_ROUTE))
        return;
    const std::string game = route.substr(GAME_ROUTE.size());
    const auto unlocked = QXStringUtils::split(ResourceBundle::unlockedGames, ",");
    auto* grid = ScreenStack::activeAs<GameChoiceScreen>();
    if (grid && std::ranges::find(unlocked, game) != unlocked.end())
        grid->selectGame(game);
}

} // namespace

// `item` has been moved from when the body runs, so the code here and in the drawing methods reads
// `item_`.
NewsCard::NewsCard(NewsItem item, int width, bool landscape) : item_(std::move(item)) {
    setName("news");
    Clip& closeButton = item_.full ? drawPanel(width) : drawBanner(width, landscape);
    closeButton.setVisible(!item_.promotion);
    // In a panel the card itself listens for taps, so one on the close button must go no further
    // or it would open the link too.
    closeButton.onTap(own([this](PointerEvent& tap) {
        tap.stopPropagation();
        dismissed.emit();
    }));
}

int NewsCard::itemHeight() const {
    return item_.full ? PANEL_HEIGHT : BANNER_HEIGHT;
}

Clip& NewsCard::drawPanel(int width) {
    const Rect area{0, 0, static_cast<double>(width), PANEL_HEIGHT};
    add<Box>(area, item_.backgroundColor.value_or(0), item_.backgroundColor ? 1 : 0);
    // The picture goes in before the close button, which has to lie on top of it.
    addPicture(*this, area, 0);
    if (!item_.url.empty())
        onTap(own(&NewsCard::followLink));
    Clip& closeButton = addChild(makeClip("CloseOverlayButton"));
    closeButton.setName("closeBtn");
    closeButton.fitInto({width - PANEL_CLOSE_SIZE, 0, PANEL_CLOSE_SIZE, PANEL_CLOSE_SIZE});
    return closeButton;
}

Clip& NewsCard::drawBanner(int width, bool landscape) {
    Clip& banner = addChild(makeClip("NewsBanner"));
    banner.setName("banner");
    // Frame 1 needs landscape and a width of at least 960. The centring follows, as it reads the
    // width of the chosen frame.
    banner.gotoAndStop(landscape && width >= WIDE_BANNER_ROOM ? 1 : 2);
    banner.setX((width - banner.width()) / 2);
    banner.text("title").setText(item_.title);
    banner.text("desc").setText(item_.content);
    addPicture(banner, banner.child("img").bounds(), PICTURE_RADIUS);

    Clip* button = banner.find("btn");
    if (button) {
        button->setVisible(!item_.url.empty());
        button->text("label").setText(tr("readMore"));
    }
    // A layout without a button takes the tap on the whole banner.
    if (!item_.url.empty())
        (button ? *button : banner).onTap(own(&NewsCard::followLink));
    return banner.child("closeBtn");
}

void NewsCard::addPicture(Clip& parent, const Rect& area, double radius) {
    if (item_.imageURL.empty())
        return;
    // The picture centres itself in its parent, so it gets a parent of just the area's size.
    const Rect inside{0, 0, area.width, area.height};
    Clip& frame = item_.full ? parent.add<Clip>() : parent.add<Clip>("NewsThumbnail");
    frame.setPosition(area.topLeft());
    frame.setMask(inside, radius);
    frame.add<Box>(inside);
    const auto picture = make<AsyncImage>(item_.imageURL);
    picture->setH(area.height);
    picture->setCenter(item_.full);
    frame.addChild(picture);
}

void NewsCard::followLink() {
    auto& link = QXMESharedController::getInstance();
    // Routes are tested first, so they need no connection and never open as web pages.
    if (item_.url.starts_with(ROUTE_PREFIX))
        followRoute(item_.url);
    else if (!link.isConnected())
        WebViewer::openUrl(item_.url);
    else
        SitePages::openLoggedIn(item_.url, LINK_CACHE_TIME);
}

} // namespace kelmora
