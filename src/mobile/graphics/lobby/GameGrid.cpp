/*
 * Builds the scrolling tiles of the games and keeps their counts, colours and patterns up to date.
 * setUp places the news first, because the tiles start below it, and then adds one tile for each
 * game. The show methods can be called again whenever a new map arrives; they look up each tile by
 * its name. A tap only emits `chosen`, and the owner of the grid opens the rooms.
 */
#include "mobile/graphics/lobby/GameGrid.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/social/NewsLoader.h"
#include "mobile/utils/Edition.h"
#include "platform/display/Box.h"

namespace kelmora {
namespace {

constexpr Size TILE{300, 165};
constexpr Size BIG_TILE{572, 309};
/// A list shorter than this gets one column of big tiles.
constexpr int FEWEST_FOR_GRID = 7;
// Measured on the unscaled tile of 300 x 165; the logo grows with a big tile.
constexpr Rect LOGO_AREA{5, 20, 290, 115};

Rect tilePlace(int index, int count, double top, bool landscape) {
    // Six games make one column with a step of 319, the tile's 309 and a gap of 10, so the third
    // starts 665 below `top`. With seven or more in landscape, index 4 falls in row 1, column 1,
    // at x 334 and 165 below `top`.
    if (count < FEWEST_FOR_GRID)
        return {landscape ? 206.0 : 46.0, top + 27 + 319 * index, BIG_TILE.width, BIG_TILE.height};
    const int columns = landscape ? 3 : 2;
    const int row = index / columns;
    return {(landscape ? 24.0 : 16.0) + 310 * (index % columns), top + TILE.height * row, TILE.width, TILE.height};
}

} // namespace

void GameGrid::setUp() {
    add<Box>(lobbyLook::layoutArea());
    scroll_ = std::make_unique<DragableObject>(*this, DragableObject::Options{});
    setName("grid");
    scroll_->_container->setName("tiles");
    fitWindow();

    const int top = drawNews();
    const int count = static_cast<int>(games_.size());
    for (int index = 0; index < count; ++index)
        addTile(games_[index], tilePlace(index, count, top, Layout::isLandscape()));
    // Both work through tiles_, so they must follow the loop that fills it.
    showCounts();
    showColors();
}

// Returns the y at which the tiles begin: without news 68 in landscape and 95 in portrait,
// otherwise the value that drawing the news gives.
int GameGrid::drawNews() {
    const bool landscape = Layout::isLandscape();
    const int top = landscape ? 68 : 95;
    const auto news = NewsLoader::get() ? NewsLoader::get()->getCurrentNews() : std::nullopt;
    if (!news)
        return top;
    const int width = static_cast<int>(lobbyLook::layoutArea().width);
    return NewsLoader::drawNews(*news, 0, top, *scroll_->_container, width, landscape);
}

void GameGrid::addTile(const std::string& game, const Rect& place) {
    Clip& tile = scroll_->_container->add<Clip>("GameContainer");
    tile.setName(game);
    tile.setPosition(place.topLeft());
    // The symbol is drawn at 300 x 165, so a big tile is stretched by about 1.91 across and 1.87
    // down.
    tile.setScale(place.width / TILE.width, place.height / TILE.height);
    lobbyLook::placeLogo(tile, lobbyLook::makeTileLogo(game), LOGO_AREA);
    tile.setTouchChildren(false);
    tiles_.push_back(&tile);

    // Offline, a game that cannot be played stays in the list, but dimmed, and its tap explains
    // why instead of emitting `chosen`.
    if (AppState::offlineMode && !Edition::hasOfflineMode(game)) {
        tile.setTint(0x000000, 0.5);
        tile.onTap(own([] { showOfflineNotice("youNeedInternetToPlayThisGame"); }));
    } else {
        tile.onTap(own([this, game] { chosen.emit(game); }));
    }
}

void GameGrid::showCounts() {
    for (Clip* tile : tiles_) {
        const Value& players = GameChoiceScreen::onlineMap.getValue(tile->name());
        // A game missing from the map keeps what its tile showed before, be it an earlier count or
        // none.
        if (players.isNull())
            continue;
        tile->text("online").setText(players.toString());
        tile->text("online").show();
        tile->child("onlinePerson").show();
    }
}

void GameGrid::showColors() {
    for (Clip* tile : tiles_) {
        // A map that leaves a game out does not take back the colour that an earlier one gave it.
        Clip& ground = tile->child("bg");
        // An amount of 0 means the ground has no tint yet, so a new tile gets a colour even when
        // the map has no entry for its game.
        if (ground.tint().amount == 0 || Selection::GAME_COLORS.hasValue(tile->name()))
            ground.setTint(Selection::gameColor(tile->name()));
    }
}

void GameGrid::showCategories() {
    for (Clip* tile : tiles_)
        lobbyLook::showCategory(*tile, tile->name());
}

void GameGrid::fitWindow() {
    // The login matters in portrait only; landscape has 440 either way.
    const double portrait = QXMEUser::isNotLogged() ? 640 : 752;
    scroll_->panelBounds.height = Layout::isLandscape() ? 440 : portrait;
}

} // namespace kelmora
