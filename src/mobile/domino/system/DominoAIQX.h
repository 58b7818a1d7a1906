#pragma once

#include "mobile/domino/system/DominoBot.h"
#include "mobile/domino/system/DominoGame.h"

namespace kelmora::domino {

/// Drives one seat: keeps its memory of play and submits what its bot chooses.
class DominoAIQX : public DominoAI {
public:
    /// Registers itself with the game.
    DominoAIQX(DominoGame& game, int slot);
    DominoAIQX(const DominoAIQX&) = delete;
    DominoAIQX& operator=(const DominoAIQX&) = delete;

    /// Plays the seat's turn and says how. After a buy the seat is still on turn.
    DominoMove act(BotLevel level);
    const DominoMemory& getDominoMemory() const { return dominoMemory_; }

    void resetDominoMemory() override { dominoMemory_ = {}; }
    void played(PieceId piece) override;
    void passed(int slot) override;

private:
    DominoGame& game_;
    int slotId_;
    DominoMemory dominoMemory_;
    DominoBot bot_;
};

} // namespace kelmora::domino
