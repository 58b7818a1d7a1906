/*
 * Sends a support message in one remote call, with the game, the room, the device, the app's
 * version and a picture of the stage. The picture is taken while the arguments are put together,
 * so the overlay shows again before the call is made.
 */
#include "mobile/graphics/screen/SupportTicket.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/utils/Edition.h"
#include "platform/display/Image.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

constexpr int QUALITY = 80;
constexpr int LARGE_STAGE_QUALITY = 60;
constexpr double LARGE_STAGE = 1280;

} // namespace

void SupportTicket::send(Reply onOk, Reply onError, DisplayObject* overlay) const {
    // Without an error callback the link would hand an exception to `onOk`.
    if (!onError)
        onError = appOwner().own([] { QXMESharedController::log("A support ticket was refused"); });
    QXMESharedController::getInstance().propagateMethodWithErrorCallback(
        "MobileLoginHandler.sendTicket", std::move(onOk), std::move(onError),
        {text, game, room, device, Edition::getAppAndVersion(), screenshot(overlay)});
}

Bytes SupportTicket::screenshot(DisplayObject* overlay) {
    Stage& stage = Stage::getInstance();
    const bool hidden = overlay && overlay->visible();
    // An overlay that was hidden beforehand stays so, since showing it again depends on having
    // hidden it here.
    if (hidden)
        overlay->hide();
    const Size size = stage.size();
    Image picture(static_cast<int>(size.width / 2), static_cast<int>(size.height / 2), 0x000000, 1);
    picture.draw(stage.snapshot(0.5, Rect{0, 0, size.width, size.height}));
    if (hidden)
        overlay->show();
    // The longer side of the full stage decides: 1280 by 720 gives 60, 1279 by 720 gives 80.
    return picture.encodeJpeg(std::max(size.width, size.height) >= LARGE_STAGE ? LARGE_STAGE_QUALITY : QUALITY);
}

} // namespace kelmora
