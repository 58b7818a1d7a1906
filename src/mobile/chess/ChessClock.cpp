/*
 * Counts down one player's time on a Timer that ticks once a second; resume() and pause() switch
 * it, and start_ holds a start still to come.
 */
#include "mobile/chess/ChessClock.h"

#include "mobile/utils/TwoDigits.h"

#include <algorithm>

namespace kelmora::chess {

namespace {

/// Far beyond any match, and within an int.
constexpr double MAX_SECONDS = 1e9;

} // namespace

std::string convertToHHMMSS(int seconds) {
    const int hours = seconds / 3600;
    return (hours > 0 ? twoDigits(hours) + ':' : "") + twoDigits(seconds % 3600 / 60) + ':' + twoDigits(seconds % 60);
}

ChessClock::ChessClock(double milliseconds, Callback<int> onTick)
    : total_(milliseconds >= 1000 ? static_cast<int>(std::min(milliseconds / 1000, MAX_SECONDS)) : 0) {
    if (total_ == 0) {
        onTick(0);
        return;
    }
    // Whole seconds count, so 1500 ms give one tick. Stopping right after the start leaves the
    // timer set up but paused until resume().
    timer_.start(1s, own([this, onTick] { onTick(total_ - timer_.ticks()); }), total_);
    timer_.stop();
}

void ChessClock::resume(Seconds delay) {
    // A second resume() replaces a start that is still waiting.
    start_.cancel();
    Scheduler& scheduler = Scheduler::getInstance();
    const Instant start = scheduler.now() + toInstant(delay);
    start_ = scheduler.at(start, own([this, start] { timer_.resume(start); }));
}

void ChessClock::pause() {
    start_.cancel();
    timer_.stop();
}

} // namespace kelmora::chess
