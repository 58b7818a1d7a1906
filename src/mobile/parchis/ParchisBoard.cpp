/*
 * Predicts moves from one piece of state, the list of pieces on each tile; a piece on no tile is
 * at home. place() and sendHome() change those lists and the rest reads them: getMoveDestinyTile()
 * finds where a throw ends, getPieceMovementPath() walks there looking for pairs, and the
 * questions about what may move combine the two.
 */
#include "mobile/parchis/ParchisBoard.h"

#include "mobile/utils/CollectionUtils.h"

#include <algorithm>

namespace kelmora::parchis {

using CollectionUtils::contains;

std::array<PieceId, PIECES_EACH> piecesOf(int player) {
    return {{{player, 0}, {player, 1}, {player, 2}, {player, 3}}};
}

int ParchisBoard::getTileOfPiece(PieceId piece) const {
    for (int tile = 1; tile <= LAST_TILE; ++tile)
        if (contains(on(tile), piece))
            return tile;
    return HOME;
}

// Takes the pieces off their old tiles first, so that none stands on two. Whoever was on the tile
// and is not listed ends up at home.
void ParchisBoard::place(const std::vector<PieceId>& pieces, int tile) {
    for (const PieceId piece : pieces)
        sendHome(piece);
    piecesOnTiles_.at(tile - 1) = pieces;
}

void ParchisBoard::sendHome(PieceId piece) {
    for (auto& pieces : piecesOnTiles_)
        std::erase(pieces, piece);
}

// Must run before place(), because it compares the report with the old occupants. A victim was
// there, is missing now, and has a rival among the reported pieces; if just its own side remains,
// nobody is captured.
std::optional<PieceId> ParchisBoard::capturedBy(const std::vector<PieceId>& pieces, int tile) const {
    const std::vector<PieceId>& before = on(tile);
    if (before.size() == 1 && isDoublePieceTile(tile))
        return std::nullopt;
    for (auto victim = before.rbegin(); victim != before.rend(); ++victim) {
        const auto isRival = [&](PieceId piece) { return piece.player != victim->player; };
        if (!contains(pieces, *victim) && std::ranges::any_of(pieces, isRival))
            return *victim;
    }
    return std::nullopt;
}

bool ParchisBoard::holdsPair(int tile) const {
    return on(tile).size() == 2 && on(tile)[0].player == on(tile)[1].player;
}

int ParchisBoard::getMoveDestinyTile(PieceId piece, int roll) const {
    const int from = getTileOfPiece(piece);
    if (from == HOME)
        return startTile(piece.player);
    int to = from + roll;
    if (from <= RING) {
        // Tiles left after the player's last ring tile. The user on 66 throwing 5 has 2 to go to
        // 68 and 3 beyond, which gives 92 + 3 = 95. Player 1 on 60 with a bonus of 10 stays on the
        // ring and wraps to 2.
        const int beyondRing = roll - (lastRingTile(piece.player) - from + RING) % RING;
        to = beyondRing > 0 ? goalOf(piece.player) - CORRIDOR + beyondRing : (to - 1) % RING + 1;
    }
    return to > goalOf(piece.player) ? from : to;
}

Road ParchisBoard::getPieceMovementPath(PieceId piece, int destination) const {
    const int from = getTileOfPiece(piece);
    Road road;
    int corridorFrom = from;
    if (from != HOME && from <= RING) {
        const bool turnsIn = destination > RING;
        const int ringTarget = turnsIn ? lastRingTile(corridorOwner(destination)) : destination;
        for (int tile = from; tile != ringTarget;) {
            road.tiles.push_back(tile = tile % RING + 1);
            if (holdsPair(tile))
                road.barrierOnTile = tile;
        }
        corridorFrom = turnsIn ? goalOf(corridorOwner(destination)) - CORRIDOR : destination;
    }
    road.open = !road.barrierOnTile;
    for (int tile = corridorFrom + 1; from != HOME && tile <= destination; ++tile) {
        road.tiles.push_back(tile);
        // Two pieces in the corridor close the road to one coming from the ring, but are not
        // reported as a barrier.
        if (from <= RING && !isGoal(tile) && on(tile).size() == 2)
            road.open = false;
    }
    if (road.tiles.empty())
        road.tiles = {destination};
    return road;
}

bool ParchisBoard::checkIfCanMovePieces(int player, int roll) const {
    return std::ranges::any_of(piecesOf(player), [&](PieceId piece) {
        const int from = getTileOfPiece(piece);
        const int to = getMoveDestinyTile(piece, roll);
        if (to == from || (from == HOME && roll != LEAVES_HOME))
            return false;
        // The first ring tile decides, so a pair further on does not matter here; pairs in the
        // corridor are skipped until a free tile or the goal turns up.
        for (const int tile : getPieceMovementPath(piece, to).tiles)
            if (const bool passable = isGoal(tile) || !holdsPair(tile); passable || tile <= RING)
                return passable;
        return false;
    });
}

int ParchisBoard::getPieceDistanceToGoal(PieceId piece) const {
    const int tile = getTileOfPiece(piece);
    // Home counts as tile -1 and so gives 77, farther than any ring tile. Tile 68 gives 8, and
    // tile 93, the first of the corridor, gives 7.
    return (tile > RING ? LAST_TILE : RING + CORRIDOR) - tile;
}

std::optional<PieceId> ParchisBoard::getMyPieceOnBarrier() const {
    std::vector<int> taken;
    for (const PieceId piece : piecesOf(USER)) {
        const int tile = getTileOfPiece(piece);
        if (tile != HOME && !isGoal(tile) && contains(taken, tile))
            return piece;
        taken.push_back(tile);
    }
    return std::nullopt;
}

std::optional<PieceId> ParchisBoard::getSuggestedPieceForSelection(int roll) const {
    if (const auto onBarrier = getMyPieceOnBarrier(); onBarrier && isSix(roll))
        return onBarrier;
    std::optional<PieceId> best;
    for (const PieceId piece : piecesOf(USER)) {
        if (roll == LEAVES_HOME && getTileOfPiece(piece) == HOME)
            return piece;
        const int distance = getPieceDistanceToGoal(piece);
        if (distance >= roll && getPieceMovementPath(piece, getMoveDestinyTile(piece, roll)).open &&
            (!best || distance < getPieceDistanceToGoal(*best)))
            best = piece;
    }
    return best;
}

bool ParchisBoard::mayMove(PieceId piece, int roll) const {
    const int from = getTileOfPiece(piece);
    const int to = getMoveDestinyTile(piece, roll);
    // With a six, the user's pair must be opened; either of its two pieces qualifies, since tiles
    // are compared.
    const auto onBarrier = isSix(roll) ? getMyPieceOnBarrier() : std::nullopt;
    return to != from && (from != HOME || roll == LEAVES_HOME) && (!onBarrier || getTileOfPiece(*onBarrier) == from) &&
           getPieceMovementPath(piece, to).open;
}

std::optional<PieceId> ParchisBoard::nextPiece(PieceId selected, bool towardsGoal) const {
    auto order = piecesOf(USER);
    std::ranges::stable_sort(order, {}, [this](PieceId piece) { return getPieceDistanceToGoal(piece); });
    auto index = std::ranges::find(order, selected) - order.begin();
    for (int tried = 0; tried < PIECES_EACH; ++tried) {
        // Adding 3 modulo 4 is one step back, towards the goal. The fourth try comes round to the
        // selected piece itself, for when the others are all in the goal.
        index = (index + (towardsGoal ? PIECES_EACH - 1 : 1)) % PIECES_EACH;
        if (getPieceDistanceToGoal(order.at(index)) > 0)
            return order.at(index);
    }
    return std::nullopt;
}

} // namespace kelmora::parchis
