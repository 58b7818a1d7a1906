#pragma once

#include "platform/core/Service.h"

#include <memory>
#include <string>

namespace kelmora {

/// The output behind the sound channels. This form is silent.
class Speaker : public Service<Speaker> {
public:
    /// Sounds to its end, also when it is destroyed, unless it is stopped.
    class Voice {
    public:
        virtual ~Voice() = default;
        virtual void setVolume(double /*volume*/) {}
        virtual void stop() {}
    };

    /// Null when no more can sound at once.
    virtual std::unique_ptr<Voice> start(const std::string& /*file*/, double /*volume*/, bool /*looping*/) {
        return std::make_unique<Voice>();
    }
};

} // namespace kelmora
