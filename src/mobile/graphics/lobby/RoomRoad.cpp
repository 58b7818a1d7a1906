/*
 * Brings the player back to a room choice or table list that is already open, by closing what lies
 * over it, or opens the room choice through the game grid. Both ways first check that no game has
 * begun, because closing the screens would also close its table. The callers get a pointer to the
 * uncovered screen, or null if there is none to continue on.
 */
#include "mobile/graphics/lobby/RoomRoad.h"

#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/screen/OpenScreens.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/graphics/table/TableLauncher.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

using QXStringUtils::toLowerCase;

// The base must be on the stack, because the loop ends only when it is the active screen. A
// current table without a parent screen is cancelled through the launcher first.
void closeScreensOver(const Screen& base) {
    if (const auto table = GameFactory::currentGame(); table && !table->parentScreen())
        TableLauncher::cancel();
    while (&ScreenStack::getActiveScreen() != &base) {
        // Holds the screen by a reference of its own, so that it outlives its removal from the
        // stack.
        const auto top = ref(ScreenStack::getActiveScreen());
        if (auto* table = dynamic_cast<GameScreen*>(top.get()))
            table->forceClose();
        else if (top->role() == ScreenRole::TournamentRoom)
            top->leaveStack();
        else // A screen in between would join its room again if it were shown.
            top->close(top->parentScreen() == &base);
    }
}

void refuseAt(GameScreen& table) {
    // A player's card would hide the message.
    if (auto* card = ScreenStack::activeAs<UserInteractionScreen>())
        card->close();
    table.showMessage(tr("cantLeaveInvite"));
}

RoomChoiceScreen* uncoverRoomChoice(const std::string& game) {
    for (RoomChoiceScreen* rooms : openScreens<RoomChoiceScreen>()) {
        // A single-game edition has only its own, also under a room of another game.
        if (rooms->gameType == game || Edition::isSingle()) {
            closeScreensOver(*rooms);
            return rooms;
        }
    }
    const auto grids = openScreens<GameChoiceScreen>();
    if (grids.empty())
        return nullptr;
    closeScreensOver(*grids.front());
    // The grid is expected to open the room choice at once; if another kind of screen is active
    // afterwards, the result is null.
    grids.front()->selectGame(game);
    return ScreenStack::activeAs<RoomChoiceScreen>();
}

} // namespace

bool RoomRoad::isGameRunning() {
    const auto table = GameFactory::currentGame();
    return table && table->hasGameBegan();
}

bool RoomRoad::isOutsideEdition(const std::string& game) {
    return Edition::isSingle() && toLowerCase(Edition::getAppGameType()) != toLowerCase(game);
}

RoomChoiceScreen* RoomRoad::toRoomChoice(const std::string& game, const std::string& room) {
    if (isGameRunning()) {
        // isGameRunning has just found this table, so there is one to show the message.
        refuseAt(*GameFactory::currentGame());
        return nullptr;
    }
    RoomChoiceScreen* rooms = uncoverRoomChoice(toLowerCase(game));
    if (rooms) {
        // Written only once a room choice is reached. The game keeps the caller's spelling here,
        // while the lookup above uses lower case.
        Selection::selectedGameType = game;
        rooms->setSelectedRoom(room);
    }
    return rooms;
}

// Game and room must both match, whatever their case. Unlike toRoomChoice, it gives no message
// when a game is running.
RoomScreen* RoomRoad::backToTableList(const std::string& game, const std::string& room) {
    if (isGameRunning())
        return nullptr;
    for (RoomScreen* list : openScreens<RoomScreen>()) {
        if (toLowerCase(list->getGameType()) == toLowerCase(game) &&
            toLowerCase(list->getRoomType()) == toLowerCase(room)) {
            closeScreensOver(*list);
            return list;
        }
    }
    return nullptr;
}

} // namespace kelmora
