#pragma once

#include <optional>
#include <string>

namespace kelmora {

/// Where a player's picture is: a packaged file ("res/...") or a web address. None for the default drawing.
std::optional<std::string> avatarAddress(const std::string& nick, const std::optional<std::string>& avatarName);

} // namespace kelmora
