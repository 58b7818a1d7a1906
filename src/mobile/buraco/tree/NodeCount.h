#pragma once

#include "platform/time/Duration.h"

#include <functional>

namespace kelmora::buraco {

/// The time that a search's budget is measured in, from any origin.
using SearchClock = std::function<Seconds()>;

/// What one search has spent: the candidates of each kind, and its time. The counts are never reset.
class NodeCount {
public:
    static constexpr int MAX_TOTAL_NODE_GEN = 5000;
    /// Past this total no trinca with a wild is tried.
    static constexpr int MAX_TOTAL_NODE_GEN_NEW_NODES_WITH_TRINCAS = 250;
    /// Past this count of a kind, each node gets only its first candidate of that kind.
    static constexpr int MAX_NODE_GEN_OF_A_KIND = 250;

    NodeCount(Seconds maxTime, SearchClock clock) : clock_(std::move(clock)), deadline_(clock_() + maxTime) {}

    // Each counts one candidate and tells whether its generator may go on.
    bool incNewMelds() { return count(newMeldsCount_); }
    bool incNewTrincas() { return count(newTrincasCount_); }
    bool incNewTrincasWithCuringa() { return count(newTrincasWithCuringaCount_); }

    int getTotalCount() const { return newMeldsCount_ + newTrincasCount_ + newTrincasWithCuringaCount_; }
    bool hasToStopByTime() const { return isOutOfTime_; }
    bool isSpent(int maxTotal = MAX_TOTAL_NODE_GEN) const { return getTotalCount() > maxTotal || hasToStopByTime(); }

private:
    /// Reading the clock can cost more than a candidate does.
    static constexpr int CANDIDATES_PER_CLOCK_READING = 32;

    bool count(int& kind) {
        if (getTotalCount() % CANDIDATES_PER_CLOCK_READING == 0)
            isOutOfTime_ = clock_() > deadline_;
        return ++kind <= MAX_NODE_GEN_OF_A_KIND && !isOutOfTime_;
    }

    SearchClock clock_;
    Seconds deadline_;
    bool isOutOfTime_ = false;
    int newMeldsCount_ = 0;
    int newTrincasCount_ = 0;
    int newTrincasWithCuringaCount_ = 0;
};

} // namespace kelmora::buraco
