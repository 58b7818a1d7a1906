#include "platform/time/Timer.h"

namespace kelmora {
namespace {

/// The link to the server doesn't outlive a longer one, so there is nothing left to keep pace with.
constexpr Instant LONGEST_STALL = 46s;

} // namespace

void Timer::start(Seconds interval, Callback<> onTick, int count, Callback<> onComplete) {
    // An endless timer without an interval would never let the loop go.
    interval_ = count == 1 ? interval : std::max<Seconds>(interval, 1ms);
    count_ = count;
    onTick_ = std::move(onTick);
    onComplete_ = std::move(onComplete);
    restart();
}

void Timer::stop() {
    next_.cancel();
    self_.cancelCallbacks();
}

void Timer::resume(Instant moment) {
    if (running() || (!onTick_ && !onComplete_) || (count_ != 0 && ticks_ >= count_))
        return;
    due_ = moment + toInstant(interval_);
    next_ = Scheduler::getInstance().at(due_, self_.own([this] { tick(); }));
}

void Timer::restart() {
    stop();
    ticks_ = 0;
    resume();
}

void Timer::tick() {
    ++ticks_;
    // Silenced if the tick stops, restarts or destroys the timer.
    Callback<> complete;
    if (ticks_ == count_)
        complete = self_.own([this] { onComplete_(); });
    const Instant now = Scheduler::getInstance().now();
    resume(now - due_ > LONGEST_STALL ? now : due_);
    onTick_();
    complete();
}

} // namespace kelmora
