#pragma once

#include "platform/core/Signal.h"
#include "platform/time/Scheduler.h"

namespace kelmora {

class Image;
class PhotoSource;
struct PhotoResult;

/// Gets a new picture for the user's avatar from the camera or the gallery, asking for the permission first. A new
/// request replaces one that is still unanswered.
class CameraHandler : public Owner {
public:
    void launchCameraUI();
    void launchImageBrowser();

    Signal<const Image&> complete;
    /// The device has no such source.
    Signal<> cancel;

private:
    /// Drops the earlier request. False, after `cancel`, when the device lacks the source.
    bool begin(const PhotoSource& source);
    void openGallery();
    void onPicture(const PhotoResult& result);

    bool galleryUsed_ = false;
};

} // namespace kelmora
