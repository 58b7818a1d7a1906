#pragma once

namespace kelmora {

/// The raises a player may choose at a ranked-pro table, and how they map onto the bet slider.
struct BetRange {
    /// How far the slider's knob travels.
    static constexpr int TRAVEL = 299;

    /// The smallest raise, which is also the step of the plus and minus buttons.
    int minBet = 0;
    /// Negative when the table has no limit.
    int maxBet = -1;
    /// The player's coins on the table.
    int cash = 0;

    int highest() const;
    int betAt(int knobOffset) const;
    int knobOffsetOf(int bet) const;
    int stepUp(int bet) const;
    int stepDown(int bet) const;
};

} // namespace kelmora
