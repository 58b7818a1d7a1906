#pragma once

#include "platform/time/Timer.h"

namespace kelmora::chess {

/// "29:59", or "01:00:00" from an hour up.
std::string convertToHHMMSS(int seconds);

/// One player's countdown in whole seconds. It is made paused, and its total is fixed for the match.
class ChessClock : Owner {
public:
    /// `onTick` gets the seconds left. A clock of less than a second ticks its 0 at once.
    ChessClock(double milliseconds, Callback<int> onTick);

    /// Goes on after `delay`, with a whole second to the next tick.
    void resume(Seconds delay = 0s);
    /// Also calls off a delayed start.
    void pause();
    int usedSeconds() const { return timer_.ticks(); }

private:
    const int total_;
    Timer timer_;
    DelayedCall start_;
};

} // namespace kelmora::chess
