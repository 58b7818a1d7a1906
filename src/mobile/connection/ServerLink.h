#pragma once

#include "mobile/connection/Frames.h"
#include "platform/net/TcpSocket.h"
#include "platform/time/Timer.h"

namespace kelmora {

/// The socket to the server, speaking in frames: it echoes heartbeats, hands over whole calls and measures silence.
class ServerLink : private Owner {
public:
    struct Events {
        Callback<> connected;
        Callback<const std::string&, const Args&> call;
        Callback<> closed;
        Callback<const std::string&> failed;
        /// Once a second, from `connected` until `stopTicking`.
        Callback<> tick;
    };

    explicit ServerLink(Events events);

    void open(const std::string& host, int port) { socket_.connect(host, port); }
    /// Says goodbye and hangs up. No event follows.
    void close();
    bool isConnected() const { return socket_.isConnected(); }
    bool isBusy() const { return socket_.isBusy(); }

    /// Raises `failed` when the socket is not connected.
    void write(const Bytes& bytes);
    void writeHeartbeat() { write({HEART_BEAT}); }

    /// The time since something was last received.
    Seconds silence() const { return Scheduler::getInstance().now() - lastMsgTime_; }
    void restartSilence() { lastMsgTime_ = Scheduler::getInstance().now(); }
    void stopTicking() { ticker_.stop(); }

private:
    void onConnected();
    void onReceived(const Bytes& bytes);
    void readUntil(Instant end);
    bool readFrame();

    Events events_;
    TcpSocket socket_;
    FrameReader reader_;
    Timer ticker_;
    Instant lastMsgTime_{};
};

} // namespace kelmora
