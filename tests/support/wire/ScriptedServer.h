#pragma once

#include "mobile/serialization/Value.h"

#include <functional>

namespace kelmora::test {

/// A game server on a real loopback socket, and the one that the configuration names once it is made. It accepts the
/// version, keeps the link alive, records every call and replies only where scripted.
///
///     server.reply("getUserCoins", 500);
///     server.call("ChessScreenUserInterface.enterPlayer", "ana", 1);
///     EXPECT_EQ(server.last("enterTable"), listOf("ana", 7, -1));
///
/// A call is named in full or by its method alone. Every operation lets the traffic settle, so tests never wait.
class ScriptedServer {
public:
    using Handler = std::function<void(const Value::List& args)>;

    ScriptedServer();
    ~ScriptedServer();

    int port() const;
    /// Connects the controller, for tests that do not boot the app.
    void connectClient();
    bool hasClient();

    /// From now on the call is answered with this value, with one computed from its arguments, or with an exception.
    void reply(const std::string& name, Value value);
    void replyWith(const std::string& name, std::function<Value(const Value::List& args)> compute);
    void fail(const std::string& name, Value data);
    /// From now on the call gets no reply but runs the handler, which may `call` the client.
    void on(const std::string& name, Handler handler);
    /// From now on the call waits for `answer` or `raise`, like every call without a script.
    void hold(const std::string& name);
    /// Replies now to a call that was received earlier.
    void answer(const std::string& name, const Value& value);
    void raise(const std::string& name, const Value& data);

    /// Invokes "Class.method" on the client. Byte arrays arrive as byte arrays.
    template <class... A>
    void call(const std::string& name, const A&... args) {
        callWith(name, listOf(args...));
    }
    void callWith(const std::string& name, const Args& args);
    void sendRaw(const Bytes& bytes);
    void sendHeartbeat();

    /// The arguments of each such call so far, oldest first.
    std::vector<Value::List> calls(const std::string& name);
    int count(const std::string& name) { return static_cast<int>(calls(name).size()); }
    /// The arguments of the latest such call; throws, listing what did come, when there is none.
    Value::List last(const std::string& name);
    /// The full names of all calls so far, log lines aside.
    std::vector<std::string> names();
    /// Whether the client sent a log line that holds the text.
    bool logged(const std::string& text);
    Bytes receivedBytes();
    /// Forgets the calls and bytes received so far.
    void forget();

    /// Hangs up; the client may connect again.
    void cut();
    /// Hangs up and refuses connections until `comeUp`.
    void goDown();
    void comeUp();
    /// Leaves the client's heartbeats unanswered, so that it times out.
    void setSilent(bool silent);

private:
    struct Peer;
    std::unique_ptr<Peer> peer_;
};

} // namespace kelmora::test
