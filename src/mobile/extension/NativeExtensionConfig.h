#pragma once

#include "platform/kits/KitCore.h"

namespace kelmora {

class NativeExtensionConfig {
public:
    /// Starts the kits' shared core. Only the first call of a run does anything, even if it fails.
    static void initNativeExtensions() {
        if (!std::exchange(initialised_, true))
            KitCore::get().initialise();
    }

private:
    static inline bool initialised_ = false;
};

} // namespace kelmora
