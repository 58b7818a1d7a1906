#pragma once

#include <string>

namespace kelmora {

/// Which installation of the portal the app talks to. Only the hidden server picker changes it.
class ServerChoice {
public:
    enum Server { Live = 1, LocalSite = 2, Developer = 3 };

    static inline Server FORCE_SERVER = Live;

    /// Off the live server, addresses and service ids switch to their test values.
    static bool isONLINE() { return FORCE_SERVER == Live; }
    static bool isLOCAL() { return FORCE_SERVER == Developer; }

    /// The address of the portal's web site, ending with a slash.
    static std::string getSiteUrl();
};

} // namespace kelmora
