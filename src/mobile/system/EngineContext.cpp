/*
 * Connects a local engine to the running app by wrapping its random source, user, bot roster,
 * texts, log and settings in one context. The engine then needs to know none of these services
 * itself.
 */
#include "mobile/system/EngineContext.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/utils/AvatarBotChooser.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/RandomSource.h"

namespace kelmora {
namespace {

PlayerIdentity currentUser() {
    const std::shared_ptr<QXMEUser> user = QXMEUser::getInstance();
    // Without a user the nickname is the translated word for a player, and the avatar stays empty.
    return user ? PlayerIdentity{user->alias, user->avatar.value_or("")} : PlayerIdentity{tr("player")};
}

PlayerIdentity rosterBot(int index) {
    return {AvatarBotChooser::getBotNick(index), AvatarBotChooser::getBotAvatar(index)};
}

} // namespace

EngineContext appEngineContext() {
    // The user is read once, when the context is built, whereas flags are looked up at each call.
    // The stopwatch uses the steady clock, so changes of the system time do not disturb it.
    // onDecision is left empty.
    return {
        .random = RandomSource::getInstance(),
        .user = currentUser(),
        .bot = rosterBot,
        .text = [](const std::string& key, const std::string& argument) { return tr(key, argument); },
        .log = [](const std::string& line) { QXMESharedController::log(line); },
        .logError = [](const std::string& line) { QXMESharedController::log(line, QXMESharedController::ERROR); },
        .hasFlag = [](const std::string& key) { return Register::getInstance().getValue(key).toBool(); },
        .setFlag = [](const std::string& key) { Register::getInstance().saveValue(key, true); },
        .stopwatch = [] { return Seconds(std::chrono::steady_clock::now().time_since_epoch()); },
    };
}

} // namespace kelmora
