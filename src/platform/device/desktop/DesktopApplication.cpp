#include "platform/device/Application.h"
#include "platform/device/desktop/Forms.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <QDBusReply>
#include <QGuiApplication>
#include <QWindow>

#include <limits>

namespace kelmora::desktop {
namespace {

/// The app is in the background while its window is minimised. Merely losing the focus does not count: a player
/// waiting for a turn in another window still wants to hear it.
class DesktopApplication : public Application, public QObject {
public:
    explicit DesktopApplication(CallScreenSaver callScreenSaver) : callScreenSaver_(std::move(callScreenSaver)) {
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

    void holdScreenSaver() {
        const bool hold = keepAwake_ && !minimised_;
        if (std::exchange(holding_, hold) == hold)
            return;
        if (hold) {
            const QString name = QGuiApplication::applicationDisplayName();
            inhibited_ = callScreenSaver_("Inhibit", {name, name});
            return;
        }
        // The cookie to give back may still be on its way.
        const auto* watcher = new QDBusPendingCallWatcher(inhibited_, this);
        connect(watcher, &QDBusPendingCallWatcher::finished, this, [this](QDBusPendingCallWatcher* answer) {
            if (const QDBusReply<uint> cookie = *answer; cookie.isValid())
                callScreenSaver_("UnInhibit", {cookie.value()});
            answer->deleteLater();
        });
    }

    const CallScreenSaver callScreenSaver_;
    QMetaObject::Connection watching_;
    bool minimised_ = false;
    bool keepAwake_ = false;
    bool holding_ = false;
    QDBusPendingReply<> inhibited_;
};

} // namespace

QDBusPendingCall callSystemScreenSaver(const QString& method, const QVariantList& arguments) {
    auto call = QDBusMessage::createMethodCall("org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver",
                                               "org.freedesktop.ScreenSaver", method);
    call.setArguments(arguments);
    // After a time-out the cookie would be lost, and the screen lit until the app ends.
    return QDBusConnection::sessionBus().asyncCall(call, std::numeric_limits<int>::max());
}

void installApplication(CallScreenSaver callScreenSaver) {
    Application::install<DesktopApplication>(std::move(callScreenSaver));
}

} // namespace kelmora::desktop
