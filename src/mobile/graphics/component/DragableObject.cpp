#include "mobile/graphics/component/DragableObject.h"

#include "platform/anim/Tween.h"
#include "platform/display/Stage.h"
#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora {
namespace {

constexpr Seconds GLIDE_TIME = 0.7s;
constexpr Seconds LONGEST_FLING = 1.2s;
/// A fling goes no further than the finger would in this time; else every flick would run to the end of its list.
constexpr Seconds FARTHEST_FLING = 0.4s;
constexpr Seconds SETTLE_TIME = 0.1s;
constexpr double FLING_ACCELERATION = 9;
/// How much of the way that is left a list goes in a frame, so that notches in any succession move it evenly.
constexpr double WHEEL_SHARE = 0.4;
/// A mouse turns its wheel by whole notches. A touchpad's events have any size, at times also that of a notch, and the
/// list follows them at once.
constexpr double NOTCH = 80;
/// Between two events of one swipe it is shorter.
constexpr Instant TOUCHPAD_PAUSE = 100ms;
constexpr double ARRIVAL_DISTANCE = 2;
/// In units a second: nearly any sideways swipe turns the page.
constexpr double PAGING_SPEED = 1;
constexpr double MOVING_DISTANCE = 0.14;
constexpr double STILL_DISTANCE = 2;
constexpr double UNBOUNDED = 9999;

} // namespace

DragableObject::DragableObject(Clip& dragObj, Options options)
    : _container(make<Clip>()), panelBounds(options.panelBounds), options_(std::move(options)) {
    if (options_.useMask)
        dragObj.setMask(Rect{0, 0, dragObj.localBounds().width, dragObj.localBounds().height});
    dragObj.addChild(_container);
    addListeners();
}

void DragableObject::addListeners() {
    if (Clip* dragged = _container->parent()) {
        dragged->onPress(own(&DragableObject::onPress));
        dragged->on(Pointer::Wheel, own(&DragableObject::onWheel));
    }
}

void DragableObject::removeListeners() {
    if (Clip* dragged = _container->parent()) {
        dragged->off(Pointer::Press, *this);
        dragged->off(Pointer::Wheel, *this);
    }
}

double DragableObject::contentHeight() const {
    return _container->height();
}

void DragableObject::onPress(PointerEvent& event) {
    if (!enabled || (!options_.horizontal && contentHeight() < panelBounds.height))
        return;
    stopTweens(*_container);
    pressedAt_ = event.position;
    touchId_ = event.touchId;
    swiped_ = false;
    newest_ = previous_ = {event.position, Scheduler::getInstance().now()};
    _container->startDrag(options_.horizontal
                              ? Rect{panelBounds.x - UNBOUNDED, panelBounds.y, 2 * UNBOUNDED, 0}
                              : Rect{panelBounds.x, panelBounds.y - contentHeight(), 0, contentHeight() + UNBOUNDED});

    // In the capture phase, so that a row which stops the event cannot leave the list hanging on the finger.
    gesture_.cancelCallbacks();
    Stage& stage = Stage::getInstance();
    stage.on(Pointer::Move, gesture_.own(this, &DragableObject::onMove), Phase::Capture);
    stage.on(Pointer::Release, gesture_.own(this, &DragableObject::onRelease), Phase::Capture);
    Scheduler::getInstance().addFrameListener(gesture_.own(this, &DragableObject::onFrame));
    options_.enableCallback();
}

void DragableObject::onMove(PointerEvent& event) {
    if (event.touchId != touchId_)
        return;
    // Or the list would flutter between the two, if the wheel was turned under the finger.
    wheelGlide_.stop();
    const Point moved = event.position - pressedAt_;
    if (moved.length() > PointerRouter::TAP_SLOP)
        Stage::getInstance().pointers().cancelTaps();
    swiped_ = swiped_ || std::abs(options_.horizontal ? moved.x : moved.y) > PointerRouter::TAP_SLOP;
}

void DragableObject::onFrame() {
    const Point pointer = Stage::getInstance().pointerPosition();
    const Point moved = pointer - newest_.position;
    previous_ = std::exchange(newest_, {pointer, Scheduler::getInstance().now()});
    if (std::max(std::abs(moved.x), std::abs(moved.y)) > MOVING_DISTANCE)
        options_.disableCallback();
}

void DragableObject::onRelease(PointerEvent& event) {
    if (event.touchId != touchId_)
        return;
    // A quick finger may not have been heard of since its press.
    onMove(event);
    _container->stopDrag();
    touchId_.reset();
    gesture_.cancelCallbacks();
    const double elapsed = Seconds(Scheduler::getInstance().now() - previous_.time).count();
    const Point velocity =
        elapsed > 0 && swiped_ && !event.cancelled ? (event.position - previous_.position) * (1 / elapsed) : Point{};

    // The owner may destroy this object from a callback, so they come last.
    const Callback<> enable =
        std::abs(event.position.x - pressedAt_.x) < STILL_DISTANCE ? options_.enableCallback : nullptr;
    if (options_.horizontal)
        turnPage(velocity.x);
    else
        fling(velocity.y);
    enable();
}

