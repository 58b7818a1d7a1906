#pragma once

#include "platform/core/Owner.h"
#include "platform/display/Image.h"

#include <functional>

namespace kelmora {

/// None when the address is no web address or has no picture.
struct DownloadedPicture : std::optional<Image> {
    /// The site had no time for it, so it may come when it is asked for again.
    bool givenUp = false;
};

/// Fetches one of the portal's own pictures, and keeps its file for when a screen asks again. One larger than `maxSide`
/// comes scaled down.
void downloadPicture(const std::string& address, Callback<const std::optional<Image>&> done,
                     std::optional<int> maxSide = {});

/// Fetches a player's photo, which may change at any time. Each host is asked for a few at a time; one that is no
/// longer `wanted` when its turn comes is given up.
void downloadPhoto(const std::string& address, Callback<const DownloadedPicture&> done, int maxSide,
                   std::function<bool()> wanted = {});

} // namespace kelmora
