/*
 * Sets up push when it is constructed and from then on reacts to the kit's signals. A permission
 * leads to device registration, a registration sends the token to the game server, and a
 * notification has the action in its payload carried out. Setup stops at the first unsupported or
 * failed step, and then none of the listeners is connected.
 */
#include "mobile/extension/NativePushExtension.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/extension/KitCall.h"
#include "mobile/extension/NativeExtensionConfig.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/PushAction.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/net/Json.h"

namespace kelmora {
namespace {

// The payload is JSON in which extras.custom is itself a string of JSON, hence the two parses. A
// custom text of {"a":{"action":"x","data":"1,2"}} runs action x with the arguments "1" and "2".
// Without an object under "a" nothing happens.
void followPayload(const std::string& payload) {
    const Json custom = Json::parse(Json::parse(payload)["extras"]["custom"].text());
    const Json& portal = custom["a"];
    if (portal.isObject())
        PushAction::enterDirectlyOnScreen(portal["action"].text(), portal["login"].text(), portal["pass"].text(),
                                          QXStringUtils::split(portal["data"].text(), ","));
}

} // namespace

NativePushExtension::NativePushExtension() {
    callKit("Setting up push", [this] { setUp(); });
}

void NativePushExtension::setUp() {
    NativeExtensionConfig::initNativeExtensions();
    PushKit& kit = PushKit::get();
    if (!kit.isSupported())
        return QXMESharedController::log("Push notifications are not supported");
    if (!kit.isServiceSupported())
        return ExtensionManager::log("The push service is not supported");
    if (!kit.setUp({ExtensionManager::getOneSignalServiceId(), true, !ServerChoice::isONLINE()}))
        return;
    kit.authorisationChanged.connect(own([this] { checkAuthorisation(); }));
    kit.registered.connect(own([this] { onRegistered(); }));
    kit.registrationFailed.connect(
        own([](const std::string& reason) { QXMESharedController::log("Push registration failed: " + reason); }));
    kit.notified.connect(own([this](const PushKit::Notification& notification) { onNotification(notification); }));
    // Starts from the present permission without waiting for a change. It comes after the
    // connections so that whatever registerDevice() or requestAuthorisation() sets off finds its
    // listener.
    checkAuthorisation();
}

// Runs once at setup and again on each authorisationChanged, so a player's answer to the request
// leads back here and on to registerDevice().
void NativePushExtension::checkAuthorisation() {
    PushKit& kit = PushKit::get();
    switch (kit.authorisation()) {
    case PushKit::Authorisation::Authorised: kit.registerDevice(); break;
    case PushKit::Authorisation::NotDetermined: kit.requestAuthorisation(); break;
    case PushKit::Authorisation::Denied:
        // The permission request is made only while the player has not decided; after a refusal
        // the device settings are opened instead, where the kit can do so.
        if (kit.canOpenDeviceSettings())
            kit.openDeviceSettings();
        break;
    case PushKit::Authorisation::Restricted: break;
    }
}

void NativePushExtension::onRegistered() {
    // Kept before it is sent, so getPushToken() has it from here on. A later registration
    // overwrites it and reports the new one.
    pushToken_ = PushKit::get().serviceToken();
    QXMESharedController::getInstance().propagateMethodWithErrorCallback("MobileLoginHandler.setPushToken", {}, {},
                                                                         {pushToken_, Edition::getAppId()}, true);
}

void NativePushExtension::onNotification(const PushKit::Notification& notification) {
    QXMESharedController::log(std::string("Notification ") + (notification.selected ? "selected" : "received") +
                              ", application " + notification.applicationState +
                              (notification.startedApp ? ", started by it" : ""));
    followPayload(notification.payload);
}

void NativePushExtension::setTag(const Tags& tags) {
    // Tags that come while the kit cannot send them are dropped, not kept for later.
    if (PushKit::get().canSendTags())
        PushKit::get().sendTags(tags);
}

} // namespace kelmora
