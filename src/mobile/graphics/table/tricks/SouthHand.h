#pragma once

#include "mobile/graphics/table/tricks/TrickCards.h"

namespace kelmora::tricks {

/// The player's fingers on the hand: a press selects a card, and a tap on the felt or a drop on the play area plays it.
class SouthHand : public TablePart {
public:
    using Rule = std::function<Refusal(const std::string& id)>;

    SouthHand(GameScreen& table, TrickCards& cards, Rule rule)
        : TablePart(table), cards_(cards), rule_(std::move(rule)) {}

    /// Once the table has its clip.
    void setUp();

    /// Nothing can be selected until the hand has been sorted.
    bool isCardsSelectable = false;
    /// No card can be dragged while another snaps back.
    bool hasDragLock = false;
    /// While set, it gets the pressed cards, and none is selected, dragged or played.
    Callback<TrickCard&> chooser;

    /// Disabled from the sending of a play until the next turn.
    void setEnabled(bool enabled);
    /// In the hand's order.
    CardList raisedCards() const;
    void lowerAll();
    /// Takes a card that is being dragged out of the finger, and sends it back to its place.
    void letGo();

private:
    /// A dropped card that waits to snap back, or is on its way.
    struct Stray {
        CardRef card;
        double homeX = 0;
        Tween move;
    };

    const CardList& hand() const { return cards_.hand(Seat::South); }
    bool mayPlay() const { return enabled_ && isCardsSelectable && table_.myTurn && !chooser; }
    bool isOverPlayArea(const TrickCard& card) const;
    /// Tells the player why not.
    bool checkPlay(const TrickCard& card);

    void onPress(PointerEvent& press);
    void onClickedBoard(PointerEvent& tap);
    void checkDrag();
    void onRelease(PointerEvent& release);
    CardRef endDrag();
    /// Where the card stands in the fan, even while it is out of it.
    double homeX(const CardRef& card) const;
    void snapBack(const CardRef& card);
    void send(const TrickCard& card, Point touch);

    TrickCards& cards_;
    const Rule rule_;
    bool enabled_ = false;
    CardRef held_;
    Point heldFrom_;
    int heldBy_ = 0;
    bool dragged_ = false;
    bool southLocked_ = false;
    std::vector<Stray> strays_;
};

} // namespace kelmora::tricks
