#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "mobile/graphics/table/tricks/TrickRules.h"

namespace kelmora::tricks {

/// The turn lights of a trick table, which run down in the time that the server gives for each seat.
class TurnClocks : public TablePart {
public:
    explicit TurnClocks(GameScreen& table) : TablePart(table) {}

    /// Queued, and the wait counts against the time. A negative time leaves the light full. The other seats' lights
    /// go out unless this one runs `alongside` them.
    void start(Seat seat, int milliseconds, bool alongside = false);

    /// A light that was out comes on full.
    void show(Seat seat);
    void hide(Seat seat);
    void hideAll(std::optional<Seat> except = {});
    void stop();

    /// A countdown has ended, whether its light showed or not.
    Signal<> ranOut;

private:
    Clip& light(Seat seat) const;
    void runDown(Seat seat, Seconds left);

    PerSeat<Tween> countdowns_;
};

} // namespace kelmora::tricks
