/*
 * Turns the socket's bytes into whole calls for the owner's events and keeps the time of the last
 * traffic. Received bytes go to reader_, from which frames are taken until none is complete or the
 * pass has used up its time. Closing and failure of the socket go straight to the owner.
 */
#include "mobile/connection/ServerLink.h"

#include "platform/core/Log.h"

namespace kelmora {
namespace {

constexpr Seconds TICK_INTERVAL = 1s;
/// A flood of calls must not freeze the screen for longer; what is left waits until the loop has been round.
constexpr Instant LONGEST_READ_PASS = 4s;

} // namespace

ServerLink::ServerLink(Events events) : events_(std::move(events)) {
    socket_.connected.connect(own([this] { onConnected(); }));
    socket_.received.connect(own([this](const Bytes& bytes) { onReceived(bytes); }));
    socket_.closed.connect(events_.closed);
    socket_.failed.connect(events_.failed);
}

void ServerLink::close() {
    // Written straight to the socket, since write() would raise `failed` if it is not connected.
    socket_.write(Bytes{GOODBYE});
    socket_.close();
}

void ServerLink::write(const Bytes& bytes) {
    if (!socket_.write(bytes)) {
        events_.failed("not connected");
    }
}

void ServerLink::onConnected() {
    // Half a frame from an earlier connection would garble the first one of this connection.
    reader_ = {};
    restartSilence();
    ticker_.start(TICK_INTERVAL, events_.tick);
    events_.connected();
}

void ServerLink::onReceived(const Bytes& bytes) {
    reader_.append(bytes);
    restartSilence();
    const Instant end = lastMsgTime_ + LONGEST_READ_PASS;
    // A frame that fails is lost alone: those behind it are read all the same.
    while (!guarded([&] { readUntil(end); })) {
    }
}

void ServerLink::readUntil(Instant end) {
    const Scheduler& clock = Scheduler::getInstance();
    try {
        while (isConnected() && clock.now() < end) {
            if (!readFrame()) {
                return;
            }
            // Time spent in a handler must not count as the server's silence.
            lastMsgTime_ = clock.now();
        }
    } catch (const std::exception& error) {
        logging::debug("Exception while reading message: " + std::string(error.what()) + "\n");
        throw;
    }
    // Whole frames may still sit in reader_, with no new bytes coming to get them read.
    if (isConnected()) {
        socket_.receiveAgain();
    }
}

bool ServerLink::readFrame() {
    RemoteCall call;
    switch (reader_.next(call)) {
    case FrameReader::Step::Heartbeat: writeHeartbeat(); return true;
    case FrameReader::Step::Call: events_.call(call.name, std::move(call.args)); return true;
    case FrameReader::Step::Broken:
        // close() raises no event, so the failure is reported here.
        close();
        events_.failed("a frame has an impossible length");
        break;
    case FrameReader::Step::NeedMore: break;
    }
    return false;
}

} // namespace kelmora
