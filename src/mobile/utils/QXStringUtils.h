#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Helpers for UTF-8 texts.
namespace kelmora::QXStringUtils {

std::string toLowerCase(std::string_view text);
std::string toUpperCase(std::string_view text);
/// "BURACO" becomes "Buraco".
std::string toNormalCase(std::string_view word);

std::string trim(std::string_view text);
std::string removeWhiteSpace(std::string_view text);
/// Keeps ASCII letters, digits and "_".
std::string removeInvalidCharacters(std::string_view text);
/// Keeps the digits.
std::string removeNotNumber(std::string_view text);
/// Replaces a fixed list of accented letters, on which most capitals are missing.
std::string removeAccents(std::string_view text);

/// `pattern` is a regular expression. For a literal text use `starts_with` and `ends_with`.
bool startsWith(const std::string& text, const std::string& pattern);
bool endsWith(const std::string& text, const std::string& pattern);

inline bool contains(std::string_view text, std::string_view part) {
    return text.find(part) != std::string_view::npos;
}
std::string replaceFirst(std::string text, std::string_view from, std::string_view to);
std::string replaceAll(std::string text, std::string_view from, std::string_view to);
/// Empty fields are kept, so there is always at least one.
std::vector<std::string> split(std::string_view text, std::string_view separator);
std::string join(const std::vector<std::string>& parts, std::string_view separator);

/// The number of characters.
std::size_t length(std::string_view text);
/// The first `count` characters.
std::string left(std::string_view text, std::size_t count);
/// At most `maxBytes` bytes, cut between two characters.
std::string truncate(std::string_view text, std::size_t maxBytes);

/// The integer at the start of the text, after any blanks: "12px" gives 12. None when there is none or it overflows.
std::optional<int> parseInt(std::string_view text);
/// The whole part with the digit grouping of the user's locale: "1.234.567".
std::string formatInt(double number);

} // namespace kelmora::QXStringUtils
