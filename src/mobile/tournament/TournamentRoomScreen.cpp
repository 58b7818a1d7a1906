/*
 * Holds what the screens inside a tournament room have in common: the header, the prizes, the
 * chat, one message box, and the way out. A derived `init` starts with `openRoom`, which must have
 * run before anything writes to the layout or the chat. The message box is shared state: a new
 * notice replaces the one before, and `isFreeToAsk` looks at it to tell whether a question may be
 * put. Going back closes the screen and tells the server, whereas a switch to another room screen
 * does not go through that path.
 */
#include "mobile/tournament/TournamentRoomScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/StoredGame.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/social/players/SearchScreen.h"
#include "mobile/tournament/TournamentChoiceScreen.h"
#include "mobile/tournament/TournamentLook.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Stage.h"

namespace kelmora {

void TournamentRoomScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    calls.add("onUserMessage",
              [this](const std::string& nick, const std::string& text) { chat_->appendMsg(nick, text); });
    calls.add("onErrorMessage", [this](const std::string& text) { showNotice(text); });
    calls.ignore({"setPages"});
}

Clip& TournamentRoomScreen::openRoom(std::string_view symbol, bool prizeWithCoins) {
    Screen::init();
    Clip& layout = setBackground(lobbyLook::makeLayout(symbol));
    listenAs("QXMERoomSystemListener");
    Clip& header = layout.child("header");
    TournamentChoiceScreen::setGameLogo(header.child("logoSpot"));
    header.text("title").setText(tr(TournamentChoiceScreen::getTournamentTitle()));
    tournament::showTrophy(header.child("trophy"), TournamentChoiceScreen::getTournamentTrophy());
    // Remembered for `showPrizes`, which runs again on a change of language without knowing how
    // the room was opened.
    prizeWithCoins_ = prizeWithCoins;
    showPrizes();
    initBackground();
    lobbyLook::addProfileHeader(layout, "topT", "topT2");
    chat_ = lobbyLook::addRoomChat(*this);
    bottomBar->ajustBottomBar();
    return layout;
}

void TournamentRoomScreen::showPrizes() const {
    // For a level without data the description stays as it is.
    if (const QXMETournamentData* level = TournamentChoiceScreen::getTournamentData(selectedLevel))
        background->text("header.desc").setText(tournament::prizeText(*level, prizeWithCoins_));
}

void TournamentRoomScreen::wireInviteButton(Clip& button) {
    button.show();
    button.onTap(own([] { StageBands::show(*make<SearchScreen>(true)); }));
    addFeedback(button);
}

void TournamentRoomScreen::reinit() {
    // A turned device needs the other layout, so the derived `init` builds everything anew.
    if (lastOri != isLandscape())
        init();
    else
        showPrizes(); // the language may have changed
}

void TournamentRoomScreen::languageChanged() {
    Screen::languageChanged();
    showPrizes();
}

void TournamentRoomScreen::deInit() {
    // A button of the box may act on this screen, as that of the queue dialog does, so the box
    // goes before the screen.
    if (overlay_)
        overlay_->dismiss();
    Screen::deInit();
}

// The stored game is forgotten on three conditions besides being a tournament game that can be
// read. The server must have sent news, since before that the interrupted game may still run. The
// link must be up, which tells a player who leaves from a room that closes because the link was
// lost; in the latter case the record is still needed to lead the player back.
void TournamentRoomScreen::onGoback() {
    // Who has left is not led back after the next loss of the link, which closes the room as well.
    if (const auto game = StoredGame::read();
        game && game->roomType == "TORNEIO" && hasNews() && QXMESharedController::getInstance().isConnected())
        StoredGame::clear();
    close();
    // `exitRoom` needs the alias, so without a user the screen just closes.
    if (const auto user = QXMEUser::getInstance())
        propagateMethod("exitRoom", {user->alias});
}

ConfirmOverlay2& TournamentRoomScreen::showNotice(const std::string& text, bool onStage) {
    // Only the latest box is remembered, so the one before has to go first or nothing here could
    // dismiss it later.
    if (overlay_)
        overlay_->dismiss();
    overlay_ = showOverlay(text, onStage);
    // A box on the table would be gone with it, unread.
    if (onStage && isTableActive())
        overlay_->showIn(Band::Question);
    return *overlay_;
}

bool TournamentRoomScreen::isFreeToAsk() const {
    // The pointer is kept after a box has been dismissed, so the test is whether the box is still
    // on the stage, not whether there is one.
    return onStage() && !(overlay_ && overlay_->onStage());
}

} // namespace kelmora
