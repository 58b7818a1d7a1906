/*
 * Passes signals of the stage, the application and the device on to the active screen, the sound,
 * the chat and the network timeout. The constructor makes the connections, and the handlers share
 * one flag, set by activation and cleared by deactivation. While it is false, a volume change can
 * only mute. Deactivation may set a longer network timeout, which the next activation puts back to
 * the default.
 */
#include "mobile/DeviceEvents.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/GameFactory.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/social/IncomingLinks.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Register.h"
#include "platform/device/Application.h"
#include "platform/device/Device.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

constexpr double AUDIBLE_VOLUME = 0.1;
/// iOS suspends the app, so the server is told how long to wait for it: briefly while other people are waiting too.
constexpr std::chrono::milliseconds BACKGROUND_TIMEOUT = 20s;
constexpr std::chrono::milliseconds PRACTICE_BACKGROUND_TIMEOUT = 5min;

void onInvoke(const Invocation& invocation) {
    // Only the first argument is used as the link; an invocation for another reason, or without
    // arguments, is dropped.
    if (invocation.reason == "notification" && !invocation.arguments.empty())
        IncomingLinks::noteLink(invocation.arguments.front());
}

} // namespace

DeviceEvents::DeviceEvents() {
    Layout::stage().keyPressed.connect(own(&DeviceEvents::onKeyPress));
    Application& application = Application::get();
    application.invoked.connect(own(&onInvoke));
    application.activated.connect(own(&DeviceEvents::handleActivate));
    application.deactivated.connect(own(&DeviceEvents::handleDeactivate));
    application.closing.connect(own([](bool& kept) {
        // The answer goes back through `kept`, which stays as it came when no game is open.
        if (const auto table = GameFactory::currentGame())
            kept = table->askBeforeClosing();
    }));
    Device::get().systemVolumeChanged.connect(own(&DeviceEvents::onVolumeChanged));
}

void DeviceEvents::onKeyPress(Key key) {
    if (key == Key::Back)
        ScreenStack::getActiveScreen().back();
    else if (key == Key::Menu)
        ScreenStack::getActiveScreen().showMenu();
}

void DeviceEvents::handleActivate() {
    // Has to come before onVolumeChanged(), which mutes as long as this flag is false.
    inFront_ = true;
    Application::get().setKeepAwake(true);
    onVolumeChanged();
    QXMESharedController::restoreDefaultNetworkTimeout();
    ScreenStack::getActiveScreen().onHandleActivate();
}

void DeviceEvents::onVolumeChanged() {
    const std::optional<double> volume = Device::get().facts.systemVolume;
    // The channel is only switched, not scaled: a system volume of 0.1 gives 0, and 0.2 gives 1.
    // If the volume is unknown, an app in front with sound enabled keeps its present setting.
    if (!inFront_ || Register::getInstance().getValue("soundDisabled").toBool())
        SoundMananger::setChannelSound(0);
    else if (volume)
        SoundMananger::setChannelSound(*volume > AUDIBLE_VOLUME ? 1 : 0);
}

void DeviceEvents::handleDeactivate() {
    inFront_ = false;
    SoundMananger::setChannelSound(0);
    SoundMananger::stopLoop();
    Chat::resetChat();
    if (DeviceID::isIOS() && QXMEUser::getInstance()) {
        Register::getInstance().saveValue("disconected", true);
        QXMESharedController::setNetworkTimeout(Selection::selectedRoomType == "TREINO" ? PRACTICE_BACKGROUND_TIMEOUT
                                                                                        : BACKGROUND_TIMEOUT);
    }
    ScreenStack::getActiveScreen().onHandleDeactivate();
}

} // namespace kelmora
