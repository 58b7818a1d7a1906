#pragma once

#include "mobile/chess/system/Move.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace kelmora {
class RandomSource;
}

namespace kelmora::chess {

class Board;

/// Opening lines, one to a line of text: "e2e4 e7e5 g1f3". It knows move orders, not positions.
class Book {
public:
    explicit Book(std::string_view text = {});

    const std::vector<std::string>& lines() const { return lines_; }

    /// The next move of the longest line that the game has followed so far. Among lines of one length, each
    /// takes over from the earlier ones on the toss of a coin, so the last lines of the file come up most.
    std::optional<Move> book_move(const Board& board, RandomSource& random) const;

private:
    std::vector<std::string> lines_;
};

} // namespace kelmora::chess
