#pragma once

#include "mobile/truco/TrucoPart.h"
#include "platform/time/Timer.h"

namespace kelmora::truco {

/// How the user chooses, turns and plays a card: a tap on it and then on the felt or the pile, a drag, or a long press.
class CardInput : public TrucoPart {
public:
    explicit CardInput(TrucoGameScreen& game) : TrucoPart(game) {}

    void setUp();

    void enable(Card& card);
    /// Also ends whatever the finger was doing with it.
    void disable(Card& card);
    void endDealing();
    void beginTurn();
    void allowPlay(bool allowed);

    /// A tap on the pile: plays the selected card face down.
    void onPlayCardFliped();

private:
    void allowPlayAfter(Seconds delay);
    CardRef getSelectedCard() const;
    void selectOnly(const Card& chosen);

    void onPress(PointerEvent& press);
    void followDrag();
    void onRelease(PointerEvent& release);
    void endDrag();
    bool canDrop(const Card& card) const;

    bool onPlayCard();
    void sendPlay(const std::string& id);
    void onPlayRefused();

    void queueFlip(const CardRef& card, bool faceDown, Seconds delay);
    void onFlipCard(const CardRef& card, bool faceDown);
    void offerFlip();

    CardRef cardDragged_;
    Point lastPosition_;
    std::shared_ptr<Clip> flipButton_;
    Timer pressTime_;
    Timer playDelay_;
    bool canPlayCard_ = false;
    /// The card was turned by the pile, so leaving the pile turns it back.
    bool canUnflip_ = false;
};

} // namespace kelmora::truco
