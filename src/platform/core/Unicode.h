#pragma once

#include <string>
#include <string_view>

/// UTF-8 text, the same in every locale.
namespace kelmora::unicode {

std::string toLower(std::string_view text);
std::string toUpper(std::string_view text);

/// The first `count` signs. A flag, a family or a letter with its accent is one, of however many characters.
std::string firstSigns(std::string_view text, int count);

} // namespace kelmora::unicode
