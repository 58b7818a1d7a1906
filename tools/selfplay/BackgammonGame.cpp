/*
 * Takes South's part in a game of backgammon and tests the board for broken rules. A call to
 * playUser sends at most one message, picked by the engine's phase, and sends nothing while
 * another side is on turn. checkInvariants compares the board with tray counts kept from its
 * previous call.
 */
#include "BackgammonGame.h"

#include "SelfPlay.h"

namespace kelmora::selfplay {

using namespace backgammon;

namespace {

const Registration registration("backgammon", [](GameSetup setup) { return std::make_unique<BackgammonGame>(setup); });

} // namespace

void BackgammonGame::playUser() {
    using enum BackgammonSystem::Phase;
    if (engine_.currentPlayer() != Side::South)
        return;
    if (engine_.phase() == UserOpening) {
        send("rollSweepstakeDice");
    } else if (engine_.phase() == Rolling) {
        send("rollDices");
    } else if (engine_.phase() == Moving) {
        const BackgammonMove move = pickAny(engine_.legalMoves());
        // A rescued piece comes off the bar, so SOUTH_BAR goes out in place of move.from.
        send(move.isBearOff() ? "onBearOffPieceMobile" : "onMoveMobile",
             {move.isRescue() ? SOUTH_BAR : move.from, move.target()});
    }
}

void BackgammonGame::checkInvariants() {
    const BackgammonTable& board = engine_.board();
    for (const Side side : {Side::South, Side::North}) {
        require(board.getPieces(side).size() == PIECES_PER_SIDE, "a side has not 15 pieces");
        const int borneOff = board.getPoints(side);
        // The exchange stores the new count and returns the old one: 3 then 3 passes, 3 then 2
        // fails.
        require(borneOff >= std::exchange(borneOff_[static_cast<int>(side)], borneOff), "a piece has left the tray");
    }
    for (int point = FIRST_POINT; point <= LAST_POINT; ++point)
        require(board.count(Side::South, point) == 0 || board.count(Side::North, point) == 0,
                "both sides share a point");
}

} // namespace kelmora::selfplay
