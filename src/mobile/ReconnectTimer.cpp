#include "mobile/ReconnectTimer.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/graphics/screen/ScreenStack.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr std::chrono::milliseconds SHORTEST_WAIT = 15s;
constexpr std::chrono::milliseconds WAIT_PER_TRY = 1600ms;
constexpr int TRIES = 40;
/// A server that accepts everybody and hangs up must not be called again at once each time. So after this many losses
/// in a row, each of a link that had hardly begun, only the schedule counts.
constexpr int TRIES_AT_ONCE = 3;
constexpr Instant LASTING_LINK = 20s;

} // namespace

void ReconnectTimer::start() {
    tryCount_ = 1;
    QXMEUser::setInstance(nullptr);
    if (Scheduler::getInstance().now() - connectedAt_ >= LASTING_LINK)
        lossesInARow_ = 0;
    if (++lossesInARow_ <= TRIES_AT_ONCE)
        AppState::reconnect();
    arm();
}

void ReconnectTimer::onConnected() {
    connectedAt_ = Scheduler::getInstance().now();
    // The first timed try reaches a server that hangs up. One that was away for longer begins a new row.
    if (tryCount_ > 2)
        lossesInARow_ = 0;
    checkIfOnlineTimer_.stop();
    removeQuestion();
}

void ReconnectTimer::arm() {
    checkIfOnlineTimer_.startOnce(std::max(WAIT_PER_TRY * tryCount_, SHORTEST_WAIT),
                                  own(&ReconnectTimer::onCheckIfOnline));
}

void ReconnectTimer::onCheckIfOnline() {
    // A practice game on the device is left in peace; its expiries still count.
    if (const auto& controller = QXMESharedController::getInstance(); !controller.ignoreConnectionErrors) {
        if (controller.isConnected())
            return;
        AppState::reconnect();
    }
    if (tryCount_ >= TRIES && !ScreenStack::isTableActive())
        return showWannaTryReconnect();
    ++tryCount_;
    arm();
}

void ReconnectTimer::showWannaTryReconnect() {
    removeQuestion();
    const auto box = Dialogs::showOverlay(tr("errorReconnecting"));
    box->okButton().setLabel("OK");
    box->okButton().onTap(own(&ReconnectTimer::start));
    question_ = box;
}

void ReconnectTimer::removeQuestion() {
    if (const auto box = question_.lock())
        box->removeFromParent();
}

} // namespace kelmora
