#pragma once

#include "platform/anim/Tween.h"

namespace kelmora {

/// A queue of tweens. Tables hang game logic on its steps, so no callback is ever skipped or reordered. Its time runs
/// from its creation, also while it is idle. It may be cleared, replaced or destroyed from its own callbacks; a step is
/// taken off with Tween::stop().
class Timeline {
public:
    Timeline();
    Timeline(const Timeline&) = delete;
    Timeline& operator=(const Timeline&) = delete;
    ~Timeline() { clear(); }

    /// Starts after everything queued so far, or now if that is later.
    Tween append(Tween step);

    /// The steps start together, each after its own delay.
    void append(const std::vector<Tween>& group);

    /// Appends a call, `delay` after what precedes it.
    Tween call(Callback<> callback, Seconds delay = 0s) { return append(delayedStep(delay, std::move(callback))); }

    /// Starts now, beside what is queued.
    Tween insert(Tween step);

    /// Starts at `time` of this timeline. If that is past it starts now, and later inserts keep their distance from it
    /// until the timeline drains.
    Tween insert(Tween step, Seconds time);

    /// Stops every step, with no further callback.
    void clear();

    /// Clears it and starts its time anew.
    void reset();

    Seconds time() const;

    /// Until the last queued step ends.
    Seconds remaining() const;
    bool idle() const;

private:
    Instant end() const;
    Tween place(Tween step, Instant start);

    std::vector<Tween> steps_;
    Instant origin_;
    Instant lateness_{};
};

} // namespace kelmora
