/*
 * Handles UTF-8 texts byte by byte, and leaves changes of case and the grouping of digits to the
 * platform. Characters are told apart by their first byte, because bytes of the form 10xxxxxx only
 * continue one; counting and cutting both rest on this. Replacing all occurrences is a split
 * followed by a join, and the accent table is applied through it.
 */
#include "mobile/utils/QXStringUtils.h"

#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Unicode.h"
#include "platform/device/LocaleFormat.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <regex>

namespace kelmora::QXStringUtils {
namespace {

// ASCII blanks only, so a no-break space survives both trimming and the removal of white space.
constexpr std::string_view WHITE_SPACE = " \t\n\r\f";

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

// True for 0x80 to 0xBF: "é" is the bytes C3 A9, of which A9 continues the character.
bool continuesCharacter(char c) {
    return (static_cast<unsigned char>(c) & 0xC0) == 0x80;
}

// The predicate sees single bytes. One that accepts only ASCII drops an "é" whole, and one that
// rejects only ASCII keeps it whole, so no character is left in halves.
template <class Predicate>
std::string keepOnly(std::string_view text, Predicate keep) {
    std::string kept;
    std::ranges::copy_if(text, std::back_inserter(kept), keep);
    return kept;
}

} // namespace

std::string toLowerCase(std::string_view text) {
    return unicode::toLower(text);
}

std::string toUpperCase(std::string_view text) {
    return unicode::toUpper(text);
}

std::string toNormalCase(std::string_view word) {
    const std::string first = left(word, 1);
    // The first character may take several bytes, so the rest begins at its size and not at 1:
    // "éCOLE" gives "É" and "cole".
    return toUpperCase(first) + toLowerCase(word.substr(first.size()));
}

std::string trim(std::string_view text) {
    const auto first = text.find_first_not_of(WHITE_SPACE);
    // With nothing but blanks `first` is npos, and substr would throw.
    if (first == std::string_view::npos) {
        return {};
    }
    return std::string(text.substr(first, text.find_last_not_of(WHITE_SPACE) - first + 1));
}

std::string removeWhiteSpace(std::string_view text) {
    return keepOnly(text, [](char c) { return WHITE_SPACE.find(c) == std::string_view::npos; });
}

std::string removeInvalidCharacters(std::string_view text) {
    return keepOnly(text,
                    [](char c) { return isDigit(c) || c == '_' || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); });
}

std::string removeNotNumber(std::string_view text) {
    return keepOnly(text, isDigit);
}

std::string removeAccents(std::string_view text) {
    static constexpr std::array<std::pair<std::string_view, std::string_view>, 17> replacements{{
        {"Ç", "C"},
        {"ç", "c"},
        {"üûúù", "u"},
        {"éêëè", "e"},
        {"âäàåáã", "a"},
        {"ïîìí", "i"},
        {"ÄÅ", "A"},
        {"É", "E"},
        {"æ", "ae"},
        {"Æ", "Ae"},
        {"ôöòóõ", "o"},
        {"Ü", "U"},
        {"ÿ", "y"},
        {"Ö", "O"},
        {"ñ", "n"},
        {"Ñ", "N"},
        {"œ", "oe"},
    }};
    // Each accented letter in the table takes two bytes in UTF-8, so a row is walked in steps of
    // two. A letter of another length, added to a row, would be cut apart.
    constexpr std::size_t bytesPerLetter = 2;
    std::string plain(text);
    for (const auto& [letters, replacement] : replacements) {
        for (std::size_t i = 0; i < letters.size(); i += bytesPerLetter) {
            plain = replaceAll(std::move(plain), letters.substr(i, bytesPerLetter), replacement);
        }
    }
    return plain;
}

bool startsWith(const std::string& text, const std::string& pattern) {
    // The flag pins the match to the start of the text. A malformed pattern throws
    // std::regex_error, here and in endsWith.
    return std::regex_search(text, std::regex(pattern), std::regex_constants::match_continuous);
}

bool endsWith(const std::string& text, const std::string& pattern) {
    // The group makes "$" apply to the whole pattern; without it "a|b" would also match an "a" in
    // the middle.
    return std::regex_search(text, std::regex("(?:" + pattern + ")$"));
}

std::string replaceFirst(std::string text, std::string_view from, std::string_view to) {
    if (const auto at = text.find(from); at != std::string::npos) {
        text.replace(at, from.size(), to);
    }
    return text;
}

// Goes over the text once, so a `to` that contains `from` is not replaced again. An empty `from`
// changes nothing, as split then returns the text as its one field.
std::string replaceAll(std::string text, std::string_view from, std::string_view to) {
    if (!contains(text, from)) {
        return text;
    }
    return join(split(text, from), to);
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> fields;
    // An empty separator would be found at 0 for ever, hence the test. "a,,b" split at "," gives
    // "a", "" and "b".
    for (auto at = text.find(separator); at != std::string_view::npos && !separator.empty();
         at = text.find(separator)) {
        fields.emplace_back(text.substr(0, at));
        text.remove_prefix(at + separator.size());
    }
    fields.emplace_back(text);
    return fields;
}

std::string join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string text;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        text.append(i == 0 ? "" : separator).append(parts[i]);
    }
    return text;
}

std::size_t length(std::string_view text) {
    return text.size() - static_cast<std::size_t>(std::ranges::count_if(text, continuesCharacter));
}

std::string left(std::string_view text, std::size_t count) {
    std::size_t end = 0;
    // Continuing bytes do not use up `count`, so the cut falls before the next first byte. For
    // "éa" and 1, C3 uses the count, A9 is free, and "a" ends the loop.
    while (end < text.size() && (continuesCharacter(text[end]) || count-- > 0)) {
        ++end;
    }
    return std::string(text.substr(0, end));
}

std::string truncate(std::string_view text, std::size_t maxBytes) {
    // Steps back while the first byte to be dropped continues a character: "aé" cut at 2 would
    // split the "é", so it gives "a".
    while (maxBytes > 0 && maxBytes < text.size() && continuesCharacter(text[maxBytes])) {
        --maxBytes;
    }
    return std::string(text.substr(0, maxBytes));
}

std::optional<int> parseInt(std::string_view text) {
    const std::string digits = trim(text);
    int number = 0;
    // from_chars accepts a minus sign but no plus sign, so a plus is skipped by hand.
    const char* start = digits.data() + (digits.starts_with('+') ? 1 : 0);
    if (std::from_chars(start, digits.data() + digits.size(), number).ec != std::errc()) {
        return std::nullopt;
    }
    return number;
}

std::string formatInt(double number) {
    return formatInteger(Value(number).toInt(), ResourceBundle::getUserPreferredLocale());
}

} // namespace kelmora::QXStringUtils
