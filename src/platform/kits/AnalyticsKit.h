#pragma once

#include "platform/core/Service.h"
#include "platform/net/Json.h"

#include <string>

namespace kelmora {

/// Usage analytics and crash reports. This form is not supported and drops what it is given.
class AnalyticsKit : public Service<AnalyticsKit> {
public:
    // The names that the service itself defines.
    static constexpr const char* SHARE_EVENT = "share";
    static constexpr const char* VALUE = "value";
    static constexpr const char* ORIGIN = "origin";
    static constexpr const char* DESTINATION = "destination";

    virtual bool isSupported() const { return false; }
    /// With the options that the platform holds for this app. Tells whether it started.
    virtual bool start() { return false; }
    virtual void enableCrashReports() {}
    virtual void setCrashUserId(const std::string& /*userId*/) {}
    virtual void setCurrentScreen(const std::string& /*name*/, const std::string& /*screenClass*/) {}
    virtual void logEvent(const std::string& /*name*/, const Json::Object& /*parameters*/) {}
};

} // namespace kelmora
