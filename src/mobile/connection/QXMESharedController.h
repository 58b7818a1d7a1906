#pragma once

#include "mobile/connection/CallTable.h"
#include "mobile/connection/Reply.h"
#include "platform/core/Signal.h"

namespace kelmora {

class CallRouter;
class QXMEShared;
class RequestCache;
class ServerLink;

/// The one link to the game server: connection life cycle, remote calls and their replies, the request cache, the
/// routing of the server's calls and the server log.
class QXMESharedController : private Owner, private CallTarget {
public:
    static constexpr int MOBILE_NETWORK_VERSION = 13;
    static constexpr std::chrono::milliseconds DEFAULT_NETWORK_TIMEOUT = 46s;
    enum LogLevel { DEBUG = 1, ERROR = 4 };

    static void initInstance() { getInstance(); }
    /// Made on first use.
    static QXMESharedController& getInstance();

    Signal<> completed;          ///< the server accepted the version: the link is usable
    Signal<> wrongVersion;       ///< the server refused it
    Signal<> connectionError;    ///< the link is lost or could not be made
    Signal<> checkingConnection; ///< half the time-out has passed in silence
    Signal<> connectionFine;     ///< traffic came back after that

    void connect(const std::string& host, int port);
    /// Says goodbye and closes, or gives up connecting, without an event.
    void closeConnection();
    /// The socket is up and the version was accepted.
    bool isConnected() const;
    /// There is a connection, an attempt to make one, or a loss that is yet to be reported.
    bool isBusy() const;
    /// The version was refused.
    bool hasConnectionFailed() const { return connectionFailed_; }
    /// The server clears this when, say, the account has logged in elsewhere.
    bool reconnectionAllowed() const { return reconnectionAllowed_; }
    void setReconnectionAllowed(bool allowed) { reconnectionAllowed_ = allowed; }

    std::chrono::milliseconds timeout() const { return timeout_; }
    /// Sets the silence time-out and tells the server.
    static void setNetworkTimeout(std::chrono::milliseconds timeout);
    static void restoreDefaultNetworkTimeout();
    /// For a game that runs on the device: a long time-out, and no connection error is reported. An attempt that the
    /// server has yet to accept is given up.
    static void setNetworkInIdleMode();
    static void restoreNetwork();
    bool ignoreConnectionErrors = false;

    /// Sending while offline loses the call and runs the error path. An argument that cannot be written throws.
    template <class... A>
    void propagateMethod(const std::string& name, const A&... args) {
        propagateMethodWithErrorCallback(name, {}, {}, listOf(args...));
    }
    template <class... A>
    void propagateMethodCallback(const std::string& name, Reply callback, const A&... args) {
        propagateMethodWithErrorCallback(name, std::move(callback), {}, listOf(args...));
    }
    void propagateMethodCallbackArgs(const std::string& name, Reply callback, const Args& args);
    /// Without an error callback, an exception gives `callback` null. With `retry`, a call made while offline is sent
    /// after the next accepted version check, and so is one whose link dies before the server has said anything more,
    /// unless the callback's owner has gone by then. `onLost` runs when the connection ends before the answer.
    void propagateMethodWithErrorCallback(const std::string& name, Reply callback, Reply errorCallback,
                                          const Args& args, bool retry = false, Callback<> onLost = {});
    bool hasMethodsWaitingToRetry() const;

    /// A cached request: a result younger than `cacheTime` is given at once, and equal requests share one call. An
    /// exception is not kept.
    void get(const std::string& name, Reply callback, Seconds cacheTime = DEFAULT_CACHE_TIME, const Args& args = {},
             bool byNameOnly = false, Reply errorCallback = {});
    void updateResultCache(const std::string& name, const Args& args, const Value& result);
    void cleanCache();

    void addShared(QXMEShared& shared);
    /// Registers the endpoint, if it is not, and puts it before all others.
    void addSharedFirst(QXMEShared& shared);
    void removeShared(QXMEShared& shared);
    const std::vector<QXMEShared*>& getShareds() const;
    std::size_t getSharedCount() const { return getShareds().size(); }

    /// Writes to the device's log and to the server's, at once or after the next connect. Never pass a credential.
    static void log(const std::string& text, LogLevel level = DEBUG);
    static void logError(const std::exception& error);
    void sendPendingMessages();
    static std::string argsToString(const Args& args);

private:
    struct MethodReturn;
    struct MethodInvokation;

    QXMESharedController();
    ~QXMESharedController() override;

    void registerCalls(CallTable& calls) override;
    void send(const MethodInvokation& call);
    void deliver(const std::string& name, const Args& args);
    void answer(const std::string& name, const Value& value, bool failed);

    void onSocketConnected();
    void onVersionReply(const Value& accepted);
    void onServerClosedConnection();
    void onIoError(const std::string& reason);
    void checkSilence();
    void dropReplies();
    void forgetConnection();

    std::unique_ptr<ServerLink> link_;
    std::unique_ptr<CallRouter> router_;
    std::unique_ptr<RequestCache> cache_;
    std::vector<MethodReturn> methodsWaitingReturn_;
    std::vector<MethodInvokation> methodsWaitingToRetry_;
    std::vector<std::string> pendingMsg_;
    std::chrono::milliseconds timeout_ = DEFAULT_NETWORK_TIMEOUT;
    bool connectionOpened_ = false;
    bool connectedAndVersionChecked_ = false;
    bool connectionFailed_ = false;
    bool errorSent_ = false;
    bool checkingConnection_ = false;
    bool reconnectionAllowed_ = true;
};

} // namespace kelmora
