/*
 * Plays named sounds through the Speaker and keeps a list of the channels that are sounding. A
 * name is first resolved to a file and a length, then a channel takes a voice and joins the list,
 * which keeps it alive without a handle. A channel leaves the list when it is stopped or, unless
 * it loops, when its length has passed.
 */
#include "platform/audio/Audio.h"

#include "platform/audio/Speaker.h"
#include "platform/audio/Wav.h"
#include "platform/core/Log.h"
#include "platform/core/Resources.h"
#include "platform/time/Scheduler.h"

namespace kelmora::audio {
namespace {

struct Sound {
    std::string file;
    Seconds length;
};

// Failures are remembered as empty entries, so a bad sound is read and logged just once. Map
// entries stay in place, so the reference outlives later insertions.
const std::optional<Sound>& soundNamed(const std::string& name) {
    static std::map<std::string, std::optional<Sound>> sounds;
    const auto [entry, isNew] = sounds.try_emplace(name);
    if (isNew) {
        const std::string path = "sounds/" + name + ".wav";
        const std::string file = resources::read(path).value_or("");
        if (const auto wav = Wav::parse(file))
            entry->second = Sound{resources::locate(path).value(), wav->length()};
        else
            logging::warning("Missing or broken sound " + path);
    }
    return entry->second;
}

/// The scheduler, not the device, says when a sound is over, so the app behaves alike with and without a speaker.
class Channel : public SoundChannel, public Owner {
public:
    explicit Channel(std::unique_ptr<Speaker::Voice> voice) : voice_(std::move(voice)) {}

    static std::shared_ptr<Channel> start(const Sound& sound, double volume, bool looping) {
        auto voice = Speaker::get().start(sound.file, std::clamp(volume, 0.0, 1.0), looping);
        return voice ? playing().emplace_back(std::make_shared<Channel>(std::move(voice))) : nullptr;
    }

    void setVolume(double volume) override {
        if (voice_)
            voice_->setVolume(std::clamp(volume, 0.0, 1.0));
    }

    // The voice must be stopped before it is released, because a voice that is merely destroyed
    // sounds to its end.
    void stop() override {
        if (voice_)
            voice_->stop();
        release();
    }

    // Releasing first means that onComplete finds this channel already off the list.
    void completeAfter(Seconds length, const Callback<>& onComplete) {
        after(length, own([this, onComplete] {
                  release();
                  onComplete();
              }));
    }

private:
    static std::vector<std::shared_ptr<Channel>>& playing() {
        static auto* const channels = new std::vector<std::shared_ptr<Channel>>;
        return *channels;
    }

    // The list entry goes last: it may be the final reference to this channel, so no member may be
    // used afterwards.
    void release() {
        cancelCallbacks();
        voice_.reset();
        std::erase_if(playing(), [this](const auto& channel) { return channel.get() == this; });
    }

    std::unique_ptr<Speaker::Voice> voice_;
};

} // namespace

// When the result is null, onComplete is never called.
std::shared_ptr<SoundChannel> play(const std::string& name, double volume, Callback<> onComplete) {
    const auto& sound = soundNamed(name);
    const auto channel = sound ? Channel::start(*sound, volume, false) : nullptr;
    if (channel)
        channel->completeAfter(sound->length, onComplete);
    return channel;
}

std::shared_ptr<SoundChannel> loop(const std::string& name, double volume) {
    const auto& sound = soundNamed(name);
    return sound ? Channel::start(*sound, volume, true) : nullptr;
}

} // namespace kelmora::audio
