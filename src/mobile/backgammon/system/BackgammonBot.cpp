/*
 * Picks the bot's next move by one of three methods: a random draw, the value of the moves
 * themselves, or the value of the position they lead to. The last two share bestOfPairs, which
 * tries moves two deep on copies of the table and differs only in the valuation it is handed. Only
 * the first move of the best pair is returned, so the next call searches afresh with the dice that
 * remain.
 */
#include "mobile/backgammon/system/BackgammonBot.h"

#include "platform/time/RandomSource.h"

#include <algorithm>
#include <limits>

namespace kelmora::backgammon {
namespace {

constexpr Side BOT = Side::North;

/// From 3 for the bar and the first six points down to 0 for the home quadrant.
int getQuadrant(const BackgammonMove& move) {
    // Whole division makes the steps: from point 8, (24 - 8) / 6 = 2; from point 19, 5 / 6 = 0.
    return move.isRescue() ? 3 : (LAST_POINT - move.from) / 6;
}

/// One random move for each die value, then one of those.
std::optional<BackgammonMove> getRandomMove(const BackgammonTable& table, std::vector<int> dice, RandomSource& random) {
    const auto anyOf = [&](const std::vector<BackgammonMove>& moves) {
        return moves[random.below(static_cast<int>(moves.size()))];
    };
    // Removes neighbouring equals only, which is enough: a double leaves nothing but equal values,
    // and other rolls have none.
    dice.erase(std::unique(dice.begin(), dice.end()), dice.end());
    std::vector<BackgammonMove> candidates;
    // With one candidate for each value, a die with many moves is no likelier to be played than a
    // die with few. Values without a move are left out, so anyOf is not given an empty list.
    for (const int die : dice)
        if (const auto moves = table.getPossibleMoves(BOT, die); !moves.empty())
            candidates.push_back(anyOf(moves));
    return candidates.empty() ? std::nullopt : std::optional(anyOf(candidates));
}

/// The first move of the best pair of moves, a move with no follow-up competing alone. Ties keep the earlier one.
/// `value` is given the value of the moves made and the position they lead to.
template <class Valuation>
std::optional<BackgammonMove> bestOfPairs(const BackgammonTable& table, const std::vector<int>& dice, Valuation value) {
    std::optional<BackgammonMove> best;
    // Starts at the bottom so that a move of negative value is still chosen over none.
    int bestValue = std::numeric_limits<int>::min();
    // Tries both orders, because playing 5 before 3 can open moves that 3 before 5 does not. With
    // four equal dice left it still looks just two moves ahead.
    for (std::size_t i = 0; i < std::min<std::size_t>(dice.size(), 2); ++i) {
        for (const BackgammonMove& first : table.getPossibleMoves(BOT, dice[i])) {
            const auto consider = [&](int candidate) {
                if (candidate > bestValue) {
                    bestValue = candidate;
                    best = first;
                }
            };
            BackgammonTable afterFirst = table;
            afterFirst.doMove(first);
            const auto followUps =
                dice.size() > 1 ? afterFirst.getPossibleMoves(BOT, dice[1 - i]) : std::vector<BackgammonMove>{};
            // A lone move is measured on the same scale as the pairs, so it can win against a pair
            // worth less.
            if (followUps.empty())
                consider(value(evaluateSingleMove(first), afterFirst));
            for (const BackgammonMove& second : followUps) {
                BackgammonTable afterBoth = afterFirst;
                afterBoth.doMove(second);
                consider(value(evaluateSingleMove(first) + evaluateSingleMove(second), afterBoth));
            }
        }
    }
    return best;
}

std::optional<BackgammonMove> getBestMoveBasedOnMove(const BackgammonTable& table, const std::vector<int>& dice) {
    return bestOfPairs(table, dice, [](int movesValue, const BackgammonTable&) { return movesValue; });
}

std::optional<BackgammonMove> getBestMoveBasedOnTable(const BackgammonTable& table, const std::vector<int>& dice) {
    return bestOfPairs(table, dice, [](int, const BackgammonTable& reached) { return evaluateTable(reached); });
}

} // namespace

std::optional<BackgammonMove> chooseMove(BotLevel level, const BackgammonTable& table, const std::vector<int>& dice,
                                         RandomSource& random) {
    if (level == BotLevel::Easy)
        return getRandomMove(table, dice, random);
    return level == BotLevel::Medium ? getBestMoveBasedOnMove(table, dice) : getBestMoveBasedOnTable(table, dice);
}

// A capture counts for more the nearer home it starts, 40 from quadrant 3 up to 160 from quadrant
// 0. Capturing from point 8, quadrant 2, with numMyPieces at 0 gives -70 + 40 * 2 + 25 * 2 = 60.
int evaluateSingleMove(const BackgammonMove& move) {
    constexpr int BEAR_OFF = 150;
    constexpr int PER_COMPANION = 15;
    constexpr int ALONE = -70;
    constexpr int HIT_PER_QUADRANT = 40;
    constexpr int PER_QUADRANT_BEHIND = 25;

    const int quadrant = getQuadrant(move);
    return (move.isBearOff() ? BEAR_OFF : 0) + (move.numMyPieces > 0 ? PER_COMPANION * move.numMyPieces : ALONE) +
           (move.isCapture ? HIT_PER_QUADRANT * (4 - quadrant) : 0) + PER_QUADRANT_BEHIND * quadrant;
}

int evaluateTable(const BackgammonTable& table) {
    constexpr int ON_BAR = 50;
    constexpr int BORNE_OFF = 5000;
    constexpr int BLOT = 1800;
    constexpr int BLOT_PER_POINT = 100;
    constexpr int FULL_POINT = 5;
    constexpr int PER_FREE_PLACE = 500;
    constexpr int EARLY_POINT = 50;
    constexpr int PER_PIP_IN_RACE = 1000;

    // Kept as a double because the early-point term has fractions; they are cut off once, at the
    // return.
    double value =
        ON_BAR * (table.count(opponent(BOT), BAR) - table.count(BOT, BAR)) + BORNE_OFF * table.getPoints(BOT);
    const bool race = table.isAllPiecesPassed();
    for (int point = FIRST_POINT; point <= LAST_POINT; ++point) {
        // Points held by the opponent add nothing, in a race or otherwise.
        if (table.count(opponent(BOT), point) > 0)
            continue;
        const int pieces = table.count(BOT, point);
        if (race) {
            value += PER_PIP_IN_RACE * pieces * (LAST_POINT - point);
            continue;
        }
        // Only a single piece beyond point 12 is charged. On point 18 it costs 1800 + 100 * 18 =
        // 3600, and the terms below give back 4 * 500 + 50 * 0.25 = 2012.5.
        if (pieces == 1 && point > LAST_POINT / 2)
            value -= BLOT + BLOT_PER_POINT * point;
        value += (FULL_POINT - std::min(pieces, FULL_POINT)) * PER_FREE_PLACE +
                 EARLY_POINT * (1 - static_cast<double>(point) / LAST_POINT);
    }
    return static_cast<int>(value);
}

} // namespace kelmora::backgammon
