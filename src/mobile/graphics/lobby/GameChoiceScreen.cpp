/*
 * Draws the grid of games and leads from the chosen one to its rooms. init recalls the stored
 * colours and categories, asks the server for fresh data when online, and then builds the
 * background, the grid and the header; a single-game edition goes on to its rooms instead and
 * never has a grid. The server's maps arrive through the names given in registerCalls, replace the
 * shared ones and are handed to the grid if it exists.
 */
#include "mobile/graphics/lobby/GameChoiceScreen.h"

#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/lobby/GameGrid.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr const char* COLORS_KEY = "GAME_COLORS";
constexpr const char* CATEGORY_KEY = "GAME_CATEGORY";

/// Takes the stored map, offline always and online until the server has sent one.
void recall(Map& map, const char* key) {
    const Value stored = Register::getInstance().getValue(key);
    if (stored.isMap() && (AppState::offlineMode || map.length() == 0))
        map = stored.asMap();
}

void putOfflineGamesFirst(std::vector<std::string>& games) {
    auto offline = QXStringUtils::split(ResourceBundle::offlineGames, ",");
    // Each game is moved to the very front, so the last one moved ends up first. Going through
    // "a,b" backwards moves b and then a, which leaves a ahead of b.
    std::ranges::reverse(offline);
    for (const std::string& game : offline) {
        // A test on the text, not on its entries: unlocking "buracomano" brings "buraco" along.
        if (QXStringUtils::contains(ResourceBundle::unlockedGames, game))
            GameChoiceScreen::swapListFirstElement(game, games);
    }
}

} // namespace

void GameChoiceScreen::swapListFirstElement(const std::string& game, std::vector<std::string>& list) {
    if (list.empty())
        return;
    // The copy is needed because `game` may refer to an entry of this same list, which the erase
    // would overwrite or destroy.
    const std::string first = game;
    std::erase(list, first);
    list.insert(list.begin(), first);
}

void GameChoiceScreen::setUp() {
    Screen::setUp();
    listenAs("GameChoiceScreen");
    gameTypes = QXStringUtils::split(ResourceBundle::unlockedGames, ",");
    if (Edition::isSingle()) {
        swapListFirstElement(Edition::getAppGameType(), gameTypes);
        if (!AppState::splashOnScreen)
            showSimpleLoading();
    }
}

void GameChoiceScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    calls.add("setUsersOnline", this, &GameChoiceScreen::setUsersOnline);
    calls.add("setGameColors", this, &GameChoiceScreen::setGameColors);
    calls.add("setGameCategoryBG", this, &GameChoiceScreen::setGameCategoryBG);
}

void GameChoiceScreen::init() {
    Screen::init();
    // The looks are recalled before the tiles are drawn, so that the grid can start with the
    // stored colours while the server's answer is on its way.
    loadGameLooks();
    removeSimpleLoading();
    if (Edition::isSingle()) {
        // Leaves before drawGames, so grid_ stays null in this edition and the methods below have
        // to test it.
        selectGame(Edition::getAppGameType());
        return;
    }

    setBackground(lobbyLook::makeLayout("GameChoiceScreenHoriz"));
    drawGames();
    initBackground();
    lobbyLook::addProfileHeader(*background, "topBar", "topBar2");
    showRatingOverlay();
    LoginScreen::getInstance()->completed.connect(own(&GameChoiceScreen::refreshLoginState));
    bottomBar->refreshButtons();
}

void GameChoiceScreen::reinit() {
    show();
    // init would push the rooms again in a single-game edition, and the player could never come
    // back to this screen. Other editions rebuild the whole screen here.
    if (!Edition::isSingle())
        init();
    updateCoins();
    removeSimpleLoading();
}

void GameChoiceScreen::languageChanged() {
    Screen::languageChanged();
    // The tiles' logos are drawn for each language.
    if (const auto old = grid_) {
        // drawGames overwrites grid_; `old` keeps the former grid alive until it has been
        // replaced.
        drawGames();
        // The new grid takes the old one's place in the drawing order, so that what lay above the
        // tiles stays above them. The old grid must still be a child here, or it would have no
        // index to give.
        background->setChildIndex(*grid_, background->childIndex(*old));
        old->removeFromParent();
    }
}

void GameChoiceScreen::loadGameLooks() {
    recall(GAME_COLORS, COLORS_KEY);
    recall(GAME_CATEGORY, CATEGORY_KEY);
    if (AppState::offlineMode)
        return;
    shared->propagateMethod("MobileLoginHandler.requestGameColors", gameTypes);
    shared->propagateMethod("MobileLoginHandler.requestUsersOnline", gameTypes);
}

void GameChoiceScreen::drawGames() {
    // gameTypes refers to the list in Selection, so this new order is seen by its other users as
    // well.
    if (AppState::offlineMode)
        putOfflineGamesFirst(gameTypes);
    // The empty entries that splitting can leave are dropped from a copy only; gameTypes keeps
    // them.
    auto games = gameTypes;
    std::erase(games, "");
    grid_ = make<GameGrid>(std::move(games));
    grid_->chosen.connect(own(&GameChoiceScreen::selectGame));
    background->addChild(grid_);
}

void GameChoiceScreen::selectGame(const std::string& gameType) {
    // Set before the push, so that the rooms screen finds the selection already made.
    selectedGameType = gameType;
    push<RoomChoiceScreen>(gameType);
}

void GameChoiceScreen::refreshLoginState() {
    if (!grid_)
        return;
    if (ScreenHeader* header = currentHeader())
        header->checkifIsLogedin();
    bottomBar->refreshButtons();
    // The height of the scrolling window depends on the login, so it has to be set again here.
    grid_->fitWindow();
}

void GameChoiceScreen::setUsersOnline(const Map& counts) {
    onlineMap = counts;
    if (grid_)
        grid_->showCounts();
}

void GameChoiceScreen::setGameColors(const Map& colors) {
    GAME_COLORS = colors;
    // Stored for recall, which uses it at a later start until the server has sent a new map, and
    // throughout when offline.
    Register::getInstance().saveValue(COLORS_KEY, colors);
    if (grid_)
        grid_->showColors();
    if (auto* rooms = activeAs<RoomChoiceScreen>())
        rooms->updateGameColor();
}

void GameChoiceScreen::setGameCategoryBG(const Map& categories) {
    GAME_CATEGORY = categories;
    Register::getInstance().saveValue(CATEGORY_KEY, categories);
    if (grid_)
        grid_->showCategories();
}

void GameChoiceScreen::goBack() {
    // Back is ignored while the loading banner is up. An open web page is closed next, and only
    // without one does the player get the question about quitting.
    if (loadingBanner)
        return;
    if (SitePages::getCurrentWebViewer()) {
        SitePages::closeWebViewer();
        return;
    }
    showOptionDialog(tr("areYouSureExit"), {tr("no")}, {tr("yes"), own([] { exit(); })});
}

} // namespace kelmora
