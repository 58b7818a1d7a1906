/*
 * Runs a game table from waiting through dealing, turns and results to leaving. Most calls are
 * passed on to the helpers bundled in Collaborators, while the table keeps the state they share,
 * such as gameBegan, gameOver_ and currentPlayerPosition. Calls arrive by name through
 * registerCalls and go out through propagateMethod. The flags let a new deal, a late ranking and
 * the end of the previous game arrive in different orders without mixing two games. forceClose
 * settles the stored game before closing, and deInit releases engines, timers and animations once.
 */
#include "mobile/graphics/table/GameScreen.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/game/StoredGame.h"
#include "mobile/game/TournamentState.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/component/BugReport.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/component/ConfirmOverlay.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/table/AchievementNotices.h"
#include "mobile/graphics/table/AwayNotice.h"
#include "mobile/graphics/table/BetPanel.h"
#include "mobile/graphics/table/BotDificultyDialog.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/graphics/table/GameTopMenu.h"
#include "mobile/graphics/table/PracticeProgress.h"
#include "mobile/graphics/table/SeatBalloons.h"
#include "mobile/graphics/table/TableCalls.h"
#include "mobile/graphics/table/TableControls.h"
#include "mobile/graphics/table/TableExit.h"
#include "mobile/graphics/table/TableInvitations.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/graphics/table/TableStart.h"
#include "mobile/graphics/table/TableTemplate.h"
#include "mobile/graphics/table/TableVotes.h"
#include "mobile/graphics/table/TimeBank.h"
#include "mobile/graphics/table/TurnLights.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/system/LocalEngine.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

namespace {

/// The message of that key, or else the text itself.
std::string trOrText(const std::string& text) {
    return ResourceBundle::getMessages(true).has(text) ? tr(text) : text;
}

void playWaitingMusic() {
    SoundMananger::playLoop("StartGameMusic", 0.4);
}

// Does nothing when no dialog is up, so callers need not check.
void closeLevelDialog(const Clip& layer) {
    if (auto* dialog = layer.find("levelDialog"))
        dialog->removeFromParent();
}

} // namespace

// The helpers that act for the table. They are built in the order of declaration, so start must
// stay above invitations and controls above exit, which receive them; destruction runs in reverse.
// All are created while the table itself is still being constructed, so their constructors must
// not count on a finished table.
struct GameScreen::Collaborators {
    GameScreen& table;
    TableSeats seats{table};
    TableStart start{table};
    TurnLights lights{table};
    AwayNotice away{table};
    SeatBalloons balloons{table};
    AchievementNotices achievements{table};
    BetPanel bets{table};
    TableVotes votes{table};
    TableInvitations invitations{table, start};
    TableControls controls{table};
    TableExit exit{table, controls};
};

// Set-up

GameScreen::GameScreen(const TableSetup& setup)
    : gameType(setup.gameType), roomType(QXStringUtils::toUpperCase(setup.roomType)), playerId(setup.playerId),
      extraArgs(setup.extraArg), autoBot(setup.autoBot), gameLayer(make<Clip>()), guiLayer(make<Clip>()),
      parts_(new Collaborators{*this}) {}

GameScreen::~GameScreen() = default;

void GameScreen::setUp() {
    Screen::setUp();
    createShared();
    // Otherwise this table, being the older listener, would take the calls of the next.
    GameFactory::aboutToCreate.connect(own([this] { parts_->exit.retire(); }));
    gameScreen = getGameScreen();
    completeFromTemplate(*this);
    gameLayer->setName("gameLayer");
    guiLayer->setName("guiLayer");
    // addChild returns the child it added, so gameScreen goes inside gameLayer. guiLayer is added
    // afterwards and therefore lies above the game.
    addChild(gameLayer).addChild(gameScreen);
    addChild(guiLayer);
    // Looks up clips such as "table" and "errorMessage", so gameScreen must be in place and
    // completed from the template by now.
    initStuff();
    if (watchVideo)
        watchVideo->closeWatch();
    playWaitingMusic();
}

void GameScreen::createShared() {
    listenAs();
}

