/*
 * Turns a board into a number from two measures: how full each side's lines are and how many free
 * steps it has. While pieces are being placed the measures are multiplied; later, a decided
 * position scores near the limits of int and others get a weighted sum.
 */
#include "mobile/trilha/system/bot/TrilhaBoardEvaluator.h"

#include <limits>

namespace kelmora::trilha::TrilhaBoardEvaluator {
namespace {

constexpr int FLYING_MOBILITY = 3;
constexpr int MILLS_WEIGHT = 3;

/// A line with k of the side's pieces is worth k(k + 1).
int lineScore(Points pieces) {
    int score = 0;
    for (const auto& [first, middle, last] : LINES) {
        const int held = static_cast<int>((pieces >> first & 1) + (pieces >> middle & 1) + (pieces >> last & 1));
        // The values run 0, 2, 6, 12, so a third piece adds more than a first. Opposing pieces on
        // the line are ignored.
        score += held * (held + 1);
    }
    return score;
}

int evaluateMills(const TrilhaBoard& board, Side myColor) {
    return lineScore(board.pieces(myColor)) - lineScore(board.pieces(opponent(myColor)));
}

} // namespace

int evaluate(const TrilhaBoard& board, Side myColor, Side color, int numOfPlays, TrilhaGameMode mode) {
    const int mine = board.count(myColor);
    const int opp = board.count(opponent(myColor));
    int myMobility = board.mobility(myColor);
    int oppMobility = board.mobility(opponent(myColor));
    if (mine == FLYING_PIECES)
        myMobility += FLYING_MOBILITY;
    else if (opp == FLYING_PIECES)
        oppMobility += FLYING_MOBILITY;

    const int millsScore = evaluateMills(board, myColor);
    // Comes ahead of the tests for defeat, as a side may have fewer than three pieces simply
    // because it is still placing. A lead of 6 in lines and 2 in steps gives 6 * 2 + 6 = 18.
    if (mode == TrilhaGameMode::PLACE_PIECES)
        return millsScore * (myMobility - oppMobility) + millsScore;

    // A loss against fewer pieces is the better loss, and a sooner win the better win.
    if (mine < FLYING_PIECES || myMobility == 0)
        return std::numeric_limits<int>::min() + (PIECES_PER_SIDE - opp);
    // A win at play 30 scores 10 more than one at play 40.
    if (opp < FLYING_PIECES || oppMobility == 0)
        return std::numeric_limits<int>::max() - numOfPlays;

    const int removal = mode != TrilhaGameMode::REMOVE_PIECES ? 0 : color == myColor ? 1 : -1;
    return removal + MILLS_WEIGHT * millsScore + myMobility - oppMobility;
}

bool isGameOver(const TrilhaBoard& board, TrilhaGameMode mode) {
    const auto beaten = [&](Side side) { return board.count(side) < FLYING_PIECES || board.mobility(side) == 0; };
    return mode != TrilhaGameMode::PLACE_PIECES && (beaten(Side::South) || beaten(Side::North));
}

} // namespace kelmora::trilha::TrilhaBoardEvaluator
