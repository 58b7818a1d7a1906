/*
 * Runs the real launcher in child processes and judges each by its exit code and by what it wrote
 * to stderr. The app under launch() prints each invocation, then does the test's action once
 * active, and prints "saved" when exiting, so a pattern ending in "saved" proves an orderly end.
 * The last tests also use LinkRelay in the test process itself: a successful claim makes it the
 * running app for its data folder, and later starts reach it and end.
 */
#include "platform/window/Launcher.h"

#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/Files.h"
#include "platform/time/Timer.h"
#include "platform/window/LinkRelay.h"
#include "platform/window/StageWindow.h"

#include <gmock/gmock.h>

#include <QGuiApplication>
#include <QSocketNotifier>
#include <QTest>
#include <QTimer>

#include <csignal>
#include <filesystem>
#include <iostream>
#include <sys/wait.h>
#include <thread>

namespace kelmora {
namespace {

/// For a child process: runs the launcher around an app that tells its lifecycle on stderr and, once active, does
/// `whenActive`.
[[noreturn]] void launch(std::vector<std::string> words, const std::function<void()>& whenActive = {}) {
    // A child that hangs is ended by SIGALRM after a minute instead of blocking the whole run.
    alarm(60);
    // Qt allows one application object per process, and the fork has copied the parent's.
    delete QCoreApplication::instance();
    words.insert(words.begin(), {"kelmora", "--data-dir", resources::dataDirectory()});
    std::vector<char*> argv;
    // The pointers lead into the strings of words, which must not change from here on.
    for (std::string& word : words)
        argv.push_back(word.data());
    // Leaves without the destructors and exit handlers that the child copied from the test
    // process.
    std::_Exit(runApp(static_cast<int>(argv.size()), argv.data(), [&] {
        Application& application = Application::get();
        application.invoked.connect(appOwner().own([](const Invocation& call) {
            std::cerr << call.reason << '(' << (call.arguments.empty() ? "" : call.arguments[0]) << ") ";
        }));
        application.activated.connect(appOwner().own(whenActive));
        application.exiting.connect(appOwner().own([] { std::cerr << "saved"; }));
    }));
}

TEST(Launcher, TheSystemsSignalsEndTheAppInGoodOrder) {
    for (const int number : {SIGTERM, SIGINT, SIGHUP}) {
        const auto run = [number] {
            // By default each of these signals kills the process, so exit code 0 shows that the
            // launcher handles them itself.
            std::signal(number, SIG_DFL);
            launch({}, [number] { std::raise(number); });
        };
        EXPECT_EXIT(run(), testing::ExitedWithCode(0), R"(standard\(\) .*saved)") << number;
    }
}

TEST(Launcher, HandsOverTheLinkAndRunsTheClockUntilTheAppExits) {
    // The call waits on the Scheduler, so exit code 3 appears only if the launcher keeps that
    // clock moving.
    const auto exitSoon = [] { after(20ms, appOwner().own([] { Application::get().exit(3); })); };
    EXPECT_EXIT(launch({"kelmora://table?feed=1"}, exitSoon), testing::ExitedWithCode(3),
                R"(notification\(kelmora://table\?feed=1\) .*saved)");
}

TEST(Launcher, AReleaseThatWaitedOutAStallComesBeforeTheLongPressItPrevents) {
    const auto run = [] {
        launch({}, [] {
            // Static because the callbacks use them after this function has returned.
            static int display[2];
            static Timer hold;
            if (pipe(display) != 0)
                return;
            // Due at 50ms, in the middle of the 100ms stall, so that after it the long press and
            // the release are both waiting. The release must win, or "held " would stand between
            // "1 " and "saved".
            hold.startOnce(50ms, appOwner().own([] { std::cerr << "held "; }));
            auto* input = new QSocketNotifier(display[0], QSocketNotifier::Read, qApp);
            // Qt hands on what it reads in the loop's next round.
            const auto release = [] {
                hold.stop();
                Application::get().exit();
            };
            QObject::connect(input, &QSocketNotifier::activated, qApp, release, Qt::QueuedConnection);
            // As the window's painting does.
            QTimer::singleShot(0, [] {
                // Sends the one zero byte that ends the empty string. The printed 1 is the count
                // written and proves that the release was sent.
                std::cerr << write(display[1], "", 1) << ' ';
                std::this_thread::sleep_for(100ms);
            });
        });
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "1 saved");
}

TEST(Launcher, ACountdownStaysTrueThroughAStall) {
    const auto run = [] {
        launch({}, [] {
            static Timer countdown;
            const auto tick = [] {
                if (countdown.ticks() != 1)
                    return;
                // The countdown needs 35 x 10ms = 350ms, so it is overdue when this first tick
                // returns.
                std::this_thread::sleep_for(400ms);
                // Scheduled from a later round of the loop, so that the 200ms begin after the
                // stall. A countdown that merely carried on would still need 34 x 10ms = 340ms and
                // lose to this exit.
                QTimer::singleShot(0, [] { after(200ms, appOwner().own([] { Application::get().exit(); })); });
            };
            countdown.start(10ms, appOwner().own(tick), 35, appOwner().own([] { std::cerr << "ran out "; }));
        });
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "ran out saved");
}

TEST(Launcher, QtSpeaksTheUsersLanguage) {
    const auto run = [] {
        // Without a translation loaded for this locale, the child would print the English source
        // text.
        QLocale::setDefault(QLocale("fr_FR"));
        launch({}, [] {
            std::cerr << QCoreApplication::translate("QFileDialog", "File &name:").toStdString();
            Application::get().exit();
        });
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "Nom de fichier");
}

TEST(Launcher, GivesQtTheDesktopsTokenWhereItLooksOnWayland) {
    const auto run = [] {
        // The token arrives under the name used on X11 and has to be copied to the one Qt reads on
        // Wayland.
        qputenv("DESKTOP_STARTUP_ID", "leave to come forward");
        launch({}, [] {
            std::cerr << qgetenv("XDG_ACTIVATION_TOKEN").toStdString();
            Application::get().exit();
        });
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "leave to come forward");
}

TEST(Launcher, SignsInWithTheDesktopsSessionByTheIdItWaitsFor) {
    const auto run = [] {
        // The first underscore separates id and key, so the second one stays in the key.
        launch({"-session", "2ad1-06e8_1798_37"}, [] {
            std::cerr << qApp->sessionId().toStdString() << ' ' << qApp->sessionKey().toStdString() << ' ';
            Application::get().exit();
        });
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "2ad1-06e8 1798_37 saved");
}

TEST(Launcher, SaysWhyItCannotStart) {
    EXPECT_EXIT(launch({"--size", "big"}), testing::ExitedWithCode(2), "--size takes");
    const auto withoutDisplay = [] {
        // QT_QPA_PLATFORM goes too, since it could name a platform that needs no display.
        for (const char* name : {"QT_QPA_PLATFORM", "DISPLAY", "WAYLAND_DISPLAY"})
            qunsetenv(name);
        launch({});
    };
    EXPECT_EXIT(withoutDisplay(), testing::ExitedWithCode(1), "no display");
}

TEST(Launcher, LaterStartsShowTheRunningAppAndEnd) {
    // SIGKILL leaves no chance to clean up, so the claim below must succeed in spite of what this
    // child left behind.
    EXPECT_EXIT(launch({}, [] { std::raise(SIGKILL); }), testing::KilledBySignal(SIGKILL), "") << "leaves its lock";
    namespace fs = std::filesystem;
    const fs::path folder = resources::dataDirectory();
    // Opened to everybody on purpose: the claim has to narrow the folder to 0700 and the lock to
    // 0600.
    fs::permissions(folder, fs::perms::all);
    fs::permissions(folder / "lock", fs::perms(0666));
    LinkRelay running;
    ASSERT_TRUE(running.claim(""));
    EXPECT_EQ(fs::status(folder).permissions(), fs::perms::owner_all) << "another user could hold the lock";
    EXPECT_EQ(fs::status(folder / "lock").permissions(), fs::perms(0600));
    std::vector<std::string> received;
    Owner owner;
    Application::get().invoked.connect(owner.own([&](const Invocation& call) { received = call.arguments; }));

    testing::internal::CaptureStderr();
    // Before the window paints: a fork would lose the threads that Qt starts for that.
    std::vector<pid_t> starts;
    // One start brings no link and the other brings one. The child never returns from launch(), so
    // only the parent continues the loop.
    for (const std::vector<std::string>& words : {{}, std::vector<std::string>{"kelmora://table?feed=1"}})
        if (starts.emplace_back(fork()) == 0) {
            qputenv("DESKTOP_STARTUP_ID", "leave to come forward");
            launch(words);
        }
    StageWindow window;
    window.setWindowState(Qt::WindowMinimized);
    for (const pid_t start : starts) {
        int status = 0;
        // Polls instead of blocking, because this process must keep handling events to hear the
        // starts and raise its window.
        while (waitpid(start, &status, WNOHANG) == 0)
            QTest::qWait(1);
        EXPECT_EQ(status, 0);
    }
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::EndsWith("its window has been raised.\n"));
    EXPECT_FALSE(window.isMinimized());
    // The variable was set in the children only, so the token must have come over with their
    // message.
    EXPECT_EQ(qgetenv("XDG_ACTIVATION_TOKEN"), "leave to come forward");
    EXPECT_EQ(received, std::vector<std::string>{"kelmora://table?feed=1"});

