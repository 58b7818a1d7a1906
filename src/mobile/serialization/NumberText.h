#pragma once

#include <string>
#include <string_view>

namespace kelmora {

/// The shortest text that reads back as the number, whatever the locale: "3", "0.5", "NaN", "-Infinity".
std::string numberText(double number);

/// A decimal or "0x" number with optional blanks around it. The empty text is 0, anything else NaN.
double parseNumber(std::string_view text);

} // namespace kelmora
