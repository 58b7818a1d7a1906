#include "mobile/graphics/account/BrandLogo.h"

#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Clip.h"

namespace kelmora {

void localizeLogo(Clip& logo, std::initializer_list<std::string_view> locales) {
    const auto found = std::ranges::find(locales, ResourceBundle::getUserPreferredLocale());
    logo.gotoAndStop(found == locales.end() ? 1 : 2 + static_cast<int>(found - locales.begin()));
}

} // namespace kelmora
