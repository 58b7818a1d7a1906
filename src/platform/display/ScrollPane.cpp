/*
 * Moves a tall content clip behind a masked viewport and keeps a thin bar in step with it. Changes
 * of position pass through scrollTo(), which clamps the position, shifts the content, resizes the
 * bar and emits `scrolled`. A press records where the content was grabbed and listens on the stage
 * for moves and the release, so the drag goes on outside the pane. Those listeners and the glide
 * after a flick belong to `gesture_`, and cancelling its callbacks ends them together.
 */
#include "platform/display/ScrollPane.h"

#include "platform/anim/Tween.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

constexpr double BAR_WIDTH = 5;
constexpr Color BAR_COLOR = 0x8A97A0;
/// The mouse may miss the thin bar by this much.
constexpr double BAR_GRIP = 8;

/// After a flick the content glides on for this many of the finger's last steps.
constexpr double GLIDE_STEPS = 8;
constexpr Seconds GLIDE_TIME = 0.7s;

} // namespace

ScrollPane::ScrollPane(Size viewport)
    : ground_(add<Box>(Rect{})), content_(add<Clip>()), bar_(add<Box>(Rect{}, BAR_COLOR, 0.7, BAR_WIDTH / 2)) {
    setViewport(viewport);
    onPress(own(&ScrollPane::onFingerDown));
    on(Pointer::Wheel, own([this](PointerEvent& event) { scrollTo(position_ - event.delta.y); }));
}

void ScrollPane::setViewport(Size viewport, double cornerRadius) {
    ground_.setArea({0, 0, viewport.width, viewport.height});
    setMask(localBounds(), cornerRadius);
    update();
}

double ScrollPane::maxScrollPosition() const {
    return std::max(content_.localBounds().bottom() - localBounds().height, 0.0);
}

void ScrollPane::scrollTo(double position) {
    const Rect view = localBounds();
    const double range = maxScrollPosition();
    position_ = std::clamp(position, 0.0, range);
    content_.setY(-position_);
    bar_.setVisible(range > 0);
    const double share = view.height / std::max(view.height + range, 1.0);
    bar_.setArea({view.width - BAR_WIDTH, position_ * share, BAR_WIDTH, view.height * share});
    scrolled.emit();
}

void ScrollPane::onFingerDown(PointerEvent& event) {
    // Also stops a glide that is still running, so that a press holds the content where it is.
    gesture_.cancelCallbacks();
    const Point pointer = globalToLocal(event.position);
    const Rect bar = bar_.localBounds();
    // A finger is too broad for the bar, and means the rows.
    const bool onBar = event.touchId == PointerRouter::MOUSE && bar_.visible() && bar.grown(BAR_GRIP).contains(pointer);
    // With a view of 400 and content of 1600 the bar is 100 high and the pace -4: one unit down on
    // the bar moves the position on by 4.
    pace_ = onBar ? -localBounds().height / bar.height : 1;
    // Chosen so that onFingerMove() gets exactly `position_` while the pointer is still where it
    // was pressed.
    grabbedAt_ = position_ + pace_ * pointer.y;
    scrolling_ = false;
    lastStep_ = 0;
    Stage& stage = Stage::getInstance();
    stage.on(Pointer::Move, gesture_.own(this, &ScrollPane::onFingerMove), Phase::Capture);
    stage.on(Pointer::Release, gesture_.own(this, &ScrollPane::onFingerUp), Phase::Capture);
}

void ScrollPane::onFingerMove(PointerEvent& event) {
    const double wanted = grabbedAt_ - pace_ * globalToLocal(event.position).y;
    // Once past the slop the gesture stays a scroll, even if the finger comes back to its start.
    scrolling_ = scrolling_ || std::abs(wanted - position_) > PointerRouter::TAP_SLOP;
    if (!scrolling_)
        return;
    Stage::getInstance().pointers().cancelTaps();
    lastStep_ = wanted - position_;
    scrollTo(wanted);
}

void ScrollPane::onFingerUp() {
    gesture_.cancelCallbacks();
    // A drag of the bar has a negative pace and does not glide. After a last step of 10 the glide
    // aims 80 further, and scrollTo() stops it at the ends.
    if (scrolling_ && pace_ > 0)
        tween(GLIDE_TIME)
            .ease(Ease::QuintOut)
            .value(position_, position_ + GLIDE_STEPS * lastStep_, gesture_.own(this, &ScrollPane::scrollTo));
}

} // namespace kelmora
