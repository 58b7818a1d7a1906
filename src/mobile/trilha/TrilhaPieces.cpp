/*
 * Holds the pieces of both sides and moves them between drawer, board and captured places. The
 * position lives in each piece's tile and captured fields, and board() rebuilds a TrilhaBoard from
 * them whenever the rules are asked. Tiles are the numbers used by the peer and the clips; charPos
 * turns one into a point of that board and translation turns it back. Changes to the fields take
 * effect at once, while the tweens only let the picture catch up.
 */
#include "mobile/trilha/TrilhaPieces.h"

#include "platform/core/Log.h"

namespace kelmora::trilha {

namespace {

using View = TrilhaPiece::View;

/// The rows, then the columns. Of two mills closed at once the earlier is celebrated.
constexpr int MOINHOS[16][3]{{1, 5, 4},    {9, 13, 12},  {17, 21, 20}, {7, 15, 23}, {24, 16, 8},  {19, 22, 18},
                             {11, 14, 10}, {3, 6, 2},    {1, 7, 3},    {9, 15, 11}, {17, 23, 19}, {5, 13, 21},
                             {22, 14, 6},  {20, 24, 18}, {12, 16, 10}, {4, 8, 2}};

/// From the origin of a tile's area to where its piece stands.
constexpr Point PIECE_OFFSET{8.75, 29};
constexpr double HOP_HEIGHT = 20;
constexpr Seconds HOP_TIME = 0.25s;
constexpr Seconds HOP_STAGGER = 0.1s;
// Just over HOP_TIME, so the rise has ended before the fall takes over y. The third piece starts
// at 0.2 s and falls from 0.451 s.
constexpr Seconds HOP_FALL_DELAY = 0.251s;

} // namespace

TrilhaPieces::TrilhaPieces(GameScreen& table) : TablePart(table) {
    for (const Side side : SIDES)
        for (int number = 1; number <= PIECES_PER_SIDE; ++number) {
            auto& piece = table.obj<TrilhaPiece>("pieces.peca_" + nameOf(side) + std::to_string(number));
            piece.side = side;
            // Pieces are kept in the order of their numbers, so firstFree hands out the lowest one
            // left.
            pieces_.at(static_cast<std::size_t>(side)).push_back(&piece);
        }
}

TrilhaPiece* TrilhaPieces::at(int tile) const {
    for (const Side side : SIDES)
        for (TrilhaPiece* piece : of(side))
            if (piece->tile == tile)
                return piece;
    return nullptr;
}

TrilhaPiece* TrilhaPieces::firstFree(Side side) const {
    const auto found = std::ranges::find_if(of(side), &TrilhaPiece::isFree);
    return found == of(side).end() ? nullptr : *found;
}

int TrilhaPieces::countCaptured(Side side) const {
    return static_cast<int>(std::ranges::count_if(of(side), &TrilhaPiece::captured));
}

TrilhaBoard TrilhaPieces::board() const {
    TrilhaBoard board;
    for (const Side side : SIDES)
        for (const TrilhaPiece* piece : of(side))
            if (piece->tile)
                board.put(charPos(*piece->tile).value(), side);
    // The value() above throws for a tile off the board, which is why queueLanding and restore
    // test charPos before a tile is stored.
    return board;
}

bool TrilhaPieces::mayTake(const TrilhaPiece& piece, int tile) const {
    // While placing, any empty tile will do, whichever piece is asked about.
    if (!isMovingTime())
        return !at(tile);
    // destinations is a set of bits, one for each point that can be reached, and the tile's own
    // bit picks out the answer.
    return piece.tile && (board().destinations(charPos(*piece.tile).value(), piece.side) & bit(charPos(tile).value()));
}

Point TrilhaPieces::homeOf(const TrilhaPiece& piece) const {
    // A captured piece has no tile either, so this would give its drawer place; putBack therefore
    // leaves captured pieces alone.
    return piece.tile ? areaOf(*piece.tile).position() + PIECE_OFFSET : table_.obj(piece.name() + "_ref").position();
}

// Clears the state only; the pictures stay where they are until layOut.
void TrilhaPieces::forget() {
    for (const Side side : SIDES)
        for (TrilhaPiece* piece : of(side)) {
            piece->tile.reset();
            piece->captured = piece->enabled = false;
            piece->markCapturable(false);
        }
}

void TrilhaPieces::layOut(bool shown) {
    // Must come first, since homeOf gives the drawer place only once the tile is cleared.
    forget();
    for (const Side side : SIDES)
        for (TrilhaPiece* piece : of(side)) {
            piece->setPosition(homeOf(*piece));
            piece->setScale(1);
            piece->setView(View::Side);
            piece->setVisible(shown);
            piece->enabled = side == Side::South;
        }
}

void TrilhaPieces::land(TrilhaPiece& piece, int tile) {
    // Set before homeOf, which reads it to find where the slide ends. The caller has checked that
    // the tile exists and is free.
    piece.tile = tile;
    piece.setView(View::Top);
    piece.raise();
    tween(piece, MOVE_TIME).to(homeOf(piece));
}

const Clip* TrilhaPieces::nextCapturedPlace(Side side) const {
    // Places are named after the side that captured and numbered from 1. With two South pieces
    // gone, the next takes North's third place.
    const Clip* place = table_.getObj("captured_" + nameOf(opponent(side)) + std::to_string(countCaptured(side) + 1));
    if (!place)
        logging::warning("Trilha: no place for another captured piece");
    return place;
}

bool TrilhaPieces::capture(TrilhaPiece& piece) {
    // The choice is over, so the marks go from the whole side, even if no place is found below.
    for (TrilhaPiece* other : of(piece.side))
        other->markCapturable(false);
    // Looked up before the piece is marked captured, as it would otherwise count itself and skip a
    // place.
    const Clip* place = nextCapturedPlace(piece.side);
    if (!place)
        return false;
    piece.tile.reset();
    piece.captured = true;
    piece.enabled = false;
    piece.raise();
    tween(piece, MOVE_TIME).like(*place);
    return true;
}

// Expects layOut to have run, so that the side's pieces are free. Tiles use them up from the
// lowest number, and captured ones take those that follow.
void TrilhaPieces::restore(Side side, const std::vector<int>& tiles, std::size_t captured) {
    for (const int tile : tiles) {
        TrilhaPiece* piece = firstFree(side);
        // A repeated tile fails here as well. It is skipped, and the rest are still restored.
        if (!piece || !charPos(tile) || at(tile)) {
            logging::warning("Trilha: no piece can be put on tile " + std::to_string(tile));
            continue;
        }
        piece->tile = tile;
        piece->setView(View::Top);
        piece->setPosition(homeOf(*piece));
    }
    for (std::size_t i = 0; i < captured; ++i) {
        TrilhaPiece* piece = firstFree(side);
        const Clip* place = piece ? nextCapturedPlace(side) : nullptr;
        if (!place)
            return logging::warning("Trilha: a saved position has too many captured pieces");
        // Raises the count, so the next round finds the next place.
        piece->captured = true;
        piece->enabled = false;
        piece->setView(View::Top);
        piece->placeLike(*place);
    }
}

void TrilhaPieces::bounceMill(int tile) {
    const TrilhaPiece* closer = at(tile);
    // False for every tile when the closing tile is empty, so nothing bounces then.
    const auto isAlly = [&](int other) { return closer && at(other) && at(other)->side == closer->side; };
    for (const auto& mill : MOINHOS) {
        // The mill must contain the tile just played and have all three places held by its side.
        if (std::ranges::count(mill, tile) == 0 || !std::ranges::all_of(mill, isAlly))
            continue;
        Seconds delay = 0s;
        for (const int member : mill) {
            TrilhaPiece& piece = *at(member);
            // Taken from the tile and not from the current y, so a piece still in motion comes
            // down in the right place.
            const double ground = homeOf(piece).y;
            piece.raise();
            tween(piece, HOP_TIME).y(ground - HOP_HEIGHT).delay(delay);
            tween(piece, HOP_TIME).y(ground).ease(Ease::QuadIn).delay(delay + HOP_FALL_DELAY);
            delay += HOP_STAGGER;
        }
        return;
    }
}

void TrilhaPieces::highlightCapturablePieces(Side side) {
    // The rules are asked for the capturing side, hence the opponent. Every point returned holds a
    // piece, as the board was just built from them.
    forEachPoint(board().removable(opponent(side)),
                 [this](int point) { at(translation[point])->markCapturable(true); });
}

} // namespace kelmora::trilha
