#pragma once

#include "mobile/poker/PokerSeats.h"

namespace kelmora::poker {

/// The choice of a raise: the coin on its track, the minus and plus buttons, and the amount beside them.
class RaiseSlider : public PokerPart {
public:
    RaiseSlider(GameScreen& table, const PokerSeats& seats);

    Signal<> changed;

    const RaiseRange& range() const { return range_; }
    /// Nothing is redrawn until the next reset.
    void setRange(const RaiseRange& range);
    Chips amount() const { return amount_; }
    Chips cash() const;

    void enableSlider(bool on);
    /// Back to the smallest raise.
    void resetBetSlider() { slideTo(0); }

private:
    void step(Chips amount);
    void slideTo(double distance);
    void show(Chips amount, double distance);
    double distanceOf(const PointerEvent& touch) const;
    void grab(double offset);

    const PokerSeats& seats_;
    Clip& track_;
    Clip& coin_;
    RaiseRange range_;
    Chips amount_ = 0;
    /// From the coin's centre to the finger that drags it.
    std::optional<double> grip_;
};

} // namespace kelmora::poker