    // The first folder is still claimed by running, which must not matter to another one.
    resources::setDataDirectory(resources::dataDirectory() + "/other");
    EXPECT_TRUE(LinkRelay().claim("")) << "on a data folder of its own";
    resources::setDataDirectory(resources::dataDirectory() + "/without");
    // A directory of that name keeps the lock file from being created, and the app must start all
    // the same.
    fs::create_directory(resources::dataDirectory() + "/lock");
    EXPECT_TRUE(LinkRelay().claim("")) << "where there can be no lock";
}

TEST(LinkRelay, ClosesOnlyAFolderWithoutTheFilesOfOthers) {
    namespace fs = std::filesystem;
    // Group members may write here and new files inherit the group, as in a folder that several
    // users share.
    constexpr fs::perms SHARED{02775};
    const std::string home = resources::dataDirectory();
    for (const std::string file : {"", "qxmobile.qxreg.damaged2", "photo.png", ".hidden"}) {
        resources::setDataDirectory(home + "/with" + file);
        const fs::path folder = resources::dataDirectory();
        if (!file.empty())
            files::writeAtomically(folder / file, {});
        fs::permissions(folder, SHARED);
        // The second claim finds the lock file of the first, which must not count as somebody
        // else's file.
        for (int start = 0; start < 2; ++start)
            EXPECT_TRUE(LinkRelay().claim(""));
        // A folder that is empty or holds a file named like the app's own is closed to others; the
        // photo and the hidden file keep it shared.
        const bool own = file.empty() || file.starts_with("qxmobile");
        EXPECT_EQ(fs::status(folder).permissions(), own ? fs::perms::owner_all : SHARED) << file;
        EXPECT_EQ(fs::status(folder / "lock").permissions(), fs::perms(0600)) << file;
    }
}

} // namespace
} // namespace kelmora
