#pragma once

#include "mobile/graphics/table/rummy/RummyCards.h"

namespace kelmora::rummy {

class RummyGameScreen;

/// Turns a finger on a card into a selection, a new order of the hand or a play. What a drop means is the table's.
class RummyInput : public GamePart<RummyGameScreen> {
public:
    RummyInput(RummyGameScreen& table, RummyCards& cards);

private:
    void onPress(Card& card, PointerEvent& press);
    void onMove(PointerEvent& move);
    void onRelease(PointerEvent& release);
    void onTap(Card& card, Point touch);
    /// False when neither the card nor the finger is on the hand.
    bool reorder(Card& card, Point touch);
    double distance(Point touch) const;

    RummyCards& cards_;
    Point pressedAt_;
    int touchId_ = 0;
};

} // namespace kelmora::rummy
