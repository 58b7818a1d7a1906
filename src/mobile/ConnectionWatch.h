#pragma once

#include "mobile/AutoLogin.h"
#include "mobile/ReconnectTimer.h"
#include "mobile/serialization/Value.h"

namespace kelmora {

/// Follows the server link for the whole run: its notices, offline mode after a loss, and a fresh first screen after
/// every completed connection.
class ConnectionWatch : public Owner {
public:
    /// Makes the first attempt, and listens from then on.
    void connect();

private:
    void onCompleted();
    void onConnectionError();
    void onNeedUpdateEvent();
    void onCheckingConnection();
    void appVersionOk(const Value& upToDate);
    void leaveScreens();
    void showOfflineMode();
    std::string lossText();
    void showNotice(const std::string& text, double y);
    void removeNotice();

    AutoLogin autoLogin_;
    ReconnectTimer retries_;
    DelayedCall offlineModeCall_;
    Instant nextStatusCheck_{};
    std::shared_ptr<Clip> checkingConnectionAlert_;
    /// Losses with a user logged in since the last completed connection.
    int reconnectionCounter_ = 0;
    bool leavingScreens_ = false;
    bool updateDemanded_ = false;
};

} // namespace kelmora
