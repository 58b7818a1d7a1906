#pragma once

#include "platform/anim/Timeline.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// The user's reserve of seconds, at the tables that give and take time. It is hidden until the first bonus.
class TimeBank : public Clip {
public:
    TimeBank();

    /// All in seconds. A bonus of 0 only brings a hidden bank up.
    void onTimeBonus(int bonus, int balance, int defaultPlayTime);

private:
    void showBalance(int balance);
    void showLevel(int hourglassFrame);

    Timeline animation_;
    double bonusY_;
    int shown_ = 0;
};

} // namespace kelmora
