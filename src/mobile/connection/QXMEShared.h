#pragma once

#include "mobile/connection/CallTable.h"
#include "mobile/connection/Reply.h"

namespace kelmora {

class QXMESharedController;

/// An endpoint of the server link: it sends through the controller and hands the server's calls to its listener. Of
/// the open endpoints that answer a class, the oldest gets its calls. A connection error drops every endpoint, so
/// their owners make new ones afterwards.
///
///     shared_ = std::make_unique<QXMEShared>(this);
///     shared_->propagateMethodCallback("MobileLoginHandler.getUserCoins", own(&Lobby::showCoins), alias);
class QXMEShared {
public:
    /// The listener must outlive the endpoint, which it does when it owns it. Without one, no class is answered.
    explicit QXMEShared(ServerListener* listener = nullptr);
    QXMEShared(const QXMEShared&) = delete;
    QXMEShared& operator=(const QXMEShared&) = delete;
    ~QXMEShared() { close(); }

    template <class... A>
    void propagateMethod(const std::string& name, const A&... args) {
        send(name, listOf(args...));
    }
    template <class... A>
    void propagateMethodCallback(const std::string& name, Reply callback, const A&... args) {
        send(name, listOf(args...), std::move(callback));
    }
    template <class... A>
    void propagateMethodWithErrorCallback(const std::string& name, Reply callback, Reply errorCallback,
                                          const A&... args) {
        send(name, listOf(args...), std::move(callback), std::move(errorCallback));
    }
    /// The same with the arguments as one list.
    void send(const std::string& name, const Args& args, Reply callback = {}, Reply errorCallback = {});
    /// The controller's cached request.
    void get(const std::string& name, Reply callback, Seconds cacheTime = DEFAULT_CACHE_TIME, const Args& args = {});

    bool hasClassAvailableForInvocation(const std::string& className) const;
    ServerListener* listener() const { return listener_; }
    void setListener(ServerListener* listener);
    /// Runs the listener's operation; a failure is logged, never thrown.
    void processCall(const std::string& className, const std::string& methodName, const Args& args);
    /// Stops receiving. Sending still works, and awaited replies still reach their owners.
    void close();
    std::string toString() const;

    QXMESharedController& controller;

private:
    ServerListener* listener_;
};

} // namespace kelmora
