/*
 * Fetches a picture from the camera or the gallery and hands it on decoded through `complete`.
 * Both entry points pass through begin, then open the source at once if the permission is there or
 * ask for it first. The answers return through callbacks made with own, which begin cancels when
 * the next request starts. Both sources end in onPicture, which sorts cancelled, failed,
 * undecodable and good results.
 */
#include "mobile/graphics/component/CameraHandler.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/PhotoSource.h"
#include "platform/display/Image.h"

namespace kelmora {

namespace {

/// A refusal quicker than this came from the system's settings, with nobody asked.
constexpr Instant QUICKEST_ANSWER = 300ms;

std::string nameOf(Permission permission) {
    return permission == Permission::Granted ? "granted" : permission == Permission::Denied ? "denied" : "unknown";
}

// The time since the request picks the text. With the key "photosAccessDeny", a refusal after 100
// ms shows "photosAccessDeny2" and turns the OK button into a way to the settings; one after two
// seconds shows the plain text and leaves the button as it is.
void explainRefusal(const std::string& key, Instant asked) {
    const bool bySettings = Scheduler::getInstance().now() - asked < QUICKEST_ANSWER;
    Dialogs::closeChoiceOverlay();
    const auto box = Dialogs::showOverlay(bySettings ? tr(key + "2", Edition::getAppName()) : tr(key));
    if (!bySettings)
        return;
    box->okButton().setLabel(tr("txtPermissionButton"));
    box->okButton().onTap(box->own([] { RateUtils::openSettings(); }));
}

} // namespace

void CameraHandler::launchCameraUI() {
    Camera& camera = Camera::get();
    if (!begin(camera))
        return;
    const auto open = [this, &camera] { camera.open(own(&CameraHandler::onPicture)); };
    if (camera.permission() == Permission::Granted)
        return open();
    // The callback holds its own copy of `open`, since the answer may come after this method has
    // returned. The start time is taken before the request goes out.
    camera.requestPermission(own([open, asked = Scheduler::getInstance().now()](Permission answer) {
        answer == Permission::Granted ? open() : explainRefusal("photosAccessDeny", asked);
    }));
}

void CameraHandler::launchImageBrowser() {
    Gallery& gallery = Gallery::get();
    if (!begin(gallery))
        return;
    const std::string status = nameOf(gallery.permission());
    QXMESharedController::log("requestGaleryPermission true " + status + " " + nameOf(Camera::get().permission()));
    // Logged once for each handler, however often the gallery is opened.
    if (!std::exchange(galleryUsed_, true))
        QXMESharedController::log("requestGaleryPermission cameraRoll created");
    if (gallery.permission() == Permission::Granted)
        return openGallery();

    QXMESharedController::log("requestGaleryPermission permition not granted: " + status);
    QXMESharedController::log("requestPermission");
    gallery.requestPermission(own([this, asked = Scheduler::getInstance().now()](Permission answer) {
        const bool granted = answer == Permission::Granted;
        QXMESharedController::log((granted ? "permission granted " : "permission denied ") + nameOf(answer));
        granted ? openGallery() : explainRefusal("galleryAccessDeny", asked);
    }));
}

bool CameraHandler::begin(const PhotoSource& source) {
    // This has to run before the new callbacks are made, or it would drop them as well. An earlier
    // request is dropped even if the new source turns out to be unsupported.
    cancelCallbacks();
    if (!source.isSupported())
        cancel.emit();
    return source.isSupported();
}

void CameraHandler::openGallery() {
    Gallery::get().open(own([this](const PhotoResult& result) {
        if (result.outcome == PhotoResult::Outcome::Picked) {
            // The picture always comes with the answer, never later.
            QXMESharedController::log("imageSelected false");
            QXMESharedController::log("Synchronous media promise.");
        }
        onPicture(result);
    }));
}

// A cancelled or failed attempt is only logged, and neither signal fires. A picture that cannot be
// decoded is the one case here that tells the player.
void CameraHandler::onPicture(const PhotoResult& result) {
    if (result.outcome == PhotoResult::Outcome::Cancelled)
        return QXMESharedController::log("onCameraUICanceled: ");
    if (result.outcome == PhotoResult::Outcome::Failed)
        return QXMESharedController::log("onCameraError: " + result.error);
    if (const auto picture = Image::decodePhoto(result.encoded))
        return complete.emit(*picture);
    QXMESharedController::log("onMediaPromiseLoadError: the picture cannot be decoded");
    Dialogs::showOverlay(tr("erroLoadImageProfile"), true);
}

} // namespace kelmora
