#pragma once

#include "platform/core/Signal.h"
#include "platform/time/Duration.h"

#include <cstdint>
#include <map>
#include <optional>

namespace kelmora {

/// The handle of a delayed call. Dropping it leaves the call standing.
class DelayedCall {
public:
    DelayedCall() = default;

    void cancel();
    bool pending() const;

private:
    friend class Scheduler;
    using Key = std::pair<Instant, std::uint64_t>;

    explicit DelayedCall(Key key) : key_(key) {}

    std::optional<Key> key_;
};

/// Owns all time: frames, timers, delayed calls and the wall clock. It is virtual, moving only by advance(), until the
/// window's loop binds it to the real clock. Equal deadlines fire in creation order.
class Scheduler {
public:
    static constexpr int FRAME_RATE = 30;
    static constexpr Instant FRAME = Instant(1s) / FRAME_RATE;

    static Scheduler& getInstance();

    /// Inside a timed callback this is its deadline, so chains of delays do not drift.
    Instant now() const;

    /// Milliseconds since 1970.
    std::int64_t wallClock() const;

    DelayedCall at(Instant deadline, Callback<> callback);

    /// Calls `listener` on every frame. Frames cost nothing while nobody listens, so remove it when done.
    void addFrameListener(Callback<> listener);
    void removeFrameListener(const Callback<>& listener);
    void removeFrameListeners(const Owner& owner);

    /// Moves the virtual clock, firing all that falls due.
    void advance(Seconds span);

    /// The earliest deadline of a call whose owner is alive.
    std::optional<Instant> nextDeadline();

    /// How many calls with a living owner are waiting, frames aside.
    int pendingCalls() const;

    /// From now on time passes by itself. `wake` is told whenever the earliest deadline may have moved.
    void useRealClock(std::function<void()> wake);

    /// Fires all that fell due by `limit`.
    void runUntil(Instant limit);

private:
    friend class DelayedCall;

    Scheduler() = default;
    Instant realNow() const;
    void requestFrame();

    std::map<DelayedCall::Key, Callback<>> calls_;
    std::uint64_t created_ = 0;
    Instant now_{};
    bool firing_ = false;
    std::optional<std::chrono::steady_clock::time_point> realStart_;
    std::function<void()> wake_;
    Signal<> frame_;
    DelayedCall nextFrame_;
};

/// Calls back once, after `delay`.
DelayedCall after(Seconds delay, Callback<> callback);

/// Calls back from the loop, as soon as the present entry has returned.
DelayedCall post(Callback<> callback);

} // namespace kelmora
