#pragma once

#include <initializer_list>
#include <string_view>

namespace kelmora {

class Clip;

/// Shows the frame of the user's locale. `locales` are those of frames 2 and up; any other has frame 1.
void localizeLogo(Clip& logo, std::initializer_list<std::string_view> locales);

} // namespace kelmora
