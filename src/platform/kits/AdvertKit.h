#pragma once

#include "platform/core/Service.h"
#include "platform/core/Signal.h"

#include <string>

namespace kelmora {

/// The advert network and its one rewarded video. This form is not supported.
class AdvertKit : public Service<AdvertKit> {
public:
    virtual bool isPlatformSupported() const { return false; }
    virtual void initialisePlatform() {}

    virtual bool isRewardedSupported() const { return false; }
    /// Ends in `loaded` or `failed`.
    virtual void loadVideo(const std::string& /*unitId*/) {}
    virtual bool isVideoLoaded() const { return false; }
    /// `opened`, `started`, `rewarded` when it was watched to the end, then `closed`.
    virtual void showVideo() {}

    Signal<> loaded;
    Signal<int> failed;
    Signal<> opened;
    Signal<> started;
    /// The amount and the network's name for the reward.
    Signal<double, const std::string&> rewarded;
    Signal<> closed;
};

} // namespace kelmora
