/*
 * Works out legal steps, applies them and tells when the game is over, with no link to the
 * display. `possibleMoves` lists single steps, and `longestChains` plays captures out on copies of
 * the game to see which go furthest. `allowedMoves` and `getCaptureMoves` read their results from
 * those chains. `makeMove` is the one method that changes the position, and with it the turn, the
 * pending chain and the draw counter.
 */
#include "mobile/damas/system/Checkers.h"

#include <algorithm>
#include <stdexcept>

namespace kelmora::damas {
namespace {

constexpr int MEN_PER_SIDE = 12;
// Search stops at this length, so a chain that could take five pieces ties with one that takes
// four.
constexpr std::size_t LONGEST_COUNTED_CHAIN = 4;
// Steps of both sides count together.
constexpr int STEPS_WITHOUT_CAPTURE_TO_DRAW = 40;

/// Up-left, up-right, down-left, down-right. The order of generation decides the bot's ties.
constexpr std::array<Coordinate, 4> DIRECTIONS{{{-1, -1}, {-1, 1}, {1, -1}, {1, 1}}};

constexpr int forward(Player player) {
    return player == Player::One ? -1 : 1;
}
constexpr int farRow(Player player) {
    return player == Player::One ? 0 : 7;
}

} // namespace

// Square 9 has index 22, which gives row 5 and column 2 * 2 + 1 = 5. `toKelmoraPos` turns that
// back into 4 * 5 + 2 = 22.
Coordinate Coordinate::converToAICoordinate(int square) {
    if (!isSquare(square))
        throw std::out_of_range("converToAICoordinate, position not found: " + std::to_string(square));
    const int index = NUM_SQUARES - 1 - square;
    const int row = index / 4;
    return {row, 2 * (index % 4) + row % 2};
}

std::string Move::toStringShort() const {
    const auto text = [](Coordinate coord) { return std::to_string(coord.row) + ',' + std::to_string(coord.col); };
    return text(coordBegin) + ',' + text(coordEnd);
}

// Squares 0 to 11 go to `One` and 31 down to 20 to `Two`; the eight between stay empty.
Checkers::Checkers(Player player) : player_(player) {
    std::fill_n(squares_.begin(), MEN_PER_SIDE, Cell{Player::One});
    std::fill_n(squares_.rbegin(), MEN_PER_SIDE, Cell{Player::Two});
}

int Checkers::countPieces(Player player) const {
    return static_cast<int>(std::ranges::count(squares_, player, &Cell::player));
}

int Checkers::countKingPieces(Player player) const {
    return static_cast<int>(std::ranges::count(squares_, Cell{player, true}));
}

std::vector<Move> Checkers::allowedMoves() const {
    std::vector<Move> moves = possibleMoves();
    // `possibleMoves` never mixes captures with simple moves, so the first entry speaks for the
    // whole list.
    if (moves.empty() || !moves.front().jumpOver)
        return moves;
    moves.clear();
    for (const Chain& chain : longestChains())
        moves.push_back(chain.front());
    return moves;
}

std::optional<Move> Checkers::findMove(int start, int target) const {
    for (const Move& move : allowedMoves())
        if (move.coordBegin.square() == start && move.coordEnd.square() == target)
            return move;
    return std::nullopt;
}

// With no capture due, the chains are single simple moves without `jumpOver`, and the result is
// empty.
std::vector<Coordinate> Checkers::getCaptureMoves() const {
    std::vector<Coordinate> landings;
    for (const Chain& chain : longestChains())
        for (const Move& move : chain)
            if (move.jumpOver)
                landings.push_back(move.coordEnd);
    return landings;
}

void Checkers::makeMove(const Move& move) {
    // Checks only that the mover owns the piece and that the landing place is free. Whether the
    // step is among `allowedMoves` is left to the caller.
    if (!holds(move.coordBegin, player_) || !isEmpty(move.coordEnd))
        throw std::invalid_argument("Invalid draughts step " + move.toStringShort());

    Cell& landed = squares_[move.coordEnd.square()];
    // The landing cell is empty, so the swap also clears the starting square.
    std::swap(landed, squares_[move.coordBegin.square()]);
    // Crowning comes before the search for further jumps, so a new king may go on capturing as a
    // king at once.
    landed.king = landed.king || move.coordEnd.row == farRow(player_);

    std::vector<Move> furtherJumps;
    if (move.jumpOver) {
        // The victim is removed before `addJumps` runs, so it can neither be taken twice nor stand
        // in the way. The turn has not passed yet, because `addJumps` looks for opponents of
        // `player_`.
        squares_.at(move.jumpOver->square()) = {};
        addJumps(move.coordEnd, furtherJumps);
    }
    numPlaysWithoutJump_ = move.jumpOver ? 0 : numPlaysWithoutJump_ + 1;

    if (furtherJumps.empty()) {
        pieceMustPerformJump_.reset();
        player_ = getOpponent(player_);
    } else {
        pieceMustPerformJump_ = move.coordEnd;
    }
}

// The order decides: a side without pieces loses first, then a side to move that is blocked, and
// only then does the counter give a draw. A player blocked at step 40 therefore loses.
std::optional<GameOver> Checkers::checkGameOver() const {
    for (const Player player : {Player::One, Player::Two})
        if (countPieces(player) == 0)
            return GameOver{getOpponent(player)};
    if (possibleMoves().empty())
        return GameOver{getOpponent(player_)};
    if (numPlaysWithoutJump_ >= STEPS_WITHOUT_CAPTURE_TO_DRAW)
        return GameOver{};
    return std::nullopt;
}

bool Checkers::canJumpNeighbour(Coordinate from, Coordinate direction) const {
    return holds(from + direction, getOpponent(player_)) && isEmpty(from + direction + direction);
}

void Checkers::addJumps(Coordinate from, std::vector<Move>& moves) const {
    const bool king = getCell(from).king;
    for (const Coordinate direction : DIRECTIONS) {
        Coordinate reached = from;
        // A king first runs over the empty places, while for a man `reached` stays at `from`. A
        // king on (7,1) heading up-right with a victim on (4,4) stops at (5,3).
        while (king && isEmpty(reached + direction))
            reached = reached + direction;
        if (!canJumpNeighbour(reached, direction))
            continue;

        const Coordinate victim = reached + direction;
        if (!king) {
            moves.push_back({from, victim + direction, victim});
            continue;
        }
        // A king must land next to a further victim on the crossing diagonal, if any landing offers one.
        const std::size_t before = moves.size();
        // In that example the landings are (3,5), (2,6) and (1,7). If the only further victim is
        // on (2,4) with (1,3) empty, just (3,5) is listed.
        for (Coordinate landing = victim + direction; isEmpty(landing); landing = landing + direction)
            if (canJumpNeighbour(landing, {direction.row, -direction.col}) ||
                canJumpNeighbour(landing, {-direction.row, direction.col}))
                moves.push_back({from, landing, victim});
        // No landing leads to a crossing capture, so each free place behind the victim is allowed.
        if (moves.size() == before)
            for (Coordinate landing = victim + direction; isEmpty(landing); landing = landing + direction)
                moves.push_back({from, landing, victim});
    }
}

void Checkers::addSimpleMoves(Coordinate from, std::vector<Move>& moves) const {
    const bool king = getCell(from).king;
    for (const Coordinate direction : DIRECTIONS) {
        if (!king && direction.row != forward(player_))
            continue;
        for (Coordinate to = from + direction; isEmpty(to); to = to + direction) {
            // A man stops after one place forward; a king goes on until something blocks it.
            moves.push_back({from, to, std::nullopt});
            if (!king)
                break;
        }
    }
}

std::vector<Move> Checkers::possibleMoves() const {
    std::vector<Move> moves;
    // In a pending chain only that piece may move, and only by capturing.
    if (pieceMustPerformJump_) {
        addJumps(*pieceMustPerformJump_, moves);
        return moves;
    }
    const auto forEachOwnPiece = [&](auto add) {
        for (int square = NUM_SQUARES - 1; square >= 0; --square)
            if (squares_[square].player == player_)
                (this->*add)(Coordinate::converToAICoordinate(square), moves);
    };
    forEachOwnPiece(&Checkers::addJumps);
    // Capturing is compulsory: one jump by any piece rules out all simple moves.
    if (moves.empty())
        forEachOwnPiece(&Checkers::addSimpleMoves);
    return moves;
}

std::vector<Checkers::Chain> Checkers::longestChains() const {
    std::vector<Chain> longest;
    Chain chain;
    extendChains(chain, longest);
    return longest;
}

// Goes depth first, each step on a copy, so this position stays unchanged. A chain ends when the
// turn passes or the length limit is reached. If chains of 1, 3, 2 and 3 steps end in that order,
// the first 3 replaces the 1, the 2 is dropped and the second 3 is added.
void Checkers::extendChains(Chain& chain, std::vector<Chain>& longest) const {
    for (const Move& move : possibleMoves()) {
        Checkers next = *this;
        next.makeMove(move);
        chain.push_back(move);
        if (next.pieceMustPerformJump_ && chain.size() < LONGEST_COUNTED_CHAIN) {
            next.extendChains(chain, longest);
        } else {
            if (!longest.empty() && chain.size() > longest.front().size())
                longest.clear();
            if (longest.empty() || chain.size() == longest.front().size())
                longest.push_back(chain);
        }
        // Takes the step back, so that the next alternative starts from the same prefix.
        chain.pop_back();
    }
}

} // namespace kelmora::damas
