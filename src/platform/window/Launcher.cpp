#include "platform/window/Launcher.h"

#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/Desktop.h"
#include "platform/display/Stage.h"
#include "platform/display/TextLayout.h"
#include "platform/time/Scheduler.h"
#include "platform/window/LinkRelay.h"
#include "platform/window/Options.h"
#include "platform/window/StageWindow.h"

#include <QApplication>
#include <QLibraryInfo>
#include <QSocketNotifier>
#include <QTimer>
#include <QTranslator>
#include <QWindow>

#include <csignal>
#include <fcntl.h>
#include <iostream>
#include <unistd.h>

namespace kelmora {
namespace {

constexpr int EXIT_USAGE = 2;

/// Runs the scheduler from Qt's loop, asleep until its next deadline.
class RealClock {
public:
    RealClock() {
        timer_.setSingleShot(true);
        timer_.setTimerType(Qt::PreciseTimer);
        QObject::connect(&timer_, &QTimer::timeout, [this] { runAfterInput(); });
        scheduler_.useRealClock([this] { timer_.start(0); });
        arm();
    }
    ~RealClock() { scheduler_.useRealClock({}); }

private:
    /// What the player did while a frame stalled may still wait in the queue, and his release must come before the long
    /// press that it prevents. So the loop goes round once more, and then runs what was due before that.
    void runAfterInput() {
        if (const auto limit = std::exchange(limit_, std::nullopt)) {
            scheduler_.runUntil(*limit);
            return arm();
        }
        limit_ = scheduler_.now();
        // If the whole process stood still, Qt's other thread has yet to fetch the input from the display.
        constexpr Instant STALL = 50ms;
        const bool stalled = *limit_ - scheduler_.nextDeadline().value_or(*limit_) > STALL;
        timer_.start(stalled ? 5ms : 0ms);
    }

    void arm() {
        // Qt counts milliseconds in an int.
        constexpr Instant LONGEST_SLEEP = 1h;
        if (const auto deadline = scheduler_.nextDeadline())
            timer_.start(std::chrono::ceil<std::chrono::milliseconds>(
                std::clamp(*deadline - scheduler_.now(), Instant::zero(), LONGEST_SLEEP)));
    }

