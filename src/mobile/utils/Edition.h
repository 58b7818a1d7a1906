#pragma once

#include <string>
#include <string_view>

namespace kelmora {

/// Which of the many apps built from this code is running: a portal, a pro edition or a single game.
class Edition {
public:
    static std::string getAppId();
    static std::string getAppVersion();
    /// The file name of the application.
    static std::string getAppName();
    /// The game or brand word of the id: "br.com.truco.mobile" gives "truco".
    static std::string getAppGameType();
    /// "TRUCO 1.2.0", as sent with support tickets.
    static std::string getAppAndVersion();

    /// One game and no game grid.
    static bool isSingle();
    static bool isSinglePRO();
    /// The layout of the single-game Truco edition on iOS.
    static bool isSkinsMode();
    /// The word under which the server knows this app's versions.
    static std::string versionCheckWord();

    /// Whether the game, in lower case, has an engine on the device.
    static bool hasOfflineMode(std::string_view game);
};

} // namespace kelmora
