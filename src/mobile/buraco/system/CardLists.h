#pragma once

#include "mobile/system/SysCard.h"

// Helpers on lists of cards. The set tests compare value and suit only, so a card matches its twin of the other deck.
namespace kelmora::buraco {

bool contains(SysCard card, CardSpan cards);
bool containsAll(CardSpan cards, CardSpan others);
bool containsAny(CardSpan cards, CardSpan others);
/// The cards that nothing in `removed` matches.
Cards getUncontainedCards(CardSpan cards, CardSpan removed);
/// The first of each value and suit, and every 2.
Cards getNoDuplicatedCards(CardSpan cards);

template <class Test>
Cards cardsWhere(CardSpan cards, Test test) {
    Cards found;
    found.reserve(cards.size());
    for (const SysCard card : cards)
        if (test(card))
            found.push_back(card);
    return found;
}

Cards getCuringasFromCards(CardSpan cards);
Cards removeCuringasFromSequence(CardSpan sequence);
Cards getSequenceWithoutAs(CardSpan sequence);
Cards joinCardsList(CardSpan cards1, CardSpan cards2);
/// A copy in code order.
Cards getOrderedByValue(CardSpan cards);
/// Cuts cards in code order into one stretch for each suit; a suit without cards has an empty one.
std::array<CardSpan, 4> separateCardsBySuit(CardSpan orderedCards);
int countOfSuit(CardSpan cards, Suit suit);
bool isOfSameSuit(CardSpan cards);

/// The suit of the first card that is not a 2; throws when there is none.
Suit getSuitFromASequence(CardSpan sequence);
/// The lowest and highest values, aces left out: 999 and -1 when no card counts.
int getMin(CardSpan cards);
int getMax(CardSpan cards);

/// The bot's rough reading of a meld in played order: each 2 becomes the card after the one before it (nothing after a
/// king), and a leading 2 a copy of the card that follows.
Cards createSequenceWithoutCuringas(CardSpan sequence);
/// The value of the last card in code order that is not a 2; an ace that follows a 2 or a king there counts 14.
int getLastNonCuringaValueFromASequence(CardSpan sequence);

} // namespace kelmora::buraco
