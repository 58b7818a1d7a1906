#pragma once

#include "platform/anim/Ease.h"
#include "platform/display/DisplayObject.h"
#include "platform/time/Duration.h"

namespace kelmora {

/// The handle of an animation; copies name the same one, and dropping them leaves it running.
///
///     tween(card, 0.3s).to(slot.position()).alpha(1).onEnd(own([this] { landed(); }));
///
/// It plays by itself unless it is put on a Timeline before control returns to the loop. It reads its start values when
/// it starts, and then takes those properties over from the target's other running tweens. It does not keep its target
/// alive, and its callbacks fire, at exact times, whatever became of the target.
class Tween {
public:
    static constexpr int FOREVER = -1;

    /// No animation: stop() and the questions are harmless.
    Tween() = default;

    Tween& x(double x);
    Tween& y(double y);
    Tween& to(double x, double y) { return this->x(x).y(y); }
    Tween& to(Point position) { return to(position.x, position.y); }
    Tween& scaleX(double scale);
    Tween& scaleY(double scale);
    Tween& scale(double both) { return scaleX(both).scaleY(both); }
    Tween& scale(double x, double y) { return scaleX(x).scaleY(y); }
    Tween& rotation(double degrees);

    /// Turns whichever way is shorter.
    Tween& shortRotation(double degrees);
    Tween& alpha(double alpha);
    Tween& width(double width);
    Tween& height(double height);

    /// An amount of 0 fades the present tint away.
    Tween& tint(Color color, double amount = 1);

    /// To the position, scale and rotation that `marker` has now.
    Tween& like(const DisplayObject& marker);

    /// Drives a plain number.
    Tween& value(double from, double to, Callback<double> apply);

    /// The default is Ease::QuadOut.
    Tween& ease(Ease ease);

    /// These two must be set before the tween is put on a timeline. With `yoyo` every second run goes backwards.
    Tween& delay(Seconds delay);
    Tween& repeat(int extraRuns, bool yoyo = false);

    /// Each may be given several times.
    Tween& onStart(Callback<> callback);
    Tween& onEnd(Callback<> callback);

    /// Ends it where it is, or takes it off its timeline, with no further callback.
    void stop();

    /// Jumps to the end now, with the callbacks that are still due.
    void finish();

    /// Waiting or running.
    bool active() const;

private:
    friend class Timeline;
    friend Tween tween(DisplayObject&, Seconds);
    friend Tween tween(Seconds);
    friend void stopTweens(const DisplayObject&);
    friend bool isTweening(const DisplayObject&);

    class State;

    State& state() const;

    /// Starts it at `start` plus its delay.
    void schedule(Instant start) const;

    /// When its first run ends if it repeats for ever.
    Instant endTime() const;

    std::shared_ptr<State> state_;
};

Tween tween(DisplayObject& target, Seconds duration);

/// With no target: for value(), or as a pause on a timeline.
Tween tween(Seconds duration);

/// A call as a step for a timeline: waits `delay`, then calls back.
Tween delayedStep(Seconds delay, Callback<> callback);

/// Stops every waiting or running tween of `target`, also those on a timeline.
void stopTweens(const DisplayObject& target);
bool isTweening(const DisplayObject& target);

} // namespace kelmora