void GameScreen::initStuff() {
    // Taken before any zoom, because zoomTableOut returns the table to this scale.
    tableInitScale_ = {obj("table").scaleX(), obj("table").scaleY()};
    obj("table_big").hide();
    // In practice no server does.
    setTableType("");
    parts_->start.showWaiting();
    parts_->invitations.addButtons();
    drawModernMenu();
    errorMsg = ref(obj("errorMessage"));
    errorMsg->hide();
    // The message lies on guiLayer above the table and must not swallow taps meant for what is
    // below.
    errorMsg->setTouchable(false);
    guiLayer->addChild(errorMsg);
}

void GameScreen::drawModernMenu(bool drawChat) {
    parts_->controls.draw(drawChat);
}

BuracoScoreboard& GameScreen::setUpScoreboard(bool closed) {
    // Set only for games that call this method; setRankingMatchValue drops its value while the
    // pointer is null.
    scoreboard = &obj<BuracoScoreboard>("scoreboard");
    scoreboard->show();
    scoreboard->init(*this);
    if (closed)
        scoreboard->closeScoreboard();
    return *scoreboard;
}

void GameScreen::setLocalEngine(std::shared_ptr<LocalEngine> engine) {
    // The exit helper gets its own reference first, because the move in the next step empties
    // engine.
    parts_->exit.keepEngine(engine);
    setLocalSystem(std::move(engine));
}

void GameScreen::init() {
    Screen::init();
    fitToStage();
}

void GameScreen::reinit() {
    fitToStage();
}

// Runs from both init and reinit, so it has to give the same result when repeated.
void GameScreen::fitToStage() {
    // The player may have turned it on a screen over the table.
    turnTo(true);
    scaleWide(*gameScreen);
    // guiLayer takes the scale that gameScreen has just received, so that dialogs and the table
    // keep the same proportions.
    tableScaleX = gameScreen->scaleX();
    tableScaleY = gameScreen->scaleY();
    guiLayer->setScale(tableScaleX, tableScaleY);
}

// Adds the table's calls to those of Screen. Several entries point at helpers inside parts_, so
// they must not be invoked once this object is gone.
void GameScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    registerTableCalls(calls, *this);
    calls.add("onAwayMode", &parts_->away, &AwayNotice::show);
    calls.add("closeAwayOverlay", &parts_->away, &AwayNotice::close);
    calls.add("onTimeBonus", &parts_->controls.timeBank(), &TimeBank::onTimeBonus);
    calls.add("setGameEndedByTime", [this](bool ended) { gameEndedByTime_ = ended; });
    calls.add("onAchievementComplete", [this](std::string name, std::string desc, Bytes img, std::string url) {
        parts_->achievements.announce({std::move(name), std::move(desc), std::move(img), std::move(url)});
    });
    calls.add("registerGameStart", this, &GameScreen::registerGameStart);
    // The text passed on is a message key, which showError translates through trOrText.
    calls.add("dontHaveMoney", [this] {
        parts_->invitations.removeButtons();
        errorMessage("youDontHaveMoney");
    });
    parts_->votes.registerCalls(calls);
    parts_->bets.registerCalls(calls);
    parts_->invitations.registerCalls(calls);
}

// Names and the clip

std::string GameScreen::getGameName() const {
    return QXStringUtils::toNormalCase(gameType);
}
std::string GameScreen::getRealName() const {
    return tr(QXStringUtils::toLowerCase(gameType));
}
std::string GameScreen::getRemoteClassName() const {
    return getGameName() + "Controller";
}
// Accepts a single class name, built from the same prefix as getRemoteClassName, so a change to
// getGameName alters both.
bool GameScreen::hasClassAvailableForInvocation(const std::string& className) const {
    return className == getGameName() + "ScreenUserInterface";
}

// Looks in the game's own clip first and then on guiLayer. The result is null when neither has a
// chat, so callers check it.
Chat* GameScreen::chat() const {
    Chat* inClip = getObj<Chat>("chat");
    return inClip ? inClip : guiLayer->find<Chat>("chat");
}
std::shared_ptr<Clip> GameScreen::getGameLogo() const {
    return getGameLogoClip(gameType);
}
void GameScreen::setTableNumber(int tableNumber) {
    tableNumber_ = tableNumber;
}

void GameScreen::setRankingMatchValue(int points) {
    if (scoreboard)
        scoreboard->setRankingMatchValue(points);
}

