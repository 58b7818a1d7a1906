/*
 * Stands in for sound and web views by recording what is asked of them and giving the outcome that
 * a test has set.
 */
#include "support/platform/ScriptedDevice.h"

namespace kelmora::test {
namespace {

class RecordedVoice : public Speaker::Voice {
public:
    // The sound is shared with the speaker's list, so a test can still read its volume and state
    // once the voice is gone.
    explicit RecordedVoice(std::shared_ptr<ScriptedSpeaker::Sound> sound) : sound_(std::move(sound)) {}

    void setVolume(double volume) override { sound_->volume = volume; }
    void stop() override { sound_->stopped = true; }

private:
    std::shared_ptr<ScriptedSpeaker::Sound> sound_;
};

} // namespace

std::vector<std::string> ScriptedSpeaker::names() const {
    std::vector<std::string> result;
    for (const auto& sound : played)
        result.push_back(sound->name);
    return result;
}

std::unique_ptr<Speaker::Voice> ScriptedSpeaker::start(const std::string& file, double volume, bool looping) {
    if (refusesChannels)
        return nullptr;
    // "sounds/deal.ogg" gives "deal". Without a slash, rfind's npos plus one wraps to 0, the start
    // of the name.
    const auto first = file.rfind('/') + 1;
    played.push_back(std::make_shared<Sound>(Sound{file.substr(first, file.rfind('.') - first), volume, looping}));
    return std::make_unique<RecordedVoice>(played.back());
}

void ScriptedWebViews::View::load(const std::string& address) {
    maker.addresses.push_back(address);
    // Posting lets load return before either signal fires; a view that hangs emits neither.
    if (maker.outcome != Outcome::Hangs)
        post(own([this] { (maker.outcome == Outcome::Loads ? loaded : failed).emit(); }));
}

std::unique_ptr<WebView> ScriptedWebViews::create() {
    if (!available)
        return nullptr;
    auto view = std::make_unique<View>(*this);
    // The list does not own the view, whose destructor takes it out again.
    open.push_back(view.get());
    return view;
}

} // namespace kelmora::test
