/*
 * Lays out the lobby's button strip for the present orientation, screen and login, and carries out
 * its taps. init picks the frame, measures the resting height and wires the buttons;
 * refreshButtons then decides which of them show and where, and has to run again when the screen
 * or the login changes. The actions work on the active screen of ScreenStack, so the bar keeps no
 * record of the screen it serves.
 */
#include "mobile/graphics/lobby/BottomBar.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/component/BugReportScreen.h"
#include "mobile/graphics/component/UserCredit.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RankingScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/OpenScreens.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/graphics/social/players/SearchScreen.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

/// Tells whether a user is logged in, and opens the login if not.
bool requireUser() {
    if (!QXMEUser::isNotLogged())
        return true;
    ScreenStack::getActiveScreen().addScreen(LoginScreen::getInstance());
    return false;
}

// A single-game edition stops at the rooms, because its game choice screen draws nothing and would
// push the rooms again.
void unwindToMainScreen(bool quitGame) {
    if (Edition::isSingle())
        ScreenStack::goBackToScreen<RoomChoiceScreen>(quitGame);
    else
        ScreenStack::goBackToScreen<GameChoiceScreen>(quitGame);
}

} // namespace

void BottomBar::init() {
    gotoAndStop(Layout::orientationFrame());
    child("bg").gotoAndStop(currentFrame());
    // The frame must be chosen before this, as the background's height is read from it. With a
    // base height of 640 and a background of 80 the bar rests at 561, so its foot reaches one unit
    // past the edge.
    initY_ = Layout::getBaseH() - child("bg").height() + 1;
    wireButtons();
    refreshButtons();
}

void BottomBar::wireButtons() {
    const auto wire = [this](const char* name, PointerListener action) {
        // A button that the current frame lacks is passed over. The listener test keeps a repeated
        // init from wiring a button twice, which would run its action twice for each tap.
        if (Clip* button = find(name); button && !button->hasListener(Pointer::Tap))
            button->onTap(std::move(action));
    };
    wire("mainMenu", own(&gotoMainMenu));
    wire("rules", own(&openRules));
    wire("extract", own(&openCoinExtract));
    wire("matchReport", own(&openMatchReport));
    wire("performance", own(&BottomBar::openPerformanceClicked));
    wire("bug", own(&BottomBar::toggleSupportForm));
    wire("chat", own(&BottomBar::openChat));
    wire("tindrel", own(&BottomBar::toggleFriends));
    wire("search", own(&BottomBar::openSearch));
}

void BottomBar::refreshButtons() {
    setY(initY_);
    const bool onGames = ScreenStack::activeAs<GameChoiceScreen>();
    const bool onRooms = ScreenStack::activeAs<RoomChoiceScreen>();
    const bool logged = !QXMEUser::isNotLogged();
    // A player's card, for one, may lie on the games just as well.
    const bool aboutGame = !openScreens<RoomChoiceScreen>().empty() && !FriendListScreen::isShowing();
    const bool landscape = currentFrame() == 2;

    // The buttons close ranks: the site's from the left, the social ones from the right.
    const auto arrange = [this](double x, double step, std::initializer_list<std::pair<const char*, bool>> buttons) {
        // A hidden button takes no step, so the next one gets the same place. In landscape, with
        // "mainMenu" hidden and the others shown, "rules" stands at 16, "matchReport" at 112 and
        // "performance" at 208.
        for (const auto& [name, shown] : buttons) {
            child(name).setVisible(shown);
            child(name).setX(x);
            x += shown ? step : 0;
        }
    };
    arrange(landscape ? 16 : 8, landscape ? 96 : 82,
            {{"mainMenu", !onGames && !(onRooms && Edition::isSingle())},
             {"rules", aboutGame},
             {"matchReport", aboutGame},
             {"performance", aboutGame},
             {"extract", logged}});
    if (landscape) {
        const bool hasChat = aboutGame && !onRooms && !ScreenStack::activeAs<RankingScreen>() &&
                             !ScreenStack::activeIs(ScreenRole::TournamentChoice);
        // The places run 864, 768, 672 and 576. Chat is last, so leaving it out moves no other
        // button. In portrait these four are not touched at all.
        arrange(864, -96, {{"tindrel", logged}, {"search", logged}, {"bug", logged}, {"chat", logged && hasChat}});
    }
    // Without it the bar would be blank.
    child("flourish").setVisible(landscape && onGames && !logged);

    if (auto* coins = find<UserCredit>("coins"); coins && coins->visible())
        coins->refreshBalance();
    ExtensionManager::getAds().showAd();
}

void BottomBar::ajustBottomBar() {
    setY(initY_);
    const auto* rooms = ScreenStack::activeAs<RoomChoiceScreen>();
    // On the rooms the bar gives way to the play-now overlay and to skins mode; over other screens
    // it is shown.
    setVisible(!rooms || (!rooms->playNowOverlay && !Edition::isSkinsMode()));
}

void BottomBar::updateCoins() {
    if (auto* coins = find<UserCredit>("coins"))
        coins->updateCoins();
}

void BottomBar::openPerformanceClicked() {
    // A logged-out player gets the login screen and the tap ends there; it is not repeated after
    // the login.
    if (!requireUser())
        return;
    // The header opens the page if there is one, and the bar's inherited opener serves when there
    // is none. openAchievementsClicked follows the same pattern.
    if (ScreenHeader* header = getTop())
        header->openPerformance();
    else
        openPerformance();
}

void BottomBar::openAchievementsClicked() {
    if (!requireUser())
        return;
    if (ScreenHeader* header = getTop())
        header->openAchievements();
    else
        openAchievementsLink();
}

void BottomBar::toggleSupportForm() {
    // The weak pointer does not keep a closed form alive. A form that is gone, or that has left
    // the stage by some other way, counts as closed, so the tap opens a new one.
    if (const auto form = supportForm_.lock(); form && form->parent()) {
        BugReportScreen::closeCurrent();
        return;
    }
    const auto form = make<BugReportScreen>();
    supportForm_ = form;
    StageBands::show(*form);
}

void BottomBar::openChat() {
    ScreenStack::getActiveScreen().openChat();
}

void BottomBar::toggleFriends() {
    Screen& screen = ScreenStack::getActiveScreen();
    if (FriendListScreen::isShowing())
        screen.goBack();
    else
        screen.push<FriendListScreen>();
}

void BottomBar::openSearch() {
    StageBands::show(*make<SearchScreen>());
}

void BottomBar::gotoMainMenu() {
    // Both conditions must hold before the player is asked: a tournament room type is selected and
    // the active screen runs a tournament. Otherwise the way back is taken at once, without
    // quitGame.
    if (Selection::selectedRoomType != "TORNEIO" || !ScreenStack::getActiveScreen().runsTournament()) {
        unwindToMainScreen(false);
        return;
    }
    // This method is static and has no bar to own the callback, so the application owns it. Only
    // this confirmed exit passes true for quitGame.
    Dialogs::showChoiceOverlay(tr("areYouSureExitTourn"), {tr("yes"), appOwner().own([] { unwindToMainScreen(true); })},
                               {tr("no")});
}

} // namespace kelmora
