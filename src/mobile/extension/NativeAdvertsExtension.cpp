/*
 * Connects the app's rewarded videos to the advertising kit. The start settles `hasVideo_`; a load
 * requested earlier is only remembered, then issued at the end of the start. The kit's loaded
 * signal raises `videoReady_`, and showing a video clears it.
 */
#include "mobile/extension/NativeAdvertsExtension.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/extension/KitCall.h"
#include "mobile/extension/NativeExtensionConfig.h"
#include "platform/kits/AdvertKit.h"

namespace kelmora {

bool NativeAdvertsExtension::initAdvertsImpl() {
    AdvertKit& kit = AdvertKit::get();
    bool started = false;
    callKit("Starting the adverts", [&] {
        NativeExtensionConfig::initNativeExtensions();
        if (kit.isPlatformSupported())
            kit.initialisePlatform();
        // Reached on an unsupported platform too; only an exception leaves `started` false.
        started = true;
    });
    hasVideo_ = started && isRewardedSupported();
    if (!hasVideo_)
        return started;
    kit.loaded.connect(own([this] { videoReady_ = true; }));
    kit.failed.connect(own([](int code) { ExtensionManager::log("Rewarded video error " + std::to_string(code)); }));
    // Comes after the connections above, so the reply to this load finds its listener.
    if (videoAwaited_)
        loadRewardedVideo();
    return true;
}

bool NativeAdvertsExtension::isRewardedSupported() {
    bool supported = false;
    callKit("Asking for rewarded videos", [&] { supported = AdvertKit::get().isRewardedSupported(); });
    return supported;
}

void NativeAdvertsExtension::loadRewardedVideoImpl(const std::string&, const std::string&) {
    // Also clears the mark when the remembered load is finally issued.
    videoAwaited_ = !hasVideo_;
    if (hasVideo_)
        callKit("Loading a video", [this] { AdvertKit::get().loadVideo(getAdRewardedUnitId()); });
}

void NativeAdvertsExtension::showRewardedVideo() {
    callKit("Showing a video", [this] {
        if (!hasVideo_ || !isRewardedSupported() || !AdvertKit::get().isVideoLoaded())
            return;
        AdvertKit::get().showVideo();
        // Stays behind `showVideo`, so a video that fails to show with an exception still counts
        // as ready.
        videoReady_ = false;
    });
}

void NativeAdvertsExtension::addVideoOpenedListener(Callback<> listener) {
    // Not wrapped in `own`, so unlike the loaded and failed handlers this listener is not tied to
    // this object.
    AdvertKit::get().opened.connect(std::move(listener));
}

void NativeAdvertsExtension::addVideoStartedListener(Callback<> listener) {
    AdvertKit::get().started.connect(std::move(listener));
}

void NativeAdvertsExtension::addVideoRewardedListener(RewardListener listener) {
    AdvertKit::get().rewarded.connect(std::move(listener));
}

void NativeAdvertsExtension::addVideoClosedListener(Callback<> listener) {
    AdvertKit::get().closed.connect(std::move(listener));
}

} // namespace kelmora
