#pragma once

#include "platform/audio/Audio.h"

#include <deque>

namespace kelmora {

/// Plays sounds strictly one after another, whether or not `SoundMananger` is on and outside its channel limit.
class Playlist : private Owner {
public:
    void addAndPlay(std::string sound);
    /// Stops the present sound, and this playlist for good: make a new one to play again.
    void stop();

private:
    void playHead();

    std::deque<std::string> queue_;
    std::shared_ptr<SoundChannel> channel_;
};

} // namespace kelmora
