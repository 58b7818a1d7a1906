/*
 * Derives mills, removable pieces and destinations by combining the two sides' bit sets with the
 * tables of lines and neighbours; no method here changes the board.
 */
#include "mobile/trilha/system/TrilhaBoard.h"

namespace kelmora::trilha {

std::optional<Side> TrilhaBoard::at(int point) const {
    for (const Side side : {Side::South, Side::North})
        if (pieces(side) & bit(point))
            return side;
    return std::nullopt;
}

Points TrilhaBoard::inMills(Side side) const {
    Points milled = 0;
    for (const Points line : mills)
        if ((pieces(side) & line) == line)
            milled |= line;
    return milled;
}

Points TrilhaBoard::removable(Side remover) const {
    const Points all = pieces(opponent(remover));
    const Points loose = all & ~inMills(opponent(remover));
    // With pieces on 1, 2, 3 and 9, the first three form a mill and only 9 may be taken; without
    // the piece on 9, any of the three may.
    return loose != 0 ? loose : all;
}

Points TrilhaBoard::destinations(int point, Side side) const {
    return count(side) == FLYING_PIECES ? emptyPoints() : emptyPoints() & connections[point];
}

int TrilhaBoard::mobility(Side side) const {
    int steps = 0;
    // An empty point beside two of the pieces counts twice, once for each.
    forEachPoint(pieces(side), [&](int point) { steps += std::popcount(connections[point] & emptyPoints()); });
    return steps;
}

std::string TrilhaBoard::printBoard() const {
    // The letters stand for the board indexes: 'a' is 0.
    std::string picture = "b     c     d\n"
                          "  j   k   l\n"
                          "    r s t\n"
                          "a i q   u m e\n"
                          "    x w v\n"
                          "  p   o   n\n"
                          "h     g     f";
    for (char& mark : picture) {
        // Spaces and newlines sort below 'a' and stay as they are; the letters end at 'x', index
        // 23, so the lookup keeps within the board.
        if (mark < 'a')
            continue;
        const auto side = at(mark - 'a');
        mark = !side ? '0' : side == Side::South ? '1' : '2';
    }
    return picture;
}

} // namespace kelmora::trilha
