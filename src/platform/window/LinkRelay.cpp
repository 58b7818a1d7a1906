#include "platform/window/LinkRelay.h"

#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/window/StageWindow.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QLocalSocket>
#include <QStandardPaths>
#include <QThread>

#include <filesystem>
#include <sys/file.h>

namespace kelmora {
namespace {

namespace fs = std::filesystem;

constexpr const char* LOCK = "lock";

/// The other app may itself be starting.
constexpr int PATIENCE_MS = 10'000;
constexpr int RETRY_MS = 50;

/// A link goes as "link\ntoken\0", and the last of these is the answer to it.
constexpr char TOKEN = '\n';
constexpr char END = '\0';

/// In the user's private runtime folder, since the path of a socket must be short.
QString socketPath() {
    const QString data = QDir(QString::fromStdString(resources::dataDirectory())).canonicalPath();
    return QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation) + "/kelmora-" +
           QString::number(qHash(data), 16);
}

/// Only the answer counts: an app that is ending still lets others connect.
bool handOver(const std::string& message, const QDeadlineTimer& patience) {
    QLocalSocket socket;
    socket.connectToServer(socketPath());
    if (!socket.waitForConnected(static_cast<int>(patience.remainingTime())))
        return false;
    socket.write(message.data(), std::ssize(message));
    return socket.waitForReadyRead(static_cast<int>(patience.remainingTime()));
}

void deliver(const QByteArray& link, const QByteArray& activationToken) {
    if (StageWindow* window = StageWindow::current())
        window->comeForward(activationToken);
    if (!link.isEmpty())
        Application::get().invoked.emit({"notification", {link.toStdString()}});
}

/// Whether nothing is there but the lock and the settings, with what was set aside or left half written of them.
bool holdsOnlyOwnFiles(const fs::path& folder) {
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(folder, error))
        if (const std::string name = entry.path().filename(); name != LOCK && !name.starts_with(resources::SETTINGS))
            return false;
    return !error;
}

/// Others have no business among the app's files, but may have some in a folder that holds more, or that is everybody's
/// as /tmp is.
void closeToOthers(const fs::path& folder) {
    std::error_code error;
    if ((fs::status(folder, error).permissions() & fs::perms::sticky_bit) == fs::perms::none &&
        holdsOnlyOwnFiles(folder))
        fs::permissions(folder, fs::perms::owner_all, error);
}

void receive(QLocalSocket& socket) {
    const QByteArray data = socket.peek(socket.bytesAvailable());
    if (!data.endsWith(END))
        return;
    socket.readAll();
    socket.putChar(END);
    socket.disconnectFromServer();
    const auto token = data.lastIndexOf(TOKEN);
    deliver(data.first(std::max<qsizetype>(token, 0)), data.sliced(token + 1).chopped(1));
}

} // namespace

bool LinkRelay::claim(const std::string& link, const std::string& activationToken) {
    for (const QDeadlineTimer patience(PATIENCE_MS); !patience.hasExpired(); QThread::msleep(RETRY_MS)) {
        if (lockFolder()) {
            listen();
            return true;
        }
        if (handOver(link + TOKEN + activationToken + END, patience))
            return false;
    }
    throw std::runtime_error("another one is running on " + resources::dataDirectory() + " and does not answer");
}

/// The system frees the lock however the app ends. Where there can be none, the app runs without.
bool LinkRelay::lockFolder() {
    if (!lock_.isOpen()) {
        closeToOthers(resources::dataDirectory());
        lock_.setFileName(QString::fromStdString(resources::dataDirectory() + "/" + LOCK));
        // Whoever can open the lock can hold it.
        constexpr QFile::Permissions PRIVATE = QFile::ReadOwner | QFile::WriteOwner;
        const bool canLock = lock_.open(QIODevice::ReadWrite, PRIVATE);
        lock_.setPermissions(PRIVATE);
        if (!canLock)
            return true;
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
