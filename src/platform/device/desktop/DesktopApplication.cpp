#include "platform/device/Application.h"
#include "platform/device/desktop/Forms.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusReply>
#include <QGuiApplication>
#include <QThreadPool>
#include <QWindow>

#include <limits>

namespace kelmora::desktop {
namespace {

/// The app is in the background while its window is minimised. Merely losing the focus does not count: a player
/// waiting for a turn in another window still wants to hear it.
class DesktopApplication : public Application, public QObject {
public:
    explicit DesktopApplication(ScreenSaver screenSaver) : screenSaver_(std::move(screenSaver)) {
        worker_.setMaxThreadCount(1);
        connect(qGuiApp, &QGuiApplication::focusWindowChanged, this, [this](QWindow* window) {
            if (!window || window->transientParent())
                return;
            disconnect(watching_);
            watching_ = connect(window, &QWindow::windowStateChanged, this, &DesktopApplication::onWindowState);
        });
    }

    void setKeepAwake(bool keep) override {
        keepAwake_ = keep;
        holdScreenSaver();
    }

protected:
    void stopLoop() override { QCoreApplication::exit(exitStatus()); }

private:
    void onWindowState(Qt::WindowState state) {
        const bool minimised = state == Qt::WindowMinimized;
        if (std::exchange(minimised_, minimised) == minimised)
            return;
        holdScreenSaver();
        (minimised ? deactivated : activated).emit();
    }

    /// The calls are made in order, so a release waits for the cookie that it gives back.
    void holdScreenSaver() {
        const bool hold = keepAwake_ && !minimised_;
        if (std::exchange(holding_, hold) != hold)
            worker_.start([this, hold] {
                if (hold)
                    cookie_ = screenSaver_.inhibit();
                else if (cookie_)
                    screenSaver_.release(*cookie_);
            });
    }

    const ScreenSaver screenSaver_;
    QMetaObject::Connection watching_;
    bool minimised_ = false;
    bool keepAwake_ = false;
    bool holding_ = false;
    /// The worker's own.
    std::optional<unsigned> cookie_;
    QThreadPool worker_;
};

QDBusMessage callScreenSaver(const QString& method, const QVariantList& arguments) {
    auto call = QDBusMessage::createMethodCall("org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver",
                                               "org.freedesktop.ScreenSaver", method);
    call.setArguments(arguments);
    // After a time-out the cookie would be lost, and the screen lit until the app ends.
    return QDBusConnection::sessionBus().call(call, QDBus::Block, std::numeric_limits<int>::max());
}

} // namespace

ScreenSaver systemScreenSaver() {
    const auto inhibit = []() -> std::optional<unsigned> {
        const QString name = QGuiApplication::applicationDisplayName();
        const QDBusReply<uint> cookie = callScreenSaver("Inhibit", {name, name});
        return cookie.isValid() ? std::optional(cookie.value()) : std::nullopt;
    };
    return {inhibit, [](unsigned cookie) { callScreenSaver("UnInhibit", {cookie}); }};
}

void installApplication(ScreenSaver screenSaver) {
    Application::install<DesktopApplication>(std::move(screenSaver));
}

} // namespace kelmora::desktop
