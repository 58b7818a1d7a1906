#pragma once

#include <map>
#include <string>

namespace kelmora {

/// The push service. This base does nothing.
class PushExtension {
public:
    using Tags = std::map<std::string, std::string>;

    virtual ~PushExtension() = default;

    /// Empty until the device is registered.
    virtual std::string getPushToken();
    virtual void setTag(const Tags& tags);
};

} // namespace kelmora
