/*
 * Asks the server to seat the player again in a stored game. stored() turns the saved game into a
 * request if it fits the user and the selection; request() shows the spinner and sends a frame
 * later. One flag for the whole application tells that an answer is awaited: sending sets it, and
 * a reply, a refusal or stopWaiting() clears it.
 */
#include "mobile/graphics/screen/GameResume.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/game/StoredGame.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

bool waitingReenter = false;

// With nothing selected, any stored game fits. Otherwise case is ignored, so "Poker" fits "poker".
bool fitsSelection(const std::string& selected, const std::string& stored) {
    return selected.empty() || QXStringUtils::toLowerCase(selected) == QXStringUtils::toLowerCase(stored);
}

void onRefused(const GameResume& resume, const std::string& error) {
    waitingReenter = false;
    Dialogs::removeSimpleLoading();
    // These games cannot be entered again, so the stored one is dropped. After any other error it
    // is kept, and "yes" goes through request() once more.
    if (error == "game_already_ended" || error == "game_cancelled") {
        StoredGame::clear();
        Dialogs::showOverlay(tr(error));
        return;
    }
    Dialogs::showChoiceOverlay(tr("error_resuming_game", error), {tr("no")},
                               {tr("yes"), appOwner().own([resume] { resume.request(); })});
}

void send(const GameResume& resume) {
    auto& server = QXMESharedController::getInstance();
    // Asked here too, since the connection may have been lost in the frame since request().
    if (!server.isConnected())
        return;
    Dialogs::showSimpleLoading();
    // Set before the call goes out, so that it cannot overwrite what an answer has cleared.
    waitingReenter = true;
    const auto onReply = [](const Value& seated) {
        waitingReenter = false;
        // Only a reply that counts as false takes the spinner off here; after a true one it stays
        // up.
        if (!seated.toBool())
            Dialogs::removeSimpleLoading();
    };
    server.propagateMethodWithErrorCallback(
        resume.remoteClass + ".reenterTable", appOwner().own(onReply),
        appOwner().own([resume](const Value& error) { onRefused(resume, error.toString()); }),
        {resume.alias, resume.table, resume.seat, resume.seed, resume.playerId});
}

} // namespace

std::optional<GameResume> GameResume::stored(const std::string& remoteClass) {
    const auto game = StoredGame::read();
    const auto user = QXMEUser::getInstance();
    // The null tests come first, as the later ones read the game and the user. Unlike room and
    // game type, the alias must match exactly.
    if (!user || !game || !QXMESharedController::getInstance().isConnected() || game->seed.empty() ||
        game->alias != user->alias || !fitsSelection(Selection::selectedRoomType, game->roomType) ||
        !fitsSelection(Selection::selectedGameType, game->gameType))
        return std::nullopt;
    return GameResume{remoteClass, game->alias, game->table, game->seat, game->seed, game->playerId};
}

bool GameResume::waiting() {
    return waitingReenter;
}

void GameResume::stopWaiting() {
    waitingReenter = false;
}

void GameResume::request() const {
    Dialogs::showSimpleLoading();
    // A frame later, so that it follows the calls with which the screen opens.
    after(Scheduler::FRAME, appOwner().own([resume = *this] { send(resume); }));
}

} // namespace kelmora
