#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

/// The turn markers of a table that times its turns itself: one "current_" child for each seat, holding a "ring".
class TurnDials : public TablePart {
public:
    explicit TurnDials(GameScreen& table) : TablePart(table) {}

    /// When a play time in milliseconds, counted from now, runs out; never for a negative one.
    static std::optional<Instant> deadlineOf(int playTime);

    /// Shows the seat's marker with a full ring, which is empty at the deadline.
    void start(const Position& position, std::optional<Instant> deadline);
    /// The running ring stays as it is.
    void stopTimers() { countdown_.stop(); }
    void hideAll();

private:
    Tween countdown_;
};

} // namespace kelmora
