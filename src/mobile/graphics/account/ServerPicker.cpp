/*
 * Opens a list of servers after ten taps on the logo in quick succession, and moves the whole app
 * to the one chosen. onLogoClicked counts the taps, offerServers shows the list, and changeServer
 * ends the present session before it connects again.
 */
#include "mobile/graphics/account/ServerPicker.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/ComboBox.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/ServerChoice.h"

namespace kelmora {
namespace {

constexpr int TAPS_TO_OPEN = 10;
constexpr Seconds LONGEST_PAUSE = 1s;

// The order matters: the logout needs the user still set, and the old connection and cache go
// before FORCE_SERVER names the new server and getConnection is called.
void changeServer(ServerChoice::Server choice) {
    auto& server = QXMESharedController::getInstance();
    Screen::removeAll();
    // Offline, a logout would end the app.
    if (!QXMEUser::isNotLogged() && !AppState::offlineMode)
        Screen::root().logout();
    QXMEUser::setInstance(nullptr);
    server.closeConnection();
    server.cleanCache();
    GameChoiceScreen::onlineMap = {};
    ServerChoice::FORCE_SERVER = choice;
    // Offline mode does not begin again, and so brings no first screen, when this server is down too.
    if (AppState::offlineMode)
        Screen::startOver(make<GameChoiceScreen>());
    AppState::getConnection();
}

void offerServers() {
    const auto made = make<ComboBox>();
    ComboBox& list = *made;
    const auto offer = [&list](const std::string& label, ServerChoice::Server choice) {
        // The handler refers to the list without owning it; a shared pointer kept inside the list
        // would hold the list alive.
        list.addItem(label, list.own([&list, choice] {
            list.removeFromParent();
            changeServer(choice);
        }));
    };
    offer("ONLINE", ServerChoice::Live);
    offer("OFFLINE", ServerChoice::LocalSite);
    offer("LOCALHOST", ServerChoice::Developer);
    StageBands::show(list);
}

} // namespace

ServerPicker::ServerPicker(DisplayObject& logo) {
    logo.onTap(own([this] { onLogoClicked(); }));
}

void ServerPicker::onLogoClicked() {
    // When this timer runs out the count falls back to 0, so slow taps do not add up.
    reset_.startOnce(LONGEST_PAUSE, own([this] { clickCount_ = 0; }));
    if (++clickCount_ >= TAPS_TO_OPEN)
        offerServers();
}

} // namespace kelmora
