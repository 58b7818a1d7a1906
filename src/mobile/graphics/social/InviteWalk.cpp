/*
 * Takes the user from the active screen to an invited table by closing and opening screens one at
 * a time. `followInvitation` first turns down the cases with nothing to do, then goes a fixed way
 * from the game choice for two rooms and leaves the others to `walkTo`. Since closing or opening a
 * screen changes which one is active, the steps ask for the active screen again.
 */
#include "mobile/graphics/social/InviteWalk.h"

#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RankeadaProScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/graphics/social/players/PerformanceScreen.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

// A table where the game has not begun does not count, so an invitation may close it.
bool isGameRunning() {
    const auto* table = Screen::activeAs<GameScreen>();
    return table && table->hasGameBegan();
}

bool isFor(const Invitation& invitation, const std::string& game) {
    return QXStringUtils::toLowerCase(game) == invitation.game;
}

bool isThereAlready(const Invitation& invitation) {
    if (RoomScreen::lastSelectedTableNumber != invitation.table || Selection::selectedRoomType != invitation.room)
        return false;
    // A tournament is recognised by the selected game alone, without a table on show; elsewhere a
    // table of the invited game must be active.
    const auto* table = Screen::activeAs<GameScreen>();
    return (invitation.room == TOURNAMENT_ROOM && isFor(invitation, Selection::selectedGameType)) ||
           (table && isFor(invitation, table->getGameType()));
}

void closeScreensOverTheLobby() {
    // A loop, because closing one of these may uncover another; the steps below then test what has
    // come to the top.
    while (FriendListScreen::isShowing() || Screen::activeAs<PerformanceScreen>() ||
           Screen::activeAs<UserInteractionScreen>())
        Screen::getActiveScreen().close();
    if (auto* login = Screen::activeAs<LoginScreen>())
        login->forceGoBack();
    if (auto* table = Screen::activeAs<GameScreen>())
        table->forceClose();
    if (Screen::activeIs(ScreenRole::TournamentChoice))
        Screen::getActiveScreen().forceGoBack();
}

} // namespace

bool canOfferInvitation() {
    return !isGameRunning() && !Screen::activeIs(ScreenRole::TournamentRoom);
}

void followInvitation(const Invitation& invitation) {
    if (isGameRunning())
        return Screen::getActiveScreen().showMessage(tr("cantLeaveInvite"));
    if (isThereAlready(invitation))
        return;
    if (invitation.room != "RANKEADAPRO" && invitation.room != "ABONADOS")
        return walkTo(invitation);

    // Screens clear the selection as they close, so it is made after the walk back.
    Screen::goBackToScreen<GameChoiceScreen>();
    Selection::selectedGameType = invitation.game;
    Screen::getActiveScreen().push<RoomChoiceScreen>(invitation.game);
    Selection::selectedRoomType = invitation.room;
    Screen::getActiveScreen().push<RankeadaProScreen>();
}

// Called directly, it makes none of the checks of `followInvitation` and closes an active table
// even if its game is running.
void walkTo(const Invitation& invitation) {
    closeScreensOverTheLobby();
    if (auto* room = Screen::activeAs<RoomScreen>()) {
        // In the right room it is enough to change the table; otherwise the room closes and the
        // walk goes on from what lies under it.
        if (isFor(invitation, room->getGameType()) && room->getRoomType() == invitation.room)
            return room->enterTable(invitation.table);
        room->close();
    }
    if (auto* levels = Screen::activeAs<RankeadaProScreen>())
        levels->close();
    if (auto* rooms = Screen::activeAs<RoomChoiceScreen>(); rooms && !isFor(invitation, rooms->gameType)) {
        // A single-game edition has no other game to go to.
        if (Edition::isSingle())
            return;
        rooms->close();
    }
    if (auto* games = Screen::activeAs<GameChoiceScreen>())
        games->selectGame(invitation.game);

    // If selecting the game has not brought up a room choice, the walk ends before the selection
    // is set here.
    auto* rooms = Screen::activeAs<RoomChoiceScreen>();
    if (!rooms)
        return;
    Selection::selectedGameType = invitation.game;
    rooms->setSelectedRoom(invitation.room);
    // An invitation to a tournament carries the level's index, negated, as its table.
    if (invitation.room == TOURNAMENT_ROOM)
        rooms->playTorneio(-invitation.table);
    else
        rooms->enterRoomAndTable(invitation.table);
}

} // namespace kelmora
