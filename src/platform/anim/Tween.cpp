/*
 * Runs animations whose handles share a State, which a global list keeps alive until it is over. A
 * new state posts a call that schedules it, unless a timeline has scheduled it first. Scheduling
 * books the start and the end with the Scheduler; in between, one frame listener moves all running
 * states. The start reads the present values and takes the properties from rival tweens, and the
 * end applies the exact final values before it calls the listeners. Both finish() and stop() lead
 * to the phase Over, which is final.
 */
#include "platform/anim/Tween.h"

#include "platform/display/PictureEffects.h"
#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora {
namespace {

struct Property {
    double (DisplayObject::*get)() const;
    void (DisplayObject::*set)(double);

    // The getter alone identifies a property, as each one is always paired with the same setter.
    bool operator==(const Property& other) const { return get == other.get; }
};

// One property on its way to an absolute value. `from` is unknown until the tween begins, and so
// is the real `to` of a shortest turn.
struct Track {
    Property property;
    double to = 0;
    bool shortestTurn = false;
    double from = 0;
};

struct TintTrack {
    Tint to;
    Tint from;
};

struct NumberTrack {
    double from;
    double to;
    Callback<double> apply;
};

} // namespace

class Tween::State : public std::enable_shared_from_this<State> {
public:
    enum class Phase { Waiting, Running, Over };

    /// Every tween that is not over, oldest first, so that the newest has the last word in a frame.
    static std::vector<std::shared_ptr<State>>& all() {
        // Never freed, so that a tween stopped while the program shuts down still finds the list.
        static auto* states = new std::vector<std::shared_ptr<State>>;
        return *states;
    }

    static std::shared_ptr<State> create(DisplayObject* target, Seconds duration) {
        auto state = std::make_shared<State>();
        state->duration = toInstant(std::max(duration, Seconds::zero()));
        state->target_ = target;
        // An empty callback tied to the target's lifetime: target() tests it before it hands out
        // the plain pointer.
        if (target)
            state->targetAlive_ = target->lifetime().own([] {});
        // Posted rather than booked at once, so that the chained setters and a timeline get their
        // turn first. The time of birth is passed along, so a slow turn of the loop does not delay
        // the animation.
        state->startCall_ = post(
            state->calls_.own([self = state.get(), born = Scheduler::getInstance().now()] { self->schedule(born); }));
        all().push_back(state);
        return state;
    }

    DisplayObject* target() const { return targetAlive_ ? target_ : nullptr; }

    // The last call for a property wins: x(10) followed by x(20) leaves one track, to 20.
    void track(Track added) {
        std::erase_if(tracks_, [&](const Track& known) { return known.property == added.property; });
        tracks_.push_back(added);
    }

    // May be called again while the tween waits: the earlier bookings, or the posted call of
    // create(), are cancelled and replaced.
    void schedule(Instant earliest) {
        if (phase != Phase::Waiting)
            return;
        Scheduler& scheduler = Scheduler::getInstance();
        startCall_.cancel();
        endCall_.cancel();
        scheduled = true;
        start_ = earliest + delay;
        // Both are booked now, so that this end comes before the start of a step queued behind it.
        startCall_ = scheduler.at(start_, calls_.own([this] { begin(); }));
        if (repeats != FOREVER)
            endCall_ = scheduler.at(endTime(), calls_.own([this] { finish(); }));
    }

    // A start at 12s with a duration of 3s and one repeat ends at 18s. FOREVER is -1, which counts
    // here as no repeat.
    Instant endTime() const { return start_ + duration * (std::max(repeats, 0) + 1); }

    // Serves both the booked end and an early call by the user. A waiting tween begins first, so
    // its start callbacks fire and its start values are read before the jump.
    void finish() {
        const auto self = shared_from_this();
        begin();
        if (phase != Phase::Running)
            return;
        // An odd number of yoyo repeats ends on a backward run, back at the start values: with one
        // repeat it goes there and returns.
        apply(yoyo && repeats % 2 == 1 ? 0 : 1);
        if (phase != Phase::Running)
            return;
        // Taken out first because stop() clears the signal. The tween is already over when its
        // listeners run, so they see it as inactive and may queue or start others.
        const Signal<> listeners = std::exchange(ended, {});
        stop();
        listeners.emit();
    }

    void stop() {
        // Makes a second stop harmless, also one that comes from a callback of this same tween.
        if (std::exchange(phase, Phase::Over) == Phase::Over)
            return;
        // The list may hold the last reference, and the members are still used after the erase.
        const auto self = shared_from_this();
        startCall_.cancel();
        endCall_.cancel();
        std::erase(all(), self);
        // A kept handle must not keep what the callbacks captured.
        begun.clear();
        ended.clear();
        numbers.clear();
    }

