#pragma once

#include "mobile/domino/system/DominoMemory.h"
#include "mobile/system/BotLevel.h"

namespace kelmora::domino {

/// Chooses the play of one seat. It draws no random numbers: the same hand, line and memory give the same play.
class DominoBot {
public:
    /// A score for each piece of the hand, by its id.
    using Scores = std::array<int, NUM_PIECES>;

    DominoBot(const DominoData& data, int slot, const DominoMemory& memory)
        : data_(data), slot_(slot), memory_(memory) {}

    DominoMove choosePieceToPlay(BotLevel level) const;

    /// How much the bot wants to play each of its pieces on a line that is not empty.
    Scores getPiecesScore() const;

private:
    const PieceIds& hand() const { return data_.hand(slot_); }
    std::optional<PieceId> computeAI(BotLevel level) const;
    PieceIds fittingPieces(bool onTheirEndsOnly) const;
    bool isOurPiece(const PieceData& piece) const { return piece.slotWhoPlayed % 2 == slot_ % 2; }
    Scores countScores() const;
    int endBonus(const PieceData& endPiece) const;
    PieceId getBestPieceBasedOnMostPresent(const Scores& scores, const PieceIds& candidates) const;

    const DominoData& data_;
    int slot_;
    const DominoMemory& memory_;
};

} // namespace kelmora::domino