void GameScreen::setTableType(const std::string& tableType) {
    if (tableType == "RANKEADAPRO_1" && traits.hasOwnersButton)
        parts_->start.prepareOwnersButton();
    std::optional<std::string> stored;
    // The player's colour is read only for games that offer a choice of felt; otherwise stored
    // stays empty and the table type alone counts.
    if (traits.playerColorsFelt)
        stored = Register::getInstance().getValue("tableColor").to<std::optional<std::string>>();
    // Without a chosen frame the felt stays as it is. Both clips get the same frame, because
    // zoomTableIn moves one to the look of the other and a difference would show.
    if (const auto frame = feltColor_.choose(tableType, stored))
        for (const char* felt : {"table", "table_big"})
            obj(felt).gotoAndStop(*frame);
}

// Moves

Tween GameScreen::createTween(DisplayObject& object, const DisplayObject& to, Seconds duration, Seconds delay) {
    // Alpha is set apart from like, so the object also takes on the marker's transparency.
    return tween(object, duration).like(to).alpha(to.alpha()).delay(delay);
}

Tween GameScreen::createTween(DisplayObject& object, const DisplayObject& to, Seconds duration, Point position,
                              Seconds delay) {
    // The position is applied after the marker's properties, so it replaces the marker's place
    // while the rest still comes from the marker.
    return createTween(object, to, duration, delay).to(position);
}

Tween GameScreen::goTo(DisplayObject& object, std::string_view marker, Seconds duration, Seconds delay) {
    return goToObject(object, obj<DisplayObject>(marker), duration, delay);
}

Tween GameScreen::goToObject(DisplayObject& object, const DisplayObject& to, Seconds duration, Seconds delay) {
    // Appending makes the move wait for what the timeline already holds; goToObjectInsert is for
    // moves that should not queue up behind it.
    return animTimeline.append(createTween(object, to, duration, delay));
}

Tween GameScreen::goToObjectInsert(DisplayObject& object, const DisplayObject& to, Seconds duration, Seconds delay) {
    return animTimeline.insert(createTween(object, to, duration, delay));
}

Tween GameScreen::goToPosition(DisplayObject& object, const DisplayObject& to, Seconds duration, Point position,
                               Seconds delay, bool insert) {
    const Tween move = createTween(object, to, duration, position, delay).ease(Ease::CubicOut);
    // The caller chooses between queueing the move and inserting it, as with goToObject and
    // goToObjectInsert.
    return insert ? animTimeline.insert(move) : animTimeline.append(move);
}

// Unlike goTo, this does not put the move on animTimeline; the caller gets the tween and decides
// where it belongs.
Tween GameScreen::zoomTableIn(Seconds duration) {
    return createTween(obj("table"), obj("table_big"), duration);
}

Tween GameScreen::zoomTableOut() {
    // Showing the table, the sound and the music wait for onStart, so they come with the movement
    // even if the tween is created earlier or delayed.
    return tween(obj("table"), 1s).scale(tableInitScale_.x, tableInitScale_.y).onStart(own([this] {
        obj("table").show();
        SoundMananger::playSound("ZoomOutSound");
        playWaitingMusic();
    }));
}

std::vector<Tween> GameScreen::moveAvatars(const std::string& markerPrefix, Seconds duration) {
    return seats().moveAvatars(markerPrefix, duration);
}

Tween GameScreen::fadeInRestored(DisplayObject& object, Seconds delay) {
    // Set at once and not at the start of the tween, so the object stays invisible during the
    // delay.
    object.setAlpha(0);
    return tween(object, 1s).alpha(1).delay(delay);
}

// Returns a callback that plays the sound later, for use at a point in an animation. The name is
// stored in it, so the caller's string may go.
Callback<> GameScreen::sound(std::string name) {
    return own([name = std::move(name)] { SoundMananger::playSound(name); });
}

void GameScreen::appendStep(std::chrono::milliseconds delay, std::function<void()> step) {
    // deInit clears the timeline, and a step added after that would run against a table that has
    // been released.
    if (!tornDown_)
        animTimeline.call(own(std::move(step)), delay);
}

// Seats

