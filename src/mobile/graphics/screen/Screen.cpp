/*
 * Keeps the open screens as a tree and gives them their shared behaviour: navigation, dialogs,
 * headers, server calls, coins, dragging and form fields. `addScreen` stores a child, shows it and
 * runs `init`; `close` picks the screen behind, brings it forward and has the parent remove the
 * closing one, which runs `deInit` and then `release`. Outgoing calls pass through
 * `propagateMethod` to a local engine or to the endpoint that `listenAs` opened, and
 * `registerCalls` lists the incoming ones. The keyboard flag, the loading banner, the video prompt
 * and the question slot `co` are shared between screens, so one screen's change is seen by the
 * others. A subclass sets its background before it calls `initBackground`, which dereferences it.
 */
#include "mobile/graphics/screen/Screen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/CoinsManager.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/BugReport.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/component/Choice2Overlay.h"
#include "mobile/graphics/component/GameLogo.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/component/PhotoEditor.h"
#include "mobile/graphics/component/RatingOverlay.h"
#include "mobile/graphics/component/WatchVideo.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/GameResume.h"
#include "mobile/graphics/screen/LoadingScreen.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/screen/StripAnimator.h"
#include "mobile/graphics/screen/SupportTicket.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Application.h"
#include "platform/display/Stage.h"

#include <ranges>
#include <utility>

