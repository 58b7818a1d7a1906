#pragma once

#include <string>
#include <string_view>

/// Letter case of UTF-8 text, the same in every locale.
namespace kelmora::unicode {

std::string toLower(std::string_view text);
std::string toUpper(std::string_view text);

} // namespace kelmora::unicode
