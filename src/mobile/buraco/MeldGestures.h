#pragma once

#include "mobile/buraco/RoundPart.h"
#include "platform/time/Timer.h"

namespace kelmora::buraco {

/// The player's touches on melds: a tap on one of the own side adds the selected cards to it, and holding a compacted
/// one of either side spreads it out until the finger lifts or leaves.
class MeldGestures : public RoundPart {
public:
    explicit MeldGestures(Round& round) : RoundPart(round) {}

    void listenTo(Clip& touchBox, Team team, int index);

private:
    void onPress(Team team, int index);
    void onRelease(PointerEvent& release);
    void onLeave();
    void endPeek();

    Timer meldPressTime_;
    Team pressedTeam_ = Team::South;
    int pressedIndex_ = 0;
    bool showingMeld_ = false;
};

} // namespace kelmora::buraco
