/*
 * Turns what a mouse or finger does on the stage into events for the display objects. A press or
 * move is hit-tested from the stage down, and the chain of objects found is compared with the one
 * entered before, to send Leave and Enter. The event itself then runs down its target's chain in
 * the capture phase and back up in the bubble phase. A touch has an entry in touches_ from its
 * press until forget() takes it out; moves and releases without one are ignored. A release near
 * its press is kept in lastTap_, against which the next press is checked.
 */
#include "platform/display/PointerRouter.h"

#include "platform/display/Stage.h"
#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora {
namespace {

constexpr double SWIPE_DISTANCE = 80;
constexpr Instant SWIPE_TIME = 500ms;

// The longer axis decides, and the other may be at most half of it. Moving by (100, -30) in 300ms
// gives (1, 0), while (100, 60) gives nothing, since 60 is more than 50.
std::optional<Point> swipeDirection(Point moved, Instant took) {
    const double along = std::max(std::abs(moved.x), std::abs(moved.y));
    const double across = std::min(std::abs(moved.x), std::abs(moved.y));
    if (took > SWIPE_TIME || along < SWIPE_DISTANCE || across > along / 2)
        return std::nullopt;
    return along == std::abs(moved.x) ? Point{std::copysign(1, moved.x), 0} : Point{0, std::copysign(1, moved.y)};
}

// Compares by identity. An expired link locks to null, so it matches no live object.
bool holds(const std::vector<std::weak_ptr<DisplayObject>>& chain, const DisplayObject* object) {
    return std::any_of(chain.begin(), chain.end(), [&](const auto& weak) { return weak.lock().get() == object; });
}

} // namespace

/// Finds what lies under a point.
class HitTest {
public:
    struct Hit {
        bool covered = false;
        DisplayObject* target = nullptr; ///< none: the hit belongs to the parent
    };

    static Hit test(DisplayObject& object, Point inParent) {
        // A clip that takes no touches itself is still searched as long as its children may be
        // touched. A leaf that takes none is passed over.
        const bool blind = !object.touchEnabled_ && (!object.touchChildren_ || !object.asClip());
        if (!object.visible_ || blind || object.unpainted_)
            return {};
        const Point point = object.matrix().inverted().map(inParent);
        if (const auto mask = object.maskBounds(); mask && !mask->contains(point))
            return {};

        Clip* clip = object.asClip();
        const Hit inner = clip ? testChildren(*clip, point) : Hit{static_cast<Leaf&>(object).covers(point)};
        if (!inner.covered || inner.target)
            return inner;
        // What covers the point without wanting touches hands the hit up with a null target. The
        // clip around it then takes the hit, unless it is mere decoration without listeners.
        const bool isTarget = object.wantsTouches() || (clip && !object.decoration_);
        return {true, isTarget ? &object : nullptr};
    }

private:
    static Hit testChildren(Clip& clip, Point point) {
        const DisplayObject* hitbox = clip.find<DisplayObject>("hitbox");
        const auto& children = clip.children();
        // Later children are painted over earlier ones, so the search starts from the last.
        for (auto child = children.rbegin(); child != children.rend(); ++child) {
            const Hit hit = test(**child, point);
            if (!hit.covered)
                continue;
            // Beyond a hitbox only children with listeners of their own are touched.
            if (hit.target && clip.touchChildren_ && (!hitbox || listens(*hit.target, clip)))
                return hit;
            if (!hitbox && clip.touchEnabled_)
                return {true};
        }
        // No listening child was hit, so the hitbox's bounds decide. If it wants no touches
        // itself, the target stays null and test() can choose the clip.
        if (!hitbox || !clip.touchEnabled_ || !hitbox->bounds().contains(point))
            return {};
        return {true, hitbox->wantsTouches() ? const_cast<DisplayObject*>(hitbox) : nullptr};
    }

    static bool listens(const DisplayObject& object, const Clip& below) {
        // The object must lie inside the clip: the climb ends at a listener or at the clip, and
        // has no check for the root.
        return &object != &below && (object.wantsTouches() || listens(*object.parent_, below));
    }
};

DisplayObject& PointerRouter::targetAt(Point position) {
    Stage& stage = Stage::getInstance();
    DisplayObject* target = HitTest::test(stage, position).target;
    return target ? *target : stage;
}

