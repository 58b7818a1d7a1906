#pragma once

#include <string_view>

// What the tables read of a card id ("p10b09"). Unlike the engines' CardCodec they meet jokers, and take any text.
namespace kelmora {

/// Whether the text has a suit letter and two value digits.
constexpr bool isCardId(std::string_view id) {
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    return id.size() >= 3 && isDigit(id[1]) && isDigit(id[2]);
}

inline constexpr char NO_SUIT = '\0';

/// The suit's letter, or a joker's.
constexpr char cardSuit(std::string_view id) {
    return id.empty() ? NO_SUIT : id.front();
}

/// 1 for an ace and 13 for a king; 0 for a printed joker and for a text that is no id.
constexpr int cardRank(std::string_view id) {
    return isCardId(id) ? (id[1] - '0') * 10 + (id[2] - '0') : 0;
}

} // namespace kelmora
