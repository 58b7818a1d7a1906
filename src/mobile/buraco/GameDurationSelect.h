#pragma once

#include "mobile/graphics/component/Countdown.h"
#include "platform/display/Clip.h"

namespace kelmora {
class Timeline;
}

namespace kelmora::buraco {

/// Asks for the length of the match: one hand, or the total that ends it. Left alone, it chooses one hand.
class GameDurationSelect : public Clip {
public:
    /// It fades in and out on `timeline`, which must outlive it, and then takes itself off.
    GameDurationSelect(Timeline& timeline, Callback<int> onChosen);
    void setUp() override;

private:
    void gameModeSelected(int mode);

    Timeline& timeline_;
    Callback<int> onChosen_;
    Countdown countdown_;
};

} // namespace kelmora::buraco
