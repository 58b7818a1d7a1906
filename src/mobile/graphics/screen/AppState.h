#pragma once

#include <string>

namespace kelmora {

class QXMESharedController;

/// What the screens need to know of the application as a whole. The root writes it.
class AppState {
public:
    /// From entering offline mode until the next completed connection.
    static inline bool offlineMode = false;
    static inline bool splashOnScreen = true;

    /// The "url" launch parameter, or the query of the last link that was followed.
    static inline std::string URL;
    static inline bool logedByFacebook = false;

    /// Starts connecting to the chosen server. The root handles the outcome.
    static QXMESharedController& getConnection();
    /// The same, unless an attempt is running or a game on the device must be left in peace.
    static void reconnect();
};

} // namespace kelmora
