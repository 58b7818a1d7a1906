#include "platform/audio/Speaker.h"
#include "platform/audio/Wav.h"
#include "platform/core/Log.h"
#include "platform/device/Files.h"
#include "platform/device/desktop/Forms.h"

#include <QThreadPool>

#include <atomic>
#include <pulse/pulseaudio.h>

namespace kelmora::desktop {
namespace {

using Clock = std::chrono::steady_clock;

constexpr std::size_t MAX_SOUNDS = 24;
/// An effect that comes later than this belongs to nothing on the screen any more.
constexpr std::chrono::seconds PATIENCE{1};
/// What the server holds of a sound: enough for a busy computer, and a new volume is still heard at once.
constexpr pa_usec_t BUFFER = 150 * PA_USEC_PER_MSEC;

struct Sound {
    const std::string file;
    const bool looping;
    std::atomic<double> volume;
    const Clock::time_point asked = Clock::now();

    // The rest is touched under the lock of libpulse's loop only.
    bool stopped = false;
    Bytes content;
    Wav wav;
    std::size_t position = 0;
    /// None while the sound waits for a server.
    pa_stream* stream = nullptr;
};

/// Gives each sound a stream of its own on no named device: the server mixes them, and moves them when the user chooses
/// another. The app's thread never waits for libpulse, which may take long to find or start a server.
class SoundServer {
public:
    /// Never destroyed: its threads run until the process ends.
    static SoundServer& get() {
        static auto* const server = new SoundServer;
        return *server;
    }

    void play(const std::shared_ptr<Sound>& sound) {
        request([=, this] {
            if (!load(*sound) || (sounds_.size() >= MAX_SOUNDS && !sound->looping))
                return;
            sounds_.push_back(sound);
            if (!context_ || !PA_CONTEXT_IS_GOOD(pa_context_get_state(context_)))
                connect();
            openStreams();
        });
    }

    void stop(const std::shared_ptr<Sound>& sound) {
        request([=, this] {
            sound->stopped = true;
            if (sound->stream)
                close(sound->stream);
            else
                std::erase(sounds_, sound);
        });
    }

private:
    SoundServer() {
        worker_.setMaxThreadCount(1);
        pa_threaded_mainloop_start(loop_);
    }

    void request(std::function<void()> what) {
        worker_.start([=, this] {
            pa_threaded_mainloop_lock(loop_);
            what();
            pa_threaded_mainloop_unlock(loop_);
        });
    }

    static bool load(Sound& sound) {
        sound.content = files::read(sound.file).value_or(Bytes());
        const std::string_view content(reinterpret_cast<const char*>(sound.content.data()), sound.content.size());
        sound.wav = Wav::parse(content).value_or(Wav());
        return !sound.wav.data.empty();
    }

    void connect() {
        if (context_)
            pa_context_unref(context_);
        context_ = pa_context_new(pa_threaded_mainloop_get_api(loop_), "Kelmora");
        pa_context_set_state_callback(
            context_, [](pa_context*, void*) { get().onContext(); }, nullptr);
        // Only the first attempt may start a server. One that has gone since was ended by somebody.
        pa_context_connect(context_, nullptr, std::exchange(flags_, PA_CONTEXT_NOAUTOSPAWN), nullptr);
    }

    void onContext() {
        openStreams();
        if (PA_CONTEXT_IS_GOOD(pa_context_get_state(context_)))
            return;
        logSilence();
        std::erase_if(sounds_, [](const auto& sound) { return !sound->stream && !sound->looping; });
    }

    /// Also for the loops that have waited for a server. What is in a format that libpulse rejects is dropped.
    void openStreams() {
        if (pa_context_get_state(context_) == PA_CONTEXT_READY)
            std::erase_if(sounds_, [this](const auto& sound) { return !sound->stream && !open(*sound); });
    }

    bool open(Sound& sound) {
        const pa_sample_spec format{PA_SAMPLE_S16LE, sound.wav.rate, std::uint8_t(sound.wav.channels)};
        sound.stream = pa_stream_new(context_, "Sound", &format, nullptr);
        if (!sound.stream)
            return false;
        pa_stream_set_state_callback(
            sound.stream, [](pa_stream*, void* sound) { get().onStream(*static_cast<Sound*>(sound)); }, &sound);
        pa_stream_set_write_callback(
            sound.stream, [](pa_stream*, std::size_t bytes, void* sound) { feed(*static_cast<Sound*>(sound), bytes); },
            &sound);
        constexpr std::uint32_t USUAL = -1;
        const pa_buffer_attr buffer{USUAL, std::uint32_t(pa_usec_to_bytes(BUFFER, &format)), USUAL, USUAL, USUAL};
        // On a suspended device a sound would wait, to be heard with all the others when that wakes.
        const auto flags = pa_stream_flags_t(PA_STREAM_ADJUST_LATENCY | PA_STREAM_FAIL_ON_SUSPEND);
        pa_stream_connect_playback(sound.stream, nullptr, &buffer, flags, nullptr, nullptr);
        return true;
    }

