/*
 * Shows the rooms of one game and turns a tap into the screen behind it, with a login in between
 * where a guest may not enter. Each display makes a new background, and `loadRooms` then takes the
 * list from the member cache or from the server; both ways end in `onGotAvaibleRooms`, which draws
 * the buttons, asks for the player counts and adds the player panel. Most rooms are entered
 * through `admitTo`, which notes the choice and checks the login. While a practice table is
 * awaited the screen listens under another class, and `stopAwaitingPractice` puts its own back.
 */
#include "mobile/graphics/lobby/RoomChoiceScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/GameType.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AskProfileScreen.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/UserCredit.h"
#include "mobile/graphics/lobby/GuidedTutorial.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/MobileRoomScreen.h"
#include "mobile/graphics/lobby/PlayNowOverlay.h"
#include "mobile/graphics/lobby/PlayerPanel.h"
#include "mobile/graphics/lobby/RankeadaProScreen.h"
#include "mobile/graphics/lobby/RankingScreen.h"
#include "mobile/graphics/lobby/RoomButton.h"
#include "mobile/graphics/lobby/RoomChoiceView.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/web/NativeSocialUtil.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Device.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

constexpr const char* LISTENER_CLASS = "RoomChoiceScreen";
constexpr Seconds ROOM_LIST_CACHE_TIME = 60min;
constexpr Seconds ROOM_LIST_RETRY_DELAY = 5s;
/// With this many rooms the player panel is out of sight, and waits for the first drag.
constexpr std::size_t ROOMS_THAT_FILL_THE_SCREEN = 5;

Value setting(const std::string& key) {
    return Register::getInstance().getValue(key);
}

void modeNotAvaible() {
    showOfflineNotice("youNeedInternetToPlayWithOtherPpl");
}

} // namespace

void RoomChoiceScreen::openOtherGamesStore() {
    // Android is sent to a store search for the publisher, whose name is encoded because it
    // becomes part of a query.
    if (DeviceID::isAndroid())
        Device::get().openSystemLink("market://search?q=pub:" + url::encode(configValue("store_publisher")));
    else
        RateUtils::goToMoreGames();
    ExtensionManager::getAnalytics().trackEvent("UI Events", "try other games");
}

RoomChoiceScreen::RoomChoiceScreen(std::string game) : gameType(std::move(game)) {}

// Defined here because `view_` owns a `RoomChoiceView`, and destroying it needs the full type,
// which this file includes.
RoomChoiceScreen::~RoomChoiceScreen() = default;

void RoomChoiceScreen::setUp() {
    Screen::setUp();
    GameType::setCurrentGame(gameType);
    listenAs();
}

void RoomChoiceScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    calls.add("setUsersOnline", this, &RoomChoiceScreen::setUsersOnline);
}

void RoomChoiceScreen::init() {
    display();
}

void RoomChoiceScreen::reinit() {
    // What lay over this screen may have been of another game.
    Selection::selectedGameType = gameType;
    display();
}

void RoomChoiceScreen::languageChanged() {
    Screen::languageChanged();
    reinit();
}

void RoomChoiceScreen::display() {
    Screen::init();
    // Asking the server for a practice table changes the class.
    curClassName = LISTENER_CLASS;
    if (QXMEUser::isNotLogged())
        LoginScreen::getInstance()->completed.connect(own(&RoomChoiceScreen::onLoginComplete));
    createBackground();
    showPlayNowOverlay();
    showSimpleLoading();
    // Filling the cache first lets `loadRooms` draw the offline rooms without turning to the
    // server.
    if (AppState::offlineMode)
        roomListCache_ = offlineRoomList(gameType);
    loadRooms();
}

void RoomChoiceScreen::createBackground() {
    // The overlay is a child of the old background and has locked the scrolling and hidden the
    // bottom bar, so it is taken away properly before the background is replaced.
    removePlayNowOverlay();
    // The old buttons go with the old view. Left here, they would still receive player counts.
    roomButtons_.clear();
    setBackground(lobbyLook::makeLayout("RoomChoiceScreenHoriz"));
    view_ = std::make_unique<RoomChoiceView>(*background, gameType, Edition::isSingle() && !mustShowTutorial(),
                                             own(&RoomChoiceScreen::initPlayerData));
    view_->rankingButton().onTap(own(&RoomChoiceScreen::openRanking));
    if (Edition::isSkinsMode())
        background->child("jogar").onTap(own(&RoomChoiceScreen::jogarClicked));
    initBackground();

    ProfileHeader& header = lobbyLook::addProfileHeader(*background, "top", "top2");
    // In the single edition going back means leaving the program, as `goBack` shows, and on iOS no
    // button is offered for that.
    if (Edition::isSingle() && DeviceID::isIOS())
        header.child("userTop.back").hide();
    if (Edition::isSkinsMode() && !isLandscape()) {
        // This layout has no bottom bar to show the balance.
        auto& coins = header.child("userTop").add<UserCredit>();
        coins.setName("coins");
        coins.setPosition(16, header.barHeight() / 2);
        coins.setVisible(!QXMEUser::isNotLogged());
        coins.refreshBalance();
    }
    bottomBar->setTop(&header);
    bottomBar->refreshButtons();

    if (!Edition::isSkinsMode()) {
        onCancelCo();
        co = showRatingOverlay();
    }
}