TableSeats& GameScreen::seats() const {
    return parts_->seats;
}
bool GameScreen::hasSeat(const Position& position) const {
    return CollectionUtils::contains(directions, position);
}
std::string GameScreen::getNick(const Position& position) const {
    return seats().nickAt(position);
}
std::string GameScreen::getNickByPosition(const Position& position) const {
    return seats().latestNickAt(position);
}
GameScreen::Position GameScreen::getPosition(const std::string& nick) const {
    return seats().positionOf(nick);
}
const std::map<GameScreen::Position, std::string>& GameScreen::getPlayersByPosition() const {
    return seats().playerByPosition();
}
bool GameScreen::getUserVip(const Position& position) const {
    return seats().isVip(position);
}
bool GameScreen::isBoardFull() const {
    // Full means one player for each seat in directions: with four directions, three players give
    // false and four give true.
    return getPlayersByPosition().size() == directions.size();
}
bool GameScreen::isPlayingWithBots() const {
    return seats().onlyBotsOpposite();
}
Avatar* GameScreen::getAvatar(const std::string& nick) const {
    return seats().avatarAt(getPosition(nick));
}
void GameScreen::hideHand(const Position& position) {
    seats().leave(position);
}
void GameScreen::setUserVip(const Position& position, bool isVip) {
    seats().setVip(position, isVip);
}
void GameScreen::showPlayers() {
    seats().showPlayers();
}
void GameScreen::makeChairsAnimations() {
    seats().bringInChairs();
}

void GameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) {
    // The player is seated before the invitations hear of it, so they find the seat already taken.
    seats().enter(position, nick, avatar);
    parts_->invitations.onPlayerEntered(nick);
}

void GameScreen::setAvatarImg(const std::string& nick, const Bytes& picture) {
    // A picture that arrives late must not replace that of the seat's next player.
    if (Avatar* avatar = getAvatar(nick); avatar && getNickByPosition(getPosition(nick)) == nick)
        avatar->loadAvatar(nick, picture, getPosition(nick));
}

// Start

void GameScreen::drawBotsButton() {
    parts_->start.offerBots();
}
void GameScreen::hideBotsButton() {
    parts_->start.button().hide();
    closeLevelDialog(*guiLayer);
}

void GameScreen::addBotsButton(Clip& button) {
    // The coordinates are relative to the "table" clip, so the button moves and scales with it
    // when the table is zoomed.
    obj("table").addChild(button).setPosition(-154, 40);
}

void GameScreen::onBeginWithBots() {
    parts_->invitations.removeButtons();
    parts_->start.retireButton();
    // Only this room type lets the player pick a level; elsewhere the bots are Hard without a
    // question. The buttons are already gone by then, so the request cannot be started twice from
    // them.
    if (roomType == "TREINO")
        showLevelDialog([this](BotLevel level) { onSelectBotLevel(level); });
    else
        onSelectBotLevel(BotLevel::Hard);
}

void GameScreen::showLevelDialog(std::function<void(BotLevel)> onChosen) {
    // A second request replaces the open dialog instead of stacking another on top.
    closeLevelDialog(*guiLayer);
    guiLayer->add<BotDificultyDialog>(*this, own(std::move(onChosen)));
}

void GameScreen::onSelectBotLevel(BotLevel level) {
    // This also closes the level dialog, so a choice made there needs no closing of its own.
    hideBotsButton();
    // The level travels as its enum number, so reordering BotLevel would change what the receiver
    // gets.
    propagateMethod("onFillWithBots", {static_cast<int>(level)});
    SoundMananger::playSound("CompleteWithBotsSound");
}

void GameScreen::beginConfirmation() {
    parts_->invitations.removeButtons();
    parts_->start.askConfirmation();
}

void GameScreen::beginDistribution() {
    // Counts games, not deals. With gameBegan false, the first deal adds one; a further deal in
    // the same game finds gameBegan true and gameOver_ false and adds nothing; a deal after
    // endGame finds gameOver_ true and counts again, even if onGameEnded has not yet reset
    // gameBegan.
    if (!std::exchange(gameBegan, true) || gameOver_)
        ++gamesBegun_;
    dealAnnounced_ = false;
    // A deal that arrives while the final screen is still up belongs to the next game. onGameEnded
    // reads this flag so that the late end of the old game does not disturb the new one.
    nextGameBegun_ = isFinalScreenUp();
    // A ranking may have come too late for the last game's screen.
    if (std::exchange(gameOver_, false))
        rankingData_ = {};
    removeGameLogo();
    SoundMananger::stopLoop();
}

// Runs at every deal and every announced turn, so both removals must cope with having nothing left
// to remove.
void GameScreen::removeGameLogo() {
    parts_->invitations.removeButtons();
    parts_->start.removeWaiting();
}

