#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/time/Duration.h"

#include <map>

namespace kelmora {

/// Turns presses, moves and releases on the stage into the events of the objects under them, and moves what is dragged.
class PointerRouter {
public:
    /// The touch id of the mouse. Fingers have others.
    static constexpr int MOUSE = 0;

    /// How far a finger may slide and still count as holding still.
    static constexpr double TAP_SLOP = 12;

    /// A press this soon after a tap and this near to it is the second half of a double click. It does nothing if it
    /// would reach what was not there when the tap began, or if what was tapped has gone: the player has not read yet
    /// what is there now. Further clicks begin that time anew, until a whole burst has lasted for BURST_TIME.
    static constexpr Instant DOUBLE_CLICK_TIME = 400ms;
    static constexpr Instant BURST_TIME = 1200ms;
    static constexpr double DOUBLE_CLICK_SLOP = 24;

    /// When the player did something, counted from anywhere; 0 if that is unknown. In a stall his clicks wait, and only
    /// this tells that they were a double click.
    using Stamp = std::chrono::milliseconds;

    void press(Point position, int touchId = 0, Stamp stamp = {});
    void move(Point position, int touchId = 0);
    void release(Point position, int touchId = 0, Stamp stamp = {});
    void wheel(Point position, Point delta);

    /// The touches in progress come to nothing: what they drag goes back, and nothing is tapped.
    void cancel();
    /// The same for one touch, if it is in progress.
    void cancel(int touchId);

    /// The touches in progress have become a scroll or the like: their release is no tap.
    void cancelTaps();
    /// The same for one touch.
    void cancelTap(int touchId);

    bool pressed() const { return !touches_.empty(); }
    Point lastPosition() const { return lastPosition_; }

    /// What a touch there would reach; the stage itself when nothing else.
    static DisplayObject& targetAt(Point position);

    void startDrag(DisplayObject& object, std::optional<Rect> limits, bool snapToFinger);
    void stopDrag(const DisplayObject& object);

private:
    using Chain = std::vector<std::weak_ptr<DisplayObject>>;

    struct Touch {
        std::weak_ptr<DisplayObject> pressed;
        Chain pressedChain;
        Chain entered;
        std::weak_ptr<DisplayObject> control;
        Chain around; ///< the controls within reach of a double click
        Point start;
        Instant startedAt{};
        Instant releasedAt{};
        Stamp releaseStamp{};
        Instant endedAt{};
        Instant guardedUntil{}; ///< against the second half of a double click
        bool mayTap = true;
    };

    struct Drag {
        std::weak_ptr<DisplayObject> object;
        std::optional<Rect> limits;
        Point grip; ///< from the finger to the object's origin, on the stage
        int touchId = 0;
    };

    static Chain chainOf(DisplayObject& target);
    /// What listens to a touch on `target`.
    static DisplayObject& controlOf(DisplayObject& target);
    static Chain controlsAround(Point position);
    Instant momentOf(Stamp stamp) const;
    bool reachesWhatTheLastTapUncovered(Point position, Stamp stamp);
    static void dispatch(PointerEvent event);
    static void notify(DisplayObject& object, PointerEvent& event, Phase phase);
    static std::shared_ptr<DisplayObject> tapTarget(const Touch& touch, DisplayObject& released, Point position);
    Touch forget(int touchId);
    void cross(int touchId, DisplayObject& target, Point position);
    void followFinger(Point position, int touchId);

    std::map<int, Touch> touches_;
    std::optional<Touch> lastTap_;
    Drag drag_;
    Point lastPosition_;
    int lastTouchId_ = 0;
};

} // namespace kelmora
