/*
 * Sets up the seats and points of a game, deals its hands and moves the turn on. The constructor
 * fills positions, which deal() walks to hand out cards and beginNextTurn() to choose the current
 * player. chargeOthers() shortens that list, so the next deal serves just the seats that are left.
 */
#include "mobile/cacheta/system/CachetaState.h"

#include <algorithm>

namespace kelmora::cacheta {
namespace {

constexpr int CACHETA_POINTS = 10;
constexpr int PIF_PAF_POINTS = 1;

} // namespace

CachetaState::CachetaState(Variant variant)
    : variant(variant),
      positions(variant == Variant::PifPaf ? std::vector{Seat::South, Seat::North}
                                           : std::vector{Seat::South, Seat::West, Seat::North, Seat::East}) {
    for (const Seat seat : positions)
        playersPoints[seat] = variant == Variant::PifPaf ? PIF_PAF_POINTS : CACHETA_POINTS;
}

void CachetaState::deal(SysContainer cards) {
    deck = std::move(cards);
    discard.clear();
    hands.clear();
    playerOnGood.clear();
    for (int round = 0; round < HAND_SIZE; ++round)
        for (const Seat seat : positions)
            hands[seat].addCard(deck.removeTopCard());
    // The vira comes off the deck after the hands; from then on only the rules hold it.
    if (variant == Variant::Cacheta)
        rules = CachetaRules(deck.removeTopCard());
    beginNextTurn();
}

void CachetaState::beginTurn(int index) {
    currentPlayer = positions.at(index);
    currentPlayerIndex = index;
    phase = Phase::Buying;
}

void CachetaState::beginNextTurn() {
    // The index may lie past the end, when seats have left since the last turn.
    beginTurn(currentPlayerIndex + 1 < std::ssize(positions) ? currentPlayerIndex + 1 : 0);
}

void CachetaState::chargeOthers(int points) {
    // Points stop at 0, so 1 point less a loss of 2 gives 0 and the seat leaves below. The current
    // player isn't charged, so positions can't become empty.
    for (const Seat seat : positions)
        if (seat != currentPlayer)
            playersPoints.at(seat) = std::max(playersPoints.at(seat) - points, 0);
    std::erase_if(positions, [this](Seat seat) { return playersPoints.at(seat) == 0; });
}

} // namespace kelmora::cacheta
