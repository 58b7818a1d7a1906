#pragma once

#include "platform/core/Service.h"

namespace kelmora {

/// What the native kits share; it must be started before any of them. This form has nothing to start.
class KitCore : public Service<KitCore> {
public:
    virtual void initialise() {}
};

} // namespace kelmora