namespace kelmora {
namespace {

// The engine runs from the scheduler, so `propagateMethod` has returned before the callback can be
// called.
constexpr Seconds ENGINE_DELAY = 10ms;
/// Back must still find the keyboard open when the same press has just closed it.
constexpr Seconds KEYBOARD_CLOSING_TIME = 0.1s;
constexpr double KEYBOARD_LIFT = 250;
// The count is compared with `<`: 4 played games give no prompt, 5 do.
constexpr int GAMES_BEFORE_RATING = 5;

// The order of `names` is the priority: the first name that is found as a header wins, wherever it
// lies in the layout.
ScreenHeader* findHeader(const Clip& layout, std::initializer_list<std::string_view> names) {
    for (const std::string_view name : names)
        if (auto* header = layout.find<ScreenHeader>(name))
            return header;
    return nullptr;
}

/// The uppermost in `clip`, whose later children lie in front.
bool closeLayer(const Clip& clip) {
    // `any_of` stops at the first layer that reports it went back, so one press closes one layer.
    // Hidden clips are skipped together with their contents.
    return std::ranges::any_of(clip.children() | std::views::reverse, [](const auto& child) {
        const auto* part = dynamic_cast<const Clip*>(child.get());
        if (!part || !part->visible())
            return false;
        // Children are asked before the layer itself, so a layer nested in another closes first. A
        // layer whose `goBack` returns false lets the search go on behind it.
        auto* layer = dynamic_cast<ScreenLayer*>(child.get());
        return closeLayer(*part) || (layer && layer->goBack());
    });
}

/// A stand-in takes the place of a user who is not logged in.
std::shared_ptr<QXMEUser> practiceUser() {
    if (!QXMEUser::getInstance())
        QXMEUser::setInstance(std::make_shared<QXMEUser>(QXMEUser::OFFLINE_ID, tr("player")));
    return QXMEUser::getInstance();
}

} // namespace

// `StripAnimator` is only declared in the header. The constructor and destructor are defined here,
// where its type is complete, because the `unique_ptr` member needs that to delete it.
Screen::Screen() : strip_(std::make_unique<StripAnimator>()) {}

Screen::~Screen() {
    // Others may still hold the children, whose `parentScreen_` is a raw pointer and would dangle.
    for (const auto& child : pushed_)
        child->parentScreen_ = nullptr;
}

// The stack

void Screen::addScreen(const std::shared_ptr<Screen>& child, bool keepParent) {
    const auto screen = child; // the argument may be a singleton's slot, which `init` can empty
    if (screen.get() == this)
        return;
    // A screen that is already in the stack leaves its old place first, with `deInit` and
    // `release`, and is then initialised anew. This also holds when this screen is its parent, and
    // moves it to the end of `pushed_`.
    if (screen->parentScreen_)
        screen->parentScreen_->removeScreen(*screen);
    // The last entry of `pushed_` is the uppermost one; `close` and `screenBehind` rely on that.
    // Parent and flag are set before `init`, which may itself push, close or ask for the parent.
    pushed_.push_back(screen);
    screen->parentScreen_ = this;
    screen->coversAll_ = !keepParent;
    if (!keepParent && !isTable()) {
        // Only the display changes here. This screen keeps its place in the stack, and
        // `comeForward` shows it again later.
        hide();
        removeFromParent();
    }
    screen->comeForward();

    const std::string name = className(typeid(*screen));
    try {
        // A screen whose `init` threw a standard exception stays pushed, and is still tracked and
        // translated. What `init` had not reached by then remains unset.
        screen->init();
    } catch (const std::exception& error) {
        QXMESharedController::log("Error on " + name + ".init: " + error.what(), QXMESharedController::ERROR);
    }
    ExtensionManager::getAnalytics().trackScreenView(name);
    translateTexts(*screen);
}

void Screen::removeScreen(Screen& child) {
    // `close` calls this on the parent while the child's own method is still running. Without this
    // reference, erasing the entry from `pushed_` could destroy the child in the middle of it.
    const auto removed = ref(child);
    keepUntilIdle(removed);
    // `deInit` runs while the child is still in `pushed_` and has its parent, so an override can
    // use both.
    guarded([&] { child.deInit(); });

    const auto place = std::ranges::find(pushed_, removed);
    if (place != pushed_.end()) {
        for (const auto& orphan : child.pushed_)
            orphan->parentScreen_ = this;
        // The child's list must be emptied, or its destructor would clear the `parentScreen_` of
        // screens that now belong here. They take the child's place in order: with {A, B, C} here
        // and {X, Y} on B, removing B leaves {A, X, Y, C}.
        const auto orphans = std::exchange(child.pushed_, {});
        pushed_.insert(pushed_.erase(place), orphans.begin(), orphans.end());
    }
    child.parentScreen_ = nullptr;
    child.release();
}

/// A spinner that is still up was for the screen before, unless it waits for the way back into a game.
void Screen::comeForward() {
    if (!GameResume::waiting())
        endLoading();
    show();
    StageBands::showScreen(*this);
}

/// Ends all that the screen has running, and takes off the dialogs that only it could answer.
void Screen::release() {
    if (shared)
        shared->close();
    closeOptionDialog();
    // `co` is one slot for all screens, so a question is cancelled only if this screen asked it or
    // it lies inside this screen. The null test comes first because an expired `confirmation_`
    // would equal an empty `co`.
    if (co && (co == confirmation_.lock() || co->isInside(*this)))
        onCancelCo();
    strip_->stop();
    cancelCallbacks();
    StageBands::removeScreen(*this);
}

/// The parent, unless a screen that was pushed on it before this one covers it too.
Screen& Screen::screenBehind() const {
    // Needs a parent, and this screen as the last entry of the parent's list; `close` checks both
    // before it calls.
    const auto& beside = parentScreen_->pushed_;
    if (std::ranges::none_of(beside, [this](const auto& other) { return other.get() != this && other->coversAll_; }))
        return *parentScreen_;
    // Some other entry covers the parent, so the list holds at least two and the index is in
    // range. From the entry just below, the walk follows the last child down: with {R, this} on
    // the parent and D pushed on R, the result is D.
    Screen* top = beside[beside.size() - 2].get();
    while (!top->pushed_.empty())
        top = top->pushed_.back().get();
    return *top;
}

void Screen::close(bool showParent) {
    // Both conditions are needed: `deleted` stays set, so a screen that was closed and pushed
    // again has a parent and must still be able to close.
    if (deleted && !parentScreen_) {
        QXMESharedController::log("close ignored. Already deleted screen: null / " + className(typeid(*this)) +
                                  " showParent: " + (showParent ? "true" : "false"));
        return;
    }
    // Set before `deInit`, so code that runs during the closing already sees `isClosed()` as true.
    deleted = true;
    if (!parentScreen_) {
        // Without a parent there is no list to leave and nothing to uncover, so `removeScreen` and
        // `release` are not run.
        deInit();
    } else {
        const auto parent = ref(*parentScreen_);
        // Nothing is uncovered if screens were pushed on this one, since they pass to the parent
        // and stay in front, or if a later sibling lies above it.
        const bool uncovers = showParent && pushed_.empty() && parent->pushed_.back().get() == this;
        // Must be found before the removal, which clears `parentScreen_`. The reference also keeps
        // the screen alive through the other's `deInit`.
        const auto next = uncovers ? ref(screenBehind()) : nullptr;
        if (next)
            next->comeForward();
        parent->removeScreen(*this);
        if (next) {
            // `reinit` waits until the closed screen has left the stack. Translation follows it,
            // as `reinit` may rebuild the texts.
            next->reinit();
            translateTexts(*next);
            // The stack can branch, and then another screen is the active one.
            fitActiveScreen();
        }
    }
    if (PhotoChange::choice)
        PhotoChange::choice->removeFromParent();
}

void Screen::switchTo(const std::shared_ptr<Screen>& screen) {
    // Read before `close`, which clears `parentScreen_`. A screen outside the stack hands over to
    // the active screen.
    const auto parent = ref(parentScreen_ ? *parentScreen_ : getActiveScreen());
    // With false the screen behind is neither brought forward nor given `reinit`, as the new
    // screen is pushed right after.
    close(false);
    parent->addScreen(screen);
}

void Screen::back() {
    // A table's exit knows what lies over it.
    if (!StageBands::back() && (isTable() || !closeLayer(*this)))
        goBack();
}

void Screen::goBack() {
    // The keyboard goes with the focus, and would come back with it.
    if (std::exchange(keyboardActive, false))
        return stage().setFocus(nullptr);
    // Throws before the photo is cancelled or `onGoback` runs, so the screen stays as it is while
    // the banner is up.
    if (loadingBanner && loadingBanner->parent())
        throw std::runtime_error("Loading banner on Screen!");
    PhotoEditor::cancelPhoto();
    onGoback();
}

void Screen::forceGoBack() {
    // `goBack` may spend itself on the keyboard or a question, and then `close` does the leaving.
    // The test avoids a second `close` after one made by `onGoback`.
    goBack();
    if (!deleted)
        close();
}

// Hooks and layout

void Screen::init() {
    // The bar is made here because `initBackground` adds it only if it exists by then.
    createBottomBar();
    if (watchVideo)
        watchVideo->checkIfCanShow();
    lastOri = isLandscape();
}

void Screen::deInit() {}

void Screen::createBottomBar() {
    // A screen that is pushed again keeps its bar object and only initialises it anew.
    if (bottomBar)
        bottomBar->init();
    else
        bottomBar = Areas::get().makeBottomBar();
}

Clip& Screen::setBackground(std::shared_ptr<Clip> layout) {
    if (background)
        background->removeFromParent();
    background = std::move(layout);
    return addChildAt(background, 0);
}

void Screen::initBackground() {
    addButtonFeedback(*background);
    // As a child of the background, the bar takes part in its scaling and in the lift for the
    // keyboard.
    if (bottomBar)
        background->addChild(bottomBar);
    scaleObj(*background);
}

void Screen::setCenteredOnParent() {
    // Uses the present width and height, so the content must be complete by then. The area is
    // taken as `LONG_SIDE` wide, which is the landscape shape.
    setPosition((LONG_SIDE - width()) / 2, (SHORT_SIDE - height()) / 2);
}

void Screen::somethingAdded(DisplayObject& object) {
    translateTexts(object);
    addButtonFeedback(object);
    if (watchVideo && !watchVideo->parent())
        watchVideo->putOnStage();
}

bool Screen::canOpenChat() const {
    return !bugReport || !bugReport->onStage();
}

void Screen::openChat() {
    Chat* chat = background ? background->find<Chat>("chat") : nullptr;
    if (!chat || !canOpenChat())
        return;
    chat->openChat();
    chat->popUp();
}

void Screen::openBugReport() {
    // `bugReport` is typed as a plain `Clip`, so the local variable is what gives access to
    // `openReport`.
    const auto report = make<BugReport>(*this);
    bugReport = report;
    StageBands::add(*report, Band::Panel);
    report->openReport();
}

ScreenHeader* Screen::getTopProfileHeader() const {
    return background ? findHeader(*background, {"profile", "top", "topBar", "menu", "menu2", "topT", "topT2"})
                      : nullptr;
}

ScreenHeader* Screen::getTopProfileHeaderHoriz() const {
    if (!background)
        return nullptr;
    // The landscape names come first, then the header inside the bottom bar, and last the names
    // that both orientations may use.
    if (ScreenHeader* header = findHeader(*background, {"profile2", "top2", "topBar2"}))
        return header;
    if (bottomBar && bottomBar->getTop())
        return bottomBar->getTop();
    return findHeader(*background, {"menu", "menu2", "topT", "topT2"});
}

ScreenHeader* Screen::currentHeader() const {
    return isLandscape() ? getTopProfileHeaderHoriz() : getTopProfileHeader();
}

// Dialogs and indicators

void Screen::showOptionDialog(const std::string& msg, Button left, Button right, bool useStage,
                              const std::string& title) {
    // An open dialog wins and the new question is dropped, unlike in `drawConfirmOverlay`, where
    // the new one replaces the old.
    if (optionDialogMc && optionDialogMc->onStage())
        return;
    closeOptionDialog();
    optionDialogMc = make<Choice2Overlay>(title, msg, std::move(left), std::move(right));
    optionDialogMc->showIn(useStage ? Band::Question : Band::Panel);
}

bool Screen::closeOptionDialog() {
    // The slot is emptied before the dialog is taken off, so whatever that sets off finds no
    // dialog there.
    const auto dialog = std::exchange(optionDialogMc, nullptr);
    if (!dialog || !dialog->parent())
        return false;
    dialog->removeFromParent();
    return true;
}

void Screen::drawConfirmOverlay(const std::string& alertMsg, Button left, Button right) {
    onCancelCo();
    // The label and the handler are read here because `left` is moved into the dialog below.
    const bool mustConfirm = left.label.empty();
    const PointerListener onDeclined = left.onTap;
    const auto dialog = make<Choice2Overlay>("", alertMsg, std::move(left), std::move(right));
    // The weak pointer lets `release` recognise this screen's question without keeping it alive.
    confirmation_ = co = dialog;
    StageBands::Rules& rules = dialog->showIn(Band::Question);
    // Its only button is the only way on. Of two, Back is the left one.
    if (mustConfirm)
        rules.stopsBack();
    else
        rules.onBack(dialog->own([&question = *dialog, onDeclined] {
            // The question goes before the answer is handled, so the handler can ask another. It
            // receives an empty event and cannot count on a target.
            question.removeFromParent();
            PointerEvent answer;
            onDeclined(answer);
        }));
}

void Screen::showGoToStoreDialog() {
    showOptionDialog(tr("mandatoryUpdate"), {tr("no")}, {tr("yes"), own(&RateUtils::goToDefaultMarketORStore)});
}

void Screen::onMyPlayerRemovedDueError(const std::string& msg, const std::string& userAlias, int table, int pos,
                                       const std::string& gameSeed, const std::string& playerId) {
    const GameResume resume{"MobileLoginHandler", userAlias, table, pos, gameSeed, playerId};
    // Whichever table was awaited, the question is the answer.
    endLoading();
    // The empty left button makes OK the only way on and stops Back. The handler belongs to the
    // app, not to this screen, and carries its own copy of `resume`.
    drawConfirmOverlay(ResourceBundle::getI18nMessage(msg), {},
                       {tr("OK"), appOwner().own([resume] { resume.request(); })});
}

void Screen::showLoading() {
    // The spinner may have been closed by other means, so its place in the stack is tested and not
    // just the pointer.
    if (loading && loading->parentScreen())
        return;
    loading = make<LoadingScreen>();
    // The active screen need not be this one, but `loading` stays here: `removeLoading` has to be
    // called on the screen that called `showLoading`.
    getActiveScreen().addScreen(loading, true);
}

void Screen::removeLoading() {
    if (const auto screen = std::exchange(loading, nullptr); screen && screen->parentScreen())
        screen->close(false);
}

std::shared_ptr<Clip> Screen::showRatingOverlay() {
    // A screen asks again each time it is rebuilt.
    if (auto* earlier = find<RatingOverlay>("rating"))
        earlier->removeFromParent();
    const Register& store = Register::getInstance();
    if (AppState::offlineMode || store.getValue("rating_playedGames").toInt() < GAMES_BEFORE_RATING ||
        store.getValue("ratedApp").toBool())
        return nullptr;
    auto& prompt = add<RatingOverlay>();
    prompt.setName("rating");
    return ref(prompt);
}

void Screen::showMessage(const std::string& msg, Timeline* timeline) {
    if (errorMsg)
        strip_->showMessage(errorMsg, msg, charsPerSeconds, timeline);
}

void Screen::showErrorMessageVisible(const std::string& msg, double alpha) {
    if (errorMsg)
        strip_->reveal(errorMsg, msg, alpha);
}

void Screen::hideErrorMessage() {
    if (errorMsg)
        strip_->hide(*errorMsg);
}

std::string Screen::addLittleDots(const std::string& text) {
    return StripAnimator::addLittleDots(text);
}

void Screen::onNotHaveCoins(DisplayObject& tableCoin, Callback<> openDialog) {
    // The second tween waits out the first: alpha falls to 0.45 in 0.4 s and is back at 1 after
    // 0.6 s, when `openDialog` runs. The sound starts at once.
    tween(tableCoin, 0.4s).alpha(0.45);
    tween(tableCoin, 0.2s).delay(0.4s).alpha(1).onEnd(std::move(openDialog));
    SoundMananger::playSound("ErrorSound");
}

// Calls and tables

void Screen::registerCalls(CallTable& calls) {
    calls.add(
        "showGlobalMessage", [](const std::string& msg, bool /*small*/, bool onStage) { showOverlay(msg, onStage); },
        false, false);
    // A lambda, because default arguments are not part of a member pointer: `&Screen::showMessage`
    // would also demand a timeline. `onGotCoins` is wrapped for the same reason.
    calls.add("showMessage", [this](const std::string& msg) { showMessage(msg); });
    calls.add("hideErrorMessage", this, &Screen::hideErrorMessage);
    calls.add("showGoToStoreDialog", this, &Screen::showGoToStoreDialog);
    calls.add("onMyPlayerRemovedDueError", this, &Screen::onMyPlayerRemovedDueError);
    calls.add("showGameUserInterface", this, &Screen::showGameUserInterface, Value());
    calls.add("updateCoins", this, &Screen::updateCoins);
    calls.add("forceUpdateCoins", this, &Screen::forceUpdateCoins);
    calls.add("onGotCoins", [this](int coins) { onGotCoins(coins); });
    calls.add(
        "showDailyBonus",
        [](int value, int streak, const std::vector<int>& next, bool fresh) {
            showDailyBonus(value, streak, next, fresh);
        },
        false);
    calls.add("showAncorageBonus", [](const std::string& game, double bonus, const std::string& type) {
        showAncorageBonus(game, bonus, type);
    });
}

bool Screen::hasClassAvailableForInvocation(const std::string& className) const {
    // The empty name is refused explicitly, since it would equal the `curClassName` of a screen
    // that has set none.
    return !className.empty() && className == curClassName;
}

void Screen::listenAs(std::string className) {
    curClassName = std::move(className);
    // The earlier endpoint is destroyed before the new one is built; a plain assignment would have
    // both alive for a moment.
    shared.reset();
    shared = std::make_unique<QXMEShared>(this);
}

void Screen::setLocalSystem(std::shared_ptr<CallTarget> engine) {
    // Null takes the engine away, and calls go to the server endpoint again.
    localSystem = std::move(engine);
    if (localSystem)
        QXMESharedController::setNetworkInIdleMode();
}

void Screen::propagateMethod(const std::string& method, const Args& args, Reply callback, Reply errorCallback) {
    // The engine has precedence even when an endpoint is open. With neither, the call is dropped.
    if (localSystem) {
        // The engine points at its table, so the table is held until the call has run.
        after(ENGINE_DELAY, appOwner().own([=, table = ref(*this), engine = localSystem] {
            // A null result runs no callback, and `errorCallback` is used on the server path only.
            if (const Value result = engine->invoke(method, args); !result.isNull())
                callback(result);
        }));
    } else if (shared) {
        // For example, "MobileLoginHandler" and `logout` are sent as "MobileLoginHandler.logout".
        const std::string remoteClass = getRemoteClassName();
        guarded([&] {
            shared->send(remoteClass.empty() ? method : remoteClass + "." + method, args, callback, errorCallback);
        });
    }
}

void Screen::playWithBots() {
    const std::string game = Selection::selectedGameType.empty() ? "buraco" : Selection::selectedGameType;
    const std::string gameId = QXStringUtils::toUpperCase(game);
    auto& server = QXMESharedController::getInstance();
    Selection::selectedRoomType = "TREINO";
    // A game with an offline mode opens its table at once, and the server is merely told if the
    // app is online. Other games need a room from the server, so offline nothing opens.
    if (Edition::hasOfflineMode(game)) {
        showGameUserInterface(gameId, practiceUser()->alias);
        if (!AppState::offlineMode)
            server.propagateMethod("MobileLoginHandler.registerUserPlayingOffline", gameId);
    } else if (!AppState::offlineMode) {
        // Set before the request, so that this screen accepts calls addressed to that class when
        // the room answers.
        curClassName = "QXMERoomSystemListener";
        showSimpleLoading();
        const auto user = practiceUser();
        server.propagateMethod("MobileLoginHandler.initRoom", user->alias, user->avatar, gameId, "TREINO");
    }
}

void Screen::showGameUserInterface(const std::string& gameType, const std::string& playerId, const Value& extraArg) {
    Areas::get().openTable(*this, gameType, playerId, extraArg);
}

void Screen::showGameOrientationBanner() {
    Areas::get().showTableBanner();
}

std::shared_ptr<Clip> Screen::getGameLogoClip(const std::string& gameType) {
    return gameLogo(gameType);
}

// Session, tickets and coins

void Screen::logout() {
    if (AppState::offlineMode || !QXMEUser::getInstance())
        return exit();
    // `showLoading` does nothing while a spinner is up, so the old one goes first and the new one
    // lands on the screen that is active now.
    removeLoading();
    showLoading();
    QXMESharedController::getInstance().propagateMethod("MobileLoginHandler.logout");
    if (watchVideo)
        watchVideo->closeWatch();
    onLogout();
}

void Screen::onLogout() {
    removeLoading();
    if (shared)
        shared->close();
    Areas::get().returnToLogin();
}

void Screen::exit() {
    guarded([] {
        QXMESharedController::getInstance().closeConnection();
        QXMEUser::setInstance(nullptr);
        SoundMananger::close();
    });
    Application::get().exit();
}

void Screen::sendTicket(const std::string& text, Reply onOk, Reply onError, DisplayObject* overlay) {
    SupportTicket{text, Selection::gameOrNull(), Selection::roomOrNull(), DeviceID::getDeviceName()}.send(
        std::move(onOk), std::move(onError), overlay);
}

Bytes Screen::fastScreenshot(DisplayObject* overlay) {
    return SupportTicket::screenshot(overlay);
}

void Screen::updateCoins() {
    // In landscape the bar's own header can be the one that `currentHeader` returns, so it is
    // reached below.
    if (!isLandscape() && bottomBar)
        bottomBar->updateCoins();
    // In portrait only the skins layout has the balance in its header.
    if (ScreenHeader* header = currentHeader())
        header->updateCoins();
}

void Screen::forceUpdateCoins() {
    // Set first, so that the flag is already up when `updateCoins` runs.
    CoinsManager::forceUpdate = true;
    updateCoins();
}

void Screen::onGotCoins(int coins, Callback<> callback) {
    Areas::get().showCoinsWon(coins, std::move(callback));
}

void Screen::showDailyBonus(int value, int streak, const std::vector<int>& next, bool haveNewBonus) {
    Areas::get().showDailyBonus(value, streak, next, haveNewBonus);
}

void Screen::showAncorageBonus(const std::string& gameType, double bonus, const std::string& tableType) {
    Areas::get().showTableBonus(gameType, bonus, tableType);
}

// Dragging

void Screen::initDragger(DisplayObject& object) {
    object.onPress(own(&Screen::mouseDownHandler));
    object.onRelease(own(&Screen::mouseUpHandler));
}

void Screen::deinitDragger(DisplayObject& object) {
    // Must name the same handlers as `initDragger`, or the object would stay draggable.
    object.off(Pointer::Press, own(&Screen::mouseDownHandler));
    object.off(Pointer::Release, own(&Screen::mouseUpHandler));
}

void Screen::mouseDownHandler(PointerEvent& event) {
    const Rect size = bounds();
    // The object may go half a screen size beyond each edge: bounds of 400 by 200 give x from -200
    // to 600 and y from -100 to 300. `currentTarget` is the object that was registered, even if a
    // child of it was pressed.
    event.currentTarget->startDrag(Rect{-size.width / 2, -size.height / 2, 2 * size.width, 2 * size.height});
    hideErrorMessage();
}

void Screen::mouseUpHandler(PointerEvent& event) {
    if (event.target != &stage())
        event.currentTarget->stopDrag();
}

// Forms

void Screen::watchKeyboard(TextField& field) {
    // The field owns this callback, so the reference to it holds. The screen is held weakly,
    // because a field inside it that owned it would keep it alive for ever.
    stage().softKeyboardShown.connect(field.own([&field, self = std::weak_ptr(ref(*this))](bool shown) {
        const auto screen = self.lock();
        // Opening counts for the focused field only. On closing the focus may already be gone, so
        // each watched field on the stage reports it, and `onKeyboardDeactivate` can run several
        // times in a row.
        if (screen && shown && field.hasFocus())
            screen->onKeyboardActivate();
        else if (screen && !shown && field.onStage())
            screen->onKeyboardDeactivate();
    }));
}

void Screen::onKeyboardActivate() {
    // An absolute position, so repeated calls do not add up; it supposes that the background rests
    // at 0.
    if (background)
        background->setY(-KEYBOARD_LIFT);
    keyboardActive = true;
}

void Screen::onKeyboardDeactivate() {
    if (background)
        background->setY(0);
    // The flag is shared by all screens, so the app owns the delay. If the screen owned it,
    // closing within that 0.1 s would cancel it, and the next screen's first Back would be spent
    // on a keyboard that is gone.
    after(KEYBOARD_CLOSING_TIME, appOwner().own([] { keyboardActive = false; }));
}

void Screen::goToNextFieldOnPressEnter() {
    // Moves to no other field: it drops the focus and lowers the layout itself, without waiting
    // for the keyboard's signal.
    stage().setFocus(nullptr);
    onKeyboardDeactivate();
}

TextField* Screen::untouchedField(const PointerEvent& event) const {
    auto* field = dynamic_cast<TextField*>(event.currentTarget);
    if (!field || !field->parent())
        return nullptr;
    const auto initial = map.find(field->parent()->name());
    // A field without an entry counts as untouched and is emptied at each press. With the entry
    // "Name", the text "Name" is cleared but "Nam" is kept.
    return initial == map.end() || initial->second == field->text() ? field : nullptr;
}

void Screen::removeText(PointerEvent& event) {
    if (TextField* field = untouchedField(event)) {
        field->setText("");
        field->focus();
    }
}

void Screen::removeTextPass(PointerEvent& event) {
    if (TextField* field = untouchedField(event)) {
        // Emptied before masking, so the initial text stays readable until the first press and is
        // not shown as a masked password.
        field->setText("");
        field->setPassword(true);
    }
}

} // namespace kelmora
