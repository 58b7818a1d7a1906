/*
 * Implements a reconnectable TCP client over Qt's socket. Each `connect` replaces the
 * `Connection`, which turns the queued Qt signals into those of the `TcpSocket` it serves. When an
 * attempt fails or a connection ends, the handler closes first and emits last, so a listener finds
 * the socket idle and may connect again at once.
 */
#include "platform/net/TcpSocket.h"

#include "platform/net/Router.h"
#include "platform/time/Scheduler.h"

#include <QNetworkProxy>
#include <QTcpSocket>

namespace kelmora {

/// One attempt and the connection it leads to. Qt's signals are queued to it, so they never arrive inside a call and
/// die with it. A listener may destroy it: emitting is always the last thing a handler does.
class TcpSocket::Connection : public QObject {
public:
    // The Qt socket gets no parent, because the destructor may let it outlive this object.
    Connection(TcpSocket& face, const std::string& host, int port) : face_(face), socket_(new QTcpSocket) {
        listen(&QTcpSocket::connected, &Connection::onConnected);
        listen(&QTcpSocket::readyRead, &Connection::onReadable);
        listen(&QTcpSocket::errorOccurred, &Connection::onError);
        // Ports 1 to 65535 pass. The refusal is queued because `connect` has not stored this
        // object yet, so `close` could not drop it from here.
        if (port <= 0 || port > 65535 || !Router::get().allowsHost(host)) {
            const auto refuse = [this, host] { fail("cannot reach " + host); };
            QMetaObject::invokeMethod(this, refuse, Qt::QueuedConnection);
            return;
        }
        after(CONNECT_TIMEOUT, connecting_.own([this] { fail("connection timed out", true); }));
        socket_->setProxy(QNetworkProxy::NoProxy);
        socket_->connectToHost(QString::fromStdString(host), quint16(port), QTcpSocket::ReadWrite,
                               face.ipv4Only_ ? QTcpSocket::IPv4Protocol : QTcpSocket::AnyIPProtocol);
    }

    ~Connection() override {
        // With bytes still unsent, the socket is left to send them and deletes itself once
        // disconnected. In any other state it is deleted at once.
        if (socket_->state() == QTcpSocket::ConnectedState && socket_->bytesToWrite() > 0) {
            QObject::connect(socket_, &QTcpSocket::disconnected, socket_, &QObject::deleteLater);
            socket_->disconnectFromHost();
        } else {
            delete socket_;
        }
    }

    bool isOpen() const { return open_; }

    void write(std::span<const std::uint8_t> bytes) {
        // A connection that Qt knows to be gone has its report waiting in the queue.
        if (socket_->state() != QTcpSocket::ConnectedState)
            return;
        socket_->write(reinterpret_cast<const char*>(bytes.data()), qint64(bytes.size()));
        socket_->flush();
    }

private:
    template <class QtSignal, class Handler>
    void listen(QtSignal signal, Handler handler) {
        QObject::connect(socket_, signal, this, handler, Qt::QueuedConnection);
    }

    void onConnected() {
        // Without this the pending timeout would later fail a connection that works.
        connecting_.cancelCallbacks();
        socket_->setSocketOption(QTcpSocket::LowDelayOption, 1);
        open_ = true;
        face_.connected.emit();
    }

    void onReadable() {
        // An earlier queued signal may already have read everything, as `readAll` takes all there
        // is.
        if (socket_->bytesAvailable() == 0)
            return;
        const QByteArray bytes = socket_->readAll();
        face_.received.emit(Bytes(bytes.begin(), bytes.end()));
    }

    void onError(QAbstractSocket::SocketError error) {
        // Only a hang-up by the peer after the connection was open counts as a normal end; before
        // that it is a failed attempt.
        if (!open_ || error != QAbstractSocket::RemoteHostClosedError) {
            fail(socket_->errorString().toStdString());
            return;
        }
        // `close` destroys this object, so the reference is copied to the stack and no member is
        // used afterwards.
        TcpSocket& face = face_;
        face.close();
        face.closed.emit();
    }

    void fail(const std::string& reason, bool hung = false) {
        TcpSocket& face = face_;
        if (!open_)
            face.ipv4Only_ = hung && !face.ipv4Only_;
        face.close();
        face.failed.emit(reason);
    }

    TcpSocket& face_;
    QTcpSocket* socket_;
    Owner connecting_;
    bool open_ = false;
};

TcpSocket::TcpSocket() = default;
TcpSocket::~TcpSocket() = default;

void TcpSocket::connect(const std::string& host, int port) {
    // Drops the old connection before the new one is built, and its queued signals with it.
    close();
    connection_ = std::make_unique<Connection>(*this, host, port);
}

bool TcpSocket::isConnected() const {
    return connection_ && connection_->isOpen();
}

bool TcpSocket::write(std::span<const std::uint8_t> bytes) {
    if (!isConnected())
        return false;
    connection_->write(bytes);
    // True means that the socket counted as connected, not that the peer received the bytes.
    return true;
}

void TcpSocket::receiveAgain() {
    // Queued on the connection, so the call is dropped if that connection is closed first.
    QMetaObject::invokeMethod(
        connection_.get(), [this] { received.emit({}); }, Qt::QueuedConnection);
}

void TcpSocket::close() {
    connection_.reset();
}

} // namespace kelmora
