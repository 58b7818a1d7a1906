#pragma once

#include <algorithm>
#include <string_view>

namespace kelmora {

/// For names and other ASCII words, not for texts that a user reads.
constexpr bool equalsIgnoringCase(std::string_view left, std::string_view right) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c; };
    return std::equal(left.begin(), left.end(), right.begin(), right.end(),
                      [&](char a, char b) { return lower(a) == lower(b); });
}

} // namespace kelmora
