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
    std::unique_ptr<Voice> start(const std::string& file, double volume, bool looping) override {
        if (!hasOutput())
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
    bool hasOutput() {
        if (!hasOutput_) {
            hasOutput_ = !QMediaDevices::defaultAudioOutput().isNull();
            if (!*hasOutput_)
                logging::warning("No audio device: the app stays silent");
        }
        return *hasOutput_;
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
        effects_.push_back(std::make_shared<Effect>(Effect{new QSoundEffect(QCoreApplication::instance())}));
        effects_.back()->player->setSource(source);
        return effects_.back();
    }

    std::optional<bool> hasOutput_;
    std::vector<std::shared_ptr<Effect>> effects_;
};

} // namespace

void installSpeaker() {
    Speaker::install<DesktopSpeaker>();
}

} // namespace kelmora::desktop
