/*
 * Judges a card against the opening card, the first trick, the leading of hearts and, last,
 * following suit. The first rule broken supplies the reason, and a card that passes them all gets
 * the answer of followSuit.
 */
#include "mobile/hearts/HeartsRules.h"

#include <algorithm>

namespace kelmora::hearts {

using namespace tricks;

namespace {

bool isQueenOfSpades(std::string_view id) {
    return id.starts_with("e12");
}

bool costsPoints(std::string_view id) {
    return cardSuit(id) == HEARTS || isQueenOfSpades(id);
}

} // namespace

Refusal refusal(std::string_view id, const Situation& situation, Progress progress) {
    if (progress.firstCardPlay && !id.starts_with("p02"))
        return "youHaveToPlay2Clubs";
    if (situation.firstTrick) {
        // She may go only when spades were led and she is the one spade held.
        if (isQueenOfSpades(id) && !(situation.firstSuit == SPADES && situation.count(SPADES) == 1))
            return "cantPlayQSpadesOnFirstTurn";
        // Twelve hearts and the queen must leave something to play.
        if (cardSuit(id) == HEARTS && !std::ranges::all_of(situation.hand, costsPoints))
            return "cantPlayHeartsOnFirstTurn";
    }
    if (situation.leading && cardSuit(id) == HEARTS && !progress.heartsLiberated && !situation.holdsOnly(HEARTS))
        return "cantPlayHearts";
    return followSuit(id, situation);
}

} // namespace kelmora::hearts
