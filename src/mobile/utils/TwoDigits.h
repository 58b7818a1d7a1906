#pragma once

#include <string>

namespace kelmora {

/// "07" for 7, as in clock times and card ids.
inline std::string twoDigits(int number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}

} // namespace kelmora
