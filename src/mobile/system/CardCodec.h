#pragma once

#include <string>
#include <string_view>

// The two encodings of a card. The id is the text that tables and logs see: suit letter, two value digits, deck letter
// and two weight digits ("p10b09"). The code is (suit * 16 + value) * 2 + deck, so that ascending codes sort by suit,
// value (ace first) and deck. Every refusal is a std::invalid_argument that names the offending value.
namespace kelmora {

struct CardAttributes {
    int suit = 0;
    int value = 0;
    int deckType = 0;

    bool operator==(const CardAttributes&) const = default;
};

int getSuitAsInt(std::string_view letter);
std::string getSuitAsString(int suit);
int getDeckTypeAsInt(std::string_view letter);
std::string getDeckTypeAsString(int deckType);

/// Reads the first four characters of an id; value digits that are no number read as 0.
CardAttributes getCardAttributesAsIntWithId(std::string_view id);
int encodeCard(int suit, int value, int deckType);
int encodeCardWithId(std::string_view id);

constexpr int decodeSuit(int code) {
    return (code >> 5) & 7;
}
constexpr int decodeValue(int code) {
    return (code >> 1) & 15;
}
constexpr int decodeDeckType(int code) {
    return code & 1;
}
constexpr CardAttributes decodeCard(int code) {
    return {decodeSuit(code), decodeValue(code), decodeDeckType(code)};
}

} // namespace kelmora
