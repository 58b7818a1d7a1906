#include "mobile/extension/NativeAdvertsExtension.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/extension/KitCall.h"
#include "mobile/extension/NativeExtensionConfig.h"
#include "platform/kits/AdvertKit.h"

namespace kelmora {

void NativeAdvertsExtension::initAdvertsImpl() {
    NativeExtensionConfig::initNativeExtensions();
    AdvertKit& kit = AdvertKit::get();
    if (kit.isPlatformSupported())
        kit.initialisePlatform();
    hasVideo_ = isRewardedSupported();
    if (!hasVideo_)
        return;
    kit.loaded.connect(own([this] { videoReady_ = true; }));
    kit.failed.connect(own([](int code) { ExtensionManager::log("Rewarded video error " + std::to_string(code)); }));
}

bool NativeAdvertsExtension::isRewardedSupported() {
    bool supported = false;
    callKit("Asking for rewarded videos", [&] { supported = AdvertKit::get().isRewardedSupported(); });
    return supported;
}

void NativeAdvertsExtension::loadRewardedVideoImpl(const std::string&, const std::string&) {
    if (hasVideo_)
        callKit("Loading a video", [this] { AdvertKit::get().loadVideo(getAdRewardedUnitId()); });
}

void NativeAdvertsExtension::showRewardedVideo() {
    callKit("Showing a video", [this] {
        if (!hasVideo_ || !isRewardedSupported() || !AdvertKit::get().isVideoLoaded())
            return;
        AdvertKit::get().showVideo();
        videoReady_ = false;
    });
}

void NativeAdvertsExtension::addVideoOpenedListener(Callback<> listener) {
    if (hasVideo_)
        AdvertKit::get().opened.connect(std::move(listener));
}

void NativeAdvertsExtension::addVideoStartedListener(Callback<> listener) {
    if (hasVideo_)
        AdvertKit::get().started.connect(std::move(listener));
}

void NativeAdvertsExtension::addVideoRewardedListener(RewardListener listener) {
    if (hasVideo_)
        AdvertKit::get().rewarded.connect(std::move(listener));
}

void NativeAdvertsExtension::addVideoClosedListener(Callback<> listener) {
    if (hasVideo_)
        AdvertKit::get().closed.connect(std::move(listener));
}

} // namespace kelmora
