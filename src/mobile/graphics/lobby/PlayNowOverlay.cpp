/*
 * Fills the overlay that offers a new player bots, online play or the full list of rooms, and
 * passes each choice to the screen that holds it. setUp() picks the frame for the orientation
 * first, because the pattern and the menu button are then found by that frame. The profile header
 * is made on the first tap on the menu button, and from then on it is shown and hidden in turn
 * with the corner buttons.
 */
#include "mobile/graphics/lobby/PlayNowOverlay.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr Rect LOGO_PORTRAIT{120, 144.5, 400, 266.25};
constexpr Rect LOGO_LANDSCAPE{280, 54.6, 400, 192.25};

void track(const std::string& action, const std::string& label) {
    ExtensionManager::getAnalytics().trackEvent("PLAYNOWOVERLAY", action, label);
}

/// The header has its own, and in landscape it is too low to cover these.
void showCornerButtons(Clip& overlay, bool shown) {
    // The back button also stays hidden in the single edition, even when the corner buttons are
    // shown.
    overlay.child("back").setVisible(shown && !Edition::isSingle());
    overlay.child(overlay.currentFrame() == 2 ? "menuLand" : "menuPort").setVisible(shown);
}

} // namespace

void PlayNowOverlay::setUp() {
    const bool landscape = Layout::isLandscape();
    gotoAndStop(Layout::orientationFrame());
    lobbyLook::placeLogo(*this, lobbyLook::makePosterLogo(screen_.gameType),
                         landscape ? LOGO_LANDSCAPE : LOGO_PORTRAIT);
    // Each orientation has its own pattern clip, so frame 2 looks for "bgCategory2".
    lobbyLook::showCategory(child("bgCategory" + std::to_string(currentFrame())), screen_.gameType);
    updateGameColor();

    text("playBot.bot.txt").setText(QXStringUtils::toUpperCase(tr("bingoPlayNow")));
    text("playRank.online.onlineTxt").setText(QXStringUtils::toUpperCase(tr("playOnline")));
    TextField& link = text("otherRoom");
    // The link keeps the rest of its drawn style; only the underline is added.
    TextStyle underlined = link.style();
    underlined.underline = true;
    link.setStyle(underlined);
    link.setText(tr("seeAllRooms"));
    link.onPress(own(&Feedback::onTextFieldDown));

    link.onTap(own(&PlayNowOverlay::seeAllRoom));
    child("playBot").onTap(own(&PlayNowOverlay::onPlayBot));
    child("playRank").onTap(own(&PlayNowOverlay::onPlayRank));
    // On the press, since a tap handler would dim the whole backdrop like a button.
    child("transColor").onPress(own(&PlayNowOverlay::onBGClick));
    child(landscape ? "menuLand" : "menuPort").onTap(own(&PlayNowOverlay::onMenu));
    child("back").onTap(own(&PlayNowOverlay::onBack));
    showCornerButtons(*this, true);
    setUsersOnline();
}

void PlayNowOverlay::updateGameColor() {
    child("transColor").setTint(Selection::gameColor(screen_.gameType));
}

void PlayNowOverlay::setUsersOnline() {
    const Value& players = GameChoiceScreen::onlineMap.getValue(screen_.gameType);
    // Without a figure for this game the text stays as it was, rather than showing a false count.
    if (!players.isNull())
        text("playRank.online.txt").setText(players.toString() + " " + QXStringUtils::toLowerCase(tr("onlinePlayers")));
}

void PlayNowOverlay::onPlayBot() {
    track("PLAYBOT", "APERTOU EM JOGAR AGORA (BOT)");
    child("playBot.bot").gotoAndPlay(2);
    screen_.removePlayNowOverlay();
    screen_.playWithBots();
}

void PlayNowOverlay::onPlayRank() {
    // Checked before the tracking, so a tap without a connection is not counted as a start of
    // online play.
    if (AppState::offlineMode)
        return showOfflineNotice("noInternetConection");
    track("PLAYRANKED", "APERTOU EM JOGAR ONLINE (RANKEADA PRO)");
    child("playRank.online").gotoAndPlay(2);
    screen_.playOnline();
}

void PlayNowOverlay::seeAllRoom() {
    track("ALLROOM", "APERTOU EM VER TODAS AS SALAS");
    screen_.seeAllRooms();
}

void PlayNowOverlay::onMenu() {
    // Made once and then reused. The overlay holds it as a child, and header_ is just a pointer to
    // it.
    if (!header_)
        header_ = &lobbyLook::addProfileHeader(*this, "menuTop", "menuTopLand");
    header_->show();
    showCornerButtons(*this, false);
    // The horizontal header is only shown; the other kind also gets its menu opened.
    if (!header_->isHorizontal())
        header_->openMenu();
}

void PlayNowOverlay::onBGClick() {
    // Before the first use of the menu there is nothing to close, so a press on the backdrop has
    // no effect.
    if (!header_)
        return;
    header_->hide();
    header_->closeMenuTop();
    showCornerButtons(*this, true);
}

void PlayNowOverlay::onBack() {
    screen_.removePlayNowOverlay();
    screen_.back();
}

} // namespace kelmora
