#pragma once

#include "mobile/extension/AdvertsExtension.h"

namespace kelmora {

/// The advert service over the native advertising kit. Once it is set up, no error of the kit reaches a caller.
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
    void initAdvertsImpl() override;
    void loadRewardedVideoImpl(const std::string& androidId, const std::string& iosId) override;

private:
    bool hasVideo_ = false;
    bool videoReady_ = false;
};

} // namespace kelmora
