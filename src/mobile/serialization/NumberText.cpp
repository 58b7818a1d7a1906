/*
 * Converts between doubles and their text form through the standard to_chars and from_chars, which
 * ignore the locale.
 */
#include "mobile/serialization/NumberText.h"

#include <array>
#include <charconv>
#include <cmath>
#include <limits>

namespace kelmora {

std::string numberText(double number) {
    if (std::isnan(number)) {
        return "NaN";
    }
    if (std::isinf(number)) {
        return number < 0 ? "-Infinity" : "Infinity";
    }
    // Catches negative zero too, which would otherwise print as "-0".
    if (number == 0) {
        return "0";
    }
    // Very small and very large numbers take an exponent: 0.5 stays "0.5", while 1e21 becomes
    // "1e+21".
    const bool plain = std::abs(number) >= 1e-6 && std::abs(number) < 1e21;
    const auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
    std::array<char, 48> digits{};
    return {digits.data(), std::to_chars(digits.data(), digits.data() + digits.size(), number, format).ptr};
}

double parseNumber(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n";
    const auto first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) {
        return 0;
    }
    text = text.substr(first, text.find_last_not_of(blanks) - first + 1);
    // from_chars accepts neither a leading plus nor a "0x" prefix, so both are cut off first:
    // "0x1F" is read as hex "1F" and gives 31.
    if (text.starts_with('+')) {
        text.remove_prefix(1);
    }
    const bool hex = text.starts_with("0x") || text.starts_with("0X");
    text.remove_prefix(hex ? 2 : 0);
    double number = 0;
    const char* end = text.data() + text.size();
    const auto read =
        std::from_chars(text.data(), end, number, hex ? std::chars_format::hex : std::chars_format::general);
    // The whole text must be consumed: "12px" stops at "p" and gives NaN, as does a number out of
    // range.
    return read.ec == std::errc() && read.ptr == end ? number : std::numeric_limits<double>::quiet_NaN();
}

} // namespace kelmora
