#include "mobile/trilha/system/bot/TrilhaPlayTree.h"

namespace kelmora::trilha {
namespace {

constexpr double USABLE_SHARE = 0.7;
/// Well above what a node takes. With the free memory it sets how far the hard bot sees, so it is part of the level.
constexpr double BYTES_PER_NODE = 102;
constexpr double FEWEST_NODES = 20;

int searchDepth(BotLevel level) {
    return level == BotLevel::Easy ? 1 : level == BotLevel::Medium ? 3 : 5;
}

} // namespace

TrilhaPlayTree::TrilhaPlayTree(const TrilhaGame& game, BotLevel level, std::size_t freeMemory, RandomSource& random,
                               const Stopwatch& elapsed, const Log& log)
    : QXPlayTree(TrilhaPlayTreeNode(game), searchDepth(level), getMaxNodes(freeMemory), random, elapsed, log) {}

int TrilhaPlayTree::getMaxNodes(std::size_t freeMemory) {
    const double nodes = USABLE_SHARE * static_cast<double>(freeMemory) / BYTES_PER_NODE;
    return static_cast<int>(std::clamp<double>(nodes, FEWEST_NODES, std::numeric_limits<int>::max()));
}

} // namespace kelmora::trilha
