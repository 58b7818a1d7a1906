/*
 * Runs each seat's light as a ring whose frames play out over the seat's time. `start` queues the
 * change on the table's timeline; when it runs, `runDown` keeps the countdown in `countdowns_`,
 * and its end emits `ranOut`. Hiding a light does not stop its countdown, so the two are done
 * separately.
 */
#include "mobile/graphics/table/tricks/TurnClocks.h"

#include "mobile/sound/SoundMananger.h"

namespace kelmora::tricks {
namespace {

constexpr Seconds PAUSE = 0.1s;
constexpr auto TURN_VIBRATION = 300ms;

} // namespace

Clip& TurnClocks::light(Seat seat) const {
    return table_.obj("current_player_" + seatName(seat));
}

void TurnClocks::start(Seat seat, int milliseconds, bool alongside) {
    // Stops now and again in the queued step, as an earlier queued start may set a countdown going
    // in between.
    if (!alongside)
        stop();
    table_.animTimeline.call(own([=, this, timeCalled = Scheduler::getInstance().now()] {
                                 if (!alongside) {
                                     stop();
                                     hideAll();
                                 }
                                 if (seat == Seat::South) {
                                     Screen::vibrate(TURN_VIBRATION);
                                     SoundMananger::playSound("MyTurnSound");
                                 }
                                 countdowns_[seat].stop();
                                 // `show` rewinds only a light that is out, so hiding it first
                                 // makes the ring full again.
                                 hide(seat);
                                 show(seat);
                                 // Time spent queued is taken off: 10000 ms reached 2 s after the
                                 // call leave 8 s, and an overdue clock ends at once.
                                 if (milliseconds >= 0)
                                     runDown(seat, Seconds(milliseconds / 1000.0) -
                                                       (Scheduler::getInstance().now() - timeCalled));
                             }),
                             PAUSE);
}

void TurnClocks::runDown(Seat seat, Seconds left) {
    Clip& ring = light(seat);
    countdowns_[seat] =
        tween(std::max<Seconds>(left, 0s))
            .ease(Ease::Linear)
            .value(1, ring.totalFrames(), own([&ring](double frame) { ring.gotoAndStop(static_cast<int>(frame)); }))
            .onEnd(own([this] { ranOut.emit(); }));
}

void TurnClocks::show(Seat seat) {
    if (!light(seat).visible())
        light(seat).gotoAndStop(1);
    light(seat).show();
}

void TurnClocks::hide(Seat seat) {
    light(seat).hide();
}

void TurnClocks::hideAll(std::optional<Seat> except) {
    for (const Seat seat : SEATS)
        if (seat != except)
            hide(seat);
}

void TurnClocks::stop() {
    for (Tween& countdown : countdowns_.values)
        countdown.stop();
}

} // namespace kelmora::tricks
