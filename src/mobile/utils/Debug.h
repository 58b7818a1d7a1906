#pragma once

#include "mobile/serialization/Value.h"
#include "platform/core/Owner.h"

namespace kelmora {

/// Output for developers. It stays on the device; the server's log is `QXMESharedController::log`.
class Debug {
public:
    /// Hands the text form to the developer console and then to the listeners.
    static void print(const Value& value);
    static void addPrintListener(Callback<const std::string&> listener);

    /// The calling frames, one a line.
    static std::string stackTrace();
    static void PrintStackTrace();
};

} // namespace kelmora
