/*
 * Maps squares to pieces and animates what changes. move and capture update the map at once,
 * whereas slides and promotions are queued on the table's timeline, so the map can be ahead of the
 * picture. Queued steps hold the piece itself and not its square, which may have another owner by
 * the time they run. Toppling, target marks and direct captures do not wait for the timeline.
 */
#include "mobile/chess/ChessPieces.h"

#include "platform/core/Log.h"

#include <set>

namespace kelmora::chess {

namespace {

using Checkerboard::CELLS;
using Checkerboard::isCell;
using Checkerboard::SIDE;

constexpr Seconds TARGETS_SHOWN = 1.6s;
constexpr Seconds TARGETS_FLARE = 0.8s;
constexpr Seconds FALL_TIME = 1s;

} // namespace

void ChessPieces::setUp(bool myColorIsWhite) {
    clear();
    // The viewer's side is at the bottom, so for black the board is turned and king and queen
    // change columns. On 64 squares, column 0 fills 0 and 8 with own pieces, 48 and 56 with the
    // opponent's.
    const std::string_view backRow = myColorIsWhite ? "RCBQKBCR" : "RCBKQBCR";
    for (int column = 0; column < SIDE; ++column) {
        add(column, backRow[column], myColorIsWhite, true);
        add(SIDE + column, 'P', myColorIsWhite, true);
        add(CELLS - 2 * SIDE + column, 'P', !myColorIsWhite, false);
        add(CELLS - SIDE + column, backRow[column], !myColorIsWhite, false);
    }
}

void ChessPieces::add(int square, char code, bool white, bool mine) {
    auto& piece = game_.piecesLayer().add<ChessPiece>(ChessPiece::symbolOf({&code, 1}).value(), white, mine);
    piece.setPosition(Checkerboard::spotOf(square));
    piece.onPress(piece.own([this, &piece](PointerEvent& press) { pressed.emit(piece, press.position); }));
    pieces_.at(square) = ref(piece);
}

void ChessPieces::clear() {
    game_.piecesLayer().removeChildren();
    pieces_ = {};
    // The marks were children of the same layer and went with it; only the references are left to
    // drop.
    lastMove_ = {};
}

ChessPiece* ChessPieces::at(int square) const {
    return isCell(square) ? pieces_[square].get() : nullptr;
}

ChessPiece* ChessPieces::require(int square) const {
    if (!at(square))
        logging::warning("Chess: no piece on square " + std::to_string(square));
    return at(square);
}

void ChessPieces::move(int from, int to, bool capture) {
    ChessPiece* piece = require(from);
    if (!piece)
        return;
    if (!isCell(to) || to == from)
        return logging::warning("Chess: no move to square " + std::to_string(to));

    std::vector<Tween> steps;
    // A capture onto an empty square is en passant: the pawn taken stands behind it.
    const int victim = capture && !at(to) ? to + (piece->myPiece ? -SIDE : SIDE) : to;
    // With eight columns, an own pawn capturing from 36 to the empty square 43 takes the piece on
    // 43 - 8 = 35. The first test keeps a piece from taking itself, as a capture from 35 to an
    // empty 43 would.
    if (victim != from && at(victim))
        steps.push_back(take(victim));
    // The victim has to be out of the map by now, or this would overwrite its entry.
    pieces_[to] = std::move(pieces_[from]);
    steps.push_back(slide(*piece, to));
    table_.animTimeline.append(steps);

    for (auto& old : lastMove_)
        dismiss(old);
    lastMove_ = {mark(from, MarkColor::LastMove), mark(to, MarkColor::LastMove)};
}

void ChessPieces::slideHome(int square) {
    if (ChessPiece* piece = at(square))
        table_.animTimeline.append(slide(*piece, square));
}

// `moving` is set when the slide starts, not when it is queued, so a waiting piece is not locked
// yet.
Tween ChessPieces::slide(ChessPiece& piece, int square) {
    return tween(piece, CheckerboardScreen::MOVE_TIME)
        .to(Checkerboard::spotOf(square))
        .onStart(piece.own([&piece] {
            piece.moving = true;
            piece.raise();
        }))
        .onStart(table_.sound("DominoPieceSound"))
        .onEnd(piece.own([&piece] { piece.moving = false; }));
}

void ChessPieces::capture(int square) {
    ChessPiece* piece = require(square);
    if (!piece)
        return;
    // A move still queued would bring it back from the tray.
    stopTweens(*piece);
    // The way to the tray starts by itself here; in move it goes onto the timeline.
    take(square);
}

// The square must hold a piece; both callers check that. Its entry is empty afterwards.
Tween ChessPieces::take(int square) {
    const auto piece = std::move(pieces_.at(square));
    piece->captured = true;
    piece->setSelected(false);
    return game_.moveToTray(*piece, piece->myPiece);
}

void ChessPieces::promote(int square, const std::string& code) {
    const auto symbol = ChessPiece::symbolOf(code);
    if (!symbol)
        return logging::warning("Chess: no piece has the code " + code);
    // The pawn is looked up now but redrawn after the steps already queued, so it arrives as a
    // pawn. The symbol may be kept because it views a constant and not `code`.
    if (ChessPiece* pawn = require(square))
        table_.animTimeline.call(pawn->own([pawn, symbol] { pawn->become(*symbol); }));
}

void ChessPieces::topple(int square) {
    if (const ChessPiece* king = require(square))
        tween(king->figure(), FALL_TIME).rotation(90);
}

void ChessPieces::showValidMoves(const std::vector<int>& squares) {
    // The set drops duplicates, so each square gets one mark. It is removed after 1.6 + 0.8 = 2.4
    // s.
    for (const int square : std::set(squares.begin(), squares.end())) {
        if (!isCell(square))
            continue;
        Clip& target = *mark(square, MarkColor::ValidTarget);
        tween(target.child("path"), TARGETS_FLARE).alpha(1).delay(TARGETS_SHOWN).onEnd(target.own([&target] {
            target.removeFromParent();
        }));
    }
}

std::shared_ptr<Clip> ChessPieces::mark(int square, MarkColor color) {
    const auto clip = makeClip("SelectSquare");
    clip->gotoAndStop(2);
    clip->child("path").gotoAndStop(static_cast<int>(color));
    clip->setPosition(Checkerboard::spotOf(square));
    clip->setTouchable(false);
    // Index 0 puts the mark beneath the pieces.
    CheckerboardScreen::lightMark(game_.piecesLayer().addChildAt(clip, 0));
    return clip;
}

} // namespace kelmora::chess
