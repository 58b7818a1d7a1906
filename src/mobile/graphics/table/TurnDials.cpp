/*
 * Runs the ring of the seat in turn from its first frame to its last in the time left to a
 * deadline. Starting one seat does not hide the markers of the others; hideAll does that.
 */
#include "mobile/graphics/table/TurnDials.h"

namespace kelmora {

std::optional<Instant> TurnDials::deadlineOf(int playTime) {
    if (playTime < 0)
        return std::nullopt;
    return Scheduler::getInstance().now() + std::chrono::milliseconds(playTime);
}

void TurnDials::start(const Position& position, std::optional<Instant> deadline) {
    // The old countdown would otherwise go on turning the ring of the seat before.
    stopTimers();
    Clip& marker = table_.obj("current_" + position);
    Clip& ring = marker.child("ring");
    marker.show();
    ring.gotoAndStop(1);
    if (!deadline)
        return;
    // A deadline already past gives zero time, not a negative one.
    const Seconds left = std::max<Seconds>(*deadline - Scheduler::getInstance().now(), 0s);
    const auto runDown = [&ring](double frame) { ring.gotoAndStop(static_cast<int>(frame)); };
    countdown_ = tween(ring, left).value(1, ring.totalFrames(), own(runDown)).ease(Ease::Linear);
}

void TurnDials::hideAll() {
    for (const Position& position : table_.directions)
        table_.obj("current_" + position).hide();
}

} // namespace kelmora
