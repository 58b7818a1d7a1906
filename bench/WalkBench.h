#pragma once

#include <string>

namespace kelmora {

/// Walks from the splash into that game, painting every frame on a screen of `size` ("1920x1080"), and prints what the
/// frames cost. It needs a process in which nothing has been drawn yet.
void walkInto(const std::string& game, const std::string& size);

} // namespace kelmora
