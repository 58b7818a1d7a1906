/*
 * Picks a bot's opening move by comparing the game so far, written out as text, with stored lines
 * of moves. The constructor splits the text into lines, and `book_move` keeps the best
 * continuation found in one pass over them.
 */
#include "mobile/chess/system/Book.h"

#include "mobile/chess/system/Board.h"
#include "platform/time/RandomSource.h"

#include <algorithm>
#include <sstream>

namespace kelmora::chess {
namespace {

constexpr std::size_t LAST_BOOK_HALF_MOVE = 25;

} // namespace

Book::Book(std::string_view text) {
    std::istringstream stream{std::string(text)};
    for (std::string line; std::getline(stream, line);)
        lines_.push_back(std::move(line));
}

std::optional<Move> Book::book_move(const Board& board, RandomSource& random) const {
    if (board.history().size() > LAST_BOOK_HALF_MOVE)
        return std::nullopt;

    // Each move is followed by a space, so only whole moves match: after e2e4 and e7e5, `played`
    // is "e2e4 e7e5 ", and a line that ends there offers nothing.
    std::string played;
    for (const HistT& entry : board.history())
        played += Board::move_str(entry.m) + ' ';

    const std::vector<Move> legal = board.legalMoves();
    std::optional<Move> chosen;
    std::size_t chosenLength = 0;
    for (const std::string_view line : lines_) {
        if (!line.starts_with(played))
            continue;
        const std::string_view rest = line.substr(played.size());
        // Cutting at "\r" as well keeps a carriage return out of the move text.
        const auto move = board.parse_move(rest.substr(0, rest.find_first_of(" \t\r")));
        if (!move || std::ranges::find(legal, *move) == legal.end())
            continue;
        if (line.size() > chosenLength || (line.size() == chosenLength && random.below(2) == 0)) {
            chosen = move;
            chosenLength = line.size();
        }
    }
    return chosen;
}

} // namespace kelmora::chess