void GameScreen::onSetOwner(const std::string& owner) {
    // The owner is remembered even during a game; only the button is limited to the time before
    // it.
    owner_ = owner;
    if (!gameBegan && traits.hasOwnersButton)
        parts_->start.showToOwner(isOwner());
}

void GameScreen::onPay(const std::string& nick, int bet) {
    parts_->bets.showPayment(nick, bet);
}

// Turns

TurnLights& GameScreen::lights() const {
    return parts_->lights;
}
void GameScreen::showPlayTime(int milliseconds) {
    lights().showPlayTime(milliseconds);
}
void GameScreen::hidePlayTime() {
    lights().hidePlayTime();
}
void GameScreen::onCurrentPlayerAnimEnd(const Position& position, bool force) {
    lights().onLightShown(position, force);
}
void GameScreen::createOtherPlayersTimer() {
    lights().startOtherPlayersTimer();
}
void GameScreen::playLightTime() {
    lights().stepOtherPlayersLight();
}
void GameScreen::displayTimer(int milliseconds, Callback<> onRunOut) {
    lights().startPlayTimer(milliseconds, std::move(onRunOut));
}
void GameScreen::toggleCurrentPlayerLights(bool shown) {
    lights().showAll(shown);
}
void GameScreen::removePlayerLight(const Position& position) {
    lights().fadeOut(position);
}
void GameScreen::hideCurrentPlayerLight() {
    lights().fadeOut(currentPlayerPosition);
}
bool GameScreen::isAway() const {
    return parts_->away.isShown();
}

void GameScreen::setCurrentPlayer(const Position& position) {
    // A position that is not among this table's directions is ignored, and the turn stays where it
    // was.
    if (!hasSeat(position))
        return;
    announceTurn(position);
    // Updated before the lights move on, since hideCurrentPlayerLight and others go by this
    // position. myTurn is not touched here; giveTurn sets it when currentPlayerStarted is called.
    currentPlayerPosition = position;
    lights().passTurnTo(position);
}

void GameScreen::announceTurn(const Position& position) {
    // A turn can be the first sign that play is under way, so the waiting music and the waiting
    // display are removed here as well as in beginDistribution.
    SoundMananger::stopLoop();
    lights().resetPlayerBadConnection();
    removeGameLogo();
    if (position == myPlayerPos)
        parts_->bets.enable();
}

void GameScreen::giveTurn(const Position& position) {
    // Also turns false when the turn goes to another seat, so it needs no separate reset.
    myTurn = position == myPlayerPos;
    if (myTurn)
        parts_->bets.onUsersTurn();
}

void GameScreen::currentPlayerStarted(const Position& position, Clip& light) {
    // Comes first so that myTurn is already right when the lights and the bet panel react.
    giveTurn(position);
    lights().onLightStarted(position, light);
    parts_->bets.animateChip();
}

// End

void GameScreen::endGame(const Value&) {
    // gameBegan stays true until onGameEnded, so between the two calls both flags are set;
    // beginDistribution relies on this to recognise a new game.
    gameOver_ = true;
    lights().stopOtherPlayersTimer();
    lights().resetPlayerBadConnection();
    if (Chat* panel = chat())
        panel->closeChat();
    SoundMananger::stopLoop();
    incrementPlayedGames();
    parts_->controls.timeBank().hide();
    parts_->away.close();
}

// The count is kept in Register and not in the table, so it carries on from one table to the next.
void GameScreen::incrementPlayedGames() {
    Register& store = Register::getInstance();
    store.saveValue("rating_playedGames", store.getValue("rating_playedGames").toDouble() + 1);
}

void GameScreen::setFinalScreenRankingData(const Value& ranking, const std::string& myPoints) {
    // The ranking may come before or after the final screen. With the screen up it goes straight
    // there; otherwise it is kept until showFinalScreen collects it.
    if (isFinalScreenUp())
        return finalScreen->setRankingData(ranking, myPoints);
    rankingData_ = ranking;
    myPoints_ = myPoints;
}

bool GameScreen::isFinalScreenUp() const {
    // finalScreen still points to the screen after it has been closed, so only its parent tells
    // whether it is being shown.
    return finalScreen && finalScreen->parent();
}

