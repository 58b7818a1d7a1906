#pragma once

#include "mobile/truco/TrucoPart.h"

namespace kelmora::truco {

/// The frames of the hand clip.
enum class HandLayout { Play = 1, Answer, Waiting };

/// Where the user's cards lie: large on the user's turn, small between the answer buttons, and lowered otherwise.
class UserHand : public TrucoPart {
public:
    static constexpr Seconds QUICK = 0.1s;

    explicit UserHand(TrucoGameScreen& game) : TrucoPart(game) {}

    Clip& clip() const { return table_.obj("player_hand"); }
    HandLayout layout() const { return static_cast<HandLayout>(clip().currentFrame()); }
    /// Where the card with that index lies in the present layout.
    const Clip& mark(std::size_t index) const;

    /// Shows the clip, ready for a deal.
    void open();
    void show(HandLayout layout, Seconds duration = 1s);
    /// Brings the cards back onto the present layout.
    void gotoMark(Seconds duration);
    void stopMoving() { handTimeline_.clear(); }
    bool isMoving() const { return !handTimeline_.idle(); }

private:
    Timeline handTimeline_;
};

} // namespace kelmora::truco
