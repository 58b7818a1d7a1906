/*
 * Finds where each tile of the line lies by stepping from an end tile in that end's present
 * direction, and tracks the turns that set this direction. addPiece records the play and hands it
 * to place, which asks getNextPosition for the spot and then updates the end for the tile after
 * it. removePiece and reorganizeTable change the record, the opening point or the scale and replay
 * the plays through place, so a layout must follow from those three alone.
 */
#include "mobile/domino/DominoTable.h"

namespace kelmora::domino {
namespace {

constexpr int TABLE_WIDTH = 1137;
/// An end turns after the tile that has crossed one of these.
constexpr int LEFT_X_LIMIT = 250;
constexpr int RIGHT_X_LIMIT = TABLE_WIDTH - LEFT_X_LIMIT;
constexpr int UP_Y_LIMIT = 180;
constexpr int DOWN_Y_LIMIT = 350;

constexpr std::size_t SHORTEST_TO_REORGANIZE = 5;
constexpr int ROOM_MARGIN = 50;
constexpr int RIM = 60;
/// An opening tile that has been shifted this near to a side cannot give much more room.
constexpr int OPENING_MARGIN = 280;
constexpr int CROWDED_X = 900;
constexpr double SHIFT_IN_WIDTHS = 2.5;
constexpr double SHRINK = 0.9;

// Truncates towards zero: after one shrink, half a tile's height is 40.5 and counts as 40.
int cut(double number) {
    return static_cast<int>(number);
}

std::size_t endIndex(int side) {
    return side == LEFT_SIDE ? 0 : 1;
}

/// The way an end runs: the right end goes right, up and left, and the left end the opposite ways.
Point heading(int side, int turns) {
    constexpr std::array<Point, 3> RIGHT_END{{{1, 0}, {0, -1}, {-1, 0}}};
    return RIGHT_END.at(turns) * (side == LEFT_SIDE ? -1 : 1);
}

/// The rotation at which a tile's first number points that way.
int rotationTowards(Point way) {
    return way.x != 0 ? cut(way.x) * 90 : way.y < 0 ? 0 : 180;
}

} // namespace

bool DominoTable::holds(Tile tile) const {
    return std::ranges::count(pieces_, tile, &PlacedTile::tile) > 0;
}

const PlacedTile& DominoTable::getLastPiece(int side) const {
    return pieces_.at(side == LEFT_SIDE ? 0 : pieces_.size() - 1);
}

int DominoTable::getLastPieceFreeNumber(int side) const {
    const Tile end = getLastPiece(side).tile;
    if (pieces_.size() == 1)
        return side == LEFT_SIDE ? end.first : end.second;
    // The number shared with the neighbour is the closed one. With 2-5 at the end beside 5-5, the
    // neighbour lacks 2, so 2 is free.
    const Tile neighbour = pieces_[side == LEFT_SIDE ? 1 : pieces_.size() - 2].tile;
    return neighbour.holds(end.first) ? end.second : end.first;
}

PlacedTile DominoTable::getNextPosition(Tile tile, int side) const {
    // At 270 the first number points left, which agrees with the free numbers
    // getLastPieceFreeNumber gives for a lone tile.
    if (isEmpty())
        return {tile, refX_, INIT_REFY, tile.isDouble() ? 0 : 270};

    const PlacedTile& last = getLastPiece(side);
    const End& end = ends_[endIndex(side)];
    const int halfWidth = cut(pieceWidth() / 2);
    const int halfHeight = cut(pieceHeight() / 2);

    // Doubles lie across the line, except just after a turn.
    const bool turning = end.turns > 0 && end.tilesSinceTurn == 0;
    const bool crosswise = tile.isDouble() && !turning;
    const bool lastCrosswise = last.tile.isDouble() && !(end.turns > 0 && end.tilesSinceTurn == 1);
    // Adds half the extent of both tiles along the way. A turn swaps which dimension of the last
    // tile counts, hence the comparison with `turning`. At full size two singles in a straight run
    // give 45 + 45, and a single followed by a double gives 45 + 20.
    const int reach = (lastCrosswise != turning ? halfWidth : halfHeight) + (crosswise ? halfWidth : halfHeight);

    const Point way = heading(side, end.turns);
    Point at = last.position() + way * (reach + pieceSpace());
    // Moves the tile over the outer half of a last tile that lies lengthwise. If the right end
    // turns up after a single at (944, 265), the next single lies at (964, 196).
    if (turning && !last.tile.isDouble())
        at = at + heading(side, end.turns - 1) * halfWidth;

    // The matching number has to face back along the line. A tile that matches neither way is laid
    // as if its first number did, so the fit must be checked before the call.
    const bool firstMatches = last.tile.holds(tile.first) || !last.tile.holds(tile.second);
    const int rotation = crosswise ? (way.x != 0 ? 0 : 90) : rotationTowards(way * (firstMatches ? -1 : 1));
    return {tile, cut(at.x), cut(at.y), rotation};
}

PlacedTile DominoTable::addPiece(Tile tile, int side) {
    piecesPlay_.push_back({tile, side});
    return place(tile, side);
}

PlacedTile DominoTable::place(Tile tile, int side) {
    const PlacedTile placed = getNextPosition(tile, side);
    const bool left = side == LEFT_SIDE;
    if (!isEmpty()) {
        End& end = ends_[endIndex(side)];
        const bool pastX = left ? placed.x < LEFT_X_LIMIT : placed.x > RIGHT_X_LIMIT;
        const bool pastY = left ? placed.y > DOWN_Y_LIMIT : placed.y < UP_Y_LIMIT;
        // A turn takes effect with the next tile. Singles going right from 568 lie at 662, 756,
        // 850 and 944, and the last is past 887, so the one after it goes up. No third turn is
        // made, which keeps the index in heading() within its three entries.
        if ((end.turns == 0 && pastX) || (end.turns == 1 && pastY))
            end = {end.turns + 1, 0};
        else
            ++end.tilesSinceTurn;
    }
    pieces_.insert(left ? pieces_.begin() : pieces_.end(), placed);
    return placed;
}

bool DominoTable::removePiece(Tile tile) {
    if (isEmpty() || (pieces_.front().tile != tile && pieces_.back().tile != tile))
        return false;
    // The opening point and scale survive the replay. If the opening tile goes, the next play in
    // the record becomes the opening.
    std::erase_if(piecesPlay_, [&](const Play& play) { return play.tile == tile; });
    redraw_2(refX_);
    return true;
}

bool DominoTable::needToReorganize_2(int side) const {
    if (pieces_.size() < SHORTEST_TO_REORGANIZE)
        return false;
    // The room that one more lengthwise tile takes. At full size the left end needs room once x is
    // above 981, the right end once x is below 156.
    const int step = cut(pieceHeight() + pieceSpace());
    const int x = getLastPiece(side).x;
    return side == LEFT_SIDE ? x - step > RIGHT_X_LIMIT : x + step < LEFT_X_LIMIT;
}

bool DominoTable::reorganizeTable(int side) {
    if (!needToReorganize_2(side))
        return false;
    // By now the left end is the one on the right of the table, and the other way round.
    const int leftEnd = pieces_.front().x;
    const int rightEnd = pieces_.back().x;
    const bool shrunk = (refX_ < OPENING_MARGIN || refX_ > TABLE_WIDTH - OPENING_MARGIN) &&
                        (leftEnd + 2 * pieceHeight() > CROWDED_X || rightEnd - 2 * pieceHeight() < RIM);
    if (shrunk)
        doScale();

    // Read after doScale, so the checks below use the reduced height.
    const double height = pieceHeight();
    if (refX_ <= LEFT_X_LIMIT - height || refX_ >= RIGHT_X_LIMIT + height) {
        if (shrunk)
            redraw_2(refX_);
        return shrunk;
    }
    if (!shrunk && (leftEnd + height > TABLE_WIDTH - RIM || rightEnd - height < RIM)) {
        doScale();
        redraw_2(refX_);
    } else {
        const double shift = SHIFT_IN_WIDTHS * pieceWidth();
        // Shifting left lengthens the right end's way out before it turns, so it comes back less
        // far. With singles at 150 on the right end and 700 on the left end, the differences are
        // -56 and 43, and the opening moves from 568 to 468.
        redraw_2(cut(getLeftDiff() < getRightDiff() ? refX_ - shift : refX_ + shift));
    }
    return true;
}

double DominoTable::lengthOf(Tile tile) const {
    return (tile.isDouble() ? pieceWidth() : pieceHeight()) + pieceSpace();
}

int DominoTable::getLeftDiff() const {
    return cut(pieces_.back().x + lengthOf(pieces_.back().tile) - (LEFT_X_LIMIT + ROOM_MARGIN));
}

int DominoTable::getRightDiff() const {
    return cut(RIGHT_X_LIMIT - ROOM_MARGIN - (pieces_.front().x + lengthOf(pieces_.front().tile)));
}

void DominoTable::doScale() {
    scale_ *= SHRINK;
}

void DominoTable::redraw_2(int newX) {
    // The plays must run in their recorded order, since each position builds on the end tile and
    // turn count left by the earlier ones.
    pieces_.clear();
    ends_ = {};
    refX_ = newX;
    for (const Play& play : piecesPlay_)
        place(play.tile, play.side);
}

} // namespace kelmora::domino