GameFinalScreen& GameScreen::showFinalScreen(const MatchResult& result) {
    // A screen left from the previous game is removed, so at most one is up.
    dismiss(finalScreen);
    // The answer to an offer would count for the next game.
    closeDialog();
    // Any deal so far belongs to the game whose result is shown now; only one that comes while
    // this screen is up marks the next game.
    nextGameBegun_ = false;
    finalScreen = make<GameFinalScreen>(*this, result);
    // Hands over a ranking that came early and empties the store, so it cannot appear again after
    // another game. If none has come, the screen starts with an empty value and gets the real one
    // later through setFinalScreenRankingData.
    finalScreen->setRankingData(std::exchange(rankingData_, {}), myPoints_);
    return guiLayer->addChild(finalScreen);
}

void GameScreen::onGameEnded() {
    // Sent even when the next game has begun, since the early return below concerns only this
    // table's own state.
    propagateMethod("onEndGame");
    // Going on would start the waiting music, bring back the invitations and clear gameBegan in
    // the middle of the new game.
    if (nextGameBegun_)
        return;
    playWaitingMusic();
    gameBegan = false;
    parts_->invitations.showAgain();
    parts_->controls.timeBank().hide();
    // Tables of these two room types do not wait for another game. Listeners of exiting are told
    // while the table is still open, and then it closes.
    if (roomType == "RANKEADAPRO" || roomType == "TORNEIO") {
        exiting.emit();
        forceClose();
    }
}

void GameScreen::onMatchEnded() {
    propagateMethod("onEndMatch");
    lights().stopOtherPlayersTimer();
}

void GameScreen::iWon() {
    // Wins count for practice progress only in this room type and only when the opposite seats are
    // held by bots.
    if (roomType == "TREINO" && isPlayingWithBots())
        PracticeProgress::rewardWin(gameType, roomType);
}

// Offers, votes, bets and invitations

TableVotes& GameScreen::votes() const {
    return parts_->votes;
}
void GameScreen::onAskForDraw() {
    votes().offerDraw();
}
void GameScreen::onOfferAnulation() {
    votes().offerAnnulment();
}
void GameScreen::onShowRankeadaProOptions(bool forceEnable) {
    parts_->bets.toggle(forceEnable);
}
bool GameScreen::showingProInfo() const {
    return parts_->bets.isOpen();
}
void GameScreen::showFacebookStuff() {
    parts_->invitations.showPlaysCounter();
}
void GameScreen::showFacebookButton() {
    parts_->invitations.showSocialButtons();
}

// Messages and dialogs

void GameScreen::errorMessage(const std::string& text) {
    showError(text, nullptr);
}
void GameScreen::errorMessage(const std::string& text, Timeline& timeline) {
    showError(text, &timeline);
}

// Takes either a message key or finished text. The timeline is null when the message is not tied
// to an animation.
void GameScreen::showError(const std::string& text, Timeline* timeline) {
    hideLoadingIcon();
    // Has to precede showMessage, so the strip is free when the text appears.
    parts_->start.keepStripClear();
    showMessage(trOrText(text), timeline);
    SoundMananger::playSound("ErrorSound");
}

void GameScreen::userMessage(const std::string& nick, const std::string& text, const Position& position) {
    // The text goes to the chat as well as the balloon; a table without a chat still shows the
    // balloon.
    appendMsgOnChat(nick, text);
    parts_->balloons.show(position, text);
}

void GameScreen::appendMsgOnChat(const std::string& nick, const std::string& text) {
    if (Chat* panel = chat())
        panel->appendMsg(nick, text);
}

void GameScreen::anonymousMessage(const std::string& text) {
    if (Chat* panel = chat())
        panel->appendSystemMsg(text);
}

void GameScreen::adjustBaloonTextY(TextField& field) {
    // Text with two or more lines starts 10 higher than a single line, which keeps it balanced in
    // a balloon of fixed size.
    field.setY(field.numLines() > 1 ? 3.45 : 13.45);
}

void GameScreen::openChat() {
    if (Chat* panel = chat(); panel && canOpenChat()) {
        panel->openChat();
        panel->popUp();
    }
}

void GameScreen::showMenu() {
    // Has an effect only in layouts that contain a GameTopMenu named "menu".
    if (auto* legacyMenu = getObj<GameTopMenu>("menu"))
        legacyMenu->menuClicked();
}

