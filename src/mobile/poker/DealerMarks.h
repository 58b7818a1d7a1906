#pragma once

#include "mobile/poker/PokerPart.h"

namespace kelmora::poker {

/// Who deals and who posts the blinds, and the marks that travel between those seats.
class DealerMarks : public PokerPart {
public:
    explicit DealerMarks(GameScreen& table) : PokerPart(table) {}

    /// Five-card draw has no blinds.
    void move(const Seat& dealer, const Seat& smallBlind = {}, const Seat& bigBlind = {});
    const Seat& bigBlind() const { return bigBlind_; }
    /// Where cards come from and go back to.
    Point dealingPoint() const;

private:
    void pass(Steps& steps, Seat& holder, const Seat& next, const char* movingMark, const char* role);

    Seat dealer_, smallBlind_, bigBlind_;
};

} // namespace kelmora::poker
