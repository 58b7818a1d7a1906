/*
 * Answers repeated remote calls from stored results and lets equal requests share one call. get()
 * looks in results_, then queues the caller under its key and sends only if inFlight_ lacks that
 * key; onReply() or onException() later serves the whole queue. Abandoning requests drops the
 * queues and the marks together.
 */
#include "mobile/connection/RequestCache.h"

#include "mobile/connection/QXMESharedController.h"
#include "platform/core/Log.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

/// Never the bare name, which is the key of the by-name results.
std::string cacheKey(const std::string& name, const Value::List& args) {
    return name + "(" + Value(args).toString() + ")";
}

} // namespace

void RequestCache::get(const std::string& name, Caller caller, Seconds cacheTime, const Args& args) {
    const std::string key = cacheKey(name, args);
    if ((caller.cacheOnlyByMethodName && answerFromCache(name, cacheTime, caller.callback)) ||
        answerFromCache(key, cacheTime, caller.callback)) {
        return;
    }
    // Queue and mark are set before sending: an offline send runs abandonRequests() before it
    // returns, and a mark set afterwards would leave later requests waiting for nothing.
    callers_[key].push_back(std::move(caller));
    if (!inFlight_.insert(key).second) {
        logging::debug("waiting return for " + name);
        return;
    }
    try {
        controller_.propagateMethodWithErrorCallback(
            name, own([this, name, key](const Value& result) { onReply(name, key, result); }),
            own([this, key](const Value& data) { onException(key, data); }), args);
    } catch (const ValueError&) {
        inFlight_.erase(key);
        callers_.erase(key);
        throw;
    }
}

bool RequestCache::answerFromCache(const std::string& key, Seconds cacheTime, const Reply& callback) const {
    const auto found = results_.find(key);
    // With 60 s, a result aged 59 s is served and one aged exactly 60 s is not; a cache time of 0
    // accepts none.
    if (found == results_.end() || Scheduler::getInstance().now() - found->second.storedAt >= toInstant(cacheTime)) {
        return false;
    }
    try {
        // A copy, since the callback may clean the cache.
        callback(Value(found->second.value));
    } catch (const std::exception& error) {
        QXMESharedController::logError(error);
    }
    return true;
}

void RequestCache::onReply(const std::string& name, const std::string& key, const Value& result) {
    store(key, result);
    // Taken out first, as a callback may call get() for the same key.
    const auto waiting = callers_.extract(key);
    if (!waiting) {
        return;
    }
    for (const Caller& caller : waiting.mapped()) {
        if (caller.cacheOnlyByMethodName) {
            store(name, result);
        }
        guarded([&] { caller.callback(result); });
    }
}

void RequestCache::onException(const std::string& key, const Value& data) {
    inFlight_.erase(key);
    const auto waiting = callers_.extract(key);
    if (!waiting) {
        return;
    }
    for (const Caller& caller : waiting.mapped()) {
        // takesErrors dates from the request, so a caller whose error callback has since lost its
        // owner is not given null instead.
        guarded([&] { caller.takesErrors ? caller.errorCallback(data) : caller.callback({}); });
    }
}

void RequestCache::update(const std::string& name, const Args& args, const Value& result) {
    store(cacheKey(name, args), result);
}

void RequestCache::store(const std::string& key, const Value& result) {
    results_[key] = {result, Scheduler::getInstance().now()};
    inFlight_.erase(key);
}

void RequestCache::abandonRequests() {
    // Without this, a late reply would be stored after clear().
    cancelCallbacks();
    callers_.clear();
    inFlight_.clear();
}

void RequestCache::clear() {
    results_.clear();
    abandonRequests();
}

} // namespace kelmora
