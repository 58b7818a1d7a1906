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
    explicit DesktopSpeaker(std::function<bool()> hasOutput) : hasOutput_(std::move(hasOutput)) {}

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
    /// Asked for every sound: headphones come and go.
    bool hasOutput() {
        const bool wasSilent = std::exchange(silent_, !hasOutput_());
        if (silent_ && !wasSilent)
            logging::warning("No audio device: the app is silent until there is one");
        // A player stays with the device that it was made for.
        if (silent_)
            for (const auto& effect : std::exchange(effects_, {}))
                delete effect->player;
        return !silent_;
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

    std::function<bool()> hasOutput_;
    bool silent_ = false;
    std::vector<std::shared_ptr<Effect>> effects_;
};

} // namespace

bool hasAudioOutput() {
    return !QMediaDevices::defaultAudioOutput().isNull();
}

void installSpeaker(std::function<bool()> hasOutput) {
    Speaker::install<DesktopSpeaker>(std::move(hasOutput));
}

} // namespace kelmora::desktop
