#pragma once

#include "mobile/serialization/Value.h"

namespace kelmora {

class Screen;

/// Opens tables from behind the banner that covers the turn to landscape.
class TableLauncher {
public:
    static void open(Screen& from, const std::string& gameType, const std::string& playerId, const Value& extraArg);
    /// Gives up a table that is still behind its banner, as when the connection is lost.
    static void cancel();
    static void showBanner();
};

} // namespace kelmora
