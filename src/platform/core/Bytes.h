#pragma once

#include <cstdint>
#include <vector>

namespace kelmora {

using Bytes = std::vector<std::uint8_t>;

} // namespace kelmora