    Phase phase = Phase::Waiting;
    bool scheduled = false;
    Instant duration{};
    Instant delay{};
    Ease ease = Ease::QuadOut;
    int repeats = 0;
    bool yoyo = false;
    std::optional<TintTrack> tint;
    std::vector<NumberTrack> numbers;
    Signal<> begun;
    Signal<> ended;

private:
    /// Moves all running tweens on each frame, and listens only while there are any.
    struct Ticker : Owner {
        void tick() {
            bool running = false;
            // A copy, because number callbacks may create or stop tweens and so change the list.
            for (const auto& state : std::vector(all())) {
                if (state->phase == Phase::Running)
                    state->update();
                // Asked again after the update, which may have ended the tween.
                running = running || state->phase == Phase::Running;
            }
            if (!running)
                cancelCallbacks();
        }
    };

    void begin() {
        if (phase != Phase::Waiting)
            return;
        const auto self = shared_from_this();
        // Set before the callbacks, so that a finish() from one of them does not begin the tween
        // again.
        phase = Phase::Running;
        begun.emit();
        // A start callback may have stopped or finished it. The start values are read only after
        // this point, so changes that such a callback makes to the target count.
        if (phase != Phase::Running)
            return;
        if (DisplayObject* object = target())
            takeOver(*object);
        // A pause needs no frames: its booked end is enough.
        if (duration > Instant::zero() && moves()) {
            static auto* ticker = new Ticker;
            Scheduler::getInstance().addFrameListener(ticker->own(&Ticker::tick));
        }
    }

    void takeOver(DisplayObject& object) {
        for (Track& track : tracks_) {
            track.from = (object.*track.property.get)();
            // From 350 to 10 the end becomes 370, a turn of 20 degrees forward instead of 340
            // back.
            if (track.shortestTurn)
                track.to = track.from + normalizedAngle(track.to - track.from);
        }
        if (tint) {
            tint->from = object.tint();
            // No tint has no colour: only the amount changes.
            if (tint->from.amount == 0)
                tint->from.color = tint->to.color;
            else if (tint->to.amount == 0)
                tint->to.color = tint->from.color;
        }
        // Rivals lose only the shared properties; they run on with the rest and still call their
        // listeners. Waiting ones are left alone, since they take over in their turn when they
        // begin.
        for (const auto& other : all()) {
            if (other.get() == this || other->phase != Phase::Running || other->target() != &object)
                continue;
            for (const Track& track : tracks_)
                std::erase_if(other->tracks_, [&](const Track& theirs) { return theirs.property == track.property; });
            if (tint)
                other->tint.reset();
        }
    }

    // Becomes false when the target is gone, or when other tweens have taken over every property
    // and no number is driven.
    bool moves() const {
        return (target() && (tint || !tracks_.empty())) ||
               std::any_of(numbers.begin(), numbers.end(), [](const NumberTrack& number) { return !!number.apply; });
    }

    void update() {
        // An endless tween has no booked end, so it would stay in the list for good once it has
        // nothing to move. It stops without calling its end listeners.
        if (repeats == FOREVER && (!moves() || duration == Instant::zero()))
            return stop();
        const Instant now = Scheduler::getInstance().now();
        // The booked finish() sets the final values. Going on here would wrap round: at 3s of a 3s
        // run the remainder is 0, which shows the start again.
        if (repeats != FOREVER && now >= endTime())
            return;
        const Instant elapsed = now - start_;
        // With a duration of 2s, 2.5s elapsed leave a remainder of 0.5s, so progress is 0.25. That
        // is in run 1, an odd one, so yoyo turns it into 0.75.
        const double progress = Seconds(elapsed % duration) / duration;
        apply(yoyo && elapsed / duration % 2 == 1 ? 1 - progress : progress);
    }

    void apply(double progress) {
        // The end is exactly 1 whatever the curve returns, so the properties land on their targets
        // without a rounding error.
        const double share = progress >= 1 ? 1 : eased(ease, progress);
        if (DisplayObject* object = target()) {
            for (const Track& track : tracks_)
                (object->*track.property.set)(std::lerp(track.from, track.to, share));
            if (tint)
                object->setTint(mixColors(tint->from.color, tint->to.color, share),
                                std::lerp(tint->from.amount, tint->to.amount, share));
        }
        // A callback may stop this tween, which clears the list, so a copy is walked.
        for (const NumberTrack& number : std::vector(numbers))
            guarded([&] { number.apply(std::lerp(number.from, number.to, share)); });
    }

