/*
 * Runs the splash clip as a loop of callbacks. A frame listener waits for the last frame and
 * schedules `onAnimationEnd`, which either takes the clip off or, after a pause, plays the idle
 * part and watches again. The loop ends there only when the server result is in and the splash is
 * not an idle one, which waits for `endIdle`. Pending callbacks are cancelled before a new clip is
 * made or the old one removed, so that no late step acts on the wrong clip.
 */
#include "mobile/graphics/screen/Splash.h"

#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/Edition.h"
#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora {
namespace {

constexpr int IDLE_FRAME = 72;
constexpr Seconds END_STEP_DELAY = 10ms;
constexpr Seconds PAUSE_BETWEEN_LOOPS = 1s;
constexpr Seconds FREEZE_DELAY = 0.1s;

} // namespace

Splash& Splash::getInstance() {
    static auto* const instance = new Splash;
    return *instance;
}

Clip* Splash::clip() const {
    return clip_ && clip_->onStage() ? clip_.get() : nullptr;
}

void Splash::play(Callback<> onFirstEnd) {
    onFirstEnd_ = std::move(onFirstEnd);
    drawNewSplash(false);
}

void Splash::drawNewSplash(bool idle) {
    // Set before the early return: a splash that is already up is kept and only changes its kind.
    idleSplash_ = idle;
    if (clip())
        return;
    cancelCallbacks();
    clip_ = makeClip("NewSplashScreen");
    clip_->gotoAndStop(Layout::orientationFrame());
    clip_->text("version").setText(Edition::getAppVersion());
    StageBands::add(*clip_, Band::Splash);
    rescale();
    if (idle)
        playIdlePart();
    else
        watch();
}

void Splash::rescale() {
    if (clip_)
        Layout::scaleWide(*clip_);
}

void Splash::watch() {
    Scheduler::getInstance().addFrameListener(own(&Splash::onAnimationFrame));
}

void Splash::onAnimationFrame() {
    const Clip& animation = clip_->child("splash");
    if (animation.currentFrame() < animation.totalFrames())
        return;
    // The listener must go first, or each further frame at the end would schedule another
    // `onAnimationEnd`.
    Scheduler::getInstance().removeFrameListeners(*this);
    after(END_STEP_DELAY, own(&Splash::onAnimationEnd));
}

void Splash::onAnimationEnd() {
    // Emptied as it is run, so the later loops, which also end here, do not call it again.
    std::exchange(onFirstEnd_, {})();
    if (onServerCallCompleted_)
        AppState::splashOnScreen = false;
    if (onServerCallCompleted_ && !idleSplash_)
        takeOffStage();
    else
        after(PAUSE_BETWEEN_LOOPS, own(&Splash::playIdlePart));
}

void Splash::playIdlePart() {
    Clip& animation = clip_->child("splash");
    if (Clip* inner = animation.find("splashAnim")) {
        // With a nested clip the outer one is parked on its last frame. The watch then finds it
        // finished straight away, and the timers set the pace: 10 ms, then 1 s, then the inner
        // clip starts again from frame 72.
        animation.gotoAndStop(animation.totalFrames());
        inner->gotoAndPlay(IDLE_FRAME);
    } else {
        animation.gotoAndPlay(IDLE_FRAME);
    }
    watch();
}

void Splash::endIdle() {
    if (std::exchange(idleSplash_, false) && !AppState::splashOnScreen)
        takeOffStage();
}

void Splash::removeSplashScreen() {
    if (!AppState::splashOnScreen || !clip_)
        return;
    takeOffStage();
    AppState::splashOnScreen = false;
}

void Splash::stopSplashScreen() {
    cancelCallbacks();
    if (!clip_)
        return;
    after(FREEZE_DELAY, own([this] {
              for (const char* part : {"splash", "splash.splashAnim"})
                  if (Clip* animation = clip_->find(part))
                      animation->stop();
          }));
}

void Splash::takeOffStage() {
    cancelCallbacks();
    // `clip_` is emptied before the removal, so whatever the removal sets off already finds no
    // splash.
    if (const auto clip = std::exchange(clip_, nullptr))
        clip->removeFromParent();
}

} // namespace kelmora
