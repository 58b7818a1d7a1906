/*
 * Keeps delayed calls in a map sorted by deadline and creation number, and fires them from the
 * front in runUntil. Virtual time gets there through advance; on the real clock an outside loop
 * calls runUntil, and the wake callback tells it when an earlier call has come in. Frames are
 * ordinary calls that request their successor as long as somebody listens. While calls fire, now()
 * stands at the time set for the current one.
 */
#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora {
namespace {

/// After a longer stall late calls count from the present, so that the player still sees what they show. Only a Timer
/// makes up for its ticks.
constexpr Instant MAX_CATCH_UP = 250ms;

} // namespace

void DelayedCall::cancel() {
    if (const auto key = std::exchange(key_, std::nullopt))
        Scheduler::getInstance().calls_.extract(*key);
}

// False once the call has begun to run, since runUntil takes it out of the map first, and also
// when its owner is gone.
bool DelayedCall::pending() const {
    const auto& calls = Scheduler::getInstance().calls_;
    const auto found = key_ ? calls.find(*key_) : calls.end();
    return found != calls.end() && found->second;
}

Scheduler& Scheduler::getInstance() {
    // Never destroyed: other singletons stop their timers while the process ends.
    static auto* instance = new Scheduler;
    return *instance;
}

Instant Scheduler::realNow() const {
    return std::chrono::duration_cast<Instant>(std::chrono::steady_clock::now() - *realStart_);
}

Instant Scheduler::now() const {
    return realStart_ && !firing_ ? realNow() : now_;
}

std::int64_t Scheduler::wallClock() const {
    using std::chrono::milliseconds;
    if (realStart_)
        return duration_cast<milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
    constexpr std::int64_t VIRTUAL_START = 1'767'268'800'000; // noon on 2026-01-01, UTC
    return VIRTUAL_START + duration_cast<milliseconds>(now_).count();
}

DelayedCall Scheduler::at(Instant deadline, Callback<> callback) {
    // A deadline in the past is lifted to the present, and the growing number keeps keys unique,
    // so no call displaces another.
    const DelayedCall::Key key{std::max(deadline, now_), ++created_};
    const auto added = calls_.emplace(key, std::move(callback)).first;
    if (wake_ && !firing_ && added == calls_.begin())
        wake_();
    return DelayedCall(key);
}

void Scheduler::addFrameListener(Callback<> listener) {
    frame_.connect(std::move(listener));
    requestFrame();
}

void Scheduler::removeFrameListener(const Callback<>& listener) {
    frame_.disconnect(listener);
}

void Scheduler::removeFrameListeners(const Owner& owner) {
    frame_.disconnect(owner);
}

void Scheduler::requestFrame() {
    if (nextFrame_.pending() || frame_.empty())
        return;
    // Frames that a slow device has already missed are dropped.
    const Instant present = realStart_ ? realNow() : now_;
    // The next multiple of FRAME after the present: with 33333 µs a frame, 100000 gives (3 + 1) *
    // 33333 = 133332.
    nextFrame_ = at((present / FRAME + 1) * FRAME, appOwner().own([this] {
        frame_.emit();
        requestFrame();
    }));
}

void Scheduler::runUntil(Instant limit) {
    const bool wasFiring = std::exchange(firing_, true);
    while (!calls_.empty() && calls_.begin()->first.first <= limit) {
        // Taken out before it runs, so the callback may add or cancel calls freely; those it adds
        // at or before the limit still fire in this loop.
        const auto call = calls_.extract(calls_.begin());
        const Instant deadline = call.key().first;
        // On the real clock with a limit of 1.4 s, a call due at 1.0 s is 400 ms late and sees 1.4
        // s. One due at 1.2 s then sees 1.4 s as well, because time never runs backwards.
        now_ = std::max(now_, realStart_ && limit - deadline > MAX_CATCH_UP ? limit : deadline);
        guarded([&] { call.mapped()(); });
    }
    now_ = std::max(now_, limit);
    firing_ = wasFiring;
}

void Scheduler::advance(Seconds span) {
    runUntil(now_ + toInstant(span));
}

std::optional<Instant> Scheduler::nextDeadline() {
    while (!calls_.empty() && !calls_.begin()->second)
        calls_.erase(calls_.begin());
    return calls_.empty() ? std::nullopt : std::optional(calls_.begin()->first.first);
}

int Scheduler::pendingCalls() const {
    const auto living = std::count_if(calls_.begin(), calls_.end(), [](const auto& call) { return !!call.second; });
    return static_cast<int>(living) - (nextFrame_.pending() ? 1 : 0);
}

void Scheduler::useRealClock(std::function<void()> wake) {
    if (!realStart_)
        realStart_ = std::chrono::steady_clock::now() - now_;
    wake_ = std::move(wake);
}

DelayedCall after(Seconds delay, Callback<> callback) {
    Scheduler& scheduler = Scheduler::getInstance();
    return scheduler.at(scheduler.now() + toInstant(std::max(delay, Seconds::zero())), std::move(callback));
}

DelayedCall post(Callback<> callback) {
    return after(0s, std::move(callback));
}

} // namespace kelmora
