#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// Digests and codecs. Binary data travels in strings.
namespace kelmora::crypto {

/// The 32 bytes of the digest.
std::string hmacSha256(std::string_view key, std::string_view message);
/// Standard alphabet, padded.
std::string toBase64(std::string_view bytes);
/// Upper case.
std::string toHex(std::string_view bytes);
/// From the system's generator, which no seed can repeat: for keys that must not be guessed.
std::string randomBytes(std::size_t count);

} // namespace kelmora::crypto
