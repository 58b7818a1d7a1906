#include "platform/device/Application.h"
#include "platform/device/desktop/Forms.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusReply>
#include <QGuiApplication>
#include <QPointer>
#include <QWindow>

#include <limits>
#include <memory>

namespace kelmora::desktop {
namespace {

constexpr auto SCREEN_SAVER = "org.freedesktop.ScreenSaver";
constexpr auto SESSION_MANAGER = "org.gnome.SessionManager";
constexpr uint SESSION_IS_IDLE = 8;

/// The app is in the background while its window is minimised. Merely losing the focus does not count: a player
/// waiting for a turn in another window still wants to hear it.
class DesktopApplication : public Application, public QObject {
public:
    explicit DesktopApplication(CallService callService) : callService_(std::move(callService)) {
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
        if (hold == (hold_ != nullptr))
            return;
        hold_ = hold ? std::make_unique<QObject>() : nullptr;
        const QString name = QGuiApplication::applicationDisplayName();
        if (hold)
            inhibit(SCREEN_SAVER, {name, name}, "UnInhibit");
    }

    void inhibit(const QString& service, const QVariantList& arguments, const QString& release) {
        const auto* watcher = new QDBusPendingCallWatcher(callService_(service, "Inhibit", arguments), this);
        // The hold may have ended by the time of the answer. Another watcher, made then, could miss that.
        const auto onAnswer = [=, this, hold = QPointer(hold_.get())](QDBusPendingCallWatcher* answer) {
            answer->deleteLater();
            const QDBusReply<uint> cookie = *answer;
            const auto giveBack = [=, this] { callService_(service, release, {cookie.value()}); };
            if (cookie.isValid() && hold)
                connect(hold, &QObject::destroyed, this, giveBack, Qt::QueuedConnection);
            else if (cookie.isValid())
                giveBack();
            else if (hold && service == SCREEN_SAVER) // as on MATE
                inhibit(SESSION_MANAGER, {arguments[0], 0U, arguments[1], SESSION_IS_IDLE}, "Uninhibit");
        };
        connect(watcher, &QDBusPendingCallWatcher::finished, this, onAnswer);
    }

    const CallService callService_;
    QMetaObject::Connection watching_;
    bool minimised_ = false;
    bool keepAwake_ = false;
    /// Lives for as long as the screen is to stay lit.
    std::unique_ptr<QObject> hold_;
};

} // namespace

QDBusPendingCall callSystemService(const QString& service, const QString& method, const QVariantList& arguments) {
    // Those that are called here name their object and its interface alike.
    auto call = QDBusMessage::createMethodCall(service, '/' + QString(service).replace('.', '/'), service, method);
    call.setArguments(arguments);
    // After a time-out the cookie would be lost, and the screen lit until the app ends.
    return QDBusConnection::sessionBus().asyncCall(call, std::numeric_limits<int>::max());
}

void installApplication(CallService callService) {
    Application::install<DesktopApplication>(std::move(callService));
}

} // namespace kelmora::desktop
