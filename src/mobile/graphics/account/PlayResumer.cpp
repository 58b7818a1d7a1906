/*
 * Brings a player back to an interrupted game after the login. `resume` closes the login forms,
 * reads the `StoredGame` and, unless a table is open already, chooses between reopening a practice
 * game, following a waiting link and walking back to the room. `Selection` holds the game and room
 * to return to; a room selected there goes before the stored one. A tournament may take two
 * rounds, since its data has to be loaded first.
 */
#include "mobile/graphics/account/PlayResumer.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/GameFactory.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/StoredGame.h"
#include "mobile/game/TournamentState.h"
#include "mobile/graphics/account/AskProfileScreen.h"
#include "mobile/graphics/account/CreateProfileScreen.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/lobby/MobileRoomScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/RoomRoad.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/screen/Splash.h"
#include "mobile/graphics/social/IncomingLinks.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora {
namespace {

template <class Form>
void closeIfActive() {
    if (Form* form = Screen::activeAs<Form>())
        form->close();
}

/// The player may have practised another game since. Bingo has no practice: from its rooms he wants to go there.
void selectGameOf(const StoredGame& interrupted) {
    const std::string game = QXStringUtils::toLowerCase(interrupted.gameType);
    auto* rooms = Screen::activeAs<RoomChoiceScreen>();
    if (Edition::isSingle() || (rooms && rooms->gameType == "bingo"))
        return;
    // Should the way back fail, they would lead into the rooms of the interrupted game.
    if (rooms && rooms->gameType != game)
        rooms->close();
    Selection::selectedGameType = game;
}

void waitForServer() {
    Splash::getInstance().removeSplashScreen();
    Dialogs::showSimpleLoading();
}

void loadTournamentsFirst(LoginScreen& login) {
    waitForServer();
    const auto onList = login.lifetime().own([&login](const Value& tournaments) {
        Dialogs::removeSimpleLoading();
        // A null reply ends the attempt. Otherwise the data is set before `resumePlay` runs
        // `resume` again, which then gets past the check that led here.
        if (tournaments.isNull())
            return;
        TournamentState::tournamentData = tournaments.to<std::vector<QXMETournamentData>>();
        login.resumePlay();
    });
    askServer("getTournamentDataAndType", {Selection::gameOrNull()}, onList);
}

void resumePractice(LoginScreen& login, const StoredGame& game) {
    // Listening starts before the request, because the server may open the table before it
    // replies. The same callback serves success and failure, so both stop the listening and remove
    // the loading sign.
    login.listenForTable(true);
    waitForServer();
    const auto onReply = login.lifetime().own([&login] {
        login.listenForTable(false);
        Dialogs::removeSimpleLoading();
    });
    askServer("resumeSingleGame",
              {QXStringUtils::toUpperCase(game.gameType), game.table, game.seat, game.seed, game.playerId}, onReply,
              onReply);
}

void returnToRoom(const StoredGame& interrupted) {
    // The room comes from the selection, not from the record, which may name another.
    const std::string game = Selection::selectedGameType;
    const std::string room = Selection::selectedRoomType;
    QXMESharedController::log("THE ACTIVE SCREEN IS: " + className(typeid(Screen::getActiveScreen())) + " " + room);
    if (game.empty())
        return;
    RoomChoiceScreen* rooms = RoomRoad::toRoomChoice(game, room);
    if (!rooms || room.empty())
        return;
    Splash::getInstance().removeSplashScreen();
    // These three rooms are tested before the game, so bingo with "ABONADOS" goes to
    // `playAbonados` and not to `playBingo`. A room not named here is opened by its name in lower
    // case.
    if (room == "TORNEIO") {
        // The player may have been there already, and closing that room has cleared it.
        interrupted.save();
        Areas::get().resumeTournament(QXStringUtils::parseInt(interrupted.tournament.value_or("")));
    } else if (room == "RANKEADAPRO")
        rooms->playRankeadaPro();
    else if (room == "ABONADOS")
        rooms->playAbonados();
    else if (game == "bingo")
        rooms->playBingo();
    else
        rooms->push<MobileRoomScreen>(game, QXStringUtils::toLowerCase(room));
}

} // namespace

void PlayResumer::resume(LoginScreen& login) {
    const bool onTop = &Screen::getActiveScreen() == &login;
    QXMESharedController::log(std::string("RESUME PLAY CALLED on LoginScreen: ") + (onTop ? "true" : "false"));
    // The room choice selects its own game when the forms uncover it.
    const std::string selectedGame = Selection::selectedGameType;
    // Just the screen on top can be closed, so the order matters: a profile form over the login
    // over the question is taken off whole, while the reverse order would leave some of them.
    closeIfActive<CreateProfileScreen>();
    closeIfActive<LoginScreen>();
    closeIfActive<AskProfileScreen>();

    const auto game = StoredGame::read();
    // A record without an alias is accepted for whoever is logged in; one of another player is
    // ignored, and a waiting link is followed instead.
    if (!game || (!game->alias.empty() && game->alias != QXMEUser::currentAlias())) {
        IncomingLinks::followWaiting();
        return;
    }
    Selection::selectedGameType = selectedGame;
    // Whoever has a table is not to wait for another. A login may be answered late, and the server may ask again.
    if (GameFactory::currentGame()) {
        IncomingLinks::followWaiting(true);
        return;
    }
    // A second round after loading the tournaments finds the room set and leaves the selection as
    // the first round made it.
    if (Selection::selectedRoomType.empty()) {
        Selection::selectedRoomType = game->roomType;
        selectGameOf(*game);
    }
    if (game->roomType == "TORNEIO" && !TournamentState::tournamentData)
        return loadTournamentsFirst(login);

    if (game->roomType == "TREINO") {
        resumePractice(login, *game);
    } else if (Selection::selectedRoomType == "TREINO") {
        // Nothing is asked here, unlike in `resumePractice`: the loading sign stays and the screen
        // goes on listening for the server's calls.
        login.listenForTable(true);
        waitForServer();
    } else if (!IncomingLinks::followWaiting(true)) {
        returnToRoom(*game);
    }
}

void PlayResumer::updateResumePlayData(const Value& record) {
    const auto game = StoredGame::fromList(record);
    // A record that cannot be read changes neither the selection nor the stored game. A readable
    // one overwrites both, so the next `resume` finds its room selected already, unless that is
    // empty.
    if (!game)
        return;
    Selection::selectedRoomType = game->roomType;
    Selection::selectedGameType = QXStringUtils::toLowerCase(game->gameType);
    game->save();
}

} // namespace kelmora
