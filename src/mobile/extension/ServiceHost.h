#pragma once

#include "platform/core/Service.h"

namespace kelmora {

/// What the native services need of the screens, which lie above them. The shell installs the real one.
class ServiceHost : public Service<ServiceHost> {
public:
    virtual void showLoading() {}
    virtual void removeLoading() {}
};

} // namespace kelmora
