/*
 * Keeps the record of which tile each pawn stands on and turns changes into drawing. The
 * constructor reads the lanes and goals from reference clips, and later positions are computed
 * from them. Server ids pass through the frame first, so the rest works in the table's own
 * numbering. A restored position is drawn at once, while a move is handed back as tweens for the
 * caller to queue.
 */
#include "mobile/parchis/Pawns.h"

#include "mobile/utils/CollectionUtils.h"
#include "platform/core/Log.h"
#include "platform/time/RandomSource.h"

#include <numbers>

namespace kelmora::parchis {

namespace {

constexpr Seconds BETWEEN_HOPS = 0.01s;
constexpr Seconds SLIDE_HOME = 0.5s;
constexpr double HOP_HEIGHT = 20;
constexpr int HOP_SOUNDS = 5;

/// The long roads of a bonus are taken faster.
Seconds hopTime(int hops) {
    return hops > GOAL_BONUS ? 0.15s : hops > SIX_AS_SEVEN ? 0.2s : 0.25s;
}

std::string digitsOf(PieceId piece) {
    return std::to_string(piece.player + 1) + std::to_string(piece.number + 1);
}

int indexIn(const std::vector<PieceId>& pieces, PieceId piece) {
    return static_cast<int>(std::ranges::find(pieces, piece) - pieces.begin());
}

} // namespace

Pawns::Pawns(GameScreen& table) : TablePart(table) {
    for (std::size_t i = 0; i < geometry_.lanes.size(); ++i)
        geometry_.lanes[i] = table.obj("peca_ref_x" + std::to_string(i + 1)).position();
    for (int player = 0; player < PLAYERS; ++player)
        for (const PieceId piece : piecesOf(player)) {
            geometry_.goals[player][piece.number] = table.obj("peca_ref_f" + digitsOf(piece)).position();
            pawn(piece).setTouchable(player == USER);
        }
    setMyPlayerColor({});
    clear(false);
}

Clip& Pawns::pawn(PieceId piece) const {
    return table_.obj("pawns.peca_p" + digitsOf(piece));
}

Point Pawns::homeOf(PieceId piece) const {
    return table_.obj("peca_ref_p" + digitsOf(piece)).position();
}

// Pawns at home count too, and none is returned once all the user's pawns are in the goal. On a
// tie the earlier one stays.
std::optional<PieceId> Pawns::nearestTo(Point stagePoint) const {
    const Point finger = table_.gameScreen->globalToLocal(stagePoint);
    const auto distance = [&](PieceId piece) { return (pawn(piece).position() - finger).length(); };
    std::optional<PieceId> nearest;
    for (const PieceId piece : piecesOf(USER))
        if (!isGoal(board.getTileOfPiece(piece)) && (!nearest || distance(piece) < distance(*nearest)))
            nearest = piece;
    return nearest;
}

void Pawns::setMyPlayerColor(const std::string& serverPlayerId) {
    // The frame comes first, since colorOf reads it. With "P3" the user turns green and players 1
    // to 3 turn blue, red and yellow.
    frame = ServerFrame(serverPlayerId);
    table_.obj("board").gotoAndStop(frame.colorOf(USER));
    for (int player = 0; player < PLAYERS; ++player)
        for (const PieceId piece : piecesOf(player))
            pawn(piece).gotoAndStop(frame.colorOf(player));
}

void Pawns::clear(bool shown) {
    board = {};
    lastMovedPiece.reset();
    for (int player = 0; player < PLAYERS; ++player)
        for (const PieceId piece : piecesOf(player)) {
            // A hop still running would carry the pawn away from home again.
            stopTweens(pawn(piece));
            pawn(piece).setPosition(homeOf(piece));
            pawn(piece).setVisible(shown);
        }
    // Undoes the end of a walk into the goal, which makes a pawn untouchable.
    for (const PieceId piece : piecesOf(USER))
        pawn(piece).setTouchable(true);
}

void Pawns::restore(const std::vector<std::string>& tileIds) {
    clear(true);
    for (int i = 0; i < std::min<int>(std::ssize(tileIds), PLAYERS * PIECES_EACH); ++i) {
        const auto tile = frame.translateTileId(tileIds[i]);
        if (!tile)
            logging::warning("Parchis: there is no tile " + tileIds[i]);
        if (tile.value_or(HOME) == HOME)
            continue;
        std::vector<PieceId> pieces = board.on(*tile);
        // The index holds both parts: 6 is the server's player 1 and piece 2, and the player is
        // then turned to the table's numbering.
        pieces.push_back({frame.localPlayer(i / PIECES_EACH), i % PIECES_EACH});
        board.place(pieces, *tile);
        // Everyone on the tile is placed again, since a pawn that stood there alone must make room
        // for the next.
        for (const PieceId piece : pieces)
            pawn(piece).setPosition(pieces.size() > 1 ? placeAmong(pieces, piece, *tile) : geometry_.onTile(*tile));
    }
    updatePiecesLayers();
}

// Outside the goal the order of the list decides the place, and a lone pawn takes place 1 on a
// double tile but the middle elsewhere. In the goal the pawns already recorded come first and
// newcomers line up behind them.
Point Pawns::placeAmong(const std::vector<PieceId>& pieces, PieceId piece, int tile) const {
    if (!isGoal(tile))
        return geometry_.onTile(tile, pieces.size() > 1 || isDoublePieceTile(tile) ? indexIn(pieces, piece) + 1 : 0);
    std::vector<PieceId> byArrival = board.on(tile);
    for (const PieceId newcomer : pieces)
        if (!CollectionUtils::contains(byArrival, newcomer))
            byArrival.push_back(newcomer);
    return geometry_.inGoal(tile, indexIn(byArrival, piece), std::ssize(byArrival));
}

// Must run before the record takes the move, since the road starts from the recorded tile. The
// road needs at least one step, because the last hop gets the closing actions.
Pawns::Walk Pawns::walk(PieceId piece, int tile, Point place) {
    const int from = board.getTileOfPiece(piece);
    const std::vector<int> road = board.getPieceMovementPath(piece, tile).tiles;
    if (from != HOME && from != tile)
        lastMovedPiece = piece;

    Clip& clip = pawn(piece);
    const Seconds time = hopTime(std::ssize(road));
    // All hops are built now but fly later, so each one notes its start in this shared point as it
    // takes off.
    const auto takeOff = std::make_shared<Point>();
    const auto jump = [this, &clip, takeOff] {
        *takeOff = clip.position();
        clip.raise();
        hopStarted.emit();
    };
    Walk walk;
    for (const int step : road) {
        const auto fly = [&clip, takeOff, to = step == tile ? place : geometry_.onTile(step)](double share) {
            // The sine lifts the pawn by 20 halfway and is cut to 0 at the end, where rounding
            // would leave a trace of it.
            const Point lift{0, share < 1 ? HOP_HEIGHT * std::sin(share * std::numbers::pi) : 0};
            clip.setPosition(to + (*takeOff - to) * (1 - share) - lift);
        };
        const int sound = 1 + RandomSource::getInstance().below(HOP_SOUNDS);
        walk.hops.push_back(tween(clip, time)
                                .value(0, 1, own(fly))
                                .ease(Ease::Linear)
                                .delay(walk.length)
                                .onStart(own(jump))
                                .onEnd(table_.sound("ParchisPieceSound" + std::to_string(sound))));
        // Delays count from one common start: hops of 0.25 s begin at 0, 0.26 and 0.52 s.
        walk.length += time + BETWEEN_HOPS;
    }
    walk.hops.back().onEnd(own(&Pawns::updatePiecesLayers));
    // A pawn that only shifts within the goal does not arrive a second time.
    if (isGoal(tile) && !isGoal(from))
        walk.hops.back().onEnd(table_.sound("ParchisPeaoFinalSound")).onEnd(own([&clip] { clip.setTouchable(false); }));
    return walk;
}

Tween Pawns::slideHome(PieceId piece, Seconds delay) {
    return tween(pawn(piece), SLIDE_HOME)
        .to(homeOf(piece))
        .delay(delay)
        .onStart(table_.sound(piece.player == USER ? "ParchisPeaoCapturadoSound" : "ParchisCapturarPeaoSound"));
}

// Raising from the smallest y upwards leaves the pawn lowest on the screen in front.
void Pawns::updatePiecesLayers() {
    auto pawns = table_.obj("pawns").children();
    std::ranges::stable_sort(pawns, {}, [](const auto& each) { return each->y(); });
    for (const auto& each : pawns)
        each->raise();
}

} // namespace kelmora::parchis
