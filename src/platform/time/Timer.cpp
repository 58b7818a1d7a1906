#include "platform/time/Timer.h"

namespace kelmora {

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

void Timer::resume() {
    if (!running() && (onTick_ || onComplete_) && (count_ == 0 || ticks_ < count_))
        next_ = after(interval_, self_.own([this] { tick(); }));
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
    resume();
    onTick_();
    complete();
}

} // namespace kelmora
