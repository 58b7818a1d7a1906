#pragma once

#include "mobile/cacheta/system/CachetaRules.h"
#include "mobile/system/Seat.h"
#include "mobile/system/SysContainer.h"

#include <map>
#include <set>

namespace kelmora::cacheta {

enum class Variant { Cacheta, PifPaf };

enum class Phase {
    /// Before a game and after it.
    Idle,
    /// The current player has still to take a card.
    Buying,
    /// The current player has taken, and must discard or go out.
    Discarding,
    /// The frame between a discard and the next turn.
    TurnOver,
    /// Somebody went out, and the table is showing it.
    MatchEnded,
};

/// The seats, points and cards of a game.
struct CachetaState {
    /// Every seat of the variant with its starting points, and nothing dealt.
    explicit CachetaState(Variant variant);

    Variant variant;
    Phase phase = Phase::Idle;
    /// The seats still in the game, in turn order.
    std::vector<Seat> positions;
    /// 0 for a seat that is out.
    std::map<Seat, int> playersPoints;
    Seat currentPlayer = Seat::South;
    /// Where the current player stood in `positions` when its turn began; -1 before the first hand.
    int currentPlayerIndex = -1;

    SysContainer deck;
    SysContainer discard;
    /// Each in the order received.
    std::map<Seat, SysContainer> hands;
    CachetaRules rules;
    std::set<Seat> playerOnGood;

    CardIds handIds(Seat seat) const { return hands.at(seat).getCardsId(); }

    /// Deals a hand from these cards, turns up the vira in Cacheta and gives the turn to the next seat.
    void deal(SysContainer cards);
    void beginTurn(int index);
    void beginNextTurn();
    /// Every seat but the current one loses these points, and leaves the game at none.
    void chargeOthers(int points);
};

} // namespace kelmora::cacheta
