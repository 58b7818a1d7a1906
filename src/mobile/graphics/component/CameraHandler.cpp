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

void explainRefusal(const std::string& key, bool bySettings) {
    Dialogs::closeChoiceOverlay();
    const auto box = Dialogs::showOverlay(bySettings ? tr(key + "2", Edition::getAppName()) : tr(key));
    if (!bySettings)
        return;
    box->okButton().setLabel(tr("txtPermissionButton"));
    box->okButton().onTap(box->own([] { RateUtils::openSettings(); }));
}

} // namespace

void CameraHandler::launchCameraUI() {
    request(Camera::get(), "photosAccessDeny");
}

void CameraHandler::launchImageBrowser() {
    request(Gallery::get(), "galleryAccessDeny");
}

void CameraHandler::request(PhotoSource& source, const std::string& refusalKey) {
    cancelCallbacks();
    if (!source.isSupported())
        return cancel.emit();
    if (source.permission() == Permission::Granted)
        return source.open(own(&CameraHandler::onPicture));

    QXMESharedController::log("requestPermission");
    source.requestPermission(
        own([this, &source, refusalKey, asked = Scheduler::getInstance().now()](Permission answer) {
            const bool granted = answer == Permission::Granted;
            QXMESharedController::log(granted ? "permission granted" : "permission denied");
            if (granted)
                source.open(own(&CameraHandler::onPicture));
            else
                explainRefusal(refusalKey, Scheduler::getInstance().now() - asked < QUICKEST_ANSWER);
        }));
}

void CameraHandler::onPicture(const PhotoResult& result) {
    if (result.outcome == PhotoResult::Outcome::Cancelled)
        return QXMESharedController::log("onCameraUICanceled: ");
    if (result.outcome == PhotoResult::Outcome::Failed)
        return QXMESharedController::log("onCameraError: " + result.error);
    if (const auto picture = Image::decodePhoto(result.encoded))
        return complete.emit(*picture);
    QXMESharedController::log("onMediaPromiseLoadError: the picture cannot be decoded");
    Dialogs::showOverlay(tr("erroLoadImageProfile"), false, true);
}

} // namespace kelmora
