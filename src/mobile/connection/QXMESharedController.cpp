/*
 * Runs the life of the single server link and pairs remote calls with their replies. A new socket
 * first gets the version check; once that is accepted, the link is usable and the calls queued
 * while offline follow. Calls go out through send(), and those with a callback wait in
 * methodsWaitingReturn_ until deliver() brings the server's answer to answer(). When the
 * connection ends, dropReplies() empties that list and queues again the calls that may be
 * repeated. In idle mode a loss stays quiet and comes to light through checkSilence() once the
 * mode has ended.
 */
#include "mobile/connection/QXMESharedController.h"

#include "mobile/connection/CallRouter.h"
#include "mobile/connection/CallText.h"
#include "mobile/connection/RequestCache.h"
#include "mobile/connection/ServerLink.h"
#include "mobile/utils/Debug.h"
#include "mobile/utils/QXStringUtils.h"
#include "platform/core/Log.h"

namespace kelmora {
namespace {

constexpr std::chrono::milliseconds IDLE_TIMEOUT = 5min;
/// The server is told a little less than the client waits, so that its heartbeat is never late.
constexpr std::chrono::milliseconds SERVER_TIMEOUT = QXMESharedController::DEFAULT_NETWORK_TIMEOUT - 1s;
/// Lets the automatic login go out before the calls that were queued while offline.
constexpr Seconds RETRY_DELAY = 1s;
/// A long offline session must not grow without bound; the oldest lines go.
constexpr std::size_t MAX_PENDING_LOG_LINES = 500;

constexpr const char* LOG_CALL = "MobileLoginHandler.log";
constexpr const char* TIMEOUT_CALL = "MobileLoginHandler.setHeartBeatTimeout";
constexpr const char* HAS_METHODS_CALL = "MobileLoginHandler.notifyClientHasMethodsMap";

} // namespace

/// A call that awaits its reply. It keeps its place when its owner has gone, or a later call would take that reply.
struct QXMESharedController::MethodReturn {
    std::string name;
    Reply callback;
    /// One whose owner has gone still counts: an exception must not then pass for a reply.
    std::optional<Reply> errorCallback;
    Callback<> onLost;
    /// Of a call that is sent again if it is lost with its link.
    std::optional<Value::List> parameters;
};

/// A call on its way out.
struct QXMESharedController::MethodInvokation {
    std::string method;
    Value::List parameters;
    std::optional<MethodReturn> awaited;
    bool retry = false;
};

QXMESharedController& QXMESharedController::getInstance() {
    // Never destroyed: endpoints of other singletons close while the process ends.
    static auto* instance = new QXMESharedController;
    return *instance;
}

QXMESharedController::QXMESharedController()
    : link_(std::make_unique<ServerLink>(ServerLink::Events{
          .connected = own([this] { onSocketConnected(); }),
          .call = own([this](const std::string& name, const Args& args) { deliver(name, args); }),
          .closed = own([this] { onServerClosedConnection(); }),
          .failed = own([this](const std::string& reason) { onIoError(reason); }),
          .tick = own([this] { checkSilence(); }),
      })),
      router_(std::make_unique<CallRouter>()), cache_(std::make_unique<RequestCache>(*this)) {}

QXMESharedController::~QXMESharedController() = default;

void QXMESharedController::connect(const std::string& host, int port) {
    if (connectionOpened_) {
        log("Connection already openned: " + Debug::stackTrace(), ERROR);
        return;
    }
    if (link_->isConnected()) {
        log("Socked already connected: " + Debug::stackTrace(), ERROR);
        return;
    }
    logging::debug("Opening connection... " + host);
    // Both flags are cleared before open(), so that a failure is reported even if it is raised
    // before open() returns.
    connectionFailed_ = false;
    errorSent_ = false;
    link_->open(host, port);
}

// Also clears up a loss that idle mode kept quiet, where the socket is gone but connectionOpened_
// is still set. Calls dropped here run their onLost, and those that may be repeated are queued for
// the next connection.
void QXMESharedController::closeConnection() {
    if (isBusy()) {
        link_->close();
        forgetConnection();
        connectionFailed_ = false;
    }
}

bool QXMESharedController::isConnected() const {
    // In idle mode a lost socket is not reported, and the version stays checked.
    return connectedAndVersionChecked_ && link_->isConnected();
}

bool QXMESharedController::isBusy() const {
    return connectionOpened_ || link_->isBusy();
}

void QXMESharedController::onSocketConnected() {
    connectionOpened_ = true;
    reconnectionAllowed_ = true;
    // A call sent while the socket was still connecting has used up the attempt's one error event.
    errorSent_ = false;
    logging::debug("Connected socket, checking network version...");
    // Goes out ahead of the pending log lines and without retry, since each new connection makes
    // its own check.
    propagateMethodCallback("MobileLoginHandler.checkNetworkVersion",
                            own([this](const Value& accepted) { onVersionReply(accepted); }), MOBILE_NETWORK_VERSION);
    sendPendingMessages();
}

void QXMESharedController::onVersionReply(const Value& accepted) {
    if (!accepted.toBool()) {
        logging::debug("Wrong network version.");
        // connectionOpened_ stays set, so connect() refuses a new attempt until this connection
        // has ended. The flag also tells onServerClosedConnection() that the refusal is already
        // known.
        connectionFailed_ = true;
        wrongVersion.emit();
        return;
    }
    std::vector<std::string> queued;
    for (const MethodInvokation& call : methodsWaitingToRetry_) {
        queued.push_back(callText(call.method, call.parameters));
    }
    logging::debug("Successfully connected to server. Methods to flush: " + QXStringUtils::join(queued, ","));
    connectedAndVersionChecked_ = true;
    completed.emit();
    // The queue is emptied before the delay starts. If the link drops within that second, send()
    // puts the calls back, because their retry flag is still set.
    for (const MethodInvokation& call : std::exchange(methodsWaitingToRetry_, {})) {
        after(RETRY_DELAY, own([this, call] {
                  // A callback whose owner has gone tests false and its call is skipped; a call
                  // that awaits nothing is sent regardless.
                  if (!call.awaited || call.awaited->callback)
                      send(call);
              }));
    }
}

// The outcome depends on how far the link got: after a refusal there is only cleaning up, before
// acceptance or in idle mode onIoError() decides, and the loss of a usable link is reported here.
void QXMESharedController::onServerClosedConnection() {
    if (connectionFailed_) {
        // The refusal has been reported; the server hanging up after it is no news.
        forgetConnection();
    } else if (!connectedAndVersionChecked_ || ignoreConnectionErrors) {
        onIoError("the server closed the connection");
    } else {
        logging::debug("onServerClosedConnection");
        forgetConnection();
        connectionError.emit();
    }
}

void QXMESharedController::onIoError(const std::string& reason) {
    if (errorSent_ || ignoreConnectionErrors) {
        // The quiet branch leaves the ticker running and, in idle mode, the version accepted. That
        // is how checkSilence() can still find the loss after restoreNetwork().
        dropReplies();
        // Only a link that was usable stays "open" in idle mode: its loss is reported once that mode ends.
        connectionOpened_ = connectedAndVersionChecked_;
        return;
    }
    // Set before the clean-up, because an onLost callback or a connectionError listener may send a
    // call while offline and come back in here. That second pass must take the quiet branch, or
    // the loss would be reported again.
    errorSent_ = true;
    logging::debug("IO error " + reason);
    forgetConnection();
    router_->dropEndpoints();
    connectionError.emit();
}

// With the default of 46 s, checkingConnection goes out once silence reaches 23 s, and the link is
// given up when silence exceeds 46 s. Traffic in between brings connectionFine at the next tick.
void QXMESharedController::checkSilence() {
    if (!connectionOpened_ || connectionFailed_ || ignoreConnectionErrors) {
        return;
    }
    const Seconds silence = link_->silence();
    if (silence > timeout_) {
        log("timeout error");
        // Closing raises no signal, so onIoError() has to report the loss. If the log line above
        // has already found the link dead and reported it, errorSent_ keeps this second report
        // quiet.
        closeConnection();
        onIoError("timeout");
        return;
    }
    const bool late = silence >= timeout_ / 2;
    // Equal values mean nothing has changed since the last tick, so a signal goes out once per
    // change and not every second. Before the version is accepted only the full time-out counts.
    if (!connectedAndVersionChecked_ || late == checkingConnection_) {
        return;
    }
    checkingConnection_ = late;
    if (!late) {
        connectionFine.emit();
        return;
    }
    log("CHECKING_CONNECTION_EVENT");
    // Writing that line is what discovers a link that died in idle mode.
    if (connectedAndVersionChecked_) {
        checkingConnection.emit();
        link_->writeHeartbeat();
    }
}

void QXMESharedController::dropReplies() {
    // Emptied before the loop: an onLost callback that sends while offline runs this method again,
    // and the same calls would otherwise be lost twice.
    const auto lost = std::exchange(methodsWaitingReturn_, {});
    cache_->abandonRequests();
    for (const MethodReturn& call : lost) {
        // Still set only if the call was made with retry and deliver() has not run since it was
        // sent. The queued copy keeps the parameters in its awaited part too, so a call can
        // outlive several lost links.
        if (call.parameters) {
            methodsWaitingToRetry_.push_back({call.name, *call.parameters, call, true});
        }
        guarded([&] { call.onLost(); });
    }
}

void QXMESharedController::forgetConnection() {
    // The flags fall before dropReplies(), so that onLost callbacks already find isConnected()
    // false.
    connectedAndVersionChecked_ = false;
    connectionOpened_ = false;
    link_->stopTicking();
    router_->forgetAliases();
    dropReplies();
}

void QXMESharedController::setNetworkTimeout(std::chrono::milliseconds timeout) {
    getInstance().timeout_ = timeout;
    getInstance().propagateMethod(TIMEOUT_CALL, timeout.count());
}

void QXMESharedController::restoreDefaultNetworkTimeout() {
    logging::debug("Restoring the default network timeout.");
    QXMESharedController& self = getInstance();
    // Nothing is sent if the default was in force. Otherwise the server is told 46 s less 1 s,
    // that is 45000 ms; with retry, a restore made offline is queued until a version is accepted.
    if (std::exchange(self.timeout_, DEFAULT_NETWORK_TIMEOUT) != DEFAULT_NETWORK_TIMEOUT) {
        self.propagateMethodWithErrorCallback(TIMEOUT_CALL, {}, {}, {SERVER_TIMEOUT.count()}, true);
    }
}

void QXMESharedController::setNetworkInIdleMode() {
    QXMESharedController& self = getInstance();
    // Set first, because setNetworkTimeout() sends without retry: offline, that ends in
    // onIoError(), which must already be quiet.
    self.ignoreConnectionErrors = true;
    // A connection that the server accepted only now would close the game.
    if (!self.connectedAndVersionChecked_) {
        self.closeConnection();
    }
    // Silence is no longer watched, so its end would go unreported.
    if (std::exchange(self.checkingConnection_, false)) {
        self.connectionFine.emit();
    }
    setNetworkTimeout(IDLE_TIMEOUT);
}

void QXMESharedController::restoreNetwork() {
    QXMESharedController& self = getInstance();
    // Silence that the long time-out allowed must not count against the short one.
    if (std::exchange(self.ignoreConnectionErrors, false) && self.link_->isConnected()) {
        self.link_->restartSilence();
    }
    restoreDefaultNetworkTimeout();
}

void QXMESharedController::propagateMethodCallbackArgs(const std::string& name, Reply callback, const Args& args) {
    propagateMethodWithErrorCallback(name, std::move(callback), {}, args);
}

void QXMESharedController::propagateMethodWithErrorCallback(const std::string& name, Reply callback,
                                                            Reply errorCallback, const Args& args, bool retry,
                                                            Callback<> onLost) {
    MethodInvokation call{name, args, std::nullopt, retry};
    // Without a callback nothing is awaited: errorCallback and onLost go unused, and retry then
    // covers only a call made while offline.
    if (callback) {
        call.awaited =
            MethodReturn{name, std::move(callback), errorCallback ? std::optional(errorCallback) : std::nullopt,
                         std::move(onLost), retry ? std::optional(call.parameters) : std::nullopt};
    }
    send(call);
}

void QXMESharedController::send(const MethodInvokation& call) {
    // The socket is tested and not the accepted version, because the version check itself passes
    // through here.
    if (call.retry && !link_->isConnected()) {
        logging::debug(" >> Method to retry later: " + callText(call.method, call.parameters));
        methodsWaitingToRetry_.push_back(call);
        return;
    }
    logging::debug(" >> Method send: " + callText(call.method, call.parameters));
    if (!link_->isConnected()) {
        onIoError("not connected");
        return;
    }
    // Encoded before the call is registered: an argument that cannot be written throws here, and
    // must not leave an entry behind that would take a later call's reply.
    const Bytes frame = encodeFrame(call.method, call.parameters);
    if (call.awaited) {
        // Registered before writing, because a failed write runs onIoError() at once and
        // dropReplies() must find this call in the list.
        methodsWaitingReturn_.push_back(*call.awaited);
    }
    link_->write(frame);
    logging::debug("Method sent.");
}

bool QXMESharedController::hasMethodsWaitingToRetry() const {
    return !methodsWaitingToRetry_.empty();
}

void QXMESharedController::deliver(const std::string& name, const Args& args) {
    // Who still speaks has got what was sent before. What it does must not be done twice.
    for (MethodReturn& call : methodsWaitingReturn_) {
        call.parameters.reset();
    }
    const auto [className, method] = router_->resolve(name);
    if (method != "setAvatarImg") {
        logging::debug(" << Method receive: " + callText(className + "." + method, args));
    }
    // Calls addressed to this class run through the table filled by registerCalls(); the rest go
    // to the router.
    if (className == "QXMESharedController") {
        invoke(method, args);
    } else {
        router_->route(className, method, args);
    }
}

void QXMESharedController::registerCalls(CallTable& calls) {
    calls.add("setMethodReturn", [this](const std::string& name, const Value& value) { answer(name, value, false); });
    calls.add("setMethodException", [this](const std::string& name, const Value& data) { answer(name, data, true); });
    calls.add("setReconnectionAllowed", this, &QXMESharedController::setReconnectionAllowed);
    calls.add("addClientClassesMap", router_.get(), &CallRouter::addClassAlias);
    calls.add("setClientMethodsMap", [this](const std::string& className, const Value&, const Map& methods) {
        // Stored before the confirmation goes out, so that the server hears of a map only once it
        // is in place.
        router_->setMethodAliases(className, methods);
        propagateMethod(HAS_METHODS_CALL, className);
    });
    calls.add("hasClientMethodsMap", [this](const std::string& className, int version) {
        if (router_->hasMethodAliases(className)) {
            propagateMethod(HAS_METHODS_CALL, className);
        } else {
            propagateMethod("MobileLoginHandler.giveMeClientMethodMap", className, version);
        }
    });
}

// A reply carries the method's name and no number, so it goes to the oldest waiting call of that
// name. If getUserCoins is sent twice, the first reply serves the first call and the second reply
// the second. A name that nobody awaits is ignored.
void QXMESharedController::answer(const std::string& name, const Value& value, bool failed) {
    const auto oldest = std::ranges::find(methodsWaitingReturn_, name, &MethodReturn::name);
    if (oldest == methodsWaitingReturn_.end()) {
        return;
    }
    // Taken out of the list before its callback runs, since the callback may send another call and
    // so change the list.
    const MethodReturn waiting = std::move(*oldest);
    methodsWaitingReturn_.erase(oldest);
    if (failed && waiting.errorCallback) {
        (*waiting.errorCallback)(value);
    } else {
        // An exception without an error callback arrives as null, so callbacks must cope with
        // null.
        waiting.callback(failed ? Value() : value);
    }
}

void QXMESharedController::get(const std::string& name, Reply callback, Seconds cacheTime, const Args& args,
                               bool byNameOnly, Reply errorCallback) {
    cache_->get(name, {std::move(callback), std::move(errorCallback), byNameOnly}, cacheTime, args);
}

void QXMESharedController::updateResultCache(const std::string& name, const Args& args, const Value& result) {
    cache_->update(name, args, result);
}

void QXMESharedController::cleanCache() {
    cache_->clear();
}

void QXMESharedController::addShared(QXMEShared& shared) {
    router_->add(shared);
}

void QXMESharedController::addSharedFirst(QXMEShared& shared) {
    router_->addFirst(shared);
}

void QXMESharedController::removeShared(QXMEShared& shared) {
    router_->remove(shared);
}

const std::vector<QXMEShared*>& QXMESharedController::getShareds() const {
    return router_->endpoints();
}

void QXMESharedController::log(const std::string& text, LogLevel level) {
    if (level == ERROR) {
        logging::error(text);
    } else {
        Debug::print(text);
    }
    QXMESharedController& self = getInstance();
    // Cut to the writer's limit, since a text that cannot be written would make the log call
    // itself throw.
    std::string line = QXStringUtils::truncate(text, ByteWriter::MAX_TEXT_BYTES);
    // Until the version is accepted lines are only kept, so logging while offline does not set off
    // the error path.
    if (self.connectedAndVersionChecked_) {
        self.propagateMethod(LOG_CALL, static_cast<int>(level), line, "");
        return;
    }
    if (self.pendingMsg_.size() == MAX_PENDING_LOG_LINES) {
        self.pendingMsg_.erase(self.pendingMsg_.begin());
    }
    self.pendingMsg_.push_back(std::move(line));
}

void QXMESharedController::logError(const std::exception& error) {
    log("Uncaught Error: ErrorID: 0 ErrorMsg: " + className(typeid(error)) + ":" + error.what() + "\n", ERROR);
}

void QXMESharedController::sendPendingMessages() {
    if (!link_->isConnected()) {
        return;
    }
    for (const std::string& line : std::exchange(pendingMsg_, {})) {
        // Sent directly, since log() would queue the line again while the version reply is
        // outstanding. The level is not kept with a line, so each goes out as DEBUG.
        propagateMethod(LOG_CALL, static_cast<int>(DEBUG), line, "");
    }
}

std::string QXMESharedController::argsToString(const Args& args) {
    return argumentsText(args);
}

} // namespace kelmora
