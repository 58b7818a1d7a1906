#pragma once

#include "mobile/system/CardCodec.h"

#include <array>
#include <compare>
#include <cstdint>
#include <span>
#include <vector>

namespace kelmora {

/// In code order; the letters are "c", "o", "p" and "e".
enum class Suit : std::uint8_t { Hearts, Diamonds, Clubs, Spades };
inline constexpr std::array ALL_SUITS{Suit::Hearts, Suit::Diamonds, Suit::Clubs, Suit::Spades};

/// Tells the two decks of a double deck apart.
enum class DeckType : std::uint8_t { A, B };

/// One card of a double deck: a value that holds its code and compares in code order.
class SysCard {
public:
    static constexpr int ACE = 1;
    static constexpr int JACK = 11;
    static constexpr int QUEEN = 12;
    static constexpr int KING = 13;

    /// The ace of hearts of deck "a".
    constexpr SysCard() = default;
    SysCard(int value, Suit suit, DeckType deckType);
    /// The card an id names; throws for a text that names none.
    explicit SysCard(std::string_view id);
    /// Throws for a code that names no card.
    static SysCard fromCode(int code);
    /// Stands for "no card", as on top of an empty pile. No real card equals it.
    static constexpr SysCard blank() {
        SysCard card;
        card.cardEncoded_ = 0;
        return card;
    }

    constexpr int getValue() const { return decodeValue(cardEncoded_); }
    constexpr Suit getSuit() const { return static_cast<Suit>(getSuitAsInt()); }
    constexpr int getSuitAsInt() const { return decodeSuit(cardEncoded_); }
    constexpr DeckType getDecktype() const { return static_cast<DeckType>(decodeDeckType(cardEncoded_)); }
    /// The rank with the ace above the king: 1 for a two, 13 for an ace.
    constexpr int getWeight() const { return getValue() > ACE ? getValue() - 1 : KING; }
    constexpr int getCardAsInt() const { return cardEncoded_; }
    std::string getCardId() const;

    /// The same value and suit, from either deck.
    constexpr bool hasSameFace(SysCard other) const { return cardEncoded_ >> 1 == other.cardEncoded_ >> 1; }

    constexpr auto operator<=>(const SysCard&) const = default;

private:
    std::uint8_t cardEncoded_ = 2;
};

using Cards = std::vector<SysCard>;
using CardSpan = std::span<const SysCard>;
using CardIds = std::vector<std::string>;

Cards createCardsWithStringArr(const CardIds& ids);
CardIds getIdsFromCards(CardSpan cards);
/// The ids separated by commas, as logs show them.
std::string joinCardIds(CardSpan cards);

} // namespace kelmora
