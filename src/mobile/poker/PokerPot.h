#pragma once

#include "mobile/poker/PokerPart.h"

namespace kelmora::poker {

/// The chips on the felt: the bets in front of the seats, the pot in the middle, and the caption with their sum.
class PokerPot : public PokerPart {
public:
    explicit PokerPot(GameScreen& table);

    /// The pot of the hand, with the bets that still lie in front of the seats.
    Chips potCash = 0;

    /// Of this betting round.
    Chips toCall(const Position& seat) const;
    /// So much of the seat's bet is an ante, which nobody has to call.
    void countAsAnte(const Position& seat, Chips value) { antes_[seat] += value; }
    void closeRound();

    /// Adds to the seat's bet now. The count and the chip's flight are not queued; `landed` runs when the chip lies.
    Steps bet(const Position& seat, Chips value, Callback<> landed);
    /// The same, in place of any bet so far.
    Steps ante(const Position& seat, Chips value, Callback<> landed);
    Tween countTotal(Chips from, Chips to, Seconds duration = COUNT);

    void updatePotCash(int value, bool refresh);
    void updateTotalPot(int value);
    void refreshPlayerBet(const Position& seat, int bet);
    void showTotal(Chips total);
    /// Queues the sweep of the bets into the pot. A bet that nobody matched stays where it is, unless forced.
    void updatePot(bool force);

    /// Not queued: one of `shares` equal piles leaves the pot for the seat.
    Tween payOut(const Position& seat, int shares);
    /// Not queued: the seat takes back the bet in front of it.
    Tween returnBet(const Position& seat);

    void hideBets();
    void hideTotal();
    void resetPot() { showPot(0); }

private:
    Chips betOf(const Position& seat) const;
    void showBet(const Position& seat, Chips bet);
    void hideBet(const Position& seat);
    void showPot(Chips value);
    void showPotValue(Chips value);
    std::shared_ptr<Clip> chipAt(Point place) const;
    /// The flight of chips that `launch` may put on the table when it starts; they are taken off, with a clink, at its
    /// end.
    Tween fly(const std::shared_ptr<Clip>& chips, Point to, Seconds duration, std::function<bool()> launch);

    std::map<Position, Chips> bets_;
    std::map<Position, Chips> antes_;
    Chips shownPot_ = 0;
};

} // namespace kelmora::poker
