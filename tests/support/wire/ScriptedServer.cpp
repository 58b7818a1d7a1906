/*
 * Runs a TCP server on the loopback interface and plays the game server's side of the protocol.
 * What the client sends goes through a frame reader: calls are recorded and then matched with a
 * script, heartbeats are counted or answered. Tests and scripts send through the same path, which
 * ends in one write to the socket. The operations let the network settle around their work, except
 * inside a script, which already runs in the middle of a read.
 */
#include "support/wire/ScriptedServer.h"

#include "mobile/connection/Frames.h"
#include "mobile/connection/QXMESharedController.h"
#include "mobile/utils/QXStringUtils.h"
#include "support/platform/Network.h"
#include "support/wire/ConfigOverride.h"

#include <QPointer>
#include <QTcpServer>
#include <QTcpSocket>

namespace kelmora::test {
namespace {

constexpr const char* LOG_CALL = "MobileLoginHandler.log";
constexpr const char* RETURN_CALL = "QXMESharedController.setMethodReturn";
constexpr const char* EXCEPTION_CALL = "QXMESharedController.setMethodException";

// Without a dot, find gives npos, and npos + 1 wraps to 0, so a bare method name comes back whole.
// "Table.enter" gives "enter".
std::string methodOf(const std::string& fullName) {
    return fullName.substr(fullName.find('.') + 1);
}

// A full name matches just itself, while a bare method name matches that method in any class.
bool isNamed(const RemoteCall& call, const std::string& name) {
    return call.name == name || methodOf(call.name) == name;
}

} // namespace

struct ScriptedServer::Peer {
    /// Holds the port while the server is down, or a test that runs beside this one might be given it.
    QTcpSocket reservation;
    QTcpServer listener;
    QPointer<QTcpSocket> client;
    quint16 port = 0;
    FrameReader reader;
    /// The latest script for a call is the one that runs.
    std::vector<std::pair<std::string, std::function<void(const RemoteCall&)>>> scripts;
    std::vector<RemoteCall> received;
    Bytes bytes;
    // Heartbeats sent from here that no incoming one has matched yet.
    int echoesAwaited = 0;
    bool silent = false;
    bool inScript = false;

    // A script is called from within read, so the waiting is left to the operation outside it.
    void settle() const {
        if (!inScript) {
            settleNetwork();
        }
    }

    // The first call binds the reservation to port 0, which makes the system choose a free port.
    // Later calls find the port set and listen on the same number, so a client that knows it can
    // connect again after goDown. ShareAddress lets the listener bind a port that the reservation
    // already holds.
    void listen() {
        if (port == 0 && reservation.bind(QHostAddress::LocalHost, 0, QAbstractSocket::ShareAddress)) {
            port = reservation.localPort();
        }
        if (!listener.isListening() && !listener.listen(QHostAddress::LocalHost, port)) {
            throw std::runtime_error("The scripted server cannot listen: " + listener.errorString().toStdString());
        }
        port = listener.serverPort();
    }

    // A new connection replaces the old one. The reader and the echo count start afresh, so that
    // half a frame or an unmatched heartbeat of the old link does not spoil the new one; scripts
    // and recorded calls stay.
    void accept() {
        hangUp();
        client = listener.nextPendingConnection();
        client->setSocketOption(QTcpSocket::LowDelayOption, 1);
        reader = {};
        echoesAwaited = 0;
        QObject::connect(client, &QTcpSocket::readyRead, client, [this] { read(); });
    }

    bool connected() const { return client && client->state() == QTcpSocket::ConnectedState; }

    void hangUp() {
        if (client) {
            client->close();
            // Deleted later because a script may hang up while this socket's own readyRead signal
            // is still being delivered.
            client->deleteLater();
            client = nullptr;
        }
    }

    void write(const Bytes& data) const {
        if (connected()) {
            client->write(reinterpret_cast<const char*>(data.data()), static_cast<qint64>(data.size()));
            client->flush();
        }
    }

    void heartbeat() {
        ++echoesAwaited;
        write({HEART_BEAT});
    }

    // TCP may deliver a frame in pieces or several at once. The reader keeps what is incomplete,
    // and the loop takes frames until it reports neither a call nor a heartbeat.
    void read() {
        const QByteArray raw = client->readAll();
        const Bytes data(raw.begin(), raw.end());
        bytes.insert(bytes.end(), data.begin(), data.end());
        reader.append(data);
        RemoteCall call;
        for (auto step = reader.next(call); step == FrameReader::Step::Call || step == FrameReader::Step::Heartbeat;
             step = reader.next(call)) {
            if (step == FrameReader::Step::Call) {
                onCall(call);
            } else if (echoesAwaited > 0) {
                // A heartbeat that arrives while one is outstanding counts as its echo and gets no
                // answer, or the two sides would echo for ever. From a count of 0, the first beat
                // is answered and raises the count to 1; the next one brings it back to 0.
                --echoesAwaited;
            } else if (!silent) {
                heartbeat();
            }
        }
    }

    void onCall(const RemoteCall& call) {
        // Recorded before the script runs, so that a script can already look the call up by its
        // method name.
        received.push_back(call);
        const auto found = std::find_if(scripts.rbegin(), scripts.rend(),
                                        [&](const auto& script) { return isNamed(call, script.first); });
        if (found != scripts.rend()) {
            // Copied because the script may add another script, and a growing vector would move
            // the function while it runs.
            const auto script = found->second;
            inScript = true;
            guarded([&] { script(call); });
            inScript = false;
        }
    }

