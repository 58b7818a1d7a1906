#include "mobile/domino/system/DominoBot.h"

#include "mobile/domino/system/DominoUtils.h"

#include <algorithm>

namespace kelmora::domino {
namespace {

constexpr int ADDITIONAL_SCORE = 3;
constexpr int ADDITIONAL_SCORE_PASS = 6;
/// Every bot takes the user's partner for its own. The levels owe their strength to this, so it stays.
constexpr int PARTNER_SLOT = 2;

} // namespace

DominoMove DominoBot::choosePieceToPlay(BotLevel level) const {
    if (data_.table.empty() && data_.isFirstMatch())
        return DominoMove::play(getFirstPlay(data_, slot_), Side::Right);
    if (const std::optional<PieceId> piece = computeAI(level))
        return DominoMove::play(*piece, isValidPlay(data_, slot_, *piece, Side::Left) ? Side::Left : Side::Right);
    return data_.deck.empty() ? DominoMove::pass() : DominoMove::buy();
}

std::optional<PieceId> DominoBot::computeAI(BotLevel level) const {
    if (data_.table.empty())
        return level == BotLevel::Easy ? hand().front() : getBestPieceBasedOnMostPresent(countScores(), hand());

    PieceIds candidates = fittingPieces(level == BotLevel::Hard);
    if (candidates.empty())
        candidates = fittingPieces(false);
    if (candidates.empty())
        return std::nullopt;
    return level == BotLevel::Easy ? candidates.front() : getBestPieceBasedOnMostPresent(getPiecesScore(), candidates);
}

/// Those for the left end piece, then those for the right one.
PieceIds DominoBot::fittingPieces(bool onTheirEndsOnly) const {
    PieceIds pieces;
    for (const Side side : {Side::Left, Side::Right}) {
        const PieceData& end = data_.endPiece(side);
        if (onTheirEndsOnly && isOurPiece(end))
            continue;
        const PieceIds compatible = getCompatiblePieces(data_, hand(), end);
        pieces.insert(pieces.end(), compatible.begin(), compatible.end());
    }
    return pieces;
}

/// A piece scores, for each of its different numbers, how many pieces of the hand hold that number.
DominoBot::Scores DominoBot::countScores() const {
    const auto count = [this](int number) {
        return static_cast<int>(
            std::ranges::count_if(hand(), [&](PieceId id) { return data_.getPiece(id).holds(number); }));
    };
    Scores scores{};
    for (const PieceId id : hand()) {
        const PieceData& piece = data_.getPiece(id);
        scores.at(id) = count(piece.getLeftNumber()) + (piece.isDouble() ? 0 : count(piece.getRightNumber()));
    }
    return scores;
}

DominoBot::Scores DominoBot::getPiecesScore() const {
    Scores scores = countScores();
    for (const PieceId id : hand()) {
        const PieceData& piece = data_.getPiece(id);
        if (piece.isDouble())
            scores.at(id) += ADDITIONAL_SCORE + piece.getLeftNumber();
        for (const Side side : {Side::Left, Side::Right})
            if (isCompatiblePiece(piece, data_.endPiece(side)))
                scores.at(id) += endBonus(data_.endPiece(side));
    }
    return scores;
}

/// What fitting this end piece adds to a piece's score.
int DominoBot::endBonus(const PieceData& endPiece) const {
    const bool hasTeams = !data_.isManoAMano();
    int bonus = 0;
    if (hasTeams && hand().size() != data_.hand(PARTNER_SLOT).size()) {
        const int referenceSlot = hand().size() > data_.hand(PARTNER_SLOT).size() ? 3 : 0;
        if (endPiece.slotWhoPlayed == referenceSlot)
            bonus += ADDITIONAL_SCORE;
    }
    if (endPiece.freeSide == FreeSide::Both)
        return bonus;
    if (hasTeams && memory_.playerWillPass(PARTNER_SLOT, endPiece.getFreeNumber()))
        bonus -= ADDITIONAL_SCORE_PASS;
    if (memory_.playerWillPass(data_.slotAfter(slot_), endPiece.getFreeNumber()))
        bonus += ADDITIONAL_SCORE_PASS;
    return bonus;
}

/// The highest score, then the most pips, then the first in the list.
PieceId DominoBot::getBestPieceBasedOnMostPresent(const Scores& scores, const PieceIds& candidates) const {
    return *std::ranges::max_element(candidates, {},
                                     [&](PieceId id) { return std::pair(scores.at(id), data_.getPiece(id).pips()); });
}

} // namespace kelmora::domino