    DisplayObject* target_ = nullptr;
    Callback<> targetAlive_;
    std::vector<Track> tracks_;
    Instant start_{};
    Owner calls_;
    DelayedCall startCall_;
    DelayedCall endCall_;
};

// Setters and queueing need a real animation and throw without one, whereas stop(), finish() and
// active() accept an empty handle.
Tween::State& Tween::state() const {
    if (!state_)
        throw std::logic_error("An empty Tween cannot be set up or queued");
    return *state_;
}

Tween& Tween::x(double x) {
    state().track({{&DisplayObject::x, &DisplayObject::setX}, x});
    return *this;
}

Tween& Tween::y(double y) {
    state().track({{&DisplayObject::y, &DisplayObject::setY}, y});
    return *this;
}

Tween& Tween::scaleX(double scale) {
    state().track({{&DisplayObject::scaleX, &DisplayObject::setScaleX}, scale});
    return *this;
}

Tween& Tween::scaleY(double scale) {
    state().track({{&DisplayObject::scaleY, &DisplayObject::setScaleY}, scale});
    return *this;
}

Tween& Tween::rotation(double degrees) {
    state().track({{&DisplayObject::rotation, &DisplayObject::setRotation}, degrees});
    return *this;
}

Tween& Tween::shortRotation(double degrees) {
    state().track({{&DisplayObject::rotation, &DisplayObject::setRotation}, degrees, true});
    return *this;
}

Tween& Tween::alpha(double alpha) {
    state().track({{&DisplayObject::alpha, &DisplayObject::setAlpha}, alpha});
    return *this;
}

Tween& Tween::width(double width) {
    state().track({{&DisplayObject::width, &DisplayObject::setWidth}, width});
    return *this;
}

Tween& Tween::height(double height) {
    state().track({{&DisplayObject::height, &DisplayObject::setHeight}, height});
    return *this;
}

Tween& Tween::tint(Color color, double amount) {
    // There is one tint per tween, so a later call replaces an earlier one.
    state().tint = TintTrack{{color, amount}};
    return *this;
}

Tween& Tween::like(const DisplayObject& marker) {
    return to(marker.position()).scale(marker.scaleX(), marker.scaleY()).rotation(marker.rotation());
}

Tween& Tween::value(double from, double to, Callback<double> apply) {
    // Numbers add up, unlike properties: each call drives one more.
    state().numbers.push_back({from, to, std::move(apply)});
    return *this;
}

Tween& Tween::ease(Ease ease) {
    state().ease = ease;
    return *this;
}

Tween& Tween::delay(Seconds delay) {
    // The bookings already contain the delay, so a later change would have no effect on them.
    if (state().scheduled)
        throw std::logic_error("A tween's delay must be set before it is queued");
    state().delay = toInstant(std::max(delay, Seconds::zero()));
    return *this;
}

Tween& Tween::repeat(int extraRuns, bool yoyo) {
    if (state().scheduled)
        throw std::logic_error("A tween's repeats must be set before it is queued");
    // Counts the runs after the first: 2 plays it three times.
    state().repeats = extraRuns;
    state().yoyo = yoyo;
    return *this;
}

Tween& Tween::onStart(Callback<> callback) {
    state().begun.connect(std::move(callback));
    return *this;
}

Tween& Tween::onEnd(Callback<> callback) {
    state().ended.connect(std::move(callback));
    return *this;
}

void Tween::stop() {
    if (state_)
        state_->stop();
}

void Tween::finish() {
    if (state_)
        state_->finish();
}

bool Tween::active() const {
    return state_ && state_->phase != State::Phase::Over;
}

void Tween::schedule(Instant start) const {
    state().schedule(start);
}

Instant Tween::endTime() const {
    return state().endTime();
}

Tween tween(DisplayObject& target, Seconds duration) {
    Tween made;
    made.state_ = Tween::State::create(&target, duration);
    return made;
}

Tween tween(Seconds duration) {
    Tween made;
    made.state_ = Tween::State::create(nullptr, duration);
    return made;
}

Tween delayedStep(Seconds delay, Callback<> callback) {
    // With no duration, start and end both fall when the delay has passed, and the end calls back.
    return tween(0s).delay(delay).onEnd(std::move(callback));
}

void stopTweens(const DisplayObject& target) {
    // Each stop() removes its state from the list, hence the copy.
    for (const auto& state : std::vector(Tween::State::all()))
        if (state->target() == &target)
            state->stop();
}

bool isTweening(const DisplayObject& target) {
    const auto& all = Tween::State::all();
    return std::any_of(all.begin(), all.end(), [&](const auto& state) { return state->target() == &target; });
}

} // namespace kelmora
