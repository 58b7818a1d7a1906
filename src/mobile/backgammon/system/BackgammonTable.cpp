/*
 * Counts each side's pieces by index and decides what a single die allows. getMove holds the
 * rules: playPiece and getPossibleMoves ask it for moves, and doMove asks it again before changing
 * the counts. Both sides share one numbering and differ in direction, and each side's counts add
 * up to 15, bar and tray included.
 */
#include "mobile/backgammon/system/BackgammonTable.h"

#include <cstdlib>
#include <stdexcept>

namespace kelmora::backgammon {
namespace {

constexpr int HIGHEST_DIE = 6;

constexpr int direction(Side side) {
    return side == Side::South ? -1 : 1;
}
constexpr bool isPoint(int index) {
    return index >= FIRST_POINT && index <= LAST_POINT;
}
/// A piece on the bar counts its way from just outside the first point it meets.
constexpr int origin(Side side, int from) {
    // South enters from 25, so a 3 leads to 22; north enters from 0, so a 3 leads to 3.
    return from == BAR ? tray(opponent(side)) : from;
}

} // namespace

int BackgammonMove::target() const {
    return origin(side, from) + direction(side) * numDice;
}

BackgammonTable::BackgammonTable()
    : BackgammonTable({{24, 2}, {13, 5}, {8, 3}, {6, 5}}, {{1, 2}, {12, 5}, {17, 3}, {19, 5}}) {}

BackgammonTable::BackgammonTable(std::initializer_list<Stack> south, std::initializer_list<Stack> north) {
    for (const Side side : {Side::South, Side::North}) {
        int left = PIECES_PER_SIDE;
        for (const auto [index, pieces] : side == Side::South ? south : north) {
            left -= pieces;
            // South is placed first, so a point claimed by both sides is noticed when north's turn
            // comes. Trays cannot be listed, as they take what is left over.
            if (left < 0 || (index != BAR && (!isPoint(index) || count(opponent(side), index) > 0)))
                throw std::invalid_argument("Impossible backgammon position");
            stack(side, index) += static_cast<std::int8_t>(pieces);
        }
        stack(side, tray(side)) = static_cast<std::int8_t>(left);
    }
}

std::vector<int> BackgammonTable::getPieces(Side side) const {
    std::vector<int> pieces(count(side, BAR), BAR);
    for (int index = origin(side, BAR); index != tray(side);) {
        // Stepping before the insert leaves out the starting index and takes in the tray, so
        // borne-off pieces come last and the list has 15 entries.
        index += direction(side);
        pieces.insert(pieces.end(), count(side, index), index);
    }
    return pieces;
}

bool BackgammonTable::isGameEnded() const {
    return getPoints(Side::South) == PIECES_PER_SIDE || getPoints(Side::North) == PIECES_PER_SIDE;
}

bool BackgammonTable::isAllPiecesPassed() const {
    return getLastIndexColumnOfPieces(Side::North) > getLastIndexColumnOfPieces(Side::South);
}

std::optional<BackgammonMove> BackgammonTable::getMove(Side side, int from, int die) const {
    // A piece on the bar has to enter before any other may move.
    const bool mayLeave = count(side, BAR) > 0 ? from == BAR : isPoint(from) && count(side, from) > 0;
    if (!mayLeave || die < 1 || die > HIGHEST_DIE)
        return std::nullopt;

    BackgammonMove move{side, from, tray(side), die};
    const int target = move.target();
    if (!isPoint(target)) {
        // With south's rearmost piece on 4, a 6 bears it off although it reaches -2; a piece on 3
        // would then need an exact 3.
        const bool dieFits = target == tray(side) || from == getLastIndexColumnOfPieces(side);
        return dieFits && isAllPiecesOnLastQuadrant(side) ? std::optional(move) : std::nullopt;
    }

    const int defenders = count(opponent(side), target);
    if (defenders > 1)
        return std::nullopt;
    move.to = target;
    move.numMyPieces = count(side, target);
    move.isCapture = defenders == 1;
    return move;
}

std::optional<BackgammonMove> BackgammonTable::playPiece(Side side, int from, int target) const {
    // From 13 to 8, south gets (8 - 13) * -1 = 5. The 64-bit difference cannot overflow for
    // far-off arguments, and a step backwards gives a negative die, which getMove refuses.
    const std::int64_t die = (std::int64_t{target} - origin(side, from)) * direction(side);
    return std::abs(die) > HIGHEST_DIE ? std::nullopt : getMove(side, from, static_cast<int>(die));
}

std::vector<BackgammonMove> BackgammonTable::getPossibleMoves(Side side, int die) const {
    std::vector<BackgammonMove> moves;
    for (int from = BAR; from <= LAST_POINT; ++from)
        if (const auto move = getMove(side, from, die))
            moves.push_back(*move);
    return moves;
}

void BackgammonTable::doMove(const BackgammonMove& move) {
    // Found anew and compared whole, so a move from an earlier position, with an outdated capture
    // for instance, throws before any count changes.
    if (getMove(move.side, move.from, move.numDice) != move)
        throw std::invalid_argument("The move does not fit the backgammon position");
    --stack(move.side, move.from);
    ++stack(move.side, move.to);
    if (move.isCapture) {
        --stack(opponent(move.side), move.to);
        ++stack(opponent(move.side), BAR);
    }
}

int BackgammonTable::getLastIndexColumnOfPieces(Side side) const {
    int index = side == Side::South ? LAST_POINT : BAR;
    // Ends because a side's 15 pieces are somewhere on the way, at the latest in the tray or, for
    // south, on the bar.
    while (count(side, index) == 0)
        index += direction(side);
    return index;
}

// South qualifies from 6 down, north from 19 up. A south piece on the bar is missed here, but
// getMove does not ask while one is there, since an entering piece lands on a point.
bool BackgammonTable::isAllPiecesOnLastQuadrant(Side side) const {
    return std::abs(tray(side) - getLastIndexColumnOfPieces(side)) <= HOME_POINTS;
}

} // namespace kelmora::backgammon
