#include "mobile/graphics/screen/GameResume.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

constexpr const char* RECORD_KEY = "lastGameData";
enum Field { Seed, PlayerId, Seat, TableNumber, Room, Game, Started, Alias };

bool waitingReenter = false;

bool fitsSelection(const std::string& selected, const Value& stored) {
    return selected.empty() || QXStringUtils::toLowerCase(selected) == QXStringUtils::toLowerCase(stored.toString());
}

void onRefused(const GameResume& resume, const std::string& error) {
    waitingReenter = false;
    Dialogs::removeSimpleLoading();
    if (error == "game_already_ended" || error == "game_cancelled") {
        Register::getInstance().setValue(RECORD_KEY, nullptr);
        Dialogs::showOverlay(tr(error));
        return;
    }
    Dialogs::showChoiceOverlay(tr("error_resuming_game", error), "no", "yes", {},
                               appOwner().own([resume] { resume.request(); }));
}

void send(const GameResume& resume) {
    auto& server = QXMESharedController::getInstance();
    if (!server.isConnected())
        return;
    Dialogs::showSimpleLoading();
    waitingReenter = true;
    const auto onReply = [](const Value& seated) {
        waitingReenter = false;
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
    const Value record = Register::getInstance().getValue(RECORD_KEY);
    const auto user = QXMEUser::getInstance();
    if (!user || !record.isList() || record.size() <= Alias || !QXMESharedController::getInstance().isConnected())
        return std::nullopt;
    const auto seed = record.at(Seed).to<std::string>();
    if (seed.empty() || record.at(Alias).to<std::string>() != user->alias ||
        !fitsSelection(Selection::selectedRoomType, record.at(Room)) ||
        !fitsSelection(Selection::selectedGameType, record.at(Game))) {
        return std::nullopt;
    }
    return GameResume{remoteClass,
                      user->alias,
                      record.at(TableNumber).toInt(),
                      record.at(Seat).toInt(),
                      seed,
                      record.at(PlayerId).to<std::string>()};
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
