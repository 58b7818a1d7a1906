#include "platform/audio/Speaker.h"
#include "platform/core/Log.h"
#include "platform/device/desktop/Forms.h"

#include <QAudioDevice>
#include <QCoreApplication>
#include <QMediaDevices>
#include <QPointer>
#include <QSoundEffect>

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
        auto* player = new QSoundEffect(QMediaDevices::defaultAudioOutput(), QCoreApplication::instance());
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
    return QMediaDevices::defaultAudioOutput().id().toStdString();
}

void installSpeaker(std::function<std::string()> findOutput) {
    Speaker::install<DesktopSpeaker>(std::move(findOutput));
}

} // namespace kelmora::desktop
