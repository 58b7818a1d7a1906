#pragma once

#include "platform/core/Owner.h"
#include "platform/display/Image.h"

namespace kelmora {

/// `done` gets none when the address is no web address or has no picture. One larger than `maxSide` comes
/// scaled down. Each host is asked for a few at a time.
void downloadPicture(const std::string& address, Callback<const std::optional<Image>&> done,
                     std::optional<int> maxSide = {});

} // namespace kelmora
