#pragma once

#include "mobile/poker/ActionBar.h"

namespace kelmora::poker {

/// How a hand ended, as the server tells it.
struct HandResult {
    /// By seat: the ids of its cards, and the name of its hand.
    Map handCards;
    Map handTypes;
    CardIds winnerHand;
    CardIds winnerKickers;
    /// Those who split the pot, when no single winner is named.
    Positions winners;
    std::string nick = {};
    /// Everybody else has folded, so nothing is shown.
    bool lastWinner = false;
};

/// The two ends of a hand: the showdown with the payment of the pot, and the clearing of the table for the next.
class Showdown : public PokerPart {
public:
    Showdown(GameScreen& table, PokerSeats& seats, PokerCards& cards, PokerPot& pot, ActionBar& bar)
        : PokerPart(table), seats_(seats), cards_(cards), pot_(pot), bar_(bar) {}

    void beginHand(bool refresh);
    void showdown(const HandResult& result);
    /// Shows the result unless a showdown is under way, then tells the server that the table is ready.
    void endMatch(const HandResult& result);
    void showHandsOrder(int lowestRank, const std::string& best, const std::string& second, const std::string& third);

private:
    void showHand(Steps& steps, const Position& seat, const HandResult& result, bool won);
    Callback<> mark(const std::shared_ptr<CardPoker>& card, const HandResult& result);
    void clearBetting();
    void showOrderLabel(bool shown);

    PokerSeats& seats_;
    PokerCards& cards_;
    PokerPot& pot_;
    ActionBar& bar_;
    bool showdownCalled_ = false;
};

} // namespace kelmora::poker