PointerRouter::Chain PointerRouter::chainOf(DisplayObject& target) {
    Chain chain;
    // The chain runs from the target up to the root. Its links are weak, yet dispatch() locks them
    // without a check, so it relies on the objects being kept here while handlers run.
    for (DisplayObject* object = &target; object; object = object->parent()) {
        chain.push_back(object->weak_from_this());
        keepUntilIdle(object->retain());
    }
    return chain;
}

void PointerRouter::notify(DisplayObject& object, PointerEvent& event, Phase phase) {
    auto* signal = object.findSignal(event.type, phase);
    // The event is shared along the chain, so a handler that stops it silences what would come
    // after, in both phases.
    if (!signal || event.stopped || !object.touchEnabled_)
        return;
    event.currentTarget = &object;
    signal->emit(event);
}

void PointerRouter::dispatch(PointerEvent event) {
    // The chain is fixed before the first handler runs. One that moves objects about in the tree
    // does not change who hears of this event.
    const Chain chain = chainOf(*event.target);
    for (auto object = chain.rbegin(); object != chain.rend(); ++object)
        notify(*object->lock(), event, Phase::Capture);
    for (const auto& object : chain)
        notify(*object.lock(), event, Phase::Bubble);
}

void PointerRouter::cross(int touchId, DisplayObject& target, Point position) {
    const Chain now = chainOf(target);
    // The new chain is stored before handlers run. If it was icon, button, stage and is now label,
    // button, stage, the icon gets Leave, the label gets Enter and the other two get nothing.
    const Chain before = std::exchange(touches_[touchId].entered, now);
    const auto tell = [&](const Chain& chain, const Chain& other, Pointer type) {
        for (const auto& weak : chain) {
            // Each object gets an event of its own, so stopping one does not keep the others from
            // hearing that they were left or entered.
            const auto object = weak.lock();
            PointerEvent event{
                .type = type, .target = chain.front().lock().get(), .position = position, .touchId = touchId};
            if (object && event.target && !holds(other, object.get()))
                notify(*object, event, Phase::Bubble);
        }
    };
    tell(before, now, Pointer::Leave);
    tell(now, before, Pointer::Enter);
}

DisplayObject& PointerRouter::controlOf(DisplayObject& target) {
    DisplayObject* object = &target;
    while (object->parent() && !object->wantsTouches())
        object = object->parent();
    return *object;
}

PointerRouter::Chain PointerRouter::controlsAround(Point position) {
    // Fine enough not to step over a card in a tight fan.
    constexpr double STEP = DOUBLE_CLICK_SLOP / 2;
    Chain controls;
    // Runs from -24 to 24 in steps of 12 on both axes, so 25 points are tested. A control may turn
    // up more than once, which makes no difference to holds().
    for (double x = -DOUBLE_CLICK_SLOP; x <= DOUBLE_CLICK_SLOP; x += STEP)
        for (double y = -DOUBLE_CLICK_SLOP; y <= DOUBLE_CLICK_SLOP; y += STEP)
            controls.push_back(controlOf(targetAt(position + Point{x, y})).weak_from_this());
    return controls;
}

Instant PointerRouter::momentOf(Stamp stamp) const {
    const Instant now = Scheduler::getInstance().now();
    if (!lastTap_ || stamp == Stamp::zero() || stamp < lastTap_->releaseStamp)
        return now;
    // Carries the stamp over to the scheduler's clock by its distance from the last release. If
    // that release was handled at 10000ms with stamp 500, a press stamped 700 happened at 10200,
    // even if a stall delays it until 12000.
    return std::min<Instant>(now, lastTap_->releasedAt + (stamp - lastTap_->releaseStamp));
}

