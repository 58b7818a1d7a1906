/*
 * Takes the player from the wish for a new picture to a source for it. `sendPhoto` checks
 * connection, login and that no editor is open, then shows a choice of gallery, camera or cancel.
 * A tap takes the choice down and starts the matching launch on one shared `CameraHandler`. The
 * picture comes back through its `complete` signal, which opens `PhotoEditor`; a `cancel` shows a
 * notice.
 */
#include "mobile/graphics/component/PhotoChange.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/CameraHandler.h"
#include "mobile/graphics/component/PhotoEditor.h"
#include "mobile/graphics/component/TakeOff.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/TextField.h"

namespace kelmora {
namespace {

CameraHandler& cameraHandler() {
    // Made at the first launch and kept for good, so its signals are connected once and a picture
    // opens one editor, however often the choice was shown.
    static CameraHandler* const handler = [] {
        auto* made = new CameraHandler;
        made->complete.connect(appOwner().own(&PhotoEditor::open));
        made->cancel.connect(appOwner().own([] { Dialogs::showOverlay(tr("notSupported"), true); }));
        return made;
    }();
    return *handler;
}

} // namespace

bool PhotoChange::canChangeAvatar() {
    const bool connected = QXMESharedController::getInstance().isConnected();
    if (!connected)
        Dialogs::showOverlay(tr("youNeedInternetToChangeAvatar"), true);
    return connected;
}

void PhotoChange::sendPhoto() {
    if (!canChangeAvatar())
        return;
    if (QXMEUser::isNotLogged()) {
        Dialogs::showOverlay(tr("youNeedToLoginToChangeAvatar"), true);
        return;
    }
    if (ps)
        return;

    // A choice left from an earlier call is taken down first; the member is already empty by then.
    takeOff(std::exchange(choice, nullptr));
    choice = makeClip("OverlayThreeButtons");
    choice->gotoAndStop(Layout::orientationFrame());
    choice->text("desc").setText(tr("howToSendAvatar"));
    // A null `launch`, as for option4 and close, only takes the choice down.
    const auto wire = [](const char* name, void (CameraHandler::*launch)()) {
        choice->child(name).onTap(choice->own([launch] {
            takeOff(std::exchange(choice, nullptr));
            if (launch)
                (cameraHandler().*launch)();
        }));
    };
    choice->text("option1.label").setText(tr("galery"));
    choice->text("option2.label").setText(tr("camera"));
    choice->text("option4.label").setText(tr("cancel"));
    wire("option1", &CameraHandler::launchImageBrowser);
    wire("option2", &CameraHandler::launchCameraUI);
    wire("option4", nullptr);
    wire("close", nullptr);
    StageBands::show(*choice);
}

void PhotoChange::cancelPhoto() {
    PhotoEditor::cancelPhoto();
}

} // namespace kelmora
