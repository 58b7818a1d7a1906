#pragma once

#include "mobile/damas/system/Checkers.h"
#include "mobile/system/BotLevel.h"
#include "playtree/Stopwatch.h"

namespace kelmora::damas {

/// The Damas opponent: minimax with alpha-beta over material, a ply being one step (so one capture of a chain).
/// Of steps that come back with the same score it plays the one it searched last.
class CheckersBot {
public:
    explicit CheckersBot(BotLevel level);

    /// The next step of the side to move. Throws when it has none.
    Move chooseMove(const Checkers& game, const Stopwatch& elapsed) const;

    /// Material from the user's side: a man is worth 1 and a king 3.
    static int getScore(const Checkers& game);

private:
    int depth_;
};

} // namespace kelmora::damas