    void onStream(Sound& sound) {
        const pa_stream_state_t state = pa_stream_get_state(sound.stream);
        if (state == PA_STREAM_READY) {
            isSilent_ = false;
            if (sound.stopped || (!sound.looping && Clock::now() > sound.asked + PATIENCE))
                close(sound.stream);
        }
        if (PA_STREAM_IS_GOOD(state))
            return;
        if (state == PA_STREAM_FAILED) {
            logSilence();
            // A server that hung may yet make the stream, and only the connection's end takes that off the device.
            if (pa_context_errno(context_) == PA_ERR_TIMEOUT)
                request([this, hung = context_] {
                    if (context_ == hung)
                        pa_context_disconnect(hung);
                });
        }
        pa_stream_unref(std::exchange(sound.stream, nullptr));
        if (!sound.looping || sound.stopped)
            std::erase_if(sounds_, [&](const auto& known) { return known.get() == &sound; });
    }

    static void feed(Sound& sound, std::size_t bytes) {
        // The volume belongs to the samples: the server would remember a stream's for the whole app.
        const double volume = sound.volume;
        std::vector<std::int16_t> samples;
        while (sound.position < sound.wav.size() &&
               (samples.size() * sizeof(std::int16_t) < bytes || samples.size() % sound.wav.channels)) {
            samples.push_back(std::int16_t(sound.wav[sound.position] * volume));
            if (++sound.position == sound.wav.size() && sound.looping)
                sound.position = 0;
        }
        pa_stream_write(sound.stream, samples.data(), samples.size() * sizeof(std::int16_t), nullptr, 0,
                        PA_SEEK_RELATIVE);
        if (sound.position < sound.wav.size())
            return;
        // Closed at once, the stream would take with it what is still to be heard.
        pa_stream_set_write_callback(sound.stream, nullptr, nullptr);
        const auto onHeard = [](pa_stream* stream, int, void*) { close(stream); };
        pa_operation_unref(pa_stream_drain(sound.stream, onHeard, nullptr));
    }

    /// Has no effect while the stream is being made, and is repeated then.
    static void close(pa_stream* stream) {
        pa_stream_set_write_callback(stream, nullptr, nullptr);
        pa_stream_disconnect(stream);
    }

    void logSilence() {
        if (!std::exchange(isSilent_, true))
            QMetaObject::invokeMethod(&appThread_, [] {
                logging::warning("No sound server or device: the app is silent until there is one");
            });
    }

    pa_threaded_mainloop* const loop_ = pa_threaded_mainloop_new();
    QThreadPool worker_;
    QObject appThread_;

    // Under the loop's lock
    pa_context* context_ = nullptr;
    pa_context_flags_t flags_ = PA_CONTEXT_NOFLAGS;
    std::vector<std::shared_ptr<Sound>> sounds_;
    bool isSilent_ = false;
};

class ServerVoice : public Speaker::Voice {
public:
    static inline std::size_t count = 0;

    explicit ServerVoice(std::shared_ptr<Sound> sound) : sound_(std::move(sound)) { ++count; }
    ~ServerVoice() override { --count; }

    void setVolume(double volume) override { sound_->volume = volume; }
    void stop() override { SoundServer::get().stop(sound_); }

private:
    const std::shared_ptr<Sound> sound_;
};

class DesktopSpeaker : public Speaker {
public:
    std::unique_ptr<Voice> start(const std::string& file, double volume, bool looping) override {
        if (ServerVoice::count >= MAX_SOUNDS)
            return nullptr;
        const std::shared_ptr<Sound> sound(new Sound{file, looping, volume});
        SoundServer::get().play(sound);
        return std::make_unique<ServerVoice>(sound);
    }
};

} // namespace

void installSpeaker() {
    Speaker::install<DesktopSpeaker>();
}

} // namespace kelmora::desktop
