#pragma once

#include "platform/core/Owner.h"
#include "platform/core/Service.h"

#include <optional>

namespace kelmora {

/// What the advert service needs of the screens, which lie above it. The shell installs the real one.
class AdvertHost : public Service<AdvertHost> {
public:
    virtual bool admitsAdverts() const { return false; }
    virtual void layOutBottomBar(bool /*withBanner*/) {}
};

/// The advert service: the rules around the rewarded video. This base has no kit behind it. Banners and interstitials
/// are never displayed; their operations only keep the bottom bar in place.
class AdvertsExtension {
public:
    /// The amount and the network's name for the reward.
    using RewardListener = Callback<double, const std::string&>;

    struct BannerSize {
        double width = 0;
        double height = 0;
    };

    virtual ~AdvertsExtension() = default;

    /// The second step of construction. It starts the kit, and each further call tries again until that worked.
    void init();

    static bool canShowAdOnCurrentScreen();

    void loadRewardedVideo();
    std::string getAdRewardedUnitId() const;
    virtual bool isRewardedSupported() { return false; }
    virtual bool isRewardedVideoReady() { return false; }
    virtual void showRewardedVideo() {}
    virtual void addVideoOpenedListener(Callback<> /*listener*/) {}
    virtual void addVideoStartedListener(Callback<> /*listener*/) {}
    virtual void addVideoRewardedListener(RewardListener /*listener*/) {}
    virtual void addVideoClosedListener(Callback<> /*listener*/) {}

    void showAd() { layOutBottomBar(true); }
    void destroyAd() { layOutBottomBar(false); }
    void setGlobalBannerEnabled(bool enabled) { globalBannerEnabled_ = enabled; }
    bool isGlobalBannerEnabled() const { return globalBannerEnabled_; }
    bool isBannerVisible() const { return false; }
    std::optional<BannerSize> getBannerDimension() const { return std::nullopt; }

    static bool canShowAd(bool /*isInterstitial*/ = false) { return false; }
    bool showAdInterestitial(bool /*inGame*/ = false) { return false; }
    void loadInterstititalToUseLater(bool /*inGame*/ = false) {}
    void interestialOnCloseCallBack(Callback<> callback) { onInterstitialClosed_ = std::move(callback); }
    void onCloseInterestial();

protected:
    /// Tells whether the kit started.
    virtual bool initAdvertsImpl() { return true; }
    virtual void loadRewardedVideoImpl(const std::string& /*androidId*/, const std::string& /*iosId*/) {}

private:
    void layOutBottomBar(bool withBanner) const;

    bool started_ = false;
    std::string rewardedUnitId_;
    bool globalBannerEnabled_ = true;
    Callback<> onInterstitialClosed_;
};

} // namespace kelmora
