#pragma once

#include "mobile/buraco/RoundPart.h"

namespace kelmora::buraco {

/// The two mortos (the spare hands, numbered 1 and 2) and the marks of the seats that took them.
class Mortos : public RoundPart {
public:
    explicit Mortos(Round& round);

    void showBoth();
    /// That morto has gone to the seat; any other number is ignored.
    void updateFoot(Seat seat, int number);
    /// Restores the marks, by seat, and the mortos that are left.
    void refreshFoots(std::array<bool, SEAT_NAMES.size()> taken, int footsLeft);

    void moveFootToHand(Seat seat, const CardIds& hand);
    void moveFootToDeck();

private:
    /// The number of the morto that goes next, which is then spoken for while its flight waits.
    int takeNext();
    Clip& foot(int number) const;
    Clip& mark(Seat seat, int number) const;

    bool firstIsLeft_ = false;
};

} // namespace kelmora::buraco
