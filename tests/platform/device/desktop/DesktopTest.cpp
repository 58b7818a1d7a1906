/*
 * Runs the desktop's window, screen, sound and photo code against replacements for the system
 * around it. For the screen, a function answers the D-Bus calls and notes them in asked. For
 * sound, a pulseaudio is started on a socket of its own and its output is compared with the sound
 * files. For photos, the tests operate the dialogs that come up. Answers and window changes arrive
 * through the event loop, so a step is followed by settle() or waitFor() before its result is
 * read.
 */
#include "platform/device/Desktop.h"

#include "platform/audio/Audio.h"
#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/PhotoSource.h"
#include "platform/device/desktop/Forms.h"
#include "support/platform/WindowTest.h"

#include <QDBusMessage>
#include <QFileDialog>
#include <QLineEdit>
#include <QLocalSocket>
#include <QPluginLoader>
#include <QProcess>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QVideoFrame>
#include <QVideoSink>

namespace kelmora::test {
namespace {

struct DesktopTest : WindowTest {
    /// The app learns of its window when that gets the focus.
    void focus() {
        // Another window takes the focus first, so the test's window gains it anew even if it was
        // active already.
        QWidget other;
        for (QWidget* active : {&other, static_cast<QWidget*>(&window)}) {
            active->show();
            active->activateWindow();
            settle();
        }
    }

    void turn(std::initializer_list<Qt::WindowState> states) {
        for (const Qt::WindowState state : states) {
            window.setWindowState(state);
            settle();
        }
    }

    /// A session with only one of the services that keep the screen lit. It notes what it is asked, with the number at
    /// the end.
    void startSession(const QString& present) {
        // The first Inhibit granted returns cookie 7 and the next 8. A call to an absent service
        // fails and uses up no number.
        desktop::installApplication([this, present, cookie = 6u](const QString& service, const QString& method,
                                                                 const QVariantList& arguments) mutable {
            // Needs at least one argument. A release ends with its cookie and is noted as
            // "UnInhibit 7", while a request that ends in a text is noted by its method alone.
            const bool counts = arguments.last().typeId() == QMetaType::UInt;
            asked += counts ? method + ' ' + arguments.last().toString() : method;
            const auto call = QDBusMessage::createMethodCall(service, "/", {}, method);
            if (service != present)
                return QDBusPendingCall::fromError({QDBusError::ServiceUnknown, service});
            return QDBusPendingCall::fromCompletedCall(method == "Inhibit" ? call.createReply(++cookie)
                                                                           : call.createReply());
        });
        focus();
    }

