#pragma once

#include "mobile/poker/PokerCards.h"
#include "mobile/poker/PokerPot.h"
#include "mobile/poker/RaiseSlider.h"

namespace kelmora::poker {

/// What the user acts with: the buttons on her turn, and before it the two boxes that choose an action in advance.
class ActionBar : public PokerPart {
public:
    ActionBar(GameScreen& table, const PokerSeats& seats, PokerCards& cards, const PokerPot& pot);

    RaiseSlider slider;
    /// Above 0, hold'em has a fixed limit and no use for the slider.
    int maxBet = 0;
    /// Until the next hand nothing is offered but the exchange.
    bool allInMode = false;
    /// Whether the server has last named an exchange, which the bar learns when the timeline gets there.
    bool lastChangeMode = false;

    void enableBottomBar(bool on);
    /// Shows the range in force on the buttons.
    void updateBetButtons();
    void setExchangeMode(bool on);
    void showSeeCards(bool shown);

    /// Only to a user who holds live cards and is not all in.
    void offerBoxes();
    /// Disarms them too.
    void withdrawBoxes();
    /// What the user agreed to pay no longer holds.
    void disarmCallBox();

    void startOwnTurn();
    void startOthersTurn();

private:
    enum class Box { None, Fold, Call };

    /// Where a button follows a box or another button. A tap right after its price has gone up was meant for the price
    /// before.
    class Place {
    public:
        void setPrice(Chips price);
        bool isRead() const;

    private:
        Chips price_ = 0;
        Instant raisedAt_{};
    };

    void wireButton(const char* name, std::function<void(Point)> action, const Place* place = nullptr);
    void wireBox(const char* name, Box box, const Place& place);
    void play(const char* action, Chips amount, Point busyAt);
    void sendChange(Point busyAt);
    /// The boxes offer to call this, or to check when it is 0.
    Chips toCall() const;
    bool fireArmedBox();
    void redraw();
    void drawButton(const char* name, const std::string& caption, bool shown, bool allIn = false);
    void drawBox(const char* name, Box box, const std::string& caption);

    PokerCards& cards_;
    const PokerPot& pot_;
    bool enabled_ = false;
    bool exchangeMode_ = false;
    /// The range as the buttons show it.
    RaiseRange offer_;
    bool callIsAllIn_ = false;

    /// Boxes in force come up when the turn next passes to somebody else.
    bool boxesInForce_ = false;
    bool boxesShown_ = false;
    /// The boxes take the fold button away until they are withdrawn, also once one of them has fired.
    bool foldHidden_ = false;
    Box armed_ = Box::None;
    Place foldPlace_;
    Place callPlace_;
    Place raisePlace_;
    /// The control on which the finger came down and still is.
    const Clip* pressed_ = nullptr;
};

} // namespace kelmora::poker
