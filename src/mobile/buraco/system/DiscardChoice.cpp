/*
 * Picks a bot's discard by narrowing the hand in stages. The forbidden card goes first, then the
 * cards that fit a meld of either team. If nothing is left after the second stage, the card that
 * would extend the shortest meld is chosen. Otherwise the number of players selects between a
 * random pick by pairs, melded twins and suits, and a fixed pick from the shortest run.
 */
#include "mobile/buraco/system/DiscardChoice.h"

#include "mobile/buraco/system/CardLists.h"
#include "mobile/buraco/system/MeldOrder.h"
#include "platform/time/RandomSource.h"

#include <algorithm>

namespace kelmora::buraco {
namespace {

/// The length of the longest meld of either team with the card added; 0 when it fits none.
int longestFit(SysCard card, const BuracoState& state) {
    int longest = 0;
    for (const auto& team : state.teams)
        for (const auto& meld : team.melds)
            if (fitsMeld(card, meld.getCards()))
                longest = std::max(longest, meld.getLenght() + 1);
    return longest;
}

bool hasTwinInAMeld(SysCard card, const BuracoState& state) {
    for (const auto& team : state.teams)
        for (const auto& meld : team.melds)
            if (contains(card, meld.getCards()))
                return true;
    return false;
}

/// Favours the first card and never takes the last of several.
SysCard lowPick(const Cards& cards, RandomSource& random) {
    // With three cards, draws 0 and 1 both give the first card and draw 2 gives the second. A
    // single card is always index 0. The list must not be empty, or `at` throws.
    const int index = random.below(static_cast<int>(cards.size())) - 1;
    return cards.at(static_cast<std::size_t>(std::max(index, 0)));
}

SysCard pickShortOfTheLast(const Cards& cards, RandomSource& random) {
    return cards.at(static_cast<std::size_t>(random.below(static_cast<int>(cards.size()) - 1)));
}

// A 2 ranks as 999, so it goes only when there is nothing else. A card that would make a meld of
// four goes before one that would make a meld of seven, and the first of equals wins.
SysCard getLessValuableCardToValidSequences(const Cards& cards, const BuracoState& state) {
    return std::ranges::min(cards, {}, [&](SysCard card) { return isCuringa(card) ? 999 : longestFit(card, state); });
}

/// Four seats: the lowest card of the shortest run of consecutive values, but no 2 if it can be helped.
SysCard getMinCombCard(const Cards& candidates) {
    const Cards ordered = getOrderedByValue(candidates);
    std::vector<Cards> runs;
    for (const SysCard card : ordered) {
        const SysCard last = runs.empty() ? SysCard::blank() : runs.back().back();
        // A twin would break the run, as its value is not one higher: 5, 5, 6 has to stay one run.
        if (card.hasSameFace(last))
            continue;
        if (runs.empty() || card.getSuit() != last.getSuit() || card.getValue() != last.getValue() + 1)
            runs.emplace_back();
        runs.back().push_back(card);
    }
    // From 4, 5, 9, J, Q of one suit come the runs 4-5, 9 and J-Q, so the 9 is chosen. Of equally
    // short runs the first in code order wins.
    const SysCard choice = std::ranges::min_element(runs, {}, &Cards::size)->front();
    const auto natural = std::ranges::find_if_not(ordered, isCuringa);
    return isCuringa(choice) && natural != ordered.end() ? *natural : choice;
}

/// Buraco mano: one of a pair, else a card whose twin is melded, else one of the hand's weakest suit.
SysCard getCardWithMinSuitsOnHand(const Cards& candidates, const BuracoState& state, RandomSource& random) {
    const Cards naturals = removeCuringasFromSequence(candidates);
    if (naturals.empty())
        return lowPick(candidates, random);

    // The inequality keeps a card from pairing with itself, so only the same face from the other
    // deck counts.
    const Cards paired = cardsWhere(naturals, [&](SysCard card) {
        return std::ranges::any_of(naturals,
                                   [card](SysCard other) { return other != card && other.hasSameFace(card); });
    });
    if (!paired.empty())
        return lowPick(paired, random);

    const Cards dead = cardsWhere(naturals, [&](SysCard card) { return hasTwinInAMeld(card, state); });
    if (!dead.empty())
        return lowPick(dead, random);

    // The suits are counted over the whole hand, so 2s, forbidden cards and cards that fit a meld
    // weigh in too.
    const Suit weakest = std::ranges::min(naturals, {}, [&](SysCard card) {
                             return countOfSuit(state.getCurrentHandCards(), card.getSuit());
                         }).getSuit();
    return pickShortOfTheLast(cardsWhere(naturals, [&](SysCard card) { return card.getSuit() == weakest; }), random);
}

} // namespace

std::optional<SysCard> getLessUsefulCard(const BuracoState& state, std::optional<SysCard> forbidden,
                                         RandomSource& random) {
    const Cards& hand = state.getCurrentHandCards();
    if (hand.empty())
        return std::nullopt;
    // The comparison is with the exact card, so its twin from the other deck stays a candidate.
    // Without a forbidden card, every card passes.
    const Cards candidates = cardsWhere(hand, [&](SysCard card) { return card != forbidden; });
    // The hand is not empty, so the forbidden card is all it holds and has to go.
    if (candidates.empty())
        return forbidden;
    if (std::ranges::all_of(candidates, isCuringa))
        return candidates.front();

    // From here on `free` holds at least one card, which both pickers need.
    const Cards free = cardsWhere(candidates, [&](SysCard card) { return longestFit(card, state) == 0; });
    if (free.empty())
        return getLessValuableCardToValidSequences(candidates, state);
    return state.manoAmano() ? getCardWithMinSuitsOnHand(free, state, random) : getMinCombCard(free);
}

} // namespace kelmora::buraco
