#pragma once

#include "platform/core/Bytes.h"
#include "platform/core/Signal.h"

#include <chrono>
#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace kelmora {

/// A TCP client that can be connected again and again. Its signals always come from the loop, never from inside a call.
class TcpSocket {
public:
    /// A host that drops packets would otherwise keep the player on the splash for minutes.
    static constexpr std::chrono::seconds CONNECT_TIMEOUT{10};

    TcpSocket();
    ~TcpSocket();

    /// Drops any earlier connection and ends in `connected` or `failed`.
    void connect(const std::string& host, int port);
    bool isConnected() const;
    /// Connected, or still trying.
    bool isBusy() const { return connection_ != nullptr; }

    /// Sends at once. False when the socket is not connected.
    bool write(std::span<const std::uint8_t> bytes);

    /// Emits `received` once more, with nothing new, for a listener that has yet to go through what it got.
    void receiveAgain();

    /// Sends what was written and hangs up, or gives up connecting. No signal follows.
    void close();

    Signal<> connected;
    Signal<const Bytes&> received;
    /// The peer hung up, after everything it sent was `received`.
    Signal<> closed;
    /// Connecting failed or the connection broke; carries the reason.
    Signal<const std::string&> failed;

private:
    class Connection;
    std::unique_ptr<Connection> connection_;
    /// Where IPv6 packets vanish, Qt would turn to the host's IPv4 addresses only long after CONNECT_TIMEOUT. So IPv6
    /// is left out after an attempt that hung, until another one fails.
    bool ipv4Only_ = false;
};

} // namespace kelmora
