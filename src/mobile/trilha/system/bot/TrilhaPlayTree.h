#pragma once

#include "mobile/system/BotLevel.h"
#include "mobile/trilha/system/bot/TrilhaPlayTreeNode.h"
#include "playtree/QXPlayTree.h"

namespace kelmora::trilha {

/// The Trilha bot's search for the side to play: 1, 3 or 5 plies by level, within the memory it is given.
class TrilhaPlayTree : public QXPlayTree<TrilhaPlayTreeNode> {
public:
    TrilhaPlayTree(const TrilhaGame& game, BotLevel level, std::size_t freeMemory, RandomSource& random,
                   const Stopwatch& elapsed, const Log& log);

    static int getMaxNodes(std::size_t freeMemory);
};

} // namespace kelmora::trilha
