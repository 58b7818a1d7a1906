#include "platform/audio/Audio.h"

#include "platform/audio/Speaker.h"
#include "platform/core/Log.h"
#include "platform/core/Resources.h"
#include "platform/time/Scheduler.h"

#include <QtEndian>

namespace kelmora::audio {
namespace {

struct Sound {
    std::string file;
    Seconds length;
};

/// Walks the RIFF chunks for the byte rate and the size of the samples.
std::optional<Seconds> wavLength(std::string_view wav) {
    constexpr std::size_t CHUNK_HEADER = 8, BYTE_RATE_OFFSET = 16;
    if (wav.size() < 12 || !wav.starts_with("RIFF") || wav.substr(8, 4) != "WAVE")
        return std::nullopt;
    const auto word = [&](std::size_t at) -> std::size_t { return qFromLittleEndian<quint32>(wav.data() + at); };
    std::size_t byteRate = 0;
    for (std::size_t at = 12; at + CHUNK_HEADER <= wav.size();) {
        const std::size_t size = std::min(word(at + 4), wav.size() - at - CHUNK_HEADER);
        if (wav.substr(at, 4) == "fmt " && size >= 16)
            byteRate = word(at + BYTE_RATE_OFFSET);
        if (wav.substr(at, 4) == "data" && byteRate > 0)
            return Seconds(double(size) / double(byteRate));
        at += CHUNK_HEADER + size + size % 2;
    }
    return std::nullopt;
}

const std::optional<Sound>& soundNamed(const std::string& name) {
    static std::map<std::string, std::optional<Sound>> sounds;
    const auto [entry, isNew] = sounds.try_emplace(name);
    if (isNew) {
        const std::string path = "sounds/" + name + ".wav";
        if (const auto length = wavLength(resources::read(path).value_or("")))
            entry->second = Sound{resources::locate(path).value(), *length};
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

    void stop() override {
        if (voice_)
            voice_->stop();
        release();
    }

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

    void release() {
        cancelCallbacks();
        voice_.reset();
        std::erase_if(playing(), [this](const auto& channel) { return channel.get() == this; });
    }

    std::unique_ptr<Speaker::Voice> voice_;
};

} // namespace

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
