/*
 * Reads whitespace-separated hexadecimal numbers into bytes, stopping at the end or at the first
 * token that is not hexadecimal.
 */
#pragma once

#include "platform/core/Bytes.h"

#include <sstream>
#include <string>

namespace kelmora::test {

/// The bytes of "00 45 FF".
inline Bytes hex(const std::string& text) {
    Bytes bytes;
    std::istringstream in(text);
    for (unsigned byte = 0; in >> std::hex >> byte;) {
        bytes.push_back(static_cast<std::uint8_t>(byte));
    }
    return bytes;
}

} // namespace kelmora::test