    Scheduler& scheduler_ = Scheduler::getInstance();
    QTimer timer_;
    std::optional<Instant> limit_;
};

/// A signal handler may do almost nothing, so it wakes the loop through a pipe.
void exitOnSignals(QObject& parent) {
    static int ends[2];
    if (pipe2(ends, O_CLOEXEC | O_NONBLOCK) != 0)
        return;
    auto* notifier = new QSocketNotifier(ends[0], QSocketNotifier::Read, &parent);
    QObject::connect(notifier, &QSocketNotifier::activated, [notifier] {
        notifier->setEnabled(false);
        Application::get().exit();
    });
    const auto wake = [](int) { [[maybe_unused]] const auto written = write(ends[1], "", 1); };
    std::signal(SIGTERM, wake);
    std::signal(SIGINT, wake);
    // Under nohup the app is meant to outlive its terminal.
    if (std::signal(SIGHUP, wake) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN);
}

/// Qt closes the windows at the end of the session too, when there is nobody to ask.
class SessionEnd : public QObject {
public:
    using QObject::QObject;

private:
    bool eventFilter(QObject*, QEvent* event) override {
        if (event->type() == QEvent::Quit)
            Application::get().exit();
        return false;
    }
};

/// Everything is painted in software; probing for OpenGL would cost a tenth of a second and tens of megabytes.
std::unique_ptr<QApplication> startQtWithoutOpenGl(char* program, const std::string& session) {
    if (!qEnvironmentVariableIsSet("QT_XCB_GL_INTEGRATION"))
        qputenv("QT_XCB_GL_INTEGRATION", "none");
    // The web engine asks for a shared context even so. That Qt then cannot make one is no news.
    QApplication::setAttribute(Qt::AA_ShareOpenGLContexts);
    static QtMessageHandler print = nullptr;
    print = qInstallMessageHandler([](QtMsgType type, const QMessageLogContext& context, const QString& text) {
        if (!text.contains(u"Cannot create platform OpenGL context"))
            print(type, context, text);
    });
    // Qt signs in with the desktop's session manager. By another id that would go on waiting for the app.
    static char option[] = "-session";
    static std::string id = session;
    static char* words[] = {program, option, id.data(), nullptr};
    static int count = id.empty() ? 1 : 3;
    auto qt = std::make_unique<QApplication>(count, words);
    qInstallMessageHandler(print);
    return qt;
}

/// The file picker's own texts.
void showQtInTheUsersLanguage(QApplication& qt) {
    auto* texts = new QTranslator(&qt);
    if (texts->load(QLocale(), "qtbase", "_", QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QApplication::installTranslator(texts);
}

/// The desktop's waiting pointer stays until it hears that the start is over. On X11 Qt says so with the first window,
/// here one out of sight.
void endStartWithoutWindow() {
    if (QGuiApplication::platformName() != "xcb")
        return;
    QWindow window;
    window.setFlags(Qt::ToolTip);
    window.setGeometry(-1, -1, 1, 1);
    window.show();
}

int openWindow(char** argv, const Options& options, const std::function<void()>& start) {
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM") && qEnvironmentVariableIsEmpty("DISPLAY") &&
        qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY"))
        throw std::runtime_error("there is no display to open a window on");
    // Qt clears them as it starts.
    QByteArray activationToken = qgetenv("XDG_ACTIVATION_TOKEN");
    if (activationToken.isEmpty())
        activationToken = qgetenv("DESKTOP_STARTUP_ID");
    const auto qt = startQtWithoutOpenGl(argv[0], options.session);
    // On Wayland Qt looks for this one alone as the window opens. On X11 it has read the other.
    if (!activationToken.isEmpty() && QGuiApplication::platformName() != "xcb")
        qputenv("XDG_ACTIVATION_TOKEN", activationToken);
    showQtInTheUsersLanguage(*qt);
    QApplication::setApplicationName("Kelmora");
    QApplication::setDesktopFileName("kelmora");
    QApplication::setQuitOnLastWindowClosed(false);
    LinkRelay links;
    if (!links.claim(options.link, activationToken.toStdString())) {
        endStartWithoutWindow();
        std::cerr << "Kelmora is already running, and its window has been raised.\n";
        return EXIT_SUCCESS;
    }
    warnOfMissingFonts();
    installDesktopDevice();
    Application& application = Application::get();
    application.descriptor();
    for (const auto& [name, value] : options.parameters)
        application.setLaunchParameter(name, value);
    Stage::getInstance().setScreen(options.size, options.dpi);

    const RealClock clock;
    exitOnSignals(*qt);
    qt->installEventFilter(new SessionEnd(qt.get()));
    StageWindow window;
    if (!guarded(start))
        return EXIT_FAILURE;
    window.open();
    post(appOwner().own([&] { application.announceLaunch(options.link); }));
    return QApplication::exec();
}

} // namespace

int runApp(int argc, char** argv, const std::function<void()>& start) {
    Options options;
    try {
        options = Options::parse({argv + 1, argv + argc});
    } catch (const std::invalid_argument& error) {
        std::cerr << "kelmora: " << error.what() << " (see --help)\n";
        return EXIT_USAGE;
    }
    try {
        resources::setOverrideDirectory(options.resourceDirectory);
        resources::setDataDirectory(options.dataDirectory);
        if (options.help)
            std::cout << Options::USAGE;
        else if (options.version)
            std::cout << "Kelmora " << Application().descriptor().version << '\n';
        else
            return openWindow(argv, options, start);
        return EXIT_SUCCESS;
    } catch (const std::exception& error) {
        std::cerr << "kelmora: " << error.what() << '\n';
        return EXIT_FAILURE;
    }
}

} // namespace kelmora
