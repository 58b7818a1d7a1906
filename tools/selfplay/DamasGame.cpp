/*
 * Plays random allowed steps for the user, one step of a capture chain at a time, and checks that
 * neither side ever gains a piece.
 */
#include "DamasGame.h"

#include "SelfPlay.h"

namespace kelmora::selfplay {

using namespace damas;

namespace {

const Registration registration("damas", [](GameSetup setup) { return std::make_unique<DamasGame>(setup); });

} // namespace

void DamasGame::playUser() {
    if (!engine_.isUsersTurn())
        return;
    const Move move = pickAny(engine_.game().allowedMoves());
    // In the middle of a capture chain the piece is already fixed, so only the next target is
    // sent.
    if (!engine_.game().pieceMustPerformJump())
        send("onPieceSelection", {std::to_string(move.coordBegin.square()), 1, false});
    send("onPlay", {'s' + std::to_string(move.coordEnd.square())});
}

void DamasGame::checkInvariants() {
    const std::array pieces{engine_.game().countPieces(Player::One), engine_.game().countPieces(Player::Two)};
    // Each side is compared with its own last count, so a gain on one side cannot hide behind a
    // loss on the other.
    require(pieces[0] <= pieces_[0] && pieces[1] <= pieces_[1], "a piece has appeared");
    pieces_ = pieces;
    require(calls().empty() || calls().back().name != "onInvalidMove", "an allowed step was refused");
}

void DamasGame::showCaptureMoves2(const CaptureGrid& grid) {
    Args marked;
    // The grid's empty cells are dropped, so the record holds the marked values alone, row by row.
    for (const auto& row : grid)
        std::ranges::copy_if(row, std::back_inserter(marked), &std::optional<int>::has_value);
    record("showCaptureMoves2", marked);
}

void DamasGame::endMatch() {
    record("endMatch");
    // A finished game that names no player as winner is a draw.
    if (engine_.game().checkGameOver() == GameOver{Player::None})
        recordDraw();
}

} // namespace kelmora::selfplay
