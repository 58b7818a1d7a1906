/*
 * Links a bot to the game: act submits the bot's choice, while played and passed update the memory
 * that the bot reads by reference.
 */
#include "mobile/domino/system/DominoAIQX.h"

#include "mobile/domino/system/DominoUtils.h"

namespace kelmora::domino {

DominoAIQX::DominoAIQX(DominoGame& game, int slot)
    : game_(game), slotId_(slot), bot_(game.data(), slot, dominoMemory_) {
    game.addAI(*this);
}

DominoMove DominoAIQX::act(BotLevel level) {
    const DominoMove move = bot_.choosePieceToPlay(level);
    game_.playPredefined(slotId_, move);
    return move;
}

void DominoAIQX::played(PieceId piece) {
    dominoMemory_.piecePlayed(game_.data().getPiece(piece));
}

void DominoAIQX::passed(int slot) {
    // Reads the ends as they stand now, so it must run before the line changes.
    dominoMemory_.passed(slot, openNumber(game_.data(), Side::Left), openNumber(game_.data(), Side::Right));
}

} // namespace kelmora::domino
