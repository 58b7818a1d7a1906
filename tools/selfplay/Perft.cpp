/*
 * Counts the legal chess lines of a given depth from a position in text form. `readFen` checks the
 * fields and builds the position, and `perft` walks the tree on a single board, taking back each
 * move it makes. A wrong field throws, and the command line turns that into a message and a usage
 * exit.
 */
#include "Perft.h"

#include "SelfPlay.h"

#include <iostream>
#include <sstream>

namespace kelmora::selfplay {
namespace {

using namespace chess;

void require(bool holds, const std::string& field) {
    if (!holds)
        throw std::invalid_argument("Wrong FEN field: \"" + field + '"');
}

void readPlacement(const std::string& placement, Position& position) {
    constexpr std::string_view LETTERS = "PNBRQKpnbrqk";
    int row = 0;
    int col = 0;
    for (const char mark : placement) {
        if (mark == '/') {
            // A row must be full before its slash, and the exchange starts the next one at column
            // 0. An eighth slash fails, as it would open a ninth row.
            require(std::exchange(col, 0) == 8 && ++row < 8, placement);
        } else if (mark >= '1' && mark <= '8') {
            // This may run past 8; a later letter or slash, or the check at the end, then refuses
            // the text.
            col += mark - '0';
        } else {
            const std::size_t letter = LETTERS.find(mark);
            require(letter != LETTERS.npos && col < 8, placement);
            // Squares count from a8 = 0 to h1 = 63, the order of the text. The letter 'n' is at
            // index 7: 7 % 6 = 1 gives the knight, and 7 is not below 6, so it is DARK.
            position.piece[8 * row + col] = static_cast<Piece>(letter % 6);
            position.color[8 * row + col++] = letter < 6 ? LIGHT : DARK;
        }
    }
    require(row == 7 && col == 8, placement);
}

int printPerft(const std::vector<std::string>& words) {
    if (words.size() != 2 || words[1].size() != 1 || !std::isdigit(static_cast<unsigned char>(words[1][0])))
        throw std::invalid_argument("Give a position and a depth from 0 to 9: selfplay perft \"FEN\" DEPTH");
    Board board(readFen(words[0]));
    std::cout << perft(board, words[1][0] - '0') << '\n';
    return EXIT_SUCCESS;
}

const Registration registration("perft", Command(printPerft));

} // namespace

Position readFen(const std::string& fen) {
    Position position;
    std::string placement, side, rights, ep;
    // If the text ends early, `fifty` keeps its default. The last counter is not read at all.
    std::istringstream(fen) >> placement >> side >> rights >> ep >> position.fifty;

    readPlacement(placement, position);
    require(side == "w" || side == "b", side);
    position.side = side == "w" ? LIGHT : DARK;
    if (rights != "-") {
        for (const char right : rights) {
            const std::size_t index = std::string_view("KQkq").find(right);
            require(index != std::string_view::npos, rights);
            // One bit for each letter: K is 1, Q is 2, k is 4 and q is 8, so "KQkq" gives 15.
            position.castle |= 1 << index;
        }
    }
    if (ep != "-") {
        require(ep.size() == 2 && ep[0] >= 'a' && ep[0] <= 'h' && (ep[1] == '3' || ep[1] == '6'), ep);
        // For "e3" this is 4 + 8 * 5 = 44.
        position.ep = ep[0] - 'a' + 8 * ('8' - ep[1]);
    }
    require(position.fifty >= 0, std::to_string(position.fifty));
    return position;
}

std::uint64_t perft(Board& board, int depth) {
    if (depth == 0)
        return 1;
    std::uint64_t lines = 0;
    for (const GenT& entry : board.gen()) {
        // An illegal move is refused here and needs no takeback.
        if (board.makemove(entry.m)) {
            // At depth 1 each legal move is a whole line, which saves a call for every leaf.
            lines += depth == 1 ? 1 : perft(board, depth - 1);
            board.takeback();
        }
    }
    return lines;
}

} // namespace kelmora::selfplay