    QStringList asked;
};

// The condition is tried again and again while events are handled. After 20 s without success the
// result is false.
bool waitFor(const std::function<bool()>& condition) {
    return QTest::qWaitFor(condition, 20'000);
}

/// A sound server of the test's own. It hands over what its only device is given, as fast as that is taken.
class SoundServer {
public:
    SoundServer() {
        qputenv("PULSE_SERVER", address_.toUtf8());
        // A bus takes only one sound server, and that may be the developer's own.
        qputenv("DBUS_SESSION_BUS_ADDRESS", "none:");
    }
    ~SoundServer() { stop(); }

    bool start() {
        // The sink writes raw samples to the server's standard output, where hears() collects
        // them. The format has to be that of the sound files, or the bytes would differ after
        // conversion.
        process_.start("pulseaudio", {"-n", "--daemonize=no", "--use-pid-file=no", "--exit-idle-time=-1", "-L",
                                      "module-native-protocol-unix auth-anonymous=1 socket=" + address_, "-L",
                                      "module-pipe-sink file=/dev/stdout format=s16le rate=22050 channels=1"});
        // The process runs before its socket takes connections, so connecting is tried until it
        // works.
        return waitFor([&] {
            QLocalSocket client;
            client.connectToServer(address_);
            return client.waitForConnected();
        });
    }

    void stop() {
        process_.kill();
        // Without this wait a following start() could find the old process still running, and
        // QProcess would refuse to start another.
        process_.waitForFinished();
    }

    /// Whether the sound has arrived once more, unaltered and without a gap.
    bool hears(const std::string& sound) {
        constexpr int WAV_HEADER = 44;
        const auto samples = QByteArray::fromStdString(resources::read("sounds/" + sound + ".wav")->substr(WAV_HEADER));
        heard_ += process_.readAllStandardOutput();
        const qsizetype at = heard_.indexOf(samples);
        // Without a match, as many bytes as the sound has are kept, so one that has arrived in
        // part can still be completed. After a match, all up to its end is dropped, so it cannot
        // count twice.
        heard_ = at < 0 ? heard_.right(samples.size()) : heard_.mid(at + samples.size());
        return at >= 0;
    }

    /// It gives out silence for as long as a stream is open.
    bool sleeps() {
        // Output that came earlier is dropped, so that only the next 200 ms decide.
        process_.readAllStandardOutput();
        return !process_.waitForReadyRead(200);
    }

private:
    QTemporaryDir folder_;
    // Made from folder_, which therefore has to be declared first.
    const QString address_ = folder_.filePath("socket");
    QProcess process_;
    QByteArray heard_;
};

TEST_F(DesktopTest, OnlyMinimisingPutsTheAppInTheBackground) {
    installDesktopDevice();
    std::string heard;
    Application::get().activated.connect(own([&] { heard += "front "; }));
    Application::get().deactivated.connect(own([&] { heard += "back "; }));
    focus();
    // Neither maximising nor the loss of focus in focus() is heard. Minimising gives "back " and
    // restoring gives "front ".
    turn({Qt::WindowMaximized, Qt::WindowMinimized, Qt::WindowNoState});
    EXPECT_EQ(heard, "back front ");
}

TEST_F(DesktopTest, TheScreenStaysLitWhileTheWindowIsOpenAndEachCookieIsGivenBack) {
    startSession("org.freedesktop.ScreenSaver");
    for (int activation = 0; activation < 2; ++activation)
        Application::get().setKeepAwake(true);
    turn({Qt::WindowMinimized, Qt::WindowNoState});
    // Asking twice makes one request, which gets cookie 7. Minimising gives that back, and
    // restoring asks again and gets 8.
    EXPECT_EQ(asked, QStringList({"Inhibit", "UnInhibit 7", "Inhibit"}));
    asked.clear();
    // The answers come from the loop, so after all three changes.
    for (const bool keep : {false, true, false})
        Application::get().setKeepAwake(keep);
    settle();
    // Cookie 8 belongs to the hold that was open. The new request gets 9 when it is no longer
    // wanted, so 9 is given back as well.
    EXPECT_EQ(asked, QStringList({"Inhibit", "UnInhibit 8", "UnInhibit 9"}));
}

TEST_F(DesktopTest, WithoutAScreenSaverToAskTheSessionIsKeptFromIdling) {
    startSession("org.gnome.SessionManager");
    Application::get().setKeepAwake(true);
    settle();
    turn({Qt::WindowMinimized, Qt::WindowNoState});
    // Each hold tries the screen saver first, which fails, and then the session manager. The 8
    // after Inhibit is the last argument of that call and not a cookie; the first cookie is 7.
    EXPECT_EQ(asked, QStringList({"Inhibit", "Inhibit 8", "Uninhibit 7", "Inhibit", "Inhibit 8"}));
    asked.clear();
    // Nothing is asked of the second service for a hold that has ended before the first one's answer.
    for (const bool keep : {false, true, false})
        Application::get().setKeepAwake(keep);
    settle();
    EXPECT_EQ(asked, QStringList({"Inhibit", "Uninhibit 8"}));
}

TEST_F(DesktopTest, EverySoundIsHeardWholeAndEachSilenceIsLoggedOnce) {
    SoundServer server;
    desktop::installSpeaker();
    const auto silences = [] {
        return std::ranges::count(loggedLines(), "No sound server or device: the app is silent until there is one");
    };
    for (const int outage : {1, 2}) {
        for (int sound = 0; sound < 2; ++sound)
            EXPECT_TRUE(audio::play("ClickSound"));
        // Two sounds in one outage give a single line, and the second outage adds one more. The
        // first outage is checked even where pulseaudio is not installed.
        EXPECT_TRUE(waitFor([&] { return silences() == outage; }));
        if (QStandardPaths::findExecutable("pulseaudio").isEmpty())
            GTEST_SKIP() << "pulseaudio is not installed";
        ASSERT_TRUE(server.start());
        for (int sound = 1; sound <= 5; ++sound) {
            audio::play("ClickSound");
            EXPECT_TRUE(waitFor([&] { return server.hears("ClickSound"); })) << sound;
        }
        audio::loop("ChatSound")->stop();
        EXPECT_TRUE(waitFor([&] { return server.sleeps(); })) << "a stream was left open";
        EXPECT_EQ(silences(), outage);
        server.stop();
    }
}

TEST_F(DesktopTest, TheGalleryHandsOverTheChosenFileOrNothing) {
    desktop::installPhotoSources();
    const auto choose = [this](const std::optional<std::string>& file) {
        // Starts as a failure, so a callback that does not run is not taken for an answer.
        PhotoResult result{.outcome = PhotoResult::Outcome::Failed};
        Gallery::get().open(own([&](const PhotoResult& answer) { result = answer; }));
        settle();
        auto& dialog = dynamic_cast<QFileDialog&>(*QApplication::activeModalWidget());
        EXPECT_TRUE(dialog.nameFilters().first().contains("*.JPG")) << "some systems tell the spellings apart";
        EXPECT_EQ(dialog.supportedSchemes(), QStringList("file")) << "KDE offers what only its own programs can read";
        dialog.findChild<QLineEdit*>()->setText(QString::fromStdString(file.value_or("")));
        // QFileDialog has done() protected while QDialog has it public. As it is virtual, the file
        // dialog's version still runs.
        static_cast<QDialog&>(dialog).done(file ? QDialog::Accepted : QDialog::Rejected);
        settle();
        return result;
    };
    EXPECT_EQ(choose(resources::locate("icon.png")).encoded.size(), resources::read("icon.png")->size());
    EXPECT_EQ(choose(std::nullopt).outcome, PhotoResult::Outcome::Cancelled);
}

TEST_F(DesktopTest, TheCameraTakesAPictureOnlyOnceItShowsOne) {
    // The other one leaks. Without any that it knows, Qt ends the program.
    qputenv("QT_MEDIA_BACKEND", "ffmpeg");
    if (!QPluginLoader("multimedia/ffmpegmediaplugin").load())
        GTEST_SKIP() << "Qt has been built without FFmpeg";
    desktop::installPhotoSources();
    if (Camera::get().isSupported())
        GTEST_SKIP() << "the developer's own camera would go on";
    for (const bool works : {false, true}) {
        std::optional<PhotoResult> result;
        Camera::get().open(own([&](const PhotoResult& answer) { result = answer; }));
        QWidget& dialog = *QApplication::activeModalWidget();
        // Without a camera Qt may show a picture of its own.
        auto& sink = *dialog.findChild<QVideoSink*>();
        // While the sink is blocked it announces no frame, so the dialog has no picture and the
        // first Return must not bring an answer.
        sink.blockSignals(true);
        const auto press = [&](Qt::Key key) {
            settle();
            QTest::keyClick(dialog.focusWidget(), key);
            settle();
        };
        press(Qt::Key_Return);
        ASSERT_FALSE(result);
        sink.blockSignals(false);
        if (works) {
            sink.setVideoFrame(QVideoFrame({{64, 48}, QVideoFrameFormat::Format_BGRX8888}));
            // An empty frame after the picture must not take it away: Return still has to give
            // Picked.
            sink.setVideoFrame({});
        }
        press(works ? Qt::Key_Return : Qt::Key_Escape);
        ASSERT_TRUE(result);
        EXPECT_EQ(result->outcome, works ? PhotoResult::Outcome::Picked : PhotoResult::Outcome::Cancelled);
    }
}

} // namespace
} // namespace kelmora::test
