#pragma once

#include "platform/core/Service.h"

#include <chrono>

namespace kelmora {

/// The device's vibration motor. This form is not supported.
class VibrationKit : public Service<VibrationKit> {
public:
    virtual bool isSupported() const { return false; }
    virtual void vibrate(std::chrono::milliseconds /*duration*/) {}
};

} // namespace kelmora