void RoomChoiceScreen::loadRooms() {
    if (roomListCache_.empty()) {
        askServerCached("getAvaibleRooms", {gameType}, own(&RoomChoiceScreen::onGotAvaibleRooms), ROOM_LIST_CACHE_TIME,
                        own(&RoomChoiceScreen::askForRoomsLater));
    } else {
        onGotAvaibleRooms(roomListCache_);
    }
}

void RoomChoiceScreen::askForRoomsLater() {
    // The player has been told once. Under another screen there is no need: uncovering this one asks again.
    const auto askQuietly = [this] {
        // Checked when the delay is over, since the list may have arrived or another screen may
        // have opened by then. A failed request leads back to `askForRoomsLater`, so the next try
        // follows five seconds after each failure.
        if (roomListCache_.empty() && &getActiveScreen() == this)
            shared->controller.get("MobileLoginHandler.getAvaibleRooms", own(&RoomChoiceScreen::onGotAvaibleRooms),
                                   ROOM_LIST_CACHE_TIME, {gameType}, false, own(&RoomChoiceScreen::askForRoomsLater));
    };
    roomRetry_.startOnce(ROOM_LIST_RETRY_DELAY, own(askQuietly));
}

void RoomChoiceScreen::onGotAvaibleRooms(const Value& rooms) {
    removeSimpleLoading();
    // A null answer leaves the screen as it is, but the spinner has already gone.
    if (rooms.isNull())
        return;
    const auto entries = rooms.to<std::vector<std::string>>();
    // An empty list is drawn but not kept, so the next `loadRooms` asks the server again.
    if (!entries.empty())
        roomListCache_ = entries;
    // `drawRooms` only appends, so a second list, for instance after a login, needs a fresh
    // background. The panel is checked too because the former list may have had no rooms.
    if (!roomButtons_.empty() || view_->playerPanel())
        createBackground();

    drawRooms(entries);
    // Follows `createBackground`, which removes the overlay, and precedes the tutorial, which
    // `mustShowTutorial` holds back while the overlay is up.
    showPlayNowOverlay();
    showTutorial();
    if (AppState::offlineMode)
        return;

    shared->propagateMethod("MobileLoginHandler.requestUsersOnline", gameType);
    if (!Edition::isSkinsMode()) {
        const auto panel = make<PlayerPanel>(gameType);
        panel->morePerformance.connect(own(bottomBar.get(), &ScreenFooter::openPerformanceClicked));
        panel->moreAchievements.connect(own(bottomBar.get(), &ScreenFooter::openAchievementsClicked));
        view_->addPlayerPanel(panel);
        // With four rooms the figures are loaded at once; with five, loading is left to the
        // callback handed to `view_`.
        if (entries.size() < ROOMS_THAT_FILL_THE_SCREEN)
            initPlayerData();
    }
    bottomBar->getTop()->checkifIsLogedin();
}

void RoomChoiceScreen::drawRooms(const std::vector<std::string>& entries) {
    for (const RoomEntry& room : parseRoomList(entries)) {
        const auto button = make<RoomButton>(room);
        // Once set, it stays set, even if a later list lacks the room. `playOnline` and
        // `mustShowTutorial` depend on it.
        haveRankeadaPro_ = haveRankeadaPro_ || room.id == "RANKEADAPRO";
        // Offline, only "TREINO" can be entered, and only if the game has an offline mode. The
        // other buttons are greyed but still take taps, to tell the player why.
        if (!AppState::offlineMode || (room.id == "TREINO" && Edition::hasOfflineMode(gameType))) {
            button->onTap(own([this, id = room.id] { chooseRoom(id); }));
        } else {
            button->greyOut();
            button->onTap(own(&modeNotAvaible));
        }
        view_->addRoom(button);
        roomButtons_.push_back(button);
    }
    // Bingo gets an extra button that leads straight to lounge 1.
    if (gameType == "bingo") {
        Clip& playNow = view_->addBingoPlayNow();
        playNow.onTap(own([this] { AppState::offlineMode ? modeNotAvaible() : playLounge(1); }));
        addFeedback(playNow);
    }
}

void RoomChoiceScreen::initPlayerData() {
    PlayerPanel* panel = view_->playerPanel();
    if (!panel)
        return;
    panel->load();
}

