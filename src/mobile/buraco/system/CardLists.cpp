/*
 * Filters, joins, sorts and measures lists of cards, and leaves the lists it is given unchanged.
 * The filters hand a test to `cardsWhere`, so their results keep the order of the input. The set
 * tests all rest on `contains`, which ignores the deck a card comes from. Helpers that look for a
 * suit or a last value pass over the 2s, while `getMin` and `getMax` count a 2 by its own value.
 */
#include "mobile/buraco/system/CardLists.h"

#include "mobile/buraco/system/BuracoUtils.h"

#include <algorithm>
#include <stdexcept>

namespace kelmora::buraco {

bool contains(SysCard card, CardSpan cards) {
    return std::ranges::any_of(cards, [card](SysCard other) { return card.hasSameFace(other); });
}

bool containsAll(CardSpan cards, CardSpan others) {
    return getUncontainedCards(cards, others).empty();
}

bool containsAny(CardSpan cards, CardSpan others) {
    return std::ranges::any_of(cards, [others](SysCard card) { return contains(card, others); });
}

Cards getUncontainedCards(CardSpan cards, CardSpan removed) {
    return cardsWhere(cards, [removed](SysCard card) { return !contains(card, removed); });
}

// Halving the code gives both twins one index, so codes 10 and 11 share bit 5. The test keeps
// state between calls and relies on `cardsWhere` going through the cards in order.
Cards getNoDuplicatedCards(CardSpan cards) {
    std::bitset<128> seen;
    return cardsWhere(cards, [&seen](SysCard card) {
        const auto face = static_cast<std::size_t>(card.getCardAsInt() / 2);
        const bool isFirst = !seen[face];
        seen[face] = true;
        return isFirst || isCuringa(card);
    });
}

Cards getCuringasFromCards(CardSpan cards) {
    return cardsWhere(cards, isCuringa);
}

Cards removeCuringasFromSequence(CardSpan sequence) {
    return cardsWhere(sequence, [](SysCard card) { return !isCuringa(card); });
}

Cards getSequenceWithoutAs(CardSpan sequence) {
    return cardsWhere(sequence, [](SysCard card) { return card.getValue() != SysCard::ACE; });
}

// The first copy returns where it stopped, and the second list starts there. The result is not
// sorted.
Cards joinCardsList(CardSpan cards1, CardSpan cards2) {
    Cards joined(cards1.size() + cards2.size());
    std::ranges::copy(cards2, std::ranges::copy(cards1, joined.begin()).out);
    return joined;
}

Cards getOrderedByValue(CardSpan cards) {
    Cards ordered(cards.begin(), cards.end());
    std::ranges::sort(ordered);
    return ordered;
}

// The binary search needs the suits in order, hence the sorted input. Group `i` belongs to
// `ALL_SUITS[i]`, and the spans point into the caller's cards, which must outlive them.
std::array<CardSpan, 4> separateCardsBySuit(CardSpan orderedCards) {
    std::array<CardSpan, 4> groups;
    for (std::size_t i = 0; i < groups.size(); ++i)
        groups[i] = std::ranges::equal_range(orderedCards, ALL_SUITS[i], {}, &SysCard::getSuit);
    return groups;
}

int countOfSuit(CardSpan cards, Suit suit) {
    return static_cast<int>(std::ranges::count(cards, suit, &SysCard::getSuit));
}

// A 2 counts with its own suit here, so a run with a 2 of another suit fails. An empty list
// passes.
bool isOfSameSuit(CardSpan cards) {
    return cards.empty() || countOfSuit(cards, cards.front().getSuit()) == std::ssize(cards);
}

Suit getSuitFromASequence(CardSpan sequence) {
    const auto natural = std::ranges::find_if_not(sequence, isCuringa);
    if (natural == sequence.end())
        throw std::invalid_argument("Should not come here, sequence: " + joinCardIds(sequence));
    return natural->getSuit();
}

int getMin(CardSpan cards) {
    int lowest = 999;
    for (const SysCard card : cards)
        if (card.getValue() != SysCard::ACE)
            lowest = std::min(lowest, card.getValue());
    return lowest;
}

int getMax(CardSpan cards) {
    int highest = -1;
    for (const SysCard card : cards)
        if (card.getValue() != SysCard::ACE)
            highest = std::max(highest, card.getValue());
    return highest;
}

// 5, 2, 7 becomes 5, 6, 7, and 2, 6, 7 becomes 6, 6, 7. Q, K, 2 gives only Q, K, so the result can
// be shorter than the input. The size check also guarantees that `sequence[1]` exists.
Cards createSequenceWithoutCuringas(CardSpan sequence) {
    if (sequence.size() < MIN_MELD_SIZE)
        throw std::invalid_argument("A sequence must have at least 3 elements");
    Cards run;
    run.reserve(sequence.size());
    for (const SysCard card : sequence) {
        if (!isCuringa(card))
            run.push_back(card);
        else if (run.empty())
            run.emplace_back(sequence[1].getValue(), sequence[1].getSuit(), DeckType::A);
        else if (const SysCard last = run.back(); last.getValue() < SysCard::KING)
            run.emplace_back(last.getValue() + 1, last.getSuit(), DeckType::A);
    }
    return run;
}

int getLastNonCuringaValueFromASequence(CardSpan sequence) {
    const Cards ordered = getOrderedByValue(sequence);
    // With 5, 6, 7 and a 2 of a later suit, the sort puts the 2 last and the backward search
    // passes over it to the 7.
    const auto last = std::find_if_not(ordered.rbegin(), ordered.rend(), isCuringa);
    if (last == ordered.rend())
        throw std::invalid_argument("Only 2s: " + joinCardIds(sequence));
    // One step on in reverse is the next lower card in code order.
    const auto before = last + 1;
    const bool aceIsHigh = last->getValue() == SysCard::ACE && before != ordered.rend() &&
                           (isCuringa(*before) || before->getValue() == SysCard::KING);
    return aceIsHigh ? SysCard::KING + 1 : last->getValue();
}

} // namespace kelmora::buraco
