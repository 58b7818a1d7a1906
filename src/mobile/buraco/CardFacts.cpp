/*
 * Reads suits, ranks and wilds from card ids, for selecting cards, marking the wild of a meld and
 * showing points. A 2 is the difficult case, since only its neighbours in the meld tell whether it
 * acts as a wild.
 */
#include "mobile/buraco/CardFacts.h"

#include "mobile/utils/CardId.h"

namespace kelmora::buraco {
namespace {

constexpr int ACE = 1;

bool isJoker(std::string_view id) {
    return id.starts_with('x') || id.starts_with('y') || id.starts_with('z');
}

bool isWild(std::string_view id) {
    return isJoker(id) || cardRank(id) == CURINGA;
}

/// A 2 is itself above the ace of its suit or, as the lowest card, below the 3.
bool isNaturalTwo(const CardIds& meld, int index, int upwards) {
    const auto holds = [&meld](int at) { return at >= 0 && at < std::ssize(meld); };
    const auto is = [&](int at, int rank) {
        return cardRank(meld[at]) == rank && cardSuit(meld[at]) == cardSuit(meld[index]);
    };
    // The lower neighbour decides first, and the upper one counts only when the 2 is the lowest
    // card. Ascending, the 2 in A-2-3 of one suit is natural, while in 5-2-7 it is a wild.
    if (holds(index - upwards))
        return is(index - upwards, ACE);
    return !holds(index + upwards) || is(index + upwards, 3);
}

} // namespace

bool canStandTogether(std::string_view one, std::string_view other, const Variant& variant) {
    return isWild(one) || isWild(other) || cardSuit(one) == cardSuit(other) ||
           (variant.hasTrinca && cardRank(one) == cardRank(other));
}

std::optional<int> getJokerIndexOnMeld(const CardIds& meld, bool descending) {
    for (int i = 0; i < std::ssize(meld); ++i)
        if (isJoker(meld[i]) || (isWild(meld[i]) && !isNaturalTwo(meld, i, descending ? -1 : 1)))
            return i;
    return std::nullopt;
}

int shownPointsOf(std::string_view id, const Variant& variant) {
    const int rank = cardRank(id);
    if (variant.isTranca)
        return 10;
    if (rank == ACE)
        return 15;
    return rank >= 3 && rank <= 7 ? 5 : 10;
}

} // namespace kelmora::buraco
