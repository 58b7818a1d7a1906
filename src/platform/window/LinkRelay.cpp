#include "platform/window/LinkRelay.h"

#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/window/StageWindow.h"

#include <QDir>
#include <QLocalSocket>
#include <QStandardPaths>

namespace kelmora {
namespace {

constexpr int PATIENCE_MS = 1000;

/// In the user's private runtime folder, since the path of a socket must be short.
QString socketPath() {
    const QString data = QDir(QString::fromStdString(resources::dataDirectory())).canonicalPath();
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/kelmora-" +
           QString::number(qHash(data), 16);
}

bool reach(QLocalSocket& socket, const QString& path) {
    socket.connectToServer(path);
    return socket.waitForConnected(PATIENCE_MS);
}

void deliver(const std::string& link) {
    if (link.empty())
        return;
    if (StageWindow* window = StageWindow::current()) {
        window->setWindowState(window->windowState() & ~Qt::WindowMinimized);
        window->raise();
        window->activateWindow();
    }
    Application::get().invoked.emit({"notification", {link}});
}

} // namespace

bool LinkRelay::handOver(const std::string& link) {
    QLocalSocket socket;
    return reach(socket, socketPath()) && socket.write(link.data(), std::ssize(link)) > 0 &&
           socket.waitForBytesWritten(PATIENCE_MS);
}

LinkRelay::LinkRelay() {
    const QString path = socketPath();
    if (QLocalSocket other; reach(other, path))
        return;
    // An app that was killed has left its socket behind.
    QLocalServer::removeServer(path);
    server_.setSocketOptions(QLocalServer::UserAccessOption);
    server_.listen(path);
    QObject::connect(&server_, &QLocalServer::newConnection, [this] {
        QLocalSocket* socket = server_.nextPendingConnection();
        QObject::connect(socket, &QLocalSocket::readChannelFinished, socket, [socket] {
            deliver(socket->readAll().toStdString());
            socket->deleteLater();
        });
    });
}

} // namespace kelmora
