#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "mobile/system/Seat.h"
#include "platform/time/Timer.h"

namespace kelmora::sueca {

/// What the felt tells during a hand: the trump suit, both teams' card points and the worth of the player's own cards.
class SuecaMarks : public TablePart {
public:
    explicit SuecaMarks(GameScreen& table) : TablePart(table) {}

    /// The suit's flight from the deck to its plate, as the teams' points appear. Not queued.
    Tween flyTrump(char suit);
    /// Puts the suit on its plate at once, and returns the two for fading in.
    std::array<Clip*, 2> restoreTrump(char suit);

    void showPointsOnHand(int points, bool tooFew);

    int accumulatedPoints() const { return accumulatedPoints_; }
    void setMatchPointsValue(int points);
    void setTeamPoints(Seat member, int points);
    void showPoints();

    void hideAll();

private:
    void showSuit(char suit, const DisplayObject& place);
    void hideHint();

    Timer ptsTimer_;
    int accumulatedPoints_ = 0;
};

} // namespace kelmora::sueca
