#pragma once

#include "platform/core/Bytes.h"

#include <filesystem>
#include <optional>
#include <span>

namespace kelmora::files {

/// None when the file is missing or cannot be read.
std::optional<Bytes> read(const std::filesystem::path& path);

/// Replaces the file whole or not at all, readable by its owner only, making its folder when needed.
/// Throws std::runtime_error with the reason.
void writeAtomically(const std::filesystem::path& path, std::span<const std::uint8_t> bytes);

} // namespace kelmora::files