void GameScreen::openBugReport() {
    const auto report = make<BugReport>(*this);
    bugReport = report;
    // The report is on guiLayer before openReport runs, because addChild returns the added child.
    guiLayer->addChild(report).openReport();
}

void GameScreen::sendTicket(const std::string& text, Reply onOk, Reply onError, DisplayObject* overlay) {
    // With a local system the ticket takes the route of the base class; otherwise it goes out as a
    // remote call together with the device, the version, a screenshot and the alias. The receiver
    // gets these by position, so their order matters.
    if (localSystem)
        return Screen::sendTicket(text, std::move(onOk), std::move(onError), overlay);
    propagateMethod("sendTicket",
                    {text, DeviceID::getDeviceName(), Edition::getAppAndVersion(), fastScreenshot(overlay),
                     QXMEUser::currentAlias()},
                    std::move(onOk), std::move(onError));
}

void GameScreen::showConfirmDialog(const std::string& question, Button left, Button right) {
    parts_->controls.ask(question, std::move(left), std::move(right));
}

void GameScreen::closeDialog() {
    parts_->controls.closeQuestion();
}

void GameScreen::drawConfirmOverlay(const std::string& alertMsg, Button left, Button right) {
    // While an overlay is on stage, a new question is dropped along with its buttons, so neither
    // of its callbacks will run.
    if (co && co->onStage())
        return;
    parts_->controls.showInSharedSlot(make<ConfirmOverlay>(alertMsg, std::move(left), std::move(right)));
}

void GameScreen::showLoadingIcon(Point stagePoint) {
    parts_->controls.showBusyIcon(stagePoint);
}

void GameScreen::hideLoadingIcon() {
    parts_->controls.hideBusyIcon();
}
bool GameScreen::isLoadingIconVisible() const {
    return parts_->controls.isBusy();
}

// Leaving

void GameScreen::goBack() {
    parts_->exit.goBack();
}

bool GameScreen::askBeforeClosing() {
    return parts_->exit.askBeforeClosing();
}

void GameScreen::onPlayerKicked(const Position& position, const std::string& messageKey) {
    parts_->exit.onPlayerKicked(position, messageKey);
}

void GameScreen::registerGameStart(const std::string& seed, const std::string& myPlayerId, int seat, int tableNumber,
                                   const std::string& room, const std::string& game) {
    // A practice game that was begun without a login leads back whoever logs in.
    const std::string alias = QXMEUser::isNotLogged() ? "" : QXMEUser::currentAlias();
    // Records the running game with the time and the player's alias. forceClose clears the record
    // again unless the exit helper says that it should remain.
    StoredGame{seed,
               myPlayerId,
               seat,
               tableNumber,
               room,
               game,
               Scheduler::getInstance().wallClock(),
               alias,
               TournamentState::selectedTournamentType}
        .save();
}

void GameScreen::forceClose() {
    // Closing can be asked for from several places, such as the end of a game or the exit helper,
    // and must take effect once.
    if (isClosed())
        return;
    closed_ = true;
    // Decided before exit.close, while the helper still knows how the player is leaving.
    if (!parts_->exit.leavesRecord())
        StoredGame::clear();
    TableInvitations::forgetFriend();
    parts_->exit.close();
}

void GameScreen::notifyServerGameEnded() {
    propagateMethod("onPropagableAction", {"quit", Value()});
}

void GameScreen::deInit() {
    // A second call returns here. The flag is set before anything is released, so appendStep
    // already refuses new steps during the teardown.
    if (std::exchange(tornDown_, true))
        return;
    // Releasing the links and timers may drop the last outside reference to the table, so this one
    // keeps it alive to the end of the method.
    const auto self = ref(*this);
    // Has to happen before shared and localSystem are reset, while the call can still go out. A
    // table retired because the next one is being created sends no quit.
    if (!parts_->exit.isRetired())
        guarded([this] { notifyServerGameEnded(); });
    shared.reset();
    localSystem.reset();
    // Pending steps are dropped before the helpers' timers stop, so no animation goes on working
    // on a table that is being taken down.
    animTimeline.clear();
    lights().stopTimers();
    parts_->start.stopTimers();
    votes().stopTimers();
    parts_->exit.release();
    // The base class comes last, since the steps above still use what it manages.
    Screen::deInit();
}

} // namespace kelmora