void RoomChoiceScreen::onLoginComplete() {
    // Under another screen there is nothing to do: uncovering this one builds it anew.
    if (!view_ || &getActiveScreen() != this)
        return;
    bottomBar->getTop()->checkifIsLogedin();
    bottomBar->refreshButtons();
    loadRooms();
    // Fetched after `loadRooms`, because a cached list is drawn at once and replaces the panel.
    if (PlayerPanel* panel = view_->playerPanel())
        panel->loadOwnFigures(true);
}

void RoomChoiceScreen::setUsersOnline(const Map& counts) {
    // Stored before the overlay is told, since that call carries no counts of its own.
    onlineUsers = counts;
    for (const auto& button : roomButtons_)
        button->showCount(playersInRoom(counts, button->name(), gameType));
    if (playNowOverlay)
        playNowOverlay->setUsersOnline();
}

void RoomChoiceScreen::updateGameColor() {
    if (view_)
        view_->updateGameColor();
    if (playNowOverlay)
        playNowOverlay->updateGameColor();
}

void RoomChoiceScreen::enableScroll() {
    if (view_)
        view_->setScrollEnabled(true);
}

void RoomChoiceScreen::disableScroll() {
    if (view_)
        view_->setScrollEnabled(false);
}

void RoomChoiceScreen::chooseRoom(const std::string& id) {
    // Numbered lounges are recognised first. An id that matches no case is treated as a room with
    // a table list, so such a room needs no branch of its own.
    if (const auto lounge = loungeNumber(id))
        playLounge(*lounge);
    else if (id == "TREINO")
        playTreino();
    else if (id == "RANKEADAPRO")
        playRankeadaPro();
    else if (id == "ABONADOS")
        playAbonados();
    else if (id == "TORNEIO")
        playTorneio();
    else
        openTableList(id);
}

void RoomChoiceScreen::setSelectedRoom(const std::string& roomType) {
    selectedRoomType = roomType;
    // Choosing a room ends the wait for a practice table; otherwise the screen would go on
    // listening under the other class.
    stopAwaitingPractice();
}

/// This screen and the login answer to the rooms' class until the server opens a practice table, which it may never do.
void RoomChoiceScreen::stopAwaitingPractice() {
    curClassName = LISTENER_CLASS;
    // With `false` there may be no login screen to tell, hence the check.
    if (const auto login = LoginScreen::getInstance(false))
        login->listenForTable(false);
}

bool RoomChoiceScreen::admitTo(const std::string& roomType) {
    removePlayNowOverlay();
    // The room is noted before the login check, so the choice is still known after the login
    // screen. On a false result the login has been opened already, and the caller must open
    // nothing more.
    setSelectedRoom(roomType);
    if (!QXMEUser::isNotLogged())
        return true;
    openLoginScreen();
    return false;
}

void RoomChoiceScreen::openLoginScreen() {
    removePlayNowOverlay();
    if (setting("nonGuestAlreadyUsed").toBool())
        addScreen(LoginScreen::getInstance());
    else
        push<AskProfileScreen>();
}

void RoomChoiceScreen::openTableList(const std::string& roomType) {
    if (admitTo(roomType))
        push<MobileRoomScreen>(gameType, roomType);
}

void RoomChoiceScreen::playTreino() {
    // Set directly, without `admitTo`: this method demands no login.
    selectedRoomType = "TREINO";
    playWithBots();
}

void RoomChoiceScreen::playGalera() {
    openTableList("GALERA");
}

void RoomChoiceScreen::playRale() {
    openTableList("RALE");
}

void RoomChoiceScreen::playRankeadaPro() {
    if (admitTo("RANKEADAPRO"))
        push<RankeadaProScreen>();
}

void RoomChoiceScreen::playAbonados() {
    if (admitTo("ABONADOS"))
        push<RankeadaProScreen>();
}

void RoomChoiceScreen::playTorneio(std::optional<int> level) {
    if (admitTo("TORNEIO"))
        Areas::get().openTournaments(*this, level);
}

void RoomChoiceScreen::jogarClicked() {
    if (!admitTo("RANKEADAPRO"))
        return;
    const auto levels = make<RankeadaProScreen>();
    // Must be set before the screen is added, so that the first counts to arrive already lead to
    // an offer.
    levels->playClicked = true;
    addScreen(levels);
}

void RoomChoiceScreen::playOnline() {
    // Matches every game whose type contains "poker". The others go to the bet levels if the room
    // list had them, and to the "GALERA" tables if not.
    if (QXStringUtils::contains(gameType, "poker"))
        playRale();
    else if (haveRankeadaPro_)
        jogarClicked();
    else
        playGalera();
}

