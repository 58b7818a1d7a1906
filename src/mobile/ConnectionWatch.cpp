/*
 * Follows the state of the server connection and brings the app's screens in line with it. A new
 * connection closes what is open, recalls an interrupted game, shows the first screen and logs in.
 * A loss closes the screens too, shows a notice and leaves some time for a reconnection before
 * offline mode begins. `AppState::offlineMode`, the count of losses and the pending call to
 * `showOfflineMode` carry the state between these events, and a completed connection resets all
 * three.
 */
#include "mobile/ConnectionWatch.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/CoinsManager.h"
#include "mobile/game/GameFactory.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/account/Session.h"
#include "mobile/graphics/component/ConfigScreen.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/GameResume.h"
#include "mobile/graphics/screen/Splash.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/social/IncomingLinks.h"
#include "mobile/graphics/table/TableLauncher.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/InternetChecker.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/device/Device.h"

#include <utility>

namespace kelmora {
namespace {

/// From this many losses on, the notice tells what the site's status page says.
constexpr int COUNTED_LOSSES = 5;
// Multiplied by the count of losses: 3 seconds after the first, 15 after the fifth and each later
// one.
constexpr Seconds WAIT_PER_LOSS = 3s;
/// A link that comes and goes must not flood the status page.
constexpr Instant STATUS_SPACING = 1min;
/// Lets the store open before the app ends.
constexpr Seconds EXIT_DELAY = 1s;
constexpr double LOSS_NOTICE_Y = 2;

QXMESharedController& server() {
    return QXMESharedController::getInstance();
}

// The key of the setting that lists the unlocked games. A single-game PRO edition has a key of its
// own, with the game type at its end. "all_games" applies only while connected to a portal other
// than ONLINE, in an edition with several games.
std::string unlockedGamesKey() {
    if (Edition::isSinglePRO())
        return "unlocked_games_" + Edition::getAppGameType();
    const bool testPortal = !AppState::offlineMode && !ServerChoice::isONLINE() && !Edition::isSingle();
    return testPortal ? "all_games" : "unlocked_games";
}

// Used both after a connection and on entering offline mode. The screen starts a new stack, so the
// old screens should have been left by then.
std::shared_ptr<GameChoiceScreen> showFirstScreen() {
    ResourceBundle::unlockedGames = configValue(unlockedGamesKey());
    ResourceBundle::offlineGames = configValue("offline_games");
    Splash::getInstance().endIdle();
    const auto screen = make<GameChoiceScreen>();
    ScreenStack::startOver(screen);
    return screen;
}

void setChannelLimit(const Value& channels) {
    // An answer that is not a number leaves the limit as it was.
    if (channels.isNumber())
        SoundMananger::MAX_CHANNELS = channels.toInt();
}

/// What belongs to a connection and must not reach the next one.
void forgetConnection() {
    GameResume::stopWaiting();
    LoginScreen::loggedIn = false;
    if (GameFactory::currentGame())
        IncomingLinks::giveWayToGame();
}

void clearStage() {
    if (const auto viewer = WebViewer::current())
        viewer->close();
    ConfigScreen::removeCurrent();
    StageBands::clear();
}

} // namespace

// The handlers are connected before the connection is asked for, so that its first result finds
// them.
void ConnectionWatch::connect() {
    server().completed.connect(own(&ConnectionWatch::onCompleted));
    server().connectionError.connect(own(&ConnectionWatch::onConnectionError));
    server().wrongVersion.connect(own(&ConnectionWatch::onNeedUpdateEvent));
    server().checkingConnection.connect(own(&ConnectionWatch::onCheckingConnection));
    server().connectionFine.connect(own(&ConnectionWatch::removeNotice));
    AppState::getConnection();
}

void ConnectionWatch::onCompleted() {
    Splash::getInstance().noteServerResult();
    // True only when the app comes out of offline mode; an ordinary reconnection leaves it false.
    const bool reconnected = std::exchange(AppState::offlineMode, false);
    reconnectionCounter_ = 0;
    // Otherwise the wait begun by the last loss could still end in offline mode, although the
    // connection is back.
    offlineModeCall_.cancel();
    retries_.onConnected();
    removeNotice();
    // Before the record is read: a table clears its own as it closes.
    leaveScreens();
    autoLogin_.recallInterruptedGame();
    const auto firstScreen = showFirstScreen();
    if (reconnected)
        firstScreen->setGameCategoryBG(Map(GameChoiceScreen::GAME_CATEGORY));
    // After `recallInterruptedGame`, whose findings it uses, and with the first screen already in
    // place.
    guarded([&] { autoLogin_.logIn(); });

    server().propagateMethodCallback("MobileLoginHandler.checkAppVersion", own(&ConnectionWatch::appVersionOk),
                                     Edition::getAppVersion(), DeviceID::getDeviceOS(), Edition::versionCheckWord());
    if (ResourceBundle::needTranslation())
        server().propagateMethod("MobileLoginHandler.setDeviceLocale", ResourceBundle::getUserPreferredLocale());
    // Past the request cache, which the login that has just gone out empties along with those who wait on it.
    server().propagateMethodCallback("MobileLoginHandler.getMaxChannels", own(&setChannelLimit),
                                     Device::get().facts.osName);
}

void ConnectionWatch::appVersionOk(const Value& upToDate) {
    // Only a plain false brings up the question. Any other answer, an empty one included, counts
    // as up to date.
    if (upToDate != Value(false))
        return;
    ScreenStack::root().showOptionDialog(tr("updateWarning"), {tr("later")},
                                         {tr("updateNow"), own(&RateUtils::goToDefaultMarketORStore)}, true);
}

void ConnectionWatch::onConnectionError() {
    // A screen that says goodbye to the server as it closes reports the same loss again.
    if (leavingScreens_)
        return;
    Splash::getInstance().noteServerResult();
    removeNotice();
    // Already offline: a failed retry takes the notice away and changes nothing else.
    if (AppState::offlineMode)
        return;
    Rotation::restoreAspectRatio();
    // A login that is still unanswered may be the one that leads back to a game.
    if (QXMEUser::getInstance() || LoginScreen::loggedIn)
        Register::getInstance().saveValue("disconected", true);
    forgetConnection();
    SoundMananger::stopLoop();
    clearStage();
    // With no user there is no session to win back, so offline mode begins at once, without notice
    // or wait.
    if (!QXMEUser::getInstance())
        return showOfflineMode();

    // Also counts this loss, so it has to come before the wait is worked out from the counter.
    const std::string text = lossText();
    leaveScreens();
    // A screen that was uncovered on the way may have asked the server, and said that it cannot.
    StageBands::clear();
    // The server does not let this session back in, so the user is signed out on the device as
    // well.
    if (!server().reconnectionAllowed())
        Session::signOutLocally();
    Splash::getInstance().showIdle();
    showNotice(text, LOSS_NOTICE_Y);
    offlineModeCall_.cancel();
    offlineModeCall_ = after(WAIT_PER_LOSS * reconnectionCounter_, own(&ConnectionWatch::showOfflineMode));
}

// Words the notice and counts the loss. The first five losses show the numbers 1 to 5; after that
// the counter stays at 5 and the text comes from the status check. If no reconnection is allowed,
// the other device is named as the cause instead, but the loss has been counted all the same.
std::string ConnectionWatch::lossText() {
    const std::string text = reconnectionCounter_ >= COUNTED_LOSSES
                                 ? InternetChecker::check()
                                 : tr("reconnectingMsg") + " " + std::to_string(++reconnectionCounter_);
    return server().reconnectionAllowed() ? text : tr("logedOtherDevice");
}

// The flag is up while the table launch is cancelled and the screens are removed, and
// `onConnectionError` does nothing during that time.
void ConnectionWatch::leaveScreens() {
    leavingScreens_ = true;
    guarded(&TableLauncher::cancel);
    guarded(&ScreenStack::removeAll);
    leavingScreens_ = false;
}

void ConnectionWatch::showOfflineMode() {
    Rotation::restoreAspectRatio();
    // Reached directly from a loss or after the wait. A second call finds the flag set and changes
    // only the aspect ratio.
    if (std::exchange(AppState::offlineMode, true))
        return;
    removeNotice();
    // So that the first control that cannot work offline knows whether the portal is at fault.
    if (const Instant now = Scheduler::getInstance().now(); now >= nextStatusCheck_) {
        // Set before the check, so that the next one is at least a minute away whatever this one
        // finds.
        nextStatusCheck_ = now + STATUS_SPACING;
        InternetChecker::check();
    }
    leaveScreens();
    // From here on the retries look for a connection; `onCompleted` tells them when there is one.
    retries_.start();
    CoinsManager::userCoinsCache = 0;
    showFirstScreen();
}

void ConnectionWatch::onCheckingConnection() {
    // A notice that is already up stays, so the text about a loss is not replaced by this one.
    if (!checkingConnectionAlert_)
        showNotice(tr("checkingConn"), 0);
}

// Puts up a notice that `removeNotice` can take away. The pointer is overwritten, so the callers
// make sure that no other notice is standing.
void ConnectionWatch::showNotice(const std::string& text, double y) {
    checkingConnectionAlert_ = makeClip("AlertMsg");
    Clip& notice = *checkingConnectionAlert_;
    Layout::scaleObj(notice);
    notice.text("msg").setText(text);
    // A text that wraps needs the other frame of the clip, and the field is filled again after the
    // jump.
    if (notice.text("msg").numLines() > 1) {
        notice.gotoAndStop("twoLines");
        notice.text("msg").setText(text);
    }
    notice.setTouchable(false);
    // Scales first, since the centring depends on the scaled width: a notice 400 wide on a stage
    // of 640 starts at 120. It runs again on each turn of the screen.
    const auto place = [&notice, y] {
        Layout::scaleObj(notice);
        notice.setPosition((Layout::stageWidth - notice.width()) / 2, y);
    };
    StageBands::add(notice, Band::Notice).onTurn(notice.own(place));
    place();
}

void ConnectionWatch::removeNotice() {
    // The member is emptied before the notice leaves its parent, and without a notice nothing
    // happens.
    if (const auto notice = std::exchange(checkingConnectionAlert_, nullptr))
        notice->removeFromParent();
}

void ConnectionWatch::onNeedUpdateEvent() {
    // Repeated demands do not stack up more boxes; only the first one opens a dialog.
    if (std::exchange(updateDemanded_, true))
        return;
    Splash::getInstance().stopSplashScreen();
    const auto box = Dialogs::showOverlay(tr("mandatoryUpdate"), true);
    box->okButton().setLabel("OK");
    box->showIn(Band::Notice).stopsBack();
    // Closing the box leads to the store and then ends the app, so there is no way on without the
    // update.
    box->closed.connect(own([this] {
        RateUtils::goToDefaultMarketORStore();
        after(EXIT_DELAY, own(&Screen::exit));
    }));
}

} // namespace kelmora
