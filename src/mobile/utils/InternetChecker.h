#pragma once

#include <optional>
#include <string>

namespace kelmora {

/// Probes the site's status page, to tell the player whether the internet or the portal is at fault.
class InternetChecker {
public:
    /// The site answered the last finished probe and reported no failure.
    static inline bool internetOk = false;
    static inline std::optional<std::string> internetMsg;

    /// Starts a probe and returns at once what the earlier ones found.
    static std::string check();
};

} // namespace kelmora
