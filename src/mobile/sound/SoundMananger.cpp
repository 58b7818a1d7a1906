/*
 * Plays effects and one loop through the platform's audio, with state shared by the whole program.
 * An effect passes a delay, a limit on channels and a pause of one second after a refused channel.
 * The loop respects that pause but is not counted against the limit.
 */
#include "mobile/sound/SoundMananger.h"

#include "mobile/connection/QXMESharedController.h"
#include "platform/audio/Audio.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

/// Lets the animation that an effect belongs to start first.
constexpr Seconds EFFECT_DELAY = 0.1s;
constexpr Instant BACK_OFF = 1s;

int playing = 0;
// The earliest instant, so nothing is held back before the first refusal.
Instant disabledUntil = Instant::min();
double volumeFactor = 1;
std::shared_ptr<SoundChannel> loopChannel;

} // namespace

bool SoundMananger::isEnabled() {
    return enabled && Scheduler::getInstance().now() > disabledUntil;
}

void SoundMananger::setChannelSound(double factor) {
    playing = 0;
    if (enabled == (factor == 1)) {
        return;
    }
    enabled = !enabled;
    volumeFactor = factor;
    if (loopChannel) {
        loopChannel->setVolume(volumeFactor * factor);
    }
    switched.emit();
}

void SoundMananger::playSound(const std::string& sound, double factor) {
    if (isEnabled()) {
        after(EFFECT_DELAY, appOwner().own([sound, factor] { playSoundTimeline(sound, factor); }));
    }
}

void SoundMananger::playSoundTimeline(const std::string& sound, double factor) {
    // Tested again, because sound may have been switched off and channels taken during the delay.
    if (!isEnabled() || playing >= MAX_CHANNELS) {
        return;
    }
    // An effect counts only if it got a channel, and its end callback takes it off the count.
    if (audio::play(sound, factor == 1 ? 1 : volumeFactor * factor, appOwner().own([] { --playing; }))) {
        ++playing;
    } else {
        disabledUntil = Scheduler::getInstance().now() + BACK_OFF;
    }
}

void SoundMananger::playLoop(const std::string& sound, double factor) {
    stopLoop();
    if (!isEnabled()) {
        return;
    }
    loopChannel = audio::loop(sound, volumeFactor * factor);
    // A refused loop is logged but, unlike a refused effect, starts no pause.
    if (!loopChannel) {
        QXMESharedController::log("sound não encontrado " + sound);
    }
}

void SoundMananger::stopLoop() {
    if (const auto channel = std::exchange(loopChannel, nullptr)) {
        channel->stop();
    }
}

} // namespace kelmora
