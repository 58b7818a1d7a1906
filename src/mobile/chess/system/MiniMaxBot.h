#pragma once

#include "mobile/chess/system/Book.h"
#include "mobile/chess/system/Eval.h"
#include "mobile/system/BotLevel.h"

namespace kelmora::chess {

/// The chess opponent: the opening book, then an alpha-beta search as many plies deep as its level.
/// Of equally good moves it plays the one it searched first.
class MiniMaxBot {
public:
    MiniMaxBot(BotLevel level, Book book, RandomSource& random);

    /// The move for the side to move; none only when that side has no legal move.
    std::optional<Move> think(const Board& board) const;

private:
    int max_depth_;
    Eval eval_;
    Book book_;
    RandomSource& random_;
};

} // namespace kelmora::chess
