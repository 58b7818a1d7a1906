#pragma once

#include "platform/core/Owner.h"

#include <memory>
#include <string>

namespace kelmora {

/// One sound that is playing. It plays on when the handle is dropped.
class SoundChannel {
public:
    virtual ~SoundChannel() = default;

    /// From 0 to 1, heard at once.
    virtual void setVolume(double volume) = 0;
    /// No completion follows.
    virtual void stop() = 0;
};

/// Plays res/sounds/<name>.wav. Without an audio device a sound is silent but still takes its time and completes.
/// Both calls give null when the sound cannot be read (which is logged) or too many are playing.
namespace audio {

std::shared_ptr<SoundChannel> play(const std::string& name, double volume = 1, Callback<> onComplete = {});
/// Repeats until it is stopped.
std::shared_ptr<SoundChannel> loop(const std::string& name, double volume = 1);

} // namespace audio
} // namespace kelmora
