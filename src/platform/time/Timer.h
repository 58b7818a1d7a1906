#pragma once

#include "platform/time/Scheduler.h"

namespace kelmora {

/// A restartable timer that stops when it is destroyed. It may be stopped, restarted or destroyed from its own tick.
/// The ticks that fall into a stall come at once after it, so that a countdown stays true.
class Timer {
public:
    /// Ticks every `interval`, without end or `count` times and then calls `onComplete`. Replaces what it did before.
    void start(Seconds interval, Callback<> onTick, int count = 0, Callback<> onComplete = {});

    void startOnce(Seconds delay, Callback<> callback) { start(delay, std::move(callback), 1); }

    /// Pauses; the tick count is kept.
    void stop();

    /// Goes on after stop(), with a whole interval to the next tick.
    void resume() { resume(Scheduler::getInstance().now()); }

    /// The same, as if it had gone on at `moment`.
    void resume(Instant moment);

    /// Starts over with the same interval and callbacks.
    void restart();

    bool running() const { return next_.pending(); }

    /// The ticks since start(), the present one included.
    int ticks() const { return ticks_; }

private:
    void tick();

    Owner self_;
    Seconds interval_{};
    int count_ = 0;
    int ticks_ = 0;
    Instant due_{};
    Callback<> onTick_;
    Callback<> onComplete_;
    DelayedCall next_;
};

} // namespace kelmora
