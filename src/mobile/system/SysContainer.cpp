/*
 * Keeps the cards in a vector whose back is the top of the heap, so drawing pops the end while a
 * search for one exact card runs from the bottom. A deck is created, shuffled, rigged if wanted
 * and then dealt. Rigging has to follow the shuffle, which would scatter the placed cards again.
 */
#include "mobile/system/SysContainer.h"

#include "platform/time/RandomSource.h"

#include <algorithm>
#include <stdexcept>

namespace kelmora {

bool SysContainer::containsCard(SysCard card) const {
    return std::ranges::find(list_, card) != list_.end();
}

std::optional<SysCard> SysContainer::getFirstCard(std::optional<Suit> suit, std::optional<int> value) const {
    // Searching backwards makes the topmost match win.
    const auto found = std::find_if(list_.rbegin(), list_.rend(), [&](SysCard card) {
        return (!suit || card.getSuit() == *suit) && (!value || card.getValue() == *value);
    });
    return found == list_.rend() ? std::nullopt : std::optional(*found);
}

SysCard SysContainer::removeTopCard() {
    const SysCard top = getTopCard();
    if (!list_.empty())
        list_.pop_back();
    return top;
}

bool SysContainer::removeCard(SysCard card) {
    const auto found = std::ranges::find(list_, card);
    if (found == list_.end())
        return false;
    list_.erase(found);
    return true;
}

void SysContainer::removeCards(CardSpan cards) {
    for (const SysCard card : cards)
        removeCard(card);
}

void SysContainer::createDeck(DeckType deckType, Values values) {
    // The shuffle starts from this order, so changing it changes the deal that a given seed
    // produces.
    for (const Suit suit : {Suit::Diamonds, Suit::Spades, Suit::Hearts, Suit::Clubs})
        for (int value = SysCard::ACE; value <= SysCard::KING; ++value)
            if (values[static_cast<std::size_t>(value - 1)])
                addCard({value, suit, deckType});
}

void SysContainer::randomizeCards(RandomSource& random) {
    for (auto next = list_.begin(); next != list_.end(); ++next) {
        const auto remaining = list_.end() - next;
        // A seeded source can yield exactly 1.
        const auto pick =
            std::min(static_cast<std::ptrdiff_t>(random.next() * static_cast<double>(remaining)), remaining - 1);
        // Brings the picked card to `next` and shifts those it passed up by one. With A B C D and
        // a random 0.5, pick is 2 and the result is C A B D.
        std::rotate(next, next + pick, next + pick + 1);
    }
}

void SysContainer::preparePlayerHand(const CardIds& cardIds, int numberOfHands, int playerPosition) {
    // With 104 cards, two hands and position 1, the places filled are 102, 100, 98 and so on.
    int target = getLenght() - 1 - playerPosition;
    for (const auto& id : cardIds) {
        const auto found = std::ranges::find(list_, SysCard(id));
        if (found == list_.end() || target < 0)
            throw std::invalid_argument("Cannot deal the card: " + id);
        // A swap keeps the deck complete, with no card lost or doubled.
        std::swap(*found, list_.at(static_cast<std::size_t>(target)));
        target -= numberOfHands;
    }
}

void SysContainer::sortByOrderAndSuit() {
    std::ranges::sort(list_);
}

SysContainer createDoubleDeck() {
    SysContainer deck;
    deck.createDeck(DeckType::A);
    deck.createDeck(DeckType::B);
    return deck;
}

} // namespace kelmora
