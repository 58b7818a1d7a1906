/*
 * Scores one team's hand from its melds, the bonus for an emptied hand, the morto penalty and the
 * cards still held, and adds up hand totals for the game.
 */
#include "mobile/buraco/system/BuracoScore.h"

#include "mobile/buraco/system/CardLists.h"
#include "mobile/serialization/Value.h"

#include <algorithm>
#include <numeric>

namespace kelmora::buraco {
namespace {

constexpr int GOING_OUT_BONUS = 100;
constexpr int NO_MORTO_PENALTY = -100;

} // namespace

Map HandScore::toMap() const {
    return {
        {"MELD", melds.cards},
        {"PURE_CANASTA", melds.cleanCanastras},
        {"DIRTY_CANASTA", melds.dirtyCanastras},
        {"500_CANASTA", melds.canastras500},
        {"1000_CANASTA", melds.canastras1000},
        {"WINNER_BONUS", winnerBonus},
        {"FOOT", foot},
        {"CARDS_IN_HAND", cardsInHand},
        {"TOTAL", total()},
    };
}

HandScore scoreHand(const BuracoState& state, Team team, const UnplayedMortos& unplayed) {
    HandScore score{.melds = getMeldPoints(state.team(team).melds)};
    // Assigned and not added, here and below, so a team pays the 100 once at most.
    if (!state.team(team).tookMorto)
        score.foot = NO_MORTO_PENALTY;
    for (int seat = 0; seat < state.seatCount(); ++seat) {
        if (teamOfSeat(seat) != team)
            continue;
        Cards hand = state.hand(seat).getCards();
        // Tested before the morto's cards are taken out below, so a seat holding just an unplayed
        // morto earns no bonus.
        if (hand.empty())
            score.winnerBonus = GOING_OUT_BONUS;
        if (unplayed.contains(seat)) {
            score.foot = NO_MORTO_PENALTY;
            // Those cards cost nothing: an untouched morto gives 0 for the hand and -100 for the
            // foot.
            hand = getUncontainedCards(hand, unplayed.at(seat));
        }
        score.cardsInHand -= getRawPointsFromCards(hand);
    }
    return score;
}

int runningTotal(const std::vector<int>& handTotals) {
    // The floor applies to the sum and not to each hand: -150 and 400 give 250, -150 and 100 give
    // 0.
    return std::max(std::reduce(handTotals.begin(), handTotals.end()), 0);
}

} // namespace kelmora::buraco
