/*
 * Converts cards between text ids and integer codes. Suit and deck letters are numbered by their
 * place in a string, in both directions. An id is first cut into fields, and the numbers then pass
 * the range checks of encodeCard, so a malformed id is refused on the way to a code.
 */
#include "mobile/system/CardCodec.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace kelmora {
namespace {

/// A set of one-letter names, numbered by their place.
struct Letters {
    std::string_view letters;
    const char* refusal;

    int numberOf(std::string_view letter) const {
        // The length check is needed because find also succeeds for an empty text, at place 0, and
        // for a run such as "op".
        const auto place = letters.find(letter);
        if (letter.size() != 1 || place == std::string_view::npos)
            throw std::invalid_argument(refusal + std::string(letter));
        return static_cast<int>(place);
    }

    std::string letterOf(int number) const {
        if (number < 0 || number >= std::ssize(letters))
            throw std::invalid_argument(refusal + std::to_string(number));
        return std::string(1, letters[static_cast<std::size_t>(number)]);
    }
};

constexpr Letters SUIT_LETTERS{"cope", "Invalid suit: "};
constexpr Letters DECK_LETTERS{"ab", "Deck type not valid: "};

std::string_view field(std::string_view id, std::size_t from, std::size_t length) {
    // substr throws std::out_of_range for a start beyond the end; the clamp makes a short id yield
    // an empty field instead.
    return id.substr(std::min(from, id.size()), length);
}

void requireRange(int number, int lowest, int highest, const char* refusal) {
    if (number < lowest || number > highest)
        throw std::invalid_argument(refusal + std::to_string(number));
}

} // namespace

int getSuitAsInt(std::string_view letter) {
    return SUIT_LETTERS.numberOf(letter);
}

std::string getSuitAsString(int suit) {
    return SUIT_LETTERS.letterOf(suit);
}

int getDeckTypeAsInt(std::string_view letter) {
    return DECK_LETTERS.numberOf(letter);
}

std::string getDeckTypeAsString(int deckType) {
    return DECK_LETTERS.letterOf(deckType);
}

CardAttributes getCardAttributesAsIntWithId(std::string_view id) {
    const auto digits = field(id, 1, 2);
    int value = 0;
    // Both characters must be consumed: "1x" would parse as 1 but stops early, so it reads as 0.
    if (std::from_chars(digits.data(), digits.data() + digits.size(), value).ptr != digits.data() + digits.size())
        value = 0;
    return {getSuitAsInt(field(id, 0, 1)), value, getDeckTypeAsInt(field(id, 3, 1))};
}

int encodeCard(int suit, int value, int deckType) {
    requireRange(suit, 0, 4, "Wrong suit: "); // Suit 4 has a code but no letter.
    requireRange(value, 1, 13, "Wrong value: ");
    requireRange(deckType, 0, 1, "Wrong deck type: ");
    // "p10b09" has suit 2, value 10 and deck 1, which gives (32 + 10) * 2 + 1 = 85. Values up to
    // 13 fit the four bits that decodeValue masks.
    return (suit * 16 + value) * 2 + deckType;
}

int encodeCardWithId(std::string_view id) {
    // Unreadable digits arrive here as value 0, which encodeCard refuses.
    const auto [suit, value, deckType] = getCardAttributesAsIntWithId(id);
    return encodeCard(suit, value, deckType);
}

} // namespace kelmora
