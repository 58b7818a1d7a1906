/*
 * Queues tweens by booking each one's start time as it is added. Handles to the steps stay in one
 * list, which place() rids of finished ones and from which end() derives the start of the next
 * appended step. Inserts go by the clock instead, shifted by a shared lateness that is dropped
 * once the list is idle.
 */
#include "platform/anim/Timeline.h"

#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora {
namespace {

Instant now() {
    return Scheduler::getInstance().now();
}

} // namespace

Timeline::Timeline() : origin_(now()) {}

Tween Timeline::place(Tween step, Instant start) {
    std::erase_if(steps_, [](const Tween& known) { return !known.active(); });
    step.schedule(start);
    steps_.push_back(step);
    return step;
}

Instant Timeline::end() const {
    Instant last = now();
    for (const Tween& step : steps_)
        if (step.active())
            last = std::max(last, step.endTime());
    return last;
}

Tween Timeline::append(Tween step) {
    append(std::vector{step});
    return step;
}

void Timeline::append(const std::vector<Tween>& group) {
    if (idle())
        lateness_ = {};
    // Taken once, so that the group's first step does not push back the others.
    const Instant start = end();
    for (const Tween& step : group)
        place(step, start);
}

Tween Timeline::insert(Tween step) {
    if (idle())
        lateness_ = {};
    return place(std::move(step), now());
}

Tween Timeline::insert(Tween step, Seconds time) {
    const Instant planned = origin_ + toInstant(time);
    // Time 2s inserted at 2.5s gives a lateness of 0.5s; a following insert at 3s then starts at
    // 3.5s.
    lateness_ = std::max(idle() ? Instant::zero() : lateness_, now() - planned);
    return place(std::move(step), planned + lateness_);
}

void Timeline::clear() {
    for (Tween& step : std::exchange(steps_, {}))
        step.stop();
}

void Timeline::reset() {
    clear();
    origin_ = now();
}

Seconds Timeline::time() const {
    return now() - origin_;
}

Seconds Timeline::remaining() const {
    const Instant present = now();
    return idle() ? Instant::zero() : end() - present;
}

bool Timeline::idle() const {
    return std::none_of(steps_.begin(), steps_.end(), [](const Tween& step) { return step.active(); });
}

} // namespace kelmora
