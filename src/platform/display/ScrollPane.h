#pragma once

#include "platform/display/Box.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// A window on content that is higher than it, scrolled by finger or wheel, with a thin position bar.
class ScrollPane : public Clip {
public:
    explicit ScrollPane(Size viewport);

    /// Add to this, from y = 0 down, and call update() afterwards.
    Clip& content() { return content_; }
    void update() { scrollTo(position_); }

    void setViewport(Size viewport, double cornerRadius = 0);
    double scrollPosition() const { return position_; }
    double maxScrollPosition() const;
    void scrollTo(double position);

    /// The position or the viewport may have changed.
    Signal<> scrolled;

    Rect localBounds() const override { return ground_.localBounds(); }

private:
    void onFingerDown(PointerEvent& event);
    void onFingerMove(PointerEvent& event);
    void onFingerUp();

    Box& ground_;
    Clip& content_;
    Box& bar_;
    double position_ = 0;
    double grabbedAt_ = 0;
    /// How far the content goes up for each unit that the pointer does: on the bar it goes the other way.
    double pace_ = 1;
    double lastStep_ = 0;
    bool scrolling_ = false;
    Owner gesture_;
};

} // namespace kelmora
