/*
 * Scores a bot's plan by comparing the state before the turn with the state after it. Each melded
 * card adds a small worth, and the rules add penalties and bonuses large enough to override it.
 * `applyHeuristicRules` chooses the rules by level, hand size, progress and number of players.
 * Melds are matched by index, so old melds must keep their places and new ones must follow them.
 */
#include "mobile/buraco/tree/BuracoEvaluation.h"

#include "mobile/buraco/system/CardLists.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace kelmora::buraco {
namespace {

// Penalties are negative because every rule's result is added to the score. A card is worth at
// most 1, so a penalty of 50 cancels fifty cards or more.
constexpr double NEAR_MELDS_WEIGHT = -50;
constexpr double FOREIGN_WILD_WEIGHT = -50;
constexpr double HIGH_WILD_MELD_WEIGHT = -150;
constexpr double BAD_WEIGHT = -80;
constexpr double BAD_WEIGHT_DIRTYCANASTRA = -160;
constexpr double MANO_CLEAN_CANASTRA_WEIGHT = 100;
constexpr double GOING_OUT_WEIGHT = 500;

/// Two melds of a suit that lie closer than this should have been one.
constexpr int MIN_DIFF_CARDS_GAP = 4;
/// A meld with a wild that reaches these values will hardly ever become clean.
constexpr int LAST_CARD_TO_USE_SEQUENCE_WITH_CURINGA_BEGIN_GAME = 10;
constexpr int LAST_CARD_TO_USE_SEQUENCE_WITH_CURINGA_MIDDLE_GAME = 12;
/// Past this progress, or with a hand this big, laying cards down matters more than laying them well.
constexpr double END_GAME = 0.8;
constexpr std::size_t BIG_HAND = 18;

double getValueOnGaussian(int value) {
    constexpr double SPREAD = 3.5;
    // The peak is about 0.997, so a seven comes just below a 2. A king, six steps away, is worth
    // about 0.23.
    const double peak = 1 / (0.4 * std::sqrt(2 * std::numbers::pi));
    return peak * std::exp(-(value - 7) * (value - 7) / (2 * SPREAD * SPREAD));
}

/// A meld itself, or the same run from the other deck.
bool isSameRun(const Cards& a, const Cards& b) {
    // 4-5-6 and 4-5-6-7 count as the same run, since they start alike and the shorter does not
    // reach higher. This also keeps a new meld from being compared with itself.
    const bool aIsLonger = a.size() > b.size();
    const Cards& longer = aIsLonger ? a : b;
    const Cards& shorter = aIsLonger ? b : a;
    return getMin(shorter) == getMin(longer) && getMax(shorter) <= getMax(longer);
}

// For 3-4-5 and 8-9-10 the largest step is 3, from 5 to 8. Wilds are replaced first so that they
// leave no false gap, and aces are dropped as they can be low or high.
int largestStepBetween(const Cards& a, const Cards& b) {
    Cards joined =
        getSequenceWithoutAs(joinCardsList(createSequenceWithoutCuringas(a), createSequenceWithoutCuringas(b)));
    std::ranges::sort(joined);
    int largest = 0;
    for (std::size_t i = 1; i < joined.size(); ++i)
        largest = std::max(largest, joined[i].getValue() - joined[i - 1].getValue());
    return largest;
}

double applyObligatoryCheckNearMeldsSequence(const Melds& before, const Melds& after, double progress) {
    // Late in the game the limit is 1, so two runs that hold at least two different values between
    // them are no longer penalised.
    const int smallestGap = progress > END_GAME ? 1 : MIN_DIFF_CARDS_GAP;
    // New melds start at the old count. One close pair is enough, and further pairs cost nothing
    // more.
    for (std::size_t i = before.size(); i < after.size(); ++i) {
        const Cards& added = after[i].getCards();
        const Suit suit = getSuitFromASequence(added);
        for (const auto& meld : after) {
            const Cards& other = meld.getCards();
            if (other.size() < CANASTRA_SIZE && getSuitFromASequence(other) == suit && !isSameRun(other, added) &&
                largestStepBetween(other, added) < smallestGap)
                return NEAR_MELDS_WEIGHT;
        }
    }
    return 0;
}

bool hasForeignWild(const SysContainer& meld) {
    return hasCuringaOfDiffSuitOnSequence(meld.getCards(), getSuitFromASequence(meld.getCards())).has_value();
}

double applyObligatoryDontUseCuringaOnBeginOfTheGame(const Melds& before, const Melds& after, double progress) {
    if (progress > END_GAME)
        return 0;
    // High wilds stop mattering at 0.6 progress or once the team has a clean canastra.
    const bool mindsHighWilds = progress < 0.6 && getNumCleanCanastras(after) == 0;
    const int tooHigh = progress < 0.4 ? LAST_CARD_TO_USE_SEQUENCE_WITH_CURINGA_BEGIN_GAME
                                       : LAST_CARD_TO_USE_SEQUENCE_WITH_CURINGA_MIDDLE_GAME;
    for (std::size_t i = 0; i < after.size(); ++i) {
        const Cards& meld = after[i].getCards();
        if (!hasCuringaOnSequence(meld))
            continue;
        // A foreign wild that was in the meld before the turn is not charged again.
        if (hasForeignWild(after[i]) && !(i < before.size() && hasForeignWild(before[i])))
            return FOREIGN_WILD_WEIGHT;
        // The wild is read as the card it stands for: 8, 9, 2 becomes 8, 9, 10, which reaches the
        // early limit of 10.
        if (mindsHighWilds && getLastNonCuringaValueFromASequence(createSequenceWithoutCuringas(meld)) >= tooHigh)
            return HIGH_WILD_MELD_WEIGHT;
    }
    return 0;
}

double applyObligatoryDontDirtyCanastra(const Melds& before, const Melds& after) {
    // The inequality skips melds the plan left alone. `after` must be at least as long as
    // `before`.
    for (std::size_t i = 0; i < before.size(); ++i)
        if (after[i] != before[i] && isCleanCanastra(before[i].getCards()) && isDirtyCanastra(after[i].getCards()))
            return BAD_WEIGHT_DIRTYCANASTRA;
    return 0;
}

double applyObligatoryDontUseWithExistingCuringas(const Melds& melds) {
    // Natural 2s count too, so a 2 in its own place plus a wild is enough.
    const auto hasTwo2s = [](const SysContainer& meld) {
        return std::ranges::count_if(meld.getCards(), isCuringa) > 1;
    };
    return std::ranges::any_of(melds, hasTwo2s) ? BAD_WEIGHT : 0;
}

double applyAddPointsByGame(const Melds& melds) {
    // 300 meld points add 4 to the score.
    return 40.0 * getMeldPoints(melds).total() / 3000;
}

double applyObligatoryManoAManoRules(const Melds& melds, double progress) {
    // The bonus is tested first, so a team with a clean canastra is never charged for having few
    // melds early on.
    if (getNumCleanCanastras(melds) > 0)
        return MANO_CLEAN_CANASTRA_WEIGHT;
    return progress < 0.2 && melds.size() < 2 ? BAD_WEIGHT : 0;
}

} // namespace

