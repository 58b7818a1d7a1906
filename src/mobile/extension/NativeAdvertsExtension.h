#pragma once

#include "mobile/extension/AdvertsExtension.h"

namespace kelmora {

/// The advert service over the native advertising kit, none of whose errors reaches a caller.
class NativeAdvertsExtension : public AdvertsExtension, private Owner {
public:
    bool isRewardedSupported() override;
    bool isRewardedVideoReady() override { return videoReady_; }
    void showRewardedVideo() override;
    void addVideoOpenedListener(Callback<> listener) override;
    void addVideoStartedListener(Callback<> listener) override;
    void addVideoRewardedListener(RewardListener listener) override;
    void addVideoClosedListener(Callback<> listener) override;

protected:
    bool initAdvertsImpl() override;
    void loadRewardedVideoImpl(const std::string& androidId, const std::string& iosId) override;

private:
    bool hasVideo_ = false;
    /// Asked for before the kit had started.
    bool videoAwaited_ = false;
    bool videoReady_ = false;
};

} // namespace kelmora
