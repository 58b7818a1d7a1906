#pragma once

#include <functional>
#include <string_view>

/// The device's own log, on standard error. The server's log is QXMESharedController::log.
namespace kelmora::logging {

enum class Level {
    Debug,   ///< shown only when KELMORA_DEBUG is set in the environment
    Warning, ///< something outside the app is missing or wrong, and the app copes
    Error,   ///< should not happen; fails any test that does not expect it
};

void debug(std::string_view line);
void warning(std::string_view line);
void error(std::string_view line);

using Sink = std::function<void(Level, std::string_view)>;

/// Sends the lines elsewhere; an empty sink restores standard error.
void setSink(Sink sink);

} // namespace kelmora::logging
