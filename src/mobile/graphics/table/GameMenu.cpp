/*
 * Slides a panel of buttons out and back and passes much of what they ask for to the parent
 * screen. Opening and closing both run through slide, which keeps open_, the button pictures and
 * closeTimer_ in step. Which buttons exist depends on the frame, so they are wired again whenever
 * it changes. The parent is held weakly, and tellParent does nothing once it is gone.
 */
#include "mobile/graphics/table/GameMenu.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/social/network/TutorialCard.h"
#include "mobile/graphics/table/TableVotes.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {

namespace {

const SymbolClass<GameMenu> menuSymbol{"GameMenu"};

constexpr Seconds SLIDE = 1s;
/// The two buttons set off this much later, and arrive with the panel.
constexpr Seconds BUTTON_LAG = 0.1s;
constexpr Seconds IDLE_TIME = 4s;
constexpr Seconds LINGER_AFTER_TAP = 1s;
constexpr int FRAME_WITHOUT_CHAT = 5;

} // namespace

void GameMenu::offerAnulation() {
    if (auto* table = ScreenStack::activeAs<GameScreen>())
        table->votes().checkAndOfferAnnulment();
}

void GameMenu::setUp() {
    // Noted before the first slide, as later moves are measured from it.
    restingX_ = child("slide").x();
    onTap(own(&GameMenu::startTimmer));
    child("menuButton").onTap(own(&GameMenu::menuClicked));
    child("chatButton").onTap(own(&GameMenu::openChat));
    // A finger that slides off the button still opens the chat, unless the touch was cancelled.
    child("chatButton").on(Pointer::ReleaseOutside, own([this](PointerEvent& release) {
                               if (!release.cancelled)
                                   openChat();
                           }));
    child("slide").onTap(own([this] { after(LINGER_AFTER_TAP, own(&GameMenu::closeMenuByTime)); }));
    addButtonsListeners();
    for (int frame = 1; frame <= totalFrames(); ++frame)
        onFrame(frame, own(&GameMenu::addButtonsListeners));
}

void GameMenu::addButtonsListeners() {
    Clip& buttons = child("slide");
    // The panel follows the menu's frame first, because find looks for the buttons in it.
    buttons.gotoAndStop(currentFrame());
    const auto wire = [&buttons](const char* name, PointerListener action) {
        if (Clip* button = buttons.find(name)) {
            // A frame can be visited again, and without dropping the old listener one tap would
            // act twice.
            button->off(Pointer::Tap);
            button->onTap(std::move(action));
        }
    };
    wire("chatButtonArea", own(&GameMenu::openChat));
    wire("rulesButton", own(&GameMenu::openRules));
    wire("bugButton", own([this] { tellParent(&Screen::openBugReport); }));
    wire("photoButton", own(&GameMenu::sendPhoto));
    wire("tutButton", own([this] {
             closeMenuByTime();
             TutorialCard::resetCard();
             tellParent(&Screen::openTutorial);
         }));
    wire("exitButton", own(&GameMenu::exitRoom));
    wire("profileButton", own(&GameMenu::openProfile));
    wire("otherButton", own(&GameMenu::openOtherGames));
    wire("anulButton", own(&GameMenu::offerAnulation));
    if (Clip* annul = buttons.find("anulButton"))
        annul->setVisible(Selection::selectedRoomType == "RANKEADA");
}

void GameMenu::setParentScreen(Screen& screen) {
    parentScreen_ = ref(screen);
}

void GameMenu::tellParent(void (Screen::*action)()) {
    if (const auto screen = parentScreen_.lock())
        (*screen.*action)();
}

void GameMenu::menuClicked() {
    slide(!open_);
}

void GameMenu::closeMenuByTime() {
    if (open_)
        slide(false);
}

void GameMenu::startTimmer() {
    closeTimer_.startOnce(IDLE_TIME, own(&GameMenu::closeMenuByTime));
}

void GameMenu::slide(bool open) {
    open_ = open;
    // The panel moves left by its own width: from 0 with a width of 200 it goes to -200, and the
    // menu button to -176.
    const double out = restingX_ - child("slide").width();
    tween(child("slide"), SLIDE).x(open ? out : restingX_);
    tween(child("menuButton"), SLIDE - BUTTON_LAG).delay(BUTTON_LAG).x(open ? out + 24 : 15);
    tween(child("chatButton"), SLIDE - BUTTON_LAG).delay(BUTTON_LAG).x(open ? out + 26 : 17);
    child("menuButton").gotoAndStop(open ? 2 : 1);
    // Frame 5 hides the chat button in either state; elsewhere an open menu shows it, and a closed
    // one if chatButtonVisibleAtStart is set.
    child("chatButton").setVisible(currentFrame() != FRAME_WITHOUT_CHAT && (open || chatButtonVisibleAtStart));
    open ? startTimmer() : closeTimer_.stop();
}

void GameMenu::exitMenu() {
    closeMenuByTime();
    // A viewer already gone makes lock fail, and the member is emptied so that a later call does
    // not close the same one twice.
    if (const auto viewer = std::exchange(rulesViewer_, {}).lock())
        viewer->close();
}

bool GameMenu::goBack() {
    // Read before closing, which clears open_. True tells the caller that going back was spent on
    // closing the menu.
    const bool wasOpen = open_;
    closeMenuByTime();
    return wasOpen;
}

void GameMenu::exitRoom() {
    tellParent(&Screen::goBack);
}

void GameMenu::openChat() {
    tellParent(&Screen::openChat);
    closeMenuByTime();
}

void GameMenu::openRules() {
    exitMenu();
    if (const auto screen = parentScreen_.lock())
        rulesViewer_ = SitePages::openRulesPage(screen->getGameName());
}

void GameMenu::openOtherGames() {
    if (Edition::isSingle())
        RoomChoiceScreen::openOtherGamesStore();
    else
        ScreenStack::goBackToScreen<GameChoiceScreen>();
}

void GameMenu::openProfile() {
    if (!canChangeAvatar())
        return;
    const auto user = QXMEUser::getInstance();
    if (QXMEUser::isNotLogged())
        return Screen::getActiveScreen().addScreen(LoginScreen::getInstance());

    // Keeps to one profile at a time: a popup still open is removed before the new one is made.
    if (const auto earlier = userProfile.lock())
        earlier->removeFromParent();
    const auto made = makeClip("UserProfile");
    userProfile = made;
    Clip& popup = *made;
    popup.text("playerName").setText(user->alias);
    popup.text("email").setText(user->email);
    popup.child<Avatar>("myAvatar").loadAvatar(user->alias);

    const auto wire = [&popup](const char* name, std::function<void()> action) {
        popup.child(name).onTap(popup.own([&popup, action = std::move(action)] {
            popup.removeFromParent();
            action();
        }));
    };
    wire("closeBtn", [] {});
    wire("avatarBtn", &GameMenu::sendPhoto);
    // Captures the weak handle instead of the menu, which may be gone while the popup is still
    // open.
    wire("logoutBtn", [parent = parentScreen_] {
        if (const auto screen = parent.lock())
            screen->logout();
    });
    Feedback::addFeedback(popup.child("avatarBtn"));

    StageBands::show(popup);
    popup.setPosition(Layout::stageWidth / 2, Layout::stageHeight / 2);
    // The full scale is read as the target before the popup is set to 0; the other way round it
    // would grow to nothing.
    tween(popup, 1.5s).scale(popup.scaleX(), popup.scaleY()).ease(Ease::ElasticOut);
    popup.setScale(0);
}

} // namespace kelmora
