#pragma once

#include "platform/core/Owner.h"
#include "platform/display/Image.h"

namespace kelmora {

/// `done` gets none when the address is no web address or has no picture.
void downloadPicture(const std::string& address, Callback<const std::optional<Image>&> done);

} // namespace kelmora
