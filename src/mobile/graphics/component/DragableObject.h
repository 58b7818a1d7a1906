#pragma once

#include "platform/anim/Tween.h"
#include "platform/display/Clip.h"
#include "platform/time/Duration.h"

namespace kelmora {

/// Lets the finger drag the content of a clip: up and down as a list that flings and springs back, or sideways as
/// pages. Keep it as a member; it stops listening when it is destroyed.
///
///     list_ = std::make_unique<DragableObject>(child("rows"), DragableObject::Options{.panelBounds = {0, 0, 0, 480}});
///     list_->_container->addChild(row);
///
/// A press that turns into a drag never ends in a tap on a row, so most owners need neither of the two tap callbacks.
class DragableObject : public Owner {
public:
    struct Options {
        bool horizontal = false;
        /// Where the content rests; the height is a list's window and the width a page's.
        Rect panelBounds{0, 0, 0, 640};
        /// Clips the dragged clip to the bounds that it has now.
        bool useMask = false;
        Callback<> nextPageCallback{};
        Callback<> backPageCallback{};
        /// Taps on the rows may count again.
        Callback<> enableCallback{};
        /// The content is moving.
        Callback<> disableCallback{};
    };

    DragableObject(Clip& dragObj, Options options);

    /// Holds the content; it is the last child of the dragged clip.
    const std::shared_ptr<Clip> _container;
    Rect panelBounds;
    /// The highest page index.
    int _panelCount = 1;
    int currentPanelIndex = 0;
    /// While false, presses are ignored.
    bool enabled = true;
    /// Runs at every release within the last sixth of a list.
    Callback<> scrolledAllCallback;

    /// By the finger, or on its way to rest.
    bool isMoving() const { return touchId_ || isTweening(*_container); }
    void resetPanelY();
    /// Scrolls up by `value`, unless the content is shorter than the window.
    void scrollToBottom(double value);
    /// Removes some rows and closes the gap, which it returns; what is in view stays there. Nothing happens under the
    /// finger.
    double dropRows(int first, int count);
    void removeListeners();
    void addListeners();

private:
    struct Sample {
        Point position;
        Instant time{};
    };

    void onPress(PointerEvent& event);
    void onFrame();
    void onMove(PointerEvent& event);
    void onRelease(PointerEvent& event);
    void onWheel(PointerEvent& event);
    void followWheel();
    void turnPage(double velocity);
    void fling(double velocity);
    void springBack(Seconds duration);
    void checkScrolledAll(double y);
    Tween glideTo(double y, Seconds duration);
    double restingY() const;
    double contentHeight() const;
    double lowestY() const { return panelBounds.height - contentHeight(); }

    Options options_;
    Sample newest_;
    Sample previous_;
    Point pressedAt_;
    std::optional<int> touchId_;
    /// The finger has gone further along the list than a tap may slip.
    bool swiped_ = false;
    /// Where the running glide ends.
    double targetY_ = 0;
    /// A touchpad's next event comes before it.
    Instant swipeEnd_{};
    Tween fling_;
    Tween wheelGlide_;
    Owner gesture_;
};

} // namespace kelmora
