#pragma once

#include "mobile/buraco/RoundPart.h"
#include "platform/time/Timer.h"

namespace kelmora::buraco {

/// The player's touches on the discard pile. Holding it shows it. Before the buy a tap offers it, and it is taken by
/// touching the hand next or by dragging out of it; after the buy a tap discards.
class DiscardGestures : public RoundPart {
public:
    explicit DiscardGestures(Round& round);
    ~DiscardGestures() override;

    void enable() { area_->show(); }
    /// The player's turn begins. What has been opened before, to look at it, is not to be taken by a touch that was on
    /// its way.
    void onTurn();

    /// For a press on a card of the player's hand: asks for the pile if it is on offer, and tells whether it was.
    bool takeOfferedPile(const PointerEvent& press);
    /// The player needs no telling how to take a closed pile.
    void dropHint() { howToBuyMessage_.cancel(); }
    void onRefused();

private:
    void onPress();
    void onRelease(PointerEvent& release);
    void onLeave(PointerEvent& leave);
    void onHandAreaPress(PointerEvent& press);
    bool canTakePile() const;
    void showDiscard(bool selectCards);
    void showHint();
    void discardPlay(const PointerEvent& touch);

    const std::shared_ptr<Clip> area_;
    Timer pressTime_;
    DelayedCall howToBuyMessage_;
    bool clickedOnTrash_ = false;
    Instant mayTakeFrom_{};
};

} // namespace kelmora::buraco
