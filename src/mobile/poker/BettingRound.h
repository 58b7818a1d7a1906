#pragma once

#include "mobile/poker/ActionBar.h"

namespace kelmora::poker {

/// The course of a hand up to the showdown, as the server reports it: turns, actions, the exchange and the board.
class BettingRound : public PokerPart {
public:
    BettingRound(GameScreen& table, PokerSeats& seats, PokerCards& cards, PokerPot& pot, ActionBar& bar)
        : PokerPart(table), seats_(seats), cards_(cards), pot_(pot), bar_(bar) {}

    void setCurrentPlayer(const Position& seat);
    void playerBet(const Position& seat, int value, const std::string& action);
    /// The antes, which open the pot.
    void playersPingo(const Positions& seats, int value);
    /// A fold.
    void run(const Position& seat);
    void check(const Position& seat);

    void setPlayerInterfaceChange(bool changeMode, bool justUpdatePot);
    void changeCards(const Position& seat, int count);
    void distributeCommunityCard(const std::string& id, bool refresh);
    void endRefresh(int totalPot);

private:
    struct Action;

    static const Action& actionNamed(std::string_view name);
    /// Adds what the seat's plate shows of a bet.
    void showOnPlate(Steps& steps, const Position& seat, Chips value, const Action& action);
    void updateControls(const Position& seat, const Action& action);
    Callback<> endTurn(const Position& seat);

    PokerSeats& seats_;
    PokerCards& cards_;
    PokerPot& pot_;
    ActionBar& bar_;
};

} // namespace kelmora::poker