    // The reference points into the list of received calls, so it holds until another call is
    // recorded or the list is cleared.
    const RemoteCall& latest(const std::string& name) const {
        settle();
        const auto found = std::find_if(received.rbegin(), received.rend(),
                                        [&](const RemoteCall& call) { return isNamed(call, name); });
        if (found != received.rend()) {
            return *found;
        }
        throw std::runtime_error("The server got no call " + name + ", only: " + QXStringUtils::join(names(), ", "));
    }

    std::vector<std::string> names() const {
        std::vector<std::string> all;
        for (const RemoteCall& call : received) {
            if (call.name != LOG_CALL) {
                all.push_back(call.name);
            }
        }
        return all;
    }

    // Replies carry the full name. A bare method takes it from the latest call of that method and
    // throws if there was none; a name with a dot is used as it stands, received or not.
    std::string fullName(const std::string& name) const { return methodOf(name) == name ? latest(name).name : name; }
};

// The server listens first, because the configuration needs the port that listening settles. The
// version check gets an ordinary script, which a test can replace by adding a later one.
ScriptedServer::ScriptedServer() : peer_(std::make_unique<Peer>()) {
    QObject::connect(&peer_->listener, &QTcpServer::newConnection, [this] { peer_->accept(); });
    peer_->listen();
    overrideConfig("server_port", std::to_string(port()));
    reply("checkNetworkVersion", true);
}

ScriptedServer::~ScriptedServer() = default;

int ScriptedServer::port() const {
    return peer_->port;
}

void ScriptedServer::connectClient() {
    QXMESharedController::getInstance().connect("127.0.0.1", port());
    peer_->settle();
}

bool ScriptedServer::hasClient() {
    peer_->settle();
    return peer_->connected();
}

void ScriptedServer::reply(const std::string& name, Value value) {
    replyWith(name, [value = std::move(value)](const Value::List&) { return value; });
}

// The value is computed when the call arrives, and the reply uses the full name from that call, so
// no lookup is needed.
void ScriptedServer::replyWith(const std::string& name, std::function<Value(const Value::List&)> compute) {
    peer_->scripts.emplace_back(name, [this, compute](const RemoteCall& got) { answer(got.name, compute(got.args)); });
}

void ScriptedServer::fail(const std::string& name, Value data) {
    peer_->scripts.emplace_back(name, [this, data](const RemoteCall& got) { raise(got.name, data); });
}

void ScriptedServer::on(const std::string& name, Handler handler) {
    peer_->scripts.emplace_back(name, [handler](const RemoteCall& got) { handler(got.args); });
}

void ScriptedServer::hold(const std::string& name) {
    on(name, [](const Value::List&) {});
}

// A reply is itself a call to the client, with the name of the answered call as first argument and
// the value as second.
void ScriptedServer::answer(const std::string& name, const Value& value) {
    call(RETURN_CALL, peer_->fullName(name), value);
}

void ScriptedServer::raise(const std::string& name, const Value& data) {
    call(EXCEPTION_CALL, peer_->fullName(name), data);
}

void ScriptedServer::callWith(const std::string& name, const Args& args) {
    sendRaw(encodeFrame(name, args, Serializer::Dialect::Exact));
}

// hasClient settles first, so a connection that is still being made counts as a client.
void ScriptedServer::sendRaw(const Bytes& bytes) {
    if (!hasClient()) {
        throw std::runtime_error("No client is connected to the scripted server");
    }
    peer_->write(bytes);
    peer_->settle();
}

void ScriptedServer::sendHeartbeat() {
    peer_->heartbeat();
    peer_->settle();
}

std::vector<Value::List> ScriptedServer::calls(const std::string& name) {
    peer_->settle();
    std::vector<Value::List> found;
    for (const RemoteCall& call : peer_->received) {
        if (isNamed(call, name)) {
            found.push_back(call.args);
        }
    }
    return found;
}

Value::List ScriptedServer::last(const std::string& name) {
    return peer_->latest(name).args;
}

std::vector<std::string> ScriptedServer::names() {
    peer_->settle();
    return peer_->names();
}

// The text is looked for in the second argument of each log call.
bool ScriptedServer::logged(const std::string& text) {
    return std::ranges::any_of(
        calls(LOG_CALL), [&](const Value::List& args) { return QXStringUtils::contains(args.at(1).asString(), text); });
}

Bytes ScriptedServer::receivedBytes() {
    peer_->settle();
    return peer_->bytes;
}

// Settling first brings in calls that are still on their way, which would otherwise turn up after
// the clearing.
void ScriptedServer::forget() {
    peer_->settle();
    peer_->received.clear();
    peer_->bytes.clear();
}

// The first settling lets pending traffic through before the link goes, the second lets the client
// notice the loss.
void ScriptedServer::cut() {
    peer_->settle();
    peer_->hangUp();
    peer_->settle();
}

void ScriptedServer::goDown() {
    peer_->settle();
    // The listener closes before the client is cut, so that a client which reconnects at once
    // finds no server.
    peer_->listener.close();
    cut();
}

void ScriptedServer::comeUp() {
    peer_->listen();
}

void ScriptedServer::setSilent(bool silent) {
    peer_->silent = silent;
}

} // namespace kelmora::test
