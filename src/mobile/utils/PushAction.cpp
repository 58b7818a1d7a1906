/*
 * Turns a push into entries of the settings store for a later login to act on, and opens no screen
 * itself.
 */
#include "mobile/utils/PushAction.h"

#include "mobile/game/StoredGame.h"
#include "mobile/utils/Register.h"
#include "platform/core/Log.h"
#include "platform/time/Scheduler.h"

namespace kelmora {

void PushAction::enterDirectlyOnScreen(const std::string& action, const std::string& login, const std::string& pass,
                                       const std::vector<std::string>& data) {
    Register& store = Register::getInstance();
    // A push without a login leaves the stored account as it is.
    if (!login.empty()) {
        store.setValue("facebookConnect", false);
        store.setValue("lastLogin", login);
        store.setValue("lastPassword", pass);
    }
    // Cleared for every action, so that a game stored earlier is not resumed in place of what the
    // push asks for.
    StoredGame::clear();
    if (action != "enterGame")
        return;
    if (data.size() < 2) {
        logging::warning("A push asks to enter a game but names no game and room");
        return;
    }
    // Posing as an interrupted game makes the login resume into that room.
    store.setValue("disconected", true);
    StoredGame{.roomType = data[1], .gameType = data[0], .startTime = Scheduler::getInstance().wallClock()}.save();
}

} // namespace kelmora
