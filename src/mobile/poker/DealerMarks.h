#pragma once

#include "mobile/poker/PokerPart.h"

namespace kelmora::poker {

/// Who deals and who posts the blinds, and the marks that travel between those seats.
class DealerMarks : public PokerPart {
public:
    explicit DealerMarks(GameScreen& table) : PokerPart(table) {}

    /// Five-card draw has no blinds.
    void move(const Position& dealer, const Position& smallBlind = {}, const Position& bigBlind = {});
    /// Where cards come from and go back to.
    Point dealingPoint() const;

private:
    void pass(Steps& steps, Position& holder, const Position& next, const char* movingMark, const char* role);

    Position dealer_, smallBlind_, bigBlind_;
};

} // namespace kelmora::poker
