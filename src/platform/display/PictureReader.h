#pragma once

#include "platform/display/Image.h"

namespace kelmora {

/// Reads a PNG or JPEG file that may come from anybody; none for anything damaged, too large or too slow to read. A
/// picture larger than `maxSide` is scaled down on the way. Without it, that is PHOTO_SIDE, and a screenshot or photo
/// of twice the size is still read.
std::optional<Image> readPicture(std::span<const std::uint8_t> file, int maxPixels, std::optional<int> maxSide = {});

} // namespace kelmora
