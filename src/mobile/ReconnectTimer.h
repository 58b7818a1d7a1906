#pragma once

#include "platform/time/Timer.h"

namespace kelmora {

class Clip;

/// Tries the server again and again in offline mode, and in the end asks the player whether to go on.
class ReconnectTimer : public Owner {
public:
    /// Tries at once, unless one link after the other breaks off, then on the schedule.
    void start();
    /// Ends the tries.
    void onConnected();

private:
    void arm();
    void onCheckIfOnline();
    void showWannaTryReconnect();
    void removeQuestion();

    Timer checkIfOnlineTimer_;
    int tryCount_ = 1;
    int lossesInARow_ = 0;
    Instant connectedAt_{};
    std::weak_ptr<Clip> question_;
};

} // namespace kelmora
