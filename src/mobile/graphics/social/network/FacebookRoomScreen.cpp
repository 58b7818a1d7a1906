/*
 * Runs the lobby of one game and room on a single background with four views: the portal's tables,
 * the player's own table, the choice of partners and the game picker. selectedFrame says which
 * view initBg() builds, and enterView() switches between them in place. A change of room goes
 * through replaceLobby(), which sets the view, closes this lobby and pushes another. Counts of
 * plays and players are asked of the server, and their replies are fitted to the view that is up
 * when they arrive.
 */
#include "mobile/graphics/social/network/FacebookRoomScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/GameFactory.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/TablePager.h"
#include "mobile/graphics/screen/LoadingScreen.h"
#include "mobile/graphics/social/network/FacebookEventScheduleScreen.h"
#include "mobile/graphics/social/network/LobbyFriendsPanel.h"
#include "mobile/graphics/social/network/LobbyTopBar.h"
#include "mobile/graphics/social/network/SocialTable.h"
#include "mobile/graphics/social/network/TutorialCard.h"
#include "mobile/graphics/table/GameMenu.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"
#include "platform/display/Typing.h"

#include <ranges>

namespace kelmora {
namespace {

/// The pause before the tour, a bonus or a friend's news shows.
constexpr Seconds BEAT = 1s;
constexpr Seconds RULES_SLIDE = 1s;
constexpr Seconds EXIT_DELAY = 10s;
constexpr Seconds QUICK = 0.1s;
constexpr double RULES_CLOSED_Y = 576;
constexpr double RULES_OPEN_Y = 368;
constexpr Point FLOOR_POSITION{48, 164};
constexpr double FLOOR_SCALE = 0.9;
constexpr Rect STRIP_AREA{16, 148, 928, 88};
/// Under the menu's button.
constexpr double CHAT_TOP = 76;
constexpr int MENU_WITH_TUTORIAL = 2;

constexpr int PICKER_COLUMNS = 5;
constexpr Size PICKER_STEP{180, 184};
// Centred on the tile's origin (-76 + 152 / 2 = 0, -72 + 144 / 2 = 0), so the logo keeps its place
// when the tile grows by about 6% under a touch.
constexpr Rect POSTER_AREA{-76, -72, 152, 144};
constexpr double TOUCHED_SCALE = 110.0 / 104;

} // namespace

void FacebookRoomScreen::shareOnFeed(const std::string& gameType, const std::string& roomType,
                                     FacebookUtil::OutcomeCallback done) {
    socialTable::postStory(gameType, roomType, std::move(done));
    socialTable::trackStory(gameType, roomType);
}

// The lower case matters later, where startPractice() compares with "chess" and "buraco". game_
// starts as the room's game but may part from it: the picker changes game_ alone, and the room
// follows only when replaceLobby() pushes a new lobby.
FacebookRoomScreen::FacebookRoomScreen(const std::string& game, std::string room)
    : RoomScreen(QXStringUtils::toLowerCase(game), std::move(room)), game_(getGameType()) {}

void FacebookRoomScreen::registerCalls(CallTable& calls) {
    RoomScreen::registerCalls(calls);
    calls.add("onUserMessage",
              [this](const std::string& nick, const std::string& text) { chat_->appendMsg(nick, text); });
    calls.add("onErrorMessage", this, &FacebookRoomScreen::onErrorMessage);
    calls.add("exitRoomByError", this, &FacebookRoomScreen::exitRoomByError);
    calls.add("onInviteAccepted", this, &FacebookRoomScreen::onInviteAccepted);
}

void FacebookRoomScreen::init() {
    // The orientation and the selection are set before the base class sets up the room.
    reinit();
    RoomScreen::init();
    if (const auto user = QXMEUser::getInstance())
        propagateMethod("initRoom", {user->alias, user->avatar, getGameType(), socialTable::ROOM});
}

void FacebookRoomScreen::reinit() {
    turnTo(true);
    lastOri = true;
    // startPractice() overwrites the selected room type, so coming back here has to restore it.
    Selection::selectedGameType = getGameType();
    Selection::selectedRoomType = getRoomType();
    // onSetNumPlays() raises this flag with its first usable reply, when the layout that shows the
    // counts exists.
    if (canRefreshCounter_)
        updateNumPlays();
}

void FacebookRoomScreen::close(bool showParent) {
    LoadingScreen::setFacebookMode(false);
    // When another lobby takes over, the parent is not shown and the landscape form has to stay.
    if (showParent)
        restoreAspectRatio();
    RoomScreen::close(showParent);
}

// Building

void FacebookRoomScreen::initBg() {
    scaleObj(setBackground(makeClip("RoomScreenFacebook")));
    // enterView() uses menu_ and the top bar, so both are set up before the switch.
    buildCommonParts();
    wireTopBar();
    switch (selectedFrame) {
    case PortalRoom:
        enterView(PortalRoom);
        updateNumPlays();
        wire("freePlace", own([this] { onEnterFreeChair(); }));
        if (animChooseRoom)
            topBar().slideTabsIn();
        break;
    case OwnTable: initFacebookFrame(); break;
    case PartnerChoice: showPartnerChoice(); break;
    case GamePicker: showGamePicker(); break;
    }
    // The comparison depends on the order of the View values: moving one changes which views get
    // the loading mode and the tour. enterView() relies on the same order.
    if (selectedFrame <= OwnTable) {
        LoadingScreen::setFacebookMode(true);
        if (!TutorialCard::hasEnded())
            after(BEAT, own(&FacebookRoomScreen::openTutorial));
    }
}

void FacebookRoomScreen::buildCommonParts() {
    Clip& layout = *background;
    Clip& tables = layout.child("tables").addChild(makeFloor());
    tables.setPosition(FLOOR_POSITION);
    tables.setScale(FLOOR_SCALE);

    layout.child("ruleBox").onTap(own(&FacebookRoomScreen::toggleRules));
    layout.child("ruleBox.link").onTap(own([] {
        SitePages::openUrl(configValue("site_url") + "index.jsp?page=howinstall_details&os=facebook#regulation");
    }));
    errorMsg = ref(layout.addChild(makeClip("MessageStrip")));
    errorMsg->fitInto(STRIP_AREA);
    errorMsg->setTouchable(false);
    errorMsg->hide();

    menu_ = ref(layout.add<GameMenu>());
    menu_->setName("menu");
    menu_->setX(LONG_SIDE);
    menu_->setParentScreen(*this);
    menu_->gotoAndStop(MENU_WITH_TUTORIAL);
    chat_ = lobbyLook::addRoomChat(*this, CHAT_TOP);
    // The check for the active screen keeps a key pressed on a screen above from opening the chat
    // of the lobby below.
    unclaimedKey().connect(own([this](Key key) {
        if (key != Key::Back && key != Key::Menu && &getActiveScreen() == this)
            openChat();
    }));
    unclaimedTyping().connect(own(&FacebookRoomScreen::typeInChat));
}

void FacebookRoomScreen::typeInChat(std::string_view text) {
    // An input method also reports empty steps, as when the chat has just been closed.
    if (text.empty() || &getActiveScreen() != this)
        return;
    openChat();
    if (!chat_->open)
        return;
    chat_->text("bottom.chatInput").focus();
    // The text is passed on only after the focus has moved to the chat's input, so the character
    // that opened the chat also becomes its first letter. If the chat stays closed or nothing has
    // the focus, the text is dropped.
    if (stage().focus())
        stage().typeText(text);
}

void FacebookRoomScreen::wireTopBar() {
    if (gameList.empty())
        gameList = Selection::gameTypes;
    LobbyTopBar& bar = topBar();
    bar.showGames(gameList, game_);
    bar.gameChosen.connect(own([this](const std::string& game) { replaceLobby(game, getRoomType(), selectedFrame); }));
    // Any room but GALERA marks the ranked tab at first; initFacebookFrame() then moves the mark
    // to its own tab.
    bar.selectTab(getRoomType() == "GALERA" ? "galera" : "rankeada");
    // This tab switches the view within the same lobby, whereas the two room tabs replace the
    // lobby.
    bar.tab("facebook").onTap(own([this] {
        if (selectedFrame != OwnTable)
            initFacebookFrame();
    }));
    bar.tab("rankeada").onTap(own([this] { replaceLobby(game_, "RANKEADA", PortalRoom); }));
    bar.tab("galera").onTap(own([this] { replaceLobby(game_, "GALERA", PortalRoom); }));
    bar.tab("treino").onTap(own(&FacebookRoomScreen::startPractice));
    propagateMethod("requestUsersOnlinePerRoom", {Value::List(gameList.begin(), gameList.end())},
                    own([this](const Value& counts) { topBar().showUsersOnline(counts, gameList, getGameType()); }));
}

LobbyTopBar& FacebookRoomScreen::topBar() const {
    return background->child<LobbyTopBar>("topBar");
}

/// A view may be entered again, and find its buttons wired from the time before.
void FacebookRoomScreen::wire(const char* name, PointerListener action) {
    Clip& button = background->child(name);
    // Without this, a second visit to the view would make one tap run two actions.
    button.off(Pointer::Tap);
    button.onTap(std::move(action));
    addFeedback(button);
}

// The views

void FacebookRoomScreen::enterView(View view) {
    // Set first, as the reply to requestAllUsers() picks its text field by it. The parts of a view
    // are there only once the background stands on its frame, so callers wire buttons after this
    // method.
    selectedFrame = view;
    background->gotoAndStop(view);
    translateTexts(*background);
    background->child("tables").setVisible(view == PortalRoom);
    for (Clip* part : std::initializer_list<Clip*>{&topBar(), menu_.get(), &background->child("ruleBox")})
        part->setVisible(view <= OwnTable);
    requestAllUsers();
}

void FacebookRoomScreen::showGamePicker() {
    enterView(GamePicker);
    Clip& panel = background->child("gamesPanel");
    panel.removeChildren();
    for (const std::string& game : gameList | std::views::take(LobbyTopBar::MOST_GAMES)) {
        const int index = panel.numChildren();
        Clip& tile = panel.add<Clip>("LobbyPickerGame");
        tile.setName("pick_" + game);
        // Tiles fill row by row: index 7 falls in column 2 of row 1, at (360, 184). The index is
        // the number of children before this tile was added.
        tile.setPosition(PICKER_STEP.width * (index % PICKER_COLUMNS), PICKER_STEP.height * (index / PICKER_COLUMNS));
        tile.child("plate").setTint(Selection::gameColor(game));
        lobbyLook::placeLogo(tile, lobbyLook::makePosterLogo(game), POSTER_AREA);
        tile.on(Pointer::Enter, own([&tile] { tween(tile, QUICK).scale(TOUCHED_SCALE); }));
        tile.on(Pointer::Leave, own([&tile] { tween(tile, QUICK).scale(1); }));
        tile.onTap(own([this, game] {
            game_ = game;
            showPartnerChoice();
        }));
    }
}

void FacebookRoomScreen::showPartnerChoice() {
    enterView(PartnerChoice);
    updateNumPlays();
    Clip& holder = background->child("chosenGame");
    holder.removeChildren();
    lobbyLook::placeLogo(holder, getGameLogoClip(game_), background->child("logoArea").bounds());
    wire("anotherGame", own(&FacebookRoomScreen::showGamePicker));
    wire("playFacebook", own([this] { replaceLobby(game_, getRoomType(), OwnTable); }));
    wire("playKelmora", own(&FacebookRoomScreen::initKelmoraFrame));
}

void FacebookRoomScreen::initKelmoraFrame() {
    // The flag is up only while replaceLobby() runs, so the new lobby has to build its background
    // within that call for its tabs to slide in.
    animChooseRoom = true;
    replaceLobby(game_, getRoomType(), PortalRoom);
    animChooseRoom = false;
}

void FacebookRoomScreen::initFacebookFrame() {
    updateNumPlays();
    enterView(OwnTable);
    topBar().selectTab("facebook");
    topBar().slideTabsIn();
    myTable = socialTable::place(*this);

    auto& friends = background->child<LobbyFriendsPanel>("friends");
    friends.start(game_, getRoomType());
    // The callback is owned by the panel whose method it runs, not by this screen.
    wire("callFriends", friends.own(&LobbyFriendsPanel::callFriends));
    wire("shareOnFeed",
         own([this] { socialTable::share(*this, [this](auto done) { shareOnFeed(game_, getRoomType(), done); }); }));
    wire("scheduleEvent", own([this] { push<FacebookEventScheduleScreen>(game_, getRoomType()); }));
    wire("goToCommunity", own([this] { replaceLobby(game_, "GALERA", PortalRoom); }));
    wire("howTo", own(&FacebookRoomScreen::toggleRules));
}

void FacebookRoomScreen::toggleRules() {
    rulesOpen_ = !rulesOpen_;
    Clip& box = background->child("ruleBox");
    // A second tap during the slide turns the box round from where it is, without two tweens
    // pulling at it.
    stopTweens(box);
    tween(box, RULES_SLIDE).y(rulesOpen_ ? RULES_OPEN_Y : RULES_CLOSED_Y);
    // The button belongs to the own table's view, so it may be absent.
    if (Clip* howTo = background->find("howTo"))
        howTo->setVisible(!rulesOpen_);
}

void FacebookRoomScreen::showMenu() {
    if (menu_->visible())
        menu_->menuClicked();
}

void FacebookRoomScreen::openChat() {
    // typeInChat() comes here with each piece of text, so a chat that is already open is left
    // alone.
    if (!chat_->open)
        Screen::openChat();
}

void FacebookRoomScreen::openTutorial() {
    // At most one tour card is up: a new one takes the place of the last.
    if (tour_)
        tour_->removeFromParent();
    tour_ = ref(background->add<TutorialCard>(*this));
}

// Leaving

void FacebookRoomScreen::replaceLobby(const std::string& game, const std::string& room, View view) {
    // `game` may refer to game_ of this very screen and is still read after close(), so the screen
    // has to live until the end of the method. The parent is fetched beforehand for the same
    // reason: it is needed once this lobby is closed.
    const auto alive = ref(*this);
    Screen& parent = *parentScreen();
    selectedFrame = view;
    // The old room is left before the new lobby joins its own.
    close(false);
    parent.push<FacebookRoomScreen>(game, room);
    QXMESharedController::log("SELECTED GAME: " + game + " / " + room);
}

// Back leads to the game picker in a new lobby instead of closing down to the parent.
void FacebookRoomScreen::goBack() {
    replaceLobby(game_, getRoomType(), GamePicker);
}

void FacebookRoomScreen::startPractice() {
    const auto user = QXMEUser::getInstance();
    if (!user)
        return;
    const std::string gameId = QXStringUtils::toUpperCase(game_);
    Selection::selectedRoomType = "TREINO";
    closeLoading();
    showLoading();
    // Chess and buraco open their table directly, which also removes the loading screen; the other
    // games ask the server for a TREINO room.
    if (game_ == "chess" || game_ == "buraco")
        showGameUserInterface(gameId, user->alias);
    else
        propagateMethod("initRoom", {user->alias, user->avatar, gameId, "TREINO"});
}

void FacebookRoomScreen::showGameUserInterface(const std::string& gameType, const std::string& playerId,
                                               const Value& extraArg) {
    removeLoading();
    RoomScreen::showGameUserInterface(gameType, playerId, extraArg);
    menu_->exitMenu();
}

// Counters and news

void FacebookRoomScreen::updateNumPlays() {
    propagateMethod("getNumPlays", {}, own(&FacebookRoomScreen::onSetNumPlays));
}

void FacebookRoomScreen::onSetNumPlays(const Value& reply) {
    // Two numbers are needed; with less, the counters keep what they show.
    if (!reply.isList() || reply.size() < 2)
        return;
    const auto count = [&reply](std::size_t index) {
        // Each count is held to half of the int range, so the sum below cannot overflow: 2 *
        // 1073741823 = 2147483646.
        return std::clamp(reply.at(index).toInt(), 0, std::numeric_limits<int>::max() / 2);
    };
    canRefreshCounter_ = true;
    currentNumPlays = count(0) + count(1);
    const bool hasCounter = selectedFrame == OwnTable || selectedFrame == PartnerChoice;
    // The forced effect is used up only in a view that has the counter, because the exchange is
    // not evaluated otherwise. Elsewhere the flag waits for a later reply.
    const bool celebrate = hasCounter && (std::exchange(forceFreePlayAnim, false) || count(1) > 0);
    showPlays(count(0), false);
    // A reply of 5 and 2 shows 5 first and 7 a second later. The total is read when the pause
    // ends, so a newer reply in between wins.
    after(BEAT, own([this, celebrate] { showPlays(currentNumPlays, celebrate); }));
    if (const auto table = GameFactory::currentGame(); table && !table->isClosed())
        table->invoke("updateTableCredits");
}

void FacebookRoomScreen::showPlays(int plays, bool celebrate) {
    topBar().tab("facebook").text("online").setText(plays);
    // Looked up at each call, since the view may have changed during the pause; the tab's number
    // is set either way.
    Clip* counter = background->find("freePlays");
    if (!counter)
        return;
    counter->text("plays").setText(plays);
    if (celebrate) {
        counter->child("effect").gotoAndPlay(1);
        SoundMananger::playSound("TurnWonSound");
    }
}

void FacebookRoomScreen::requestAllUsers() {
    propagateMethod("getAllUsers", {}, own([this](const Value& reply) {
                        if (reply.isNull())
                            return;
                        const int players = reply.toInt();
                        // The view is tested when the reply arrives, not when it was asked for.
                        // PortalRoom has no field for the number.
                        if (selectedFrame == OwnTable)
                            background->text("wantToPlayWithOthers").setText(tr("wantToPlayWithOthers", players));
                        else if (selectedFrame == PartnerChoice)
                            background->text("playKelmora.note").setText(tr("nPeopleOnline", players));
                        else if (selectedFrame == GamePicker)
                            background->text("onlinePlayers")
                                .setText(std::to_string(players) + " " + QXStringUtils::toUpperCase(tr("online")));
                    }));
}

void FacebookRoomScreen::onInviteAccepted(const std::string& nick) {
    after(BEAT, own([this, nick] { onErrorMessage(tr("inviteAccepted", nick)); }));
    // Raised before the counts are asked for, so that their reply finds it and plays the effect
    // even without new bonus plays.
    forceFreePlayAnim = true;
    updateNumPlays();
}

void FacebookRoomScreen::onErrorMessage(const std::string& text) {
    closeLoading();
    // The first line becomes the headline and the rest the text below: "Full\nTry later" gives
    // "Full" and "Try later". Without a break, npos is cut to the length, as substr() would throw
    // on it; the second text is then empty.
    const std::size_t firstBreak = std::min(text.find('\n'), text.size());
    Clip& overlay = background->child("errorOverlay");
    overlay.text("msg").setText(QXStringUtils::trim(text.substr(0, firstBreak)));
    overlay.text("msg2").setText(QXStringUtils::trim(QXStringUtils::replaceAll(text.substr(firstBreak), "\n", "")));
    overlay.show();
    overlay.raise();
    overlay.setAlpha(0);
    tween(overlay, QUICK).alpha(1);
}

void FacebookRoomScreen::exitRoomByError(const std::string& text) {
    onErrorMessage(text);
    // Whether to show the parent is decided when the ten seconds are over: only if this lobby is
    // still the active screen.
    after(EXIT_DELAY, own([this] { close(&getActiveScreen() == this); }));
}

} // namespace kelmora
