#pragma once

#include "mobile/buraco/RoundPart.h"

namespace kelmora::buraco {

/// Reminds a player who hesitates of what comes next, by pulsing the counter of the pile to touch.
class CounterBlink : public RoundPart {
public:
    explicit CounterBlink(Round& round);

    /// Counts from the end of the queued animations.
    void remindToBuy();
    /// Only a selection of one card is a discard; any other ends the reminder.
    void remindToDiscard();
    void resetCountColor();

private:
    void changeCountColor(Color color);
    void changeDiscardCountColor(Color color);
    Tween tint(std::string_view counter, Color color);

    Timeline countTimeline_;
};

} // namespace kelmora::buraco
