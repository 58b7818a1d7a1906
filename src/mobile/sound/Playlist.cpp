#include "mobile/sound/Playlist.h"

namespace kelmora {

void Playlist::addAndPlay(std::string sound) {
    queue_.push_back(std::move(sound));
    if (queue_.size() == 1) {
        playHead();
    }
}

void Playlist::stop() {
    if (channel_) {
        channel_->stop();
    }
}

void Playlist::playHead() {
    // A sound that gets no channel is skipped, or it would hold up the queue for ever.
    for (; !queue_.empty(); queue_.pop_front()) {
        channel_ = audio::play(queue_.front(), 1, own([this] {
                                   queue_.pop_front();
                                   playHead();
                               }));
        if (channel_) {
            return;
        }
    }
}

} // namespace kelmora
