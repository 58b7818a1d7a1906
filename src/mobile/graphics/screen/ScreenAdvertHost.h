#pragma once

#include "mobile/extension/AdvertsExtension.h"

namespace kelmora {

/// Tells the advert service what is on the screen.
class ScreenAdvertHost : public AdvertHost {
public:
    bool admitsAdverts() const override;
    void layOutBottomBar(bool withBanner) override;
};

} // namespace kelmora