void DragableObject::turnPage(double velocity) {
    Callback<> turned;
    if (velocity > PAGING_SPEED && currentPanelIndex > 0) {
        --currentPanelIndex;
        turned = options_.backPageCallback;
    } else if (velocity < -PAGING_SPEED && currentPanelIndex < _panelCount) {
        ++currentPanelIndex;
        turned = options_.nextPageCallback;
    }
    double step = panelBounds.x - panelBounds.width;
    if (currentPanelIndex == _panelCount)
        step /= _panelCount == 1 ? 2 : 1.3;
    tween(*_container, GLIDE_TIME).x(currentPanelIndex * step).ease(Ease::QuintOut);
    turned();
}

void DragableObject::fling(double velocity) {
    const double y = _container->y();
    if (y > 0 || y < lowestY()) {
        springBack(GLIDE_TIME);
    } else {
        Seconds duration{std::abs(velocity) / FLING_ACCELERATION};
        const double reach = std::trunc(y + velocity * std::min(1.5 * duration, FARTHEST_FLING).count());
        const double destination = std::clamp(reach, lowestY(), 0.0);
        if (destination != reach)
            duration /= 2;
        fling_ = glideTo(destination, std::min(duration, LONGEST_FLING));
        fling_.onEnd(own([this] { springBack(SETTLE_TIME); }));
    }
    checkScrolledAll(y);
}

void DragableObject::springBack(Seconds duration) {
    const double inside = std::min(std::max(_container->y(), lowestY()), 0.0);
    if (inside != _container->y())
        glideTo(inside, duration);
}

void DragableObject::checkScrolledAll(double y) {
    if ((y - panelBounds.height) * 1.2 <= -contentHeight())
        scrolledAllCallback();
}

void DragableObject::onWheel(PointerEvent& event) {
    if (event.delta.y == 0 || !enabled || options_.horizontal || contentHeight() < panelBounds.height)
        return;
    event.stopPropagation();
    fling_.stop();
    const double start = restingY();
    if (!wheelGlide_.active()) {
        stopTweens(*_container);
        wheelGlide_ = tween(*_container, Scheduler::FRAME).repeat(Tween::FOREVER);
        wheelGlide_.value(0, 0, own(&DragableObject::followWheel));
    }
    targetY_ = std::clamp(start + event.delta.y, lowestY(), 0.0);
    const Instant now = Scheduler::getInstance().now();
    if (std::remainder(event.delta.y, NOTCH) != 0 || now < swipeEnd_) {
        swipeEnd_ = now + TOUCHPAD_PAUSE;
        // A glide the other way may not have come as far from the list's end.
        const double y = _container->y();
        _container->setY(std::clamp(y + event.delta.y, std::min(y, lowestY()), std::max(y, 0.0)));
    }
    checkScrolledAll(targetY_);
    options_.disableCallback();
}

void DragableObject::followWheel() {
    // The list may have become shorter.
    targetY_ = std::min(std::max(targetY_, lowestY()), 0.0);
    const double left = (targetY_ - _container->y()) * (1 - WHEEL_SHARE);
    const bool arrived = std::abs(left) < ARRIVAL_DISTANCE;
    _container->setY(arrived ? targetY_ : targetY_ - left);
    if (arrived)
        wheelGlide_.stop();
}

double DragableObject::restingY() const {
    return isTweening(*_container) ? targetY_ : _container->y();
}

Tween DragableObject::glideTo(double y, Seconds duration) {
    stopTweens(*_container);
    targetY_ = y;
    return tween(*_container, duration).y(y).ease(Ease::QuintOut);
}

void DragableObject::resetPanelY() {
    glideTo(0, GLIDE_TIME);
}

double DragableObject::dropRows(int first, int count) {
    if (touchId_)
        return 0;
    const auto rows = _container->children();
    const auto dropped = rows.begin() + first, kept = dropped + count;
    const double gap = (*kept)->y() - (*dropped)->y();
    std::for_each(dropped, kept, [](const auto& row) { row->removeFromParent(); });
    std::for_each(kept, rows.end(), [&](const auto& row) { row->setY(row->y() - gap); });
    // A line that is still on its way into view comes all the way.
    const std::optional<double> target = isTweening(*_container) ? std::optional(targetY_) : std::nullopt;
    stopTweens(*_container);
    _container->setY(std::min(_container->y() + gap, 0.0));
    if (target)
        glideTo(std::min(*target + gap, 0.0), GLIDE_TIME);
    return gap;
}

void DragableObject::scrollToBottom(double value) {
    // From where a running glide will end, or lines in quick succession would be left below the window.
    if (contentHeight() >= panelBounds.height)
        glideTo(restingY() - value, GLIDE_TIME);
}

} // namespace kelmora
