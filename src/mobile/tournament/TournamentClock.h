#pragma once

#include "mobile/tournament/TournamentRules.h"
#include "platform/time/Timer.h"

namespace kelmora::tournament {

/// A countdown that the server sets and the client keeps going, second by second, down to zero.
class Clock : public Owner {
public:
    /// Empty until it is set.
    const std::string& time() const { return time_; }

    /// Counts anew from here: seconds of a stall that a running clock has yet to make up for are in `time` already.
    void set(std::string time) {
        time_ = std::move(time);
        timer_.start(1s, own(&Clock::tick));
        changed.emit();
    }
    void stop() { timer_.stop(); }

    Signal<> changed;

private:
    void tick() {
        const auto later = oneSecondLater(time_);
        time_ = later.value_or(NO_TIME_LEFT);
        if (!later)
            stop();
        changed.emit();
    }

    std::string time_;
    Timer timer_;
};

} // namespace kelmora::tournament
