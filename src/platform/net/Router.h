#pragma once

#include "platform/core/Service.h"

#include <optional>
#include <string>

namespace kelmora {

/// Decides where traffic really goes. The app goes where it is told; tests keep everything on loopback.
class Router : public Service<Router> {
public:
    virtual bool allowsHost(const std::string& /*host*/) const { return true; }
    /// The address to fetch in place of `url`, or none to refuse it.
    virtual std::optional<std::string> route(const std::string& url) const { return url; }
};

} // namespace kelmora
