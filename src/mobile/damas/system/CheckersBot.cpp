#include "mobile/damas/system/CheckersBot.h"

#include <algorithm>
#include <limits>

namespace kelmora::damas {
namespace {

/// Past this, positions are scored as they stand, so that the search unwinds.
constexpr std::chrono::milliseconds TIME_LIMIT{4000};
// A side without a step keeps its starting bound: these are the only wins and losses that the search sees.
constexpr int LOWEST = std::numeric_limits<int>::min();
constexpr int HIGHEST = std::numeric_limits<int>::max();

struct Choice {
    std::optional<Move> move;
    int score;
};

Choice minMax(const Checkers& game, int depth, int alpha, int beta, const Stopwatch& elapsed) {
    const bool maximize = game.player() == Player::One;
    Choice best{std::nullopt, maximize ? LOWEST : HIGHEST};
    for (const Move& move : game.allowedMoves()) {
        Checkers child = game;
        child.makeMove(move);
        const int score = depth == 1 || elapsed() > TIME_LIMIT ? CheckersBot::getScore(child)
                                                               : minMax(child, depth - 1, alpha, beta, elapsed).score;
        if (maximize ? score >= best.score : score <= best.score)
            best = {move, score};
        if (maximize)
            alpha = std::max(alpha, best.score);
        else
            beta = std::min(beta, best.score);
        if (beta <= alpha)
            break;
    }
    return best;
}

} // namespace

CheckersBot::CheckersBot(BotLevel level) : depth_(level == BotLevel::Hard ? 4 : static_cast<int>(level)) {}

Move CheckersBot::chooseMove(const Checkers& game, const Stopwatch& elapsed) const {
    return minMax(game, depth_, LOWEST, HIGHEST, elapsed).move.value();
}

int CheckersBot::getScore(const Checkers& game) {
    const auto material = [&](Player player) { return game.countPieces(player) + 2 * game.countKingPieces(player); };
    return material(Player::One) - material(Player::Two);
}

} // namespace kelmora::damas