// When this is true, press() drops the press. After a tap that ended at 1000ms the guard lasts
// until 1400. A click dropped at 1300 extends it to 1700, one at 1650 to 2050, and one at 2000
// just to 2200, where the burst ends.
bool PointerRouter::reachesWhatTheLastTapUncovered(Point position, Stamp stamp) {
    const Instant moment = momentOf(stamp);
    if (!lastTap_ || moment >= lastTap_->guardedUntil || (position - lastTap_->start).length() > DOUBLE_CLICK_SLOP)
        return false;
    // The felt beside a button lies under it, too: once the button has gone, all that is left there is unread. A card
    // only moves a little when it is selected.
    const DisplayObject* tapped = lastTap_->control.lock().get();
    // If the tapped control has been destroyed, `tapped` is null and equals none of the live
    // controls found here, so it counts as gone.
    const bool stillThere =
        &controlOf(targetAt(lastTap_->start)) == tapped || holds(controlsAround(lastTap_->start), tapped);
    if (stillThere && holds(lastTap_->around, &controlOf(targetAt(position))))
        return false;
    // A third click is no more deliberate, but who keeps tapping wants to get on. One made while the tap was still
    // opening something shortens nothing.
    lastTap_->guardedUntil =
        std::max(lastTap_->guardedUntil, std::min(moment + DOUBLE_CLICK_TIME, lastTap_->endedAt + BURST_TIME));
    return true;
}

void PointerRouter::press(Point position, int touchId, Stamp stamp) {
    // Its release may never have come.
    cancel(touchId);
    guarded([&] {
        // A press dropped here leaves no entry in touches_, so its moves and its release are
        // ignored as well.
        if (reachesWhatTheLastTapUncovered(position, stamp))
            return;
        // Set before events go out, since startDrag() reads both and may be called from a handler.
        lastPosition_ = position;
        lastTouchId_ = touchId;
        DisplayObject& target = targetAt(position);
        // What the release will be judged by is recorded now, before handlers can change the
        // screen. `entered` starts out empty, so cross() offers Enter to the whole chain.
        touches_[touchId] = {.pressed = target.weak_from_this(),
                             .pressedChain = chainOf(target),
                             .control = controlOf(target).weak_from_this(),
                             .around = controlsAround(position),
                             .start = position,
                             .startedAt = Scheduler::getInstance().now()};
        cross(touchId, target, position);
        Stage::getInstance().focusAt(target, position);
        dispatch({.type = Pointer::Press, .target = &target, .position = position, .touchId = touchId});
    });
}

void PointerRouter::move(Point position, int touchId) {
    if (!touches_.contains(touchId))
        return;
    guarded([&] {
        const Point delta = position - std::exchange(lastPosition_, position);
        // What is dragged moves first, so that the hit test below finds it in its new place.
        followFinger(position, touchId);
        DisplayObject& target = targetAt(position);
        cross(touchId, target, position);
        dispatch({.type = Pointer::Move, .target = &target, .position = position, .delta = delta, .touchId = touchId});
    });
}

std::shared_ptr<DisplayObject> PointerRouter::tapTarget(const Touch& touch, DisplayObject& released, Point position) {
    // On the very object that was pressed, a release counts at any distance. The climb below
    // leaves out the root, which would otherwise join two unrelated objects into a tap.
    if (touch.pressed.lock().get() == &released)
        return ref(released);
    // A button may swap its parts when pressed. If the finger held still, what holds both was tapped.
    if ((position - touch.start).length() <= TAP_SLOP)
        for (DisplayObject* object = &released; object->parent(); object = object->parent())
            if (holds(touch.pressedChain, object))
                return ref(*object);
    return nullptr;
}

void PointerRouter::release(Point position, int touchId, Stamp stamp) {
    if (!touches_.contains(touchId))
        return;
    guarded([&] {
        lastPosition_ = position;
        // Taken before handlers run, since momentOf() measures the next press from this pair of
        // times.
        touches_[touchId].releasedAt = Scheduler::getInstance().now();
        touches_[touchId].releaseStamp = stamp;
        followFinger(position, touchId);
        DisplayObject& target = targetAt(position);
        const auto tapped = tapTarget(touches_[touchId], target, position);
        // Read now, because forget() clears the drag before Swipe is sent.
        const bool dragged = drag_.touchId == touchId && !drag_.object.expired();
        const auto send = [&](Pointer type, DisplayObject& to) {
            dispatch({.type = type, .target = &to, .position = position, .touchId = touchId});
        };
        // The touch is still listed while this goes out, so a handler can call cancelTap() and the
        // copy taken below will carry that.
        send(Pointer::Release, target);

        Touch touch = forget(touchId);
        const auto pressed = touch.pressed.lock();
        if (pressed && pressed.get() != &target && !tapped)
            send(Pointer::ReleaseOutside, *pressed);
        const auto swipe = swipeDirection(position - touch.start, Scheduler::getInstance().now() - touch.startedAt);
        if (pressed && swipe)
            dispatch({.type = Pointer::Swipe,
                      .target = pressed.get(),
                      .position = touch.start,
                      .delta = *swipe,
                      .touchId = touchId,
                      .dragged = dragged});
        // Handlers of the events above may have taken the object off the stage.
        if (tapped && touch.mayTap && tapped->onStage())
            send(Pointer::Tap, *tapped);
        // Timed from here, as what a tap opens may take a while.
        if (touch.mayTap && (position - touch.start).length() <= TAP_SLOP) {
            touch.endedAt = Scheduler::getInstance().now();
            touch.guardedUntil = touch.endedAt + DOUBLE_CLICK_TIME;
            // Holding still is enough to be kept here, even if no object was tapped. The controls
            // around it are still those found at the press.
            lastTap_ = std::move(touch);
        }
    });
}

