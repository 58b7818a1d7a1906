/*
 * Plays random legal moves for the user and, after each step, checks the engine's piece count, its
 * position key and that every generated move can be taken back.
 */
#include "ChessGame.h"

#include "SelfPlay.h"

namespace kelmora::selfplay {

using namespace chess;

namespace {

const Registration registration("chess", [](GameSetup setup) { return std::make_unique<ChessGame>(setup); });

} // namespace

void ChessGame::playUser() {
    if (!engine_.isUsersTurn())
        return;
    const Move move = pickAny(engine_.board().legalMoves());
    const int target = ChessSystem::convertPosition(move.to);
    send("selectPiece", {ChessSystem::convertPosition(move.from)});
    // The flag tells whether the target square is occupied. It is read before any request arrives,
    // so the board still shows the position before the move.
    send("onPlay", {listOf(std::to_string(target), engine_.board().getPieceAt(move.to).has_value())});
    // Counting from KNIGHT makes a queen 4 - 1 = 3, the last entry; `at` throws for a piece
    // outside the four.
    if (move.is(Move::PROMOTION))
        send("piecePromoved2", {std::array{"KNIGHT", "BISHOP", "ROOK", "QUEEN"}.at(move.promote - KNIGHT), target});
}

void ChessGame::checkInvariants() {
    const Board& board = engine_.board();
    const std::ptrdiff_t pieces = 64 - std::ranges::count(board.position().piece, EMPTY);
    require(pieces <= std::exchange(pieces_, pieces), "a piece has appeared");
    require(calls().empty() || calls().back().name != "onInvalidMove", "a legal move was refused");

    // Only the position is passed on, so the trial board's key owes nothing to the moves played so
    // far, and the live game stays untouched.
    Board trial(board.position());
    require(trial.hash() == board.hash(), "the key has drifted from the position");
    for (const GenT& entry : trial.gen()) {
        if (trial.makemove(entry.m))
            trial.takeback();
        // This must hold after a refused move too, where no takeback is called.
        require(trial.position() == board.position() && trial.hash() == board.hash(),
                "taking a move back does not restore the board");
    }
}

void ChessGame::endMatch(const Value& gameInfo) {
    record("endMatch", {gameInfo});
    // Works before or after the engine's loss report, since `iLost` keeps a draw.
    if (gameInfo.get("END_TYPE") == "DRAW")
        recordDraw();
    send("onNeedEndGame");
}

} // namespace kelmora::selfplay
