#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

/// A logo for dark ground: drawn, or fetched from the site for a game outside the grid, or else empty.
std::shared_ptr<Clip> gameLogo(const std::string& gameType);

} // namespace kelmora
