#pragma once

#include "mobile/system/SysCard.h"

#include <bitset>
#include <optional>

namespace kelmora {

class RandomSource;

/// An ordered heap of cards (a pile, a hand, a meld), from the bottom to the top.
class SysContainer {
public:
    /// Which values a deck holds: bit 0 is the ace, bit 12 the king.
    using Values = std::bitset<13>;
    static constexpr Values ALL_VALUES{0x1fff};

    SysContainer() = default;
    explicit SysContainer(Cards cards) : list_(std::move(cards)) {}

    const Cards& getCards() const { return list_; }
    CardIds getCardsId() const { return getIdsFromCards(list_); }
    int getLenght() const { return static_cast<int>(list_.size()); }
    bool isEmpty() const { return list_.empty(); }
    bool containsCard(SysCard card) const;
    /// The blank card when the container is empty.
    SysCard getTopCard() const { return list_.empty() ? SysCard::blank() : list_.back(); }
    /// The topmost card of that suit and value; an absent one matches any.
    std::optional<SysCard> getFirstCard(std::optional<Suit> suit, std::optional<int> value) const;

    void addCard(SysCard card) { list_.push_back(card); }
    void addCards(CardSpan cards) { list_.insert(list_.end(), cards.begin(), cards.end()); }
    void keepJustTheseCards(CardSpan cards) { list_.assign(cards.begin(), cards.end()); }
    /// The blank card when the container is empty.
    SysCard removeTopCard();
    /// Removes the lowest entry of that card; false when there is none.
    bool removeCard(SysCard card);
    bool removeCardWithId(std::string_view id) { return removeCard(SysCard(id)); }
    /// Passes over absent cards.
    void removeCards(CardSpan cards);
    void clear() { list_.clear(); }

    /// Adds one deck: diamonds, spades, hearts and clubs, each from the ace to the king.
    void createDeck(DeckType deckType, Values values = ALL_VALUES);
    void randomizeCards(RandomSource& random);
    /// Rigs a deck that is about to be dealt from the top, one card a seat, so that the seat at `playerPosition`
    /// receives these cards in this order. Throws for a card that is absent or that the deal would never reach.
    void preparePlayerHand(const CardIds& cardIds, int numberOfHands, int playerPosition);
    void sortByOrderAndSuit();

    bool operator==(const SysContainer&) const = default;

private:
    Cards list_;
};

/// The 104 cards, unshuffled: deck "a" below deck "b".
SysContainer createDoubleDeck();

} // namespace kelmora