double evaluateCard(SysCard card) {
    // Built on the first call and reused, as the bell curve is costly to compute for each card.
    // The index is the card's value.
    static const auto worth = [] {
        std::array<double, 16> byValue{};
        for (int value = SysCard::ACE; value <= SysCard::KING; ++value)
            byValue[static_cast<std::size_t>(value)] = value == CURINGA ? 1 : getValueOnGaussian(value);
        return byValue;
    }();
    return worth[static_cast<std::size_t>(card.getValue())];
}

double applyHeuristicRules(const BuracoState& initialState, const BuracoState& finalState, BotLevel level) {
    // The hand that remains after the plan, not the one at the start of the turn.
    const Cards& hand = finalState.getCurrentHandCards();
    // Returns at once, so no penalty can hold a bot back from a valid plan that empties its hand.
    if (hand.empty() && finalState.isValidState())
        return GOING_OUT_WEIGHT;

    const Melds& before = initialState.currentMelds();
    const Melds& after = finalState.currentMelds();
    const double progress = finalState.getGameFinishPercentage();
    double score = 0;
    // An easy bot skips these two rules, but the points and the two-player rules below apply at
    // every level.
    if (level != BotLevel::Easy) {
        score += applyObligatoryCheckNearMeldsSequence(before, after, progress);
        score += applyObligatoryDontDirtyCanastra(before, after);
    }
    if (level == BotLevel::Hard) {
        if (hand.size() <= BIG_HAND)
            score += applyObligatoryDontUseCuringaOnBeginOfTheGame(before, after, progress);
        score += applyObligatoryDontUseWithExistingCuringas(after);
    }
    score += applyAddPointsByGame(after);
    if (initialState.manoAmano())
        score += applyObligatoryManoAManoRules(after, progress);
    return score;
}

double evaluateState(const BuracoState& initialState, const BuracoState& finalState, BotLevel level) {
    double cardValues = 0;
    // Melds from before the turn count as well. They add the same to every plan from one start, so
    // they do not affect which plan scores best.
    for (const auto& meld : finalState.currentMelds())
        for (const SysCard card : meld.getCards())
            cardValues += evaluateCard(card);
    return cardValues + applyHeuristicRules(initialState, finalState, level);
}

} // namespace kelmora::buraco
