/*
 * Picks the address from the configuration by the chosen server and platform, and starts the
 * shared controller connecting to it.
 */
#include "mobile/graphics/screen/AppState.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"

namespace kelmora {
namespace {

// Online has one key for each platform; the other choices ignore the platform.
std::string hostKey() {
    if (ServerChoice::isONLINE())
        return DeviceID::isIOS() ? "server_url_ios" : "server_url_android";
    return ServerChoice::isLOCAL() ? "server_url_developer" : "site_url_simple_local";
}

} // namespace

QXMESharedController& AppState::getConnection() {
    const std::string host = configValue(hostKey());
    const std::string port = configValue(ServerChoice::isONLINE() ? "server_port" : "server_port_local");
    QXMESharedController::log("Connecting to " + host + ":" + port);
    auto& controller = QXMESharedController::getInstance();
    // A port that does not parse as a number becomes 0.
    controller.connect(host, QXStringUtils::parseInt(port).value_or(0));
    return controller;
}

void AppState::reconnect() {
    // Reads the controller without connecting it; getConnection() is reached only when neither
    // condition holds it back.
    const auto& controller = QXMESharedController::getInstance();
    if (!controller.ignoreConnectionErrors && !controller.isBusy())
        getConnection();
}

} // namespace kelmora
