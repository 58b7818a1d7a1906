#pragma once

#include "platform/core/Service.h"

#include <optional>
#include <string>
#include <vector>

namespace kelmora {

/// What a push notification asks of the app.
struct PushAction {
    std::string action;
    std::optional<std::string> login;
    std::optional<std::string> password;
    std::vector<std::string> data;
};

/// What the native services need of the screens, which lie above them. The shell installs the real one.
class ServiceHost : public Service<ServiceHost> {
public:
    virtual void showLoading() {}
    virtual void removeLoading() {}
    virtual void follow(const PushAction& /*push*/) {}
};

} // namespace kelmora
