/*
 * Registers the game under "trilha", plays the user's turns by sending the engine random legal
 * plays as messages, and checks the board against the count of removals.
 */
#include "TrilhaGame.h"

#include "SelfPlay.h"

namespace kelmora::selfplay {

using trilha::Side;
using enum trilha::TrilhaGameMode;

namespace {

const Registration registration("trilha", [](GameSetup setup) { return std::make_unique<TrilhaGame>(setup); });

// Turns a board point into the tile number, as text, that the engine's messages carry; `point`
// must be a valid index of `translation`.
std::string tileOf(int point) {
    return std::to_string(trilha::translation[point]);
}

} // namespace

void TrilhaGame::playUser() {
    if (!engine_.isUsersTurn())
        return;
    // `origin` matters only when moving; the other modes use `destination` alone.
    const auto [origin, destination] = pickAny(engine_.game().legalPlays());
    switch (engine_.game().mode()) {
    case PLACE_PIECES: send("onPlayMobile", {tileOf(destination)}); break;
    case MOVE_PIECES: send("onMoveMobile", {tileOf(origin), tileOf(destination)}); break;
    case REMOVE_PIECES: send("onRemoveMobile", {tileOf(destination), "NORTH"}); break;
    }
}

void TrilhaGame::checkInvariants() {
    const trilha::TrilhaBoard& board = engine_.game().board();
    require((board.pieces(Side::South) & board.pieces(Side::North)) == 0, "two pieces share a point");
    // With 10 plays and 2 removals, the two sides together must hold 8 pieces.
    require(board.count(Side::South) + board.count(Side::North) == engine_.game().numberOfPlays() - removed_,
            "the pieces on the board are not those placed less those removed");
    // An empty record passes, and must be tested first because `back()` needs an element.
    require(calls().empty() || calls().back().name != "errorMessage", "a legal play was refused");
}

void TrilhaGame::removePieceFromBoard(int tileId) {
    record("removePieceFromBoard", {tileId});
    ++removed_;
}

} // namespace kelmora::selfplay
