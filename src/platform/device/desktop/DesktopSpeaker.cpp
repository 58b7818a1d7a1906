#include "platform/audio/Speaker.h"
#include "platform/core/Log.h"
#include "platform/device/desktop/Forms.h"

#include <QAudioDevice>
#include <QCoreApplication>
#include <QMediaDevices>
#include <QPointer>
#include <QSoundEffect>

#include <pulse/pulseaudio.h>

namespace kelmora::desktop {
namespace {

/// Each keeps a stream to the sound server open, so idle ones are reused and their number is bounded.
constexpr std::size_t MAX_EFFECTS = 24;

struct Effect {
    QPointer<QSoundEffect> player;
    /// The device that the player was made for, and stays with.
    std::string output;
    bool held = false;
};

class EffectVoice : public Speaker::Voice {
public:
    explicit EffectVoice(std::shared_ptr<Effect> effect) : effect_(std::move(effect)) { effect_->held = true; }
    ~EffectVoice() override { effect_->held = false; }

    void setVolume(double volume) override {
        if (effect_->player)
            effect_->player->setVolume(float(volume));
    }

    void stop() override {
        if (effect_->player)
            effect_->player->stop();
    }

private:
    std::shared_ptr<Effect> effect_;
};

/// Tells which device is the sound server's default. Qt 6.4 hears of a change only once that device does something.
class SoundServer {
public:
    SoundServer() {
        pa_context_set_state_callback(
            context_, [](pa_context*, void* self) { of(self).onState(); }, this);
        pa_context_set_subscribe_callback(
            context_, [](pa_context*, pa_subscription_event_type_t, uint32_t, void* self) { of(self).ask(); }, this);
        pa_context_connect(context_, nullptr, PA_CONTEXT_NOFLAGS, nullptr);
        pa_threaded_mainloop_start(loop_);
    }

    /// Empty before the first answer and without a server.
    std::string defaultOutput() {
        pa_threaded_mainloop_lock(loop_);
        std::string output = defaultOutput_;
        pa_threaded_mainloop_unlock(loop_);
        return output;
    }

private:
    static SoundServer& of(void* self) { return *static_cast<SoundServer*>(self); }

    void onState() {
        defaultOutput_.clear();
        if (pa_context_get_state(context_) != PA_CONTEXT_READY)
            return;
        pa_operation_unref(pa_context_subscribe(context_, PA_SUBSCRIPTION_MASK_SERVER, nullptr, nullptr));
        ask();
    }

    void ask() {
        const auto learn = [](pa_context*, const pa_server_info* info, void* self) {
            of(self).defaultOutput_ = info && info->default_sink_name ? info->default_sink_name : "";
        };
        pa_operation_unref(pa_context_get_server_info(context_, learn, this));
    }

    pa_threaded_mainloop* const loop_ = pa_threaded_mainloop_new();
    pa_context* const context_ = pa_context_new(pa_threaded_mainloop_get_api(loop_), "Kelmora");
    std::string defaultOutput_;
};

QAudioDevice findDefaultOutput() {
    // Never destroyed: its thread runs until the process ends.
    static auto* const server = new SoundServer;
    const std::string name = server->defaultOutput();
    for (const QAudioDevice& device : QMediaDevices::audioOutputs())
        if (device.id().toStdString() == name)
            return device;
    return QMediaDevices::defaultAudioOutput();
}

class DesktopSpeaker : public Speaker {
public:
    explicit DesktopSpeaker(std::function<std::string()> findOutput) : findOutput_(std::move(findOutput)) {}

    std::unique_ptr<Voice> start(const std::string& file, double volume, bool looping) override {
        followOutput();
        if (output_->empty())
            return Speaker::start(file, volume, looping);
        const auto effect = idleEffect(QUrl::fromLocalFile(QString::fromStdString(file)));
        if (!effect)
            return nullptr;
        effect->player->setLoopCount(looping ? QSoundEffect::Infinite : 1);
        effect->player->setVolume(float(volume));
        effect->player->play();
        return std::make_unique<EffectVoice>(effect);
    }

private:
    /// Asked for every sound: headphones come and go. A player stays with the device that it was made for, so those
    /// of another are dropped as they fall idle.
    void followOutput() {
        const auto before = std::exchange(output_, findOutput_());
        if (output_ != before && output_->empty())
            logging::warning("No audio device: the app is silent until there is one");
        std::erase_if(effects_, [this](const auto& effect) {
            if (effect->output == output_ || effect->held)
                return false;
            delete effect->player;
            return true;
        });
    }

    /// The list runs from the least to the most recently used.
    std::shared_ptr<Effect> idleEffect(const QUrl& source) {
        std::erase_if(effects_, [](const auto& effect) { return !effect->player; });
        const auto loaded = std::ranges::find_if(
            effects_, [&](const auto& effect) { return !effect->held && effect->player->source() == source; });
        if (loaded != effects_.end()) {
            std::rotate(loaded, loaded + 1, effects_.end());
            return effects_.back();
        }
        if (effects_.size() >= MAX_EFFECTS) {
            const auto oldest = std::ranges::find_if(effects_, [](const auto& effect) { return !effect->held; });
            if (oldest == effects_.end())
                return nullptr;
            delete (*oldest)->player;
            effects_.erase(oldest);
        }
        // Left to itself, Qt takes the first device of its list.
        auto* player = new QSoundEffect(findDefaultOutput(), QCoreApplication::instance());
        effects_.push_back(std::make_shared<Effect>(Effect{player, *output_}));
        player->setSource(source);
        return effects_.back();
    }

    const std::function<std::string()> findOutput_;
    /// Empty while there is none.
    std::optional<std::string> output_;
    std::vector<std::shared_ptr<Effect>> effects_;
};

} // namespace

std::string defaultAudioOutput() {
    return findDefaultOutput().id().toStdString();
}

void installSpeaker(std::function<std::string()> findOutput) {
    Speaker::install<DesktopSpeaker>(std::move(findOutput));
}

} // namespace kelmora::desktop
