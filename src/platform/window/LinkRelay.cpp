#include "platform/window/LinkRelay.h"

#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/window/StageWindow.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QLocalSocket>
#include <QStandardPaths>
#include <QThread>

#include <sys/file.h>

namespace kelmora {
namespace {

/// The other app may itself be starting.
constexpr int PATIENCE_MS = 10'000;
constexpr int RETRY_MS = 50;

/// Ends a link on its way, and is the answer to it.
constexpr char END = '\0';

/// In the user's private runtime folder, since the path of a socket must be short.
QString socketPath() {
    const QString data = QDir(QString::fromStdString(resources::dataDirectory())).canonicalPath();
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/kelmora-" +
           QString::number(qHash(data), 16);
}

/// Only the answer counts: an app that is ending still lets others connect.
bool handOver(const std::string& link, const QDeadlineTimer& patience) {
    QLocalSocket socket;
    socket.connectToServer(socketPath());
    if (!socket.waitForConnected(static_cast<int>(patience.remainingTime())))
        return false;
    socket.write((link + END).data(), std::ssize(link) + 1);
    return socket.waitForReadyRead(static_cast<int>(patience.remainingTime()));
}

void deliver(const std::string& link) {
    if (StageWindow* window = StageWindow::current()) {
        window->setWindowState(window->windowState() & ~Qt::WindowMinimized);
        window->raise();
        window->activateWindow();
    }
    if (!link.empty())
        Application::get().invoked.emit({"notification", {link}});
}

void receive(QLocalSocket& socket) {
    const QByteArray data = socket.peek(socket.bytesAvailable());
    if (!data.endsWith(END))
        return;
    socket.readAll();
    socket.putChar(END);
    socket.disconnectFromServer();
    deliver(data.chopped(1).toStdString());
}

} // namespace

bool LinkRelay::claim(const std::string& link) {
    for (const QDeadlineTimer patience(PATIENCE_MS); !patience.hasExpired(); QThread::msleep(RETRY_MS)) {
        if (lockFolder()) {
            listen();
            return true;
        }
        if (handOver(link, patience))
            return false;
    }
    throw std::runtime_error("another one is running on " + resources::dataDirectory() + " and does not answer");
}

/// The system frees the lock however the app ends. Where there can be none, the app runs without.
bool LinkRelay::lockFolder() {
    if (!lock_.isOpen()) {
        lock_.setFileName(QString::fromStdString(resources::dataDirectory() + "/lock"));
        lock_.open(QIODevice::ReadWrite);
    }
    return flock(lock_.handle(), LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

void LinkRelay::listen() {
    // An app that was killed has left its socket behind.
    QLocalServer::removeServer(socketPath());
    server_.setSocketOptions(QLocalServer::UserAccessOption);
    server_.listen(socketPath());
    QObject::connect(&server_, &QLocalServer::newConnection, [this] {
        QLocalSocket* socket = server_.nextPendingConnection();
        QObject::connect(socket, &QLocalSocket::readyRead, socket, [socket] { receive(*socket); });
        QObject::connect(socket, &QLocalSocket::disconnected, socket, &QObject::deleteLater);
    });
}

} // namespace kelmora
