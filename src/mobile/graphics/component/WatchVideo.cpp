/*
 * Offers a rewarded video through a floating button and brings the earned coins to the player.
 * setUp wires the button and the advert listeners, and checkIfCanShow weighs the stored refusal,
 * the pause, the login, the screen and the advert. A short press plays the video, its reward goes
 * to the server, and the answer passes the coins to the active screen. Closing takes the button
 * off the stage until putOnStage adds it again.
 */
#include "mobile/graphics/component/WatchVideo.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/CoinsManager.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

#include <utility>

namespace kelmora {
namespace {

/// A longer press only moves the button.
constexpr Seconds LONGEST_TAP = 450ms;
constexpr Seconds PAUSE_AFTER_CLOSING = 60s;
constexpr const char* TURNED_OFF = "dontShowWatchVideo";

Instant now() {
    return Scheduler::getInstance().now();
}

bool turnedOff() {
    return Register::getInstance().getValue(TURNED_OFF).toBool();
}

} // namespace

void WatchVideo::setUp() {
    hide();
    child("playBtn").onPress(own([this] {
        pressedAt_ = now();
        startDrag();
    }));
    child("playBtn").onRelease(own([this] {
        stopDrag();
        // The exchange empties pressedAt_, so each press counts once and a release without a press
        // does nothing. A press of 300 ms plays the video; one of 450 ms has only dragged the
        // button.
        if (const auto pressedAt = std::exchange(pressedAt_, std::nullopt);
            pressedAt && now() - *pressedAt < LONGEST_TAP) {
            hide();
            onPlayVideo();
        }
    }));
    child("close").onTap(own(&WatchVideo::askToClose));

    AdvertsExtension& ads = ExtensionManager::getAds();
    ads.addVideoOpenedListener(own(&WatchVideo::onAdPlayable));
    ads.addVideoStartedListener(own([this] {
        Dialogs::removeSimpleLoading();
        hide();
    }));
    ads.addVideoRewardedListener(own(&WatchVideo::onReward));
    ads.addVideoClosedListener(own([] { ExtensionManager::getAds().loadRewardedVideo(); }));
}

void WatchVideo::checkIfCanShow() {
    // closedAt_ is empty until the first close, so there is no pause before that. A check 59 s
    // after closing keeps the button hidden, and one at 60 s no longer does.
    const bool paused = closedAt_ && now() - *closedAt_ < PAUSE_AFTER_CLOSING;
    setVisible(!turnedOff() && !paused && !QXMEUser::isNotLogged() && AdvertsExtension::canShowAdOnCurrentScreen() &&
               ExtensionManager::getAds().isRewardedVideoReady());
}

void WatchVideo::putOnStage() {
    StageBands::add(*this, Band::Floating).onTurn(own(&WatchVideo::placeAtEdge));
    placeAtEdge();
}

void WatchVideo::placeAtEdge() {
    // Scaling comes first because the corner is in unscaled units and is multiplied by the result.
    // At a scale of 1.5 in landscape the button lands at 1380, 151.5.
    Layout::scaleObj(*this);
    const Point corner = Layout::isLandscape() ? Point{920, 101} : Point{600, 140};
    setPosition(corner.x * scaleX(), corner.y * scaleY());
}

void WatchVideo::onPlayVideo() {
    if (ExtensionManager::getAds().isRewardedVideoReady())
        ExtensionManager::getAds().showRewardedVideo();
    else
        Dialogs::showOverlay(tr("yourAdFailed"), true);
}

void WatchVideo::askToClose() {
    hide();
    // Yes stores the lasting refusal and then closes just as No does, so No costs the player only
    // the pause.
    const auto turnOff = [this] {
        Register::getInstance().saveValue(TURNED_OFF, true);
        closeWatch();
    };
    Dialogs::showChoiceOverlay(tr("whatWouldYouLikeToDo"), {tr("yes"), own(turnOff)},
                               {tr("no"), own(&WatchVideo::closeWatch)});
}

void WatchVideo::closeWatch() {
    closedAt_ = now();
    hide();
    removeFromParent();
    Dialogs::closeChoiceOverlay();
}

void WatchVideo::onAdPlayable() {
    QXMESharedController::log("CAN PLAY REWARDED AD!");
    if (turnedOff())
        return;
    if (!QXMEUser::isNotLogged())
        setVisible(!ScreenStack::isTableActive());
    else
        QXMESharedController::log("USER NOT LOGGED CANT SEE REWARDED VIDEO!");
}

void WatchVideo::onReward(double amount, const std::string& type) {
    QXMESharedController::log("ON AD VIWED: " + Value(amount).toString() + " / " + type);
    Register::getInstance().saveValue("lastVideoReward", amount);
    CoinsManager::forceUpdate = true;
    // The active screen is looked up when the answer arrives, so the coins reach whichever screen
    // the player is on by then.
    const Callback<int> showCoins =
        userOwner().own([](int coins) { ScreenStack::getActiveScreen().onGotCoins(coins); });
    // A null answer shows no coins but still goes through onAnswered, which settles the advert and
    // the button.
    const auto onCredited = [this, showCoins](const Value& coins) {
        onAnswered();
        if (!coins.isNull())
            showCoins(coins.toInt());
    };
    askServer("onAdViwed", {Value(amount).toInt()}, own(onCredited), own(&WatchVideo::onAnswered));
}

void WatchVideo::onAnswered() {
    ExtensionManager::getAds().showAd();
    setVisible(!turnedOff() && ExtensionManager::getAds().isRewardedVideoReady());
}

} // namespace kelmora