void PointerRouter::cancel() {
    // Handlers may change the map meanwhile, so each round looks at its beginning anew instead of
    // holding an iterator.
    while (!touches_.empty())
        cancel(touches_.begin()->first);
}

void PointerRouter::cancel(int touchId) {
    if (!touches_.contains(touchId))
        return;
    guarded([&] {
        const Point start = lastPosition_ = touches_[touchId].start;
        Stage& stage = Stage::getInstance();
        const auto send = [&](Pointer type, DisplayObject& to) {
            dispatch({.type = type, .target = &to, .position = start, .touchId = touchId, .cancelled = true});
        };
        // Has to come before forget(), which ends the drag and would leave the object where the
        // finger last took it.
        followFinger(start, touchId);
        // The list is emptied before handlers run, so none of these objects is told twice. The
        // stage itself gets no Leave.
        for (const auto& entered : std::exchange(touches_[touchId].entered, {}))
            if (const auto object = entered.lock(); object && object.get() != &stage) {
                PointerEvent leave{.type = Pointer::Leave,
                                   .target = object.get(),
                                   .position = start,
                                   .touchId = touchId,
                                   .cancelled = true};
                notify(*object, leave, Phase::Bubble);
            }
        // Sent to the stage instead of what lies under the finger, and marked as cancelled.
        send(Pointer::Release, stage);
        if (const auto pressed = forget(touchId).pressed.lock(); pressed && pressed.get() != &stage)
            send(Pointer::ReleaseOutside, *pressed);
    });
}

PointerRouter::Touch PointerRouter::forget(int touchId) {
    // A copy, since the entry is erased. The events that callers send afterwards find the touch no
    // longer in progress.
    const Touch touch = touches_[touchId];
    touches_.erase(touchId);
    if (drag_.touchId == touchId)
        drag_ = {};
    return touch;
}

void PointerRouter::wheel(Point position, Point delta) {
    guarded([&] {
        dispatch({.type = Pointer::Wheel, .target = &targetAt(position), .position = position, .delta = delta});
    });
}

void PointerRouter::cancelTaps() {
    // The flag is read at the release. The other events still go out, but the touch does not
    // become lastTap_ either.
    for (auto& [id, touch] : touches_)
        touch.mayTap = false;
}

void PointerRouter::cancelTap(int touchId) {
    if (const auto touch = touches_.find(touchId); touch != touches_.end())
        touch->second.mayTap = false;
}

void PointerRouter::startDrag(DisplayObject& object, std::optional<Rect> limits, bool snapToFinger) {
    // With the origin at (100, 100) and the finger at (110, 120), the grip is (-10, -20). A finger
    // at (150, 150) then puts the origin at (140, 130).
    const Point grip = snapToFinger ? Point{} : object.localToGlobal({}) - lastPosition_;
    drag_ = {object.weak_from_this(), limits, grip, lastTouchId_};
    if (snapToFinger)
        followFinger(lastPosition_, lastTouchId_);
}

void PointerRouter::stopDrag(const DisplayObject& object) {
    if (drag_.object.lock().get() == &object)
        drag_ = {};
}

void PointerRouter::followFinger(Point position, int touchId) {
    const auto object = drag_.object.lock();
    if (!object || !object->parent() || drag_.touchId != touchId)
        return;
    // The grip is in stage units, so it is added before the conversion. The limits apply to the
    // result, in the parent's units.
    const Point wanted = object->parent()->globalToLocal(position + drag_.grip);
    object->setPosition(drag_.limits ? drag_.limits->clamp(wanted) : wanted);
}

} // namespace kelmora