void RoomChoiceScreen::playLounge(int number) {
    if (!QXMEUser::isNotLogged()) {
        selectedRoomType = "bingo_level_" + std::to_string(number);
        // Lounges count from 1 and the setting from 0: lounge 3 selects "bingo_level_3" and saves
        // 2, which `playBingo` sends. For a guest nothing is saved, and `playBingo` opens the
        // login.
        Register::getInstance().saveValue("bingoLevel", number - 1);
    }
    playBingo();
}

void RoomChoiceScreen::playBingo() {
    if (QXMEUser::isNotLogged()) {
        openLoginScreen();
        return;
    }
    showSimpleLoading();
    const auto onReply = [this](const Value& admitted) {
        // On admission the spinner is left up. A refusal removes it and leads to the login.
        if (admitted.toBool())
            return;
        removeSimpleLoading();
        openLoginScreen();
    };
    const auto onError = [](const Value& text) { co = showOverlay(text.isNull() ? tr("error") : text.toString()); };
    shared->propagateMethodWithErrorCallback("MobileLoginHandler.enterBingoGame", own(onReply), own(onError),
                                             setting("bingoLevel").toInt(), setting("bingoTutorial").toBool(),
                                             setting("bingoTutorialReward").toBool());
}

void RoomChoiceScreen::openRanking() {
    if (AppState::offlineMode)
        return showOfflineNotice("youNeedInternetToSeeRanking");
    // Leaving for the ranking ends the wait for a practice table, just as choosing a room does.
    stopAwaitingPractice();
    push<RankingScreen>(gameType);
}

void RoomChoiceScreen::enterRoomAndTable(int table) {
    // Bingo has no list of tables: a lounge is one.
    if (const auto lounge = loungeNumber(selectedRoomType))
        return playLounge(*lounge);
    auto& room = push<MobileRoomScreen>(Selection::selectedGameType, selectedRoomType);
    // -1 stands for no particular table and just opens the list.
    if (table != -1)
        room.enterTableSoon(table);
}

bool RoomChoiceScreen::mustShowTutorial() const {
    return !GuidedTutorial::wasSeen() && haveRankeadaPro_ && !Edition::isSkinsMode() &&
           !NativeSocialUtil::getInstance().inviteGameOpen && !playNowOverlay;
}

void RoomChoiceScreen::showTutorial() {
    // The name guards against a second tutorial on the same background, as this is called from
    // more than one place.
    if (mustShowTutorial() && !background->find("tutorial"))
        background->add<GuidedTutorial>().setName("tutorial");
}

void RoomChoiceScreen::showPlayNowOverlay() {
    const auto user = QXMEUser::getInstance();
    // A guest counts as new unless the "oldUser" setting says otherwise. A logged-in player sees
    // the overlay only while marked as new, and no one does after asking for all rooms.
    if (setting("oldUser").toBool() || (user && !user->newUser) || seeAllRoom_ || gameType == "bingo" ||
        &getActiveScreen() != this) {
        return;
    }
    removePlayNowOverlay();
    playNowOverlay = make<PlayNowOverlay>(*this);
    background->addChild(playNowOverlay);
    // The hidden bar and the locked scrolling are undone in `removePlayNowOverlay`, so the overlay
    // must not be detached in another way.
    bottomBar->hide();
    disableScroll();
}

void RoomChoiceScreen::removePlayNowOverlay() {
    if (!playNowOverlay)
        return;
    // The member is emptied first, so that `mustShowTutorial` and a repeated call already see the
    // overlay as gone.
    std::exchange(playNowOverlay, nullptr)->removeFromParent();
    bottomBar->ajustBottomBar();
    enableScroll();
}

void RoomChoiceScreen::seeAllRooms() {
    // The overlay has to go first, since the tutorial does not appear while it is there. The flag
    // then keeps the overlay from returning at the next display.
    removePlayNowOverlay();
    showTutorial();
    seeAllRoom_ = true;
}

bool RoomChoiceScreen::pushIfMissing() {
    // Without a selected game there is no room list to show, and the caller learns from the result
    // that nothing was opened.
    if (Selection::selectedGameType.empty())
        return false;
    getActiveScreen().push<RoomChoiceScreen>(Selection::selectedGameType);
    return true;
}

void RoomChoiceScreen::goBack() {
    // An open web page is closed first and uses up the step back. During loading the step is
    // ignored, and only then does the edition decide between asking about the exit and really
    // going back.
    if (SitePages::getCurrentWebViewer()) {
        SitePages::closeWebViewer();
        return;
    }
    if (loadingBanner)
        return;
    if (Edition::isSingle())
        showOptionDialog(tr("areYouSureExit"), {tr("no")}, {tr("yes"), own([] { exit(); })});
    else
        Screen::goBack();
}

} // namespace kelmora
