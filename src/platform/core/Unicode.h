#pragma once

#include <string>
#include <string_view>

/// UTF-8 text, the same in every locale.
namespace kelmora::unicode {

std::string toLower(std::string_view text);
std::string toUpper(std::string_view text);

/// Cut at `maxBytes`, which lies between two characters, or before the flag, family or accented letter that is there.
std::string truncate(std::string_view text, std::size_t maxBytes);

} // namespace kelmora::unicode
