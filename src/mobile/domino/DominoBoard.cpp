/*
 * Keeps the tiles of a hand and moves them between the pool, the seats' rows, the boneyard and the
 * line. createPiecesOnTable lays a fresh pool, distribute draws from it, and once each seat has
 * its seven tiles completeDeal turns what is left into the boneyard at a table of two. Ownership
 * changes at once while the flights wait on the table's shared timeline, so the lists are ahead of
 * what is seen, and callbacks that run on landing check the state again. rebuild takes the same
 * path from pool to line and rows without flights, to restore a hand in progress.
 */
#include "mobile/domino/DominoBoard.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/system/Seat.h"
#include "platform/time/RandomSource.h"

namespace kelmora::domino {
namespace {

// A row that reaches this size counts its seat as dealt, and a rebuilt row beyond it is laid out
// anew.
constexpr int HAND_SIZE = 7;

constexpr Point POOL_CORNER{325, 200};
constexpr int POOL_COLUMNS = 7;
/// Two thirds of a tile's diagonal.
constexpr double POOL_PITCH = 98 * 2.0 / 3;
constexpr double POOL_SCATTER = 10;
constexpr double SCALE_ON_TABLE_BEFORE_ZOOM = 0.5;

constexpr Seconds POOL_FADE = 0.8s;
constexpr Seconds DEAL_FLIGHT = 0.05s;
constexpr Seconds BUY_FLIGHT = 0.4s;
constexpr Seconds PLAY_FLIGHT = 0.5s;
constexpr Seconds LINE_MOVE = 0.8s;
constexpr Seconds REFRESH_FADE = 0.4s;
/// By then the boneyard's tiles have all landed.
constexpr Seconds BONEYARD_TIDY_AFTER = 1.5s;

DominoRow::Kind rowKind(const std::string& position) {
    switch (seatNamed(position)) {
    case Seat::South: return DominoRow::Kind::South;
    case Seat::North: return DominoRow::Kind::North;
    case Seat::East: return DominoRow::Kind::East;
    default: return DominoRow::Kind::West;
    }
}

void logMissing(const std::string& pieceId) {
    QXMESharedController::log("piece not found: " + pieceId);
}

void addTo(std::vector<Tween>& moves, const std::vector<Tween>& more) {
    moves.insert(moves.end(), more.begin(), more.end());
}

} // namespace

DominoBoard::DominoBoard(GameScreen& table)
    : TablePart(table), layer(make<Clip>()), hasBoneyard_(!table.hasSeat(TRASH_POSITION)) {
    // The layer goes on top of the screen first; the parts raised after it are the ones that must
    // stay above the tiles.
    layer->setName("pieces");
    table.gameScreen->addChild(layer);
    table.scoreboard->raise();
    for (const Position& position : table.directions) {
        // A long line passes the north seat, whose avatar must not hide the open end.
        if (position != "NORTH")
            for (const char* seatPart : {"current_player_", "avatar_hide_"})
                table.obj(seatPart + position).raise();
        for (const char* notice : {"pass_turn_anim_", "msg_"})
            table.obj(notice + position).raise();
    }
    createPiecesOnTable();
}

DominoPiece& DominoBoard::endPiece(int side) const {
    return *findPiece(played_, dominoTable_.getLastPiece(side).tile);
}

// Compares the clip itself and not just its tile: after a new pool is laid, a clip of the old one
// has a twin with the same tile, and must not pass for it.
const DominoRow* DominoBoard::rowOf(const DominoPiece& piece) const {
    for (const auto& [position, row] : hands_)
        if (row.find(piece.tile()).get() == &piece)
            return &row;
    return nullptr;
}

bool DominoBoard::hasBoneyardTiles() const {
    return hasBoneyard_ && hand(TRASH_POSITION).size() > 0;
}

void DominoBoard::createPiecesOnTable() {
    layer->removeChildren();
    tablePieces_.clear();
    hands_.clear();
    played_.clear();
    dominoTable_.clear();
    playersReady_ = 0;
    // A tidying left over from the deal before would otherwise move the tiles of the new boneyard.
    boneyardTidy_.cancel();

    const auto addRow = [this](const Position& position, DominoRow::Kind kind) {
        hands_.emplace(position, DominoRow(kind, table_.obj("centralPiece" + position).position()));
    };
    for (const Position& position : table_.directions)
        addRow(position, rowKind(position));
    if (hasBoneyard_)
        addRow(TRASH_POSITION, DominoRow::Kind::Boneyard);

    RandomSource& random = RandomSource::getInstance();
    const auto scattered = [&](double corner, std::size_t cell) {
        return std::trunc(corner + static_cast<double>(cell) * POOL_PITCH + random.next() * POOL_SCATTER);
    };
    for (const Tile tile : Tile::fullSet()) {
        DominoPiece& piece = layer->add<DominoPiece>(tile);
        // The size of the pool so far is the cell number. Tile 8, counted from 0, falls in column
        // 1 of row 1, so its x is 325 + 65.33 plus the scatter, cut to a whole number. The 28
        // tiles fill four rows of seven.
        piece.setX(scattered(POOL_CORNER.x, tablePieces_.size() % POOL_COLUMNS));
        piece.setY(scattered(POOL_CORNER.y, tablePieces_.size() / POOL_COLUMNS));
        piece.setRotation(random.next() * 360);
        piece.setScale(SCALE_ON_TABLE_BEFORE_ZOOM);
        piece.setAlpha(0);
        piece.setFlipped(true);
        piece.setTouchEnabled(false);
        tablePieces_.push_back(ref(piece));
    }
}

void DominoBoard::fadeInPool() {
    std::vector<Tween> fades;
    for (const auto& piece : tablePieces_)
        fades.push_back(tween(*piece, POOL_FADE).alpha(1));
    table_.animTimeline.append(fades);
}

// Removes the tile from the pool. Text that names no tile and a tile that has already left the
// pool both end in a log line and null, so callers must test the result.
std::shared_ptr<DominoPiece> DominoBoard::takeFromPool(const std::string& pieceId) {
    const auto tile = Tile::parse(pieceId);
    auto piece = tile ? takePiece(tablePieces_, *tile) : nullptr;
    if (!piece)
        logMissing(pieceId);
    return piece;
}

void DominoBoard::distribute(const Position& position, const std::string& pieceId) {
    if (!table_.hasSeat(position))
        return QXMESharedController::log("seat not found: " + position);
    DominoRow& row = hands_.at(position);
    const auto tile = Tile::parse(pieceId);
    // During the deal the boneyard row is still empty, as completeDeal fills it, so tiles come
    // from the pool. Afterwards the pool is empty and a tile found here has been bought.
    if (const auto boughtPiece = tile && hasBoneyard_ ? hands_.at(TRASH_POSITION).take(*tile) : nullptr)
        buy(row, boughtPiece);
    else if (const auto piece = takeFromPool(pieceId))
        deal(row, piece);
}

// The piece must already be in the row, as it is with each caller. The returned flight can take
// further handlers.
Tween DominoBoard::flyToHand(const std::shared_ptr<DominoPiece>& piece, const DominoRow& row, Seconds duration) {
    piece->setTouchEnabled(false);
    return table_.animTimeline.append(row.moveToSlot(*piece, duration))
        .onStart(own([piece] { piece->raise(); }))
        .onEnd(own([this, piece, mine = row.kind() == DominoRow::Kind::South] {
            piece->setFlipped(!mine);
            // Touch is off in flight. A tile that was played or cleared away before it landed is
            // in no row by now and stays untouchable.
            piece->setTouchEnabled(rowOf(*piece) != nullptr);
            playPieceSound();
        }));
}

void DominoBoard::deal(DominoRow& row, const std::shared_ptr<DominoPiece>& piece) {
    row.addDealt(piece);
    Tween flight = flyToHand(piece, row, DEAL_FLIGHT);
    // Only the tile that brings the row to seven carries this handler, so a seat is counted once.
    // The deal is complete when the count equals the number of seats, two or four.
    if (row.size() == HAND_SIZE)
        flight.onEnd(own([this, piece] {
            // A tile with no parent belongs to a hand that has been cleared away meanwhile.
            if (piece->parent() && ++playersReady_ == table_.directions.size())
                completeDeal();
        }));
}

void DominoBoard::buy(DominoRow& row, const std::shared_ptr<DominoPiece>& piece) {
    row.addBought(piece);
    // Emitted on landing, when the boneyard has already lost the tile, so a listener that asks
    // whether any are left gets the current answer.
    flyToHand(piece, row, BUY_FLIGHT).onEnd(own([this] { bought.emit(); }));
    std::vector<Tween> moves = row.reorganizeHand();
    addTo(moves, hands_.at(TRASH_POSITION).reorganizeHand());
    table_.animTimeline.append(moves);
}

void DominoBoard::completeDeal() {
    dealt.emit();
    if (hasBoneyard_) {
        // Shuffled, or a tile's place would give it away.
        RandomSource::getInstance().shuffle(tablePieces_);
        DominoRow& boneyard = hands_.at(TRASH_POSITION);
        // With two players 28 - 2 * 7 = 14 tiles are left. The exchange empties the pool in the
        // same move, so that no tile is in two places.
        for (const auto& piece : std::exchange(tablePieces_, {})) {
            boneyard.addDealt(piece);
            flyToHand(piece, boneyard, DEAL_FLIGHT);
        }
        // Fourteen flights of 0.05 s take 0.7 s even one after another, well within the wait. The
        // handle is kept so that a new pool can cancel the call.
        boneyardTidy_ = after(BONEYARD_TIDY_AFTER,
                              own([this] { table_.animTimeline.append(hands_.at(TRASH_POSITION).reorganizeHand()); }));
    }
    table_.animTimeline.append(slideRowsOut());
}

std::vector<Tween> DominoBoard::slideRowsOut() {
    std::vector<Tween> moves;
    for (auto& [position, row] : hands_)
        addTo(moves, row.slideOut());
    return moves;
}

// Looks the piece up among the played ones, so it must be in played_ before its move is made.
Tween DominoBoard::moveToLine(const PlacedTile& place, Seconds duration) const {
    return tween(*findPiece(played_, place.tile), duration)
        .to(place.position())
        .shortRotation(place.rotation)
        .scale(dominoTable_.pieceScale());
}

void DominoBoard::play(const std::string& pieceId, int side, bool saveAnim) {
    const auto tile = Tile::parse(pieceId);
    // Searches the seats and not the boneyard, whose tiles cannot be played from there. A tile
    // that is already on the line is not found either, so a repeated play ends in the log.
    const auto holder = std::ranges::find_if(
        table_.directions, [&](const Position& position) { return tile && hand(position).find(*tile); });
    if (holder == table_.directions.end())
        return logMissing(pieceId);

    DominoRow& row = hands_.at(*holder);
    const auto piece = played_.emplace_back(row.take(*tile));
    piece->setTouchEnabled(false);
    // The place on the line is fixed now, but the tile is turned face up and raised only when its
    // flight starts, so moves queued earlier still show it in the hand.
    table_.animTimeline.append(moveToLine(dominoTable_.addPiece(*tile, side), PLAY_FLIGHT))
        .onStart(own([piece] {
            piece->setFlipped(false);
            piece->raise();
        }))
        .onEnd(own([piece] {
            // Still selected in case it is taken back, but no longer looking it.
            piece->setUseFilters(false);
            playPieceSound();
        }));

    // When the line has to be laid out again, each of its tiles gets a move, including the one
    // just played, which first flies to its old place.
    if (dominoTable_.reorganizeTable(side)) {
        std::vector<Tween> moves;
        for (const PlacedTile& place : dominoTable_.getPieces())
            moves.push_back(moveToLine(place, LINE_MOVE));
        table_.animTimeline.append(moves);
    }
    table_.animTimeline.append(row.reorganizeHand(saveAnim));
}

void DominoBoard::takeBack(Tile tile) {
    // A tile that the line does not give up leaves the hand and the played tiles as they are.
    if (!dominoTable_.removePiece(tile))
        return;
    DominoRow& row = hands_.at(table_.myPlayerPos);
    const auto piece = takePiece(played_, tile);
    row.addBought(piece);
    piece->setTouchEnabled(true);
    table_.animTimeline.append(row.reorganizeHand(true));
}

std::vector<Tween> DominoBoard::revealHands() const {
    std::vector<Tween> moves;
    for (const Position& position : table_.directions)
        addTo(moves, hand(position).slideIn());
    return moves;
}

DominoPieces DominoBoard::piecesInHands() const {
    DominoPieces pieces;
    for (const Position& position : table_.directions)
        std::ranges::copy(hand(position).pieces(), std::back_inserter(pieces));
    return pieces;
}

void DominoBoard::clearBoneyard() {
    if (!hasBoneyard_)
        return;
    DominoRow& boneyard = hands_.at(TRASH_POSITION);
    // Walks over a copy, because take changes the row's own list during the loop.
    for (const auto& piece : DominoPieces(boneyard.pieces()))
        boneyard.take(piece->tile())->removeFromParent();
}

std::vector<Tween> DominoBoard::rebuild(const Ids& line, const std::string& openingId,
                                        const std::map<Position, Ids>& hands) {
    createPiecesOnTable();
    rebuildLine(line, openingId);
    // The WEST row is a seat with four players and the boneyard with two. The map needs an entry
    // for each row, even an empty one, or at throws.
    for (auto& [position, row] : hands_)
        rebuildRow(row, hands.at(position));
    // Whatever no list has named is still in the pool here, and is taken off the table before the
    // fade below would bring it into view.
    for (const auto& unused : std::exchange(tablePieces_, {}))
        unused->removeFromParent();

    std::vector<Tween> moves = slideRowsOut();
    for (const auto& piece : layer->children())
        moves.push_back(tween(*piece, REFRESH_FADE).alpha(1));
    return moves;
}

void DominoBoard::rebuildLine(const Ids& line, const std::string& openingId) {
    const auto opening = std::ranges::find(line, openingId);
    // Without the opening tile there is no point to build from, so the line stays empty.
    if (opening == line.end())
        return;
    const auto add = [this](const std::string& pieceId, int side) {
        if (const auto piece = takeFromPool(pieceId)) {
            piece->setFlipped(false);
            played_.push_back(piece);
            dominoTable_.addPiece(piece->tile(), side);
            dominoTable_.reorganizeTable(side);
        }
    };
    add(*opening, RIGHT_SIDE);
    // Builds outwards from the opening tile. For a line a b c d opened with c, the order is c,
    // then b and a on the left, then d on the right.
    std::for_each(std::make_reverse_iterator(opening), line.rend(), [&](const auto& id) { add(id, LEFT_SIDE); });
    std::for_each(opening + 1, line.end(), [&](const auto& id) { add(id, RIGHT_SIDE); });
    // Places can shift with each tile added, so the clips are put in position only after the last
    // one.
    for (const PlacedTile& place : dominoTable_.getPieces())
        moveToLine(place, 0s).finish();
}

void DominoBoard::rebuildRow(DominoRow& row, const Ids& ids) {
    for (const std::string& pieceId : ids)
        if (const auto piece = takeFromPool(pieceId)) {
            row.addDealt(piece);
            // Finished at once: the tile jumps to its slot and stays transparent until rebuild's
            // fade.
            row.moveToSlot(*piece, 0s).alpha(0).finish();
            piece->setFlipped(row.kind() != DominoRow::Kind::South);
            piece->setTouchEnabled(true);
            piece->raise();
        }
    // More than seven tiles occur after buying, and in a boneyard, which starts with fourteen.
    if (row.size() > HAND_SIZE)
        for (Tween& move : row.reorganizeHand())
            move.finish();
}

} // namespace kelmora::domino
