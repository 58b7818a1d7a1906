#pragma once

#include "mobile/poker/ActionBar.h"

namespace kelmora::poker {

/// The course of a hand up to the showdown, as the server reports it: turns, actions, the exchange and the board.
class BettingRound : public PokerPart {
public:
    BettingRound(GameScreen& table, PokerSeats& seats, PokerCards& cards, PokerPot& pot, ActionBar& bar)
        : PokerPart(table), seats_(seats), cards_(cards), pot_(pot), bar_(bar) {}

    void setCurrentPlayer(const Seat& seat);
    void playerBet(const Seat& seat, int value, const std::string& action);
    /// The antes, which open the pot.
    void playersPingo(const Seats& seats, int value);
    /// A fold.
    void run(const Seat& seat);
    void check(const Seat& seat);

    void setPlayerInterfaceChange(bool changeMode, bool justUpdatePot);
    void changeCards(const Seat& seat, int count);
    void distributeCommunityCard(const std::string& id, bool refresh);

private:
    struct Action;

    static const Action& actionNamed(std::string_view name);
    /// Adds what the seat's plate shows of a bet.
    void showOnPlate(Steps& steps, const Seat& seat, Chips value, const Action& action);
    void updateControls(const Seat& seat, const Action& action);
    Callback<> endTurn(const Seat& seat);

    PokerSeats& seats_;
    PokerCards& cards_;
    PokerPot& pot_;
    ActionBar& bar_;
    bool lastChangeMode_ = false;
};

} // namespace kelmora::poker
