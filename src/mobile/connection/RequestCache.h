#pragma once

#include "mobile/connection/Reply.h"

#include <set>

namespace kelmora {

class QXMESharedController;

/// Keeps the results of remote calls for a while, and merges equal requests into one call.
class RequestCache : private Owner {
public:
    struct Caller {
        Reply callback;
        /// Without one, an exception gives `callback` null.
        Reply errorCallback;
        bool cacheOnlyByMethodName;
        bool takesErrors = static_cast<bool>(errorCallback);
    };

    explicit RequestCache(QXMESharedController& controller) : controller_(controller) {}

    void get(const std::string& name, Caller caller, Seconds cacheTime, const Args& args);
    void update(const std::string& name, const Args& args, const Value& result);
    /// Takes no reply for what is in flight: its callers are dropped, and the next request is sent again.
    void abandonRequests();
    void clear();

private:
    struct Result {
        Value value;
        Instant storedAt;
    };

    bool answerFromCache(const std::string& key, Seconds cacheTime, const Reply& callback) const;
    void onReply(const std::string& name, const std::string& key, const Value& result);
    void onException(const std::string& key, const Value& data);
    void store(const std::string& key, const Value& result);

    QXMESharedController& controller_;
    std::map<std::string, Result> results_;
    std::map<std::string, std::vector<Caller>> callers_;
    std::set<std::string> inFlight_;
};

} // namespace kelmora
