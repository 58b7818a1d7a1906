/*
 * Runs the menu's buttons and the panels for settings, support, search and chat status. The frame
 * of menuTopMc tells which panel is open, so opening and closing must keep the frame and the panel
 * pointers in step. Each opener first calls removeOverlay(), which keeps the panels to one at a
 * time. The settings screen sits in a slot shared by all menus, while the search and support
 * panels belong to this one.
 */
#include "mobile/graphics/lobby/MenuTop.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/BugReportScreen.h"
#include "mobile/graphics/component/TakeOff.h"
#include "mobile/graphics/lobby/ChatStatus.h"
#include "mobile/graphics/lobby/MobileRoomScreen.h"
#include "mobile/graphics/lobby/RankeadaProScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/graphics/social/players/SearchScreen.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

enum Frame { Plain = 1, Settings = 2, Support = 3, Search = 4, StatusChoice = 7 };

constexpr double PANEL_Y = 79;
constexpr double LANDSCAPE_SETTINGS_Y = 60;

bool activeScreenHasChat() {
    return ScreenStack::activeIs(ScreenRole::TournamentRoom) || ScreenStack::activeAs<RankeadaProScreen>() ||
           ScreenStack::activeAs<MobileRoomScreen>() || ScreenStack::isTableActive();
}

} // namespace

MenuTop::MenuTop() : menuTopMc(makeClip("MenuTopMc")), currentLand_(ResourceBundle::getUserPreferredLocale()) {}

void MenuTop::setUp() {
    if (Layout::isLandscapeAndNotInGame()) {
        removeConfigScreen();
        configScreen = make<ConfigScreen>();
        // The overlay may outlive this menu, whose screen is rebuilt for a new language.
        configScreen->closed.connect(configScreen->own(&removeConfigScreen));
        configScreen->closed.connect(own(&MenuTop::closeConfig));
        // By the time this overlay leaves the stage, the shared slot may hold a newer one.
        // Comparing the pointers keeps the old overlay from clearing its successor.
        configScreen->removedFromStage.connect(configScreen->own([shown = configScreen.get()] {
            if (configScreen.get() == shown)
                configScreen.reset();
        }));
        StageBands::show(*configScreen);
        return;
    }
    addChild(menuTopMc);
    wireItems();
}

void MenuTop::wireItems() {
    Clip& menu = *menuTopMc;
    menu.child("config").onTap(own(&MenuTop::openConfigs));
    menu.child("bug").onTap(own(&MenuTop::openBugReport));
    menu.child("chat").onTap(own(&MenuTop::openChat));
    menu.child("search").onTap(own(&MenuTop::openSearch));
    menu.child("tindrel").onTap(own(&MenuTop::openFriends));
    menu.child("status").onTap(own(&MenuTop::toggleStatusChoice));
    menu.child("status.texts").gotoAndStop(chatStatus::currentFrame());

    const bool logged = !QXMEUser::isNotLogged();
    if (logged)
        menu.child("arrow").gotoAndStop("vip");
    for (const char* item : {"bug", "search", "tindrel", "status"})
        menu.child(item).setVisible(logged);
    // Chat needs both a logged-in player and an active screen that has a chat.
    menu.child("chat").setVisible(logged && activeScreenHasChat());
}

void MenuTop::setButtonsInvisible() {
    for (const char* item : {"tindrel", "search", "chat", "config", "bug"})
        menuTopMc->child(item).hide();
}

// Index 0 puts the panel behind the menu's own drawing. The status button returns to frame 1 here,
// because its choice may have been open when another panel was asked for.
void MenuTop::showPanel(const std::shared_ptr<Clip>& panel, int frame, double y) {
    panel->setY(y);
    addChildAt(panel, 0);
    menuTopMc->child("status").gotoAndStop(1);
    menuTopMc->gotoAndStop(frame);
}

bool MenuTop::removeOverlay() {
    // The field is emptied before the panel comes off, so whatever runs during the removal finds
    // no search here. The early return leaves the frame to the handler that openSearch() connects.
    if (takeOff(std::exchange(search_, nullptr)))
        return true;
    if (supportForm_ && supportForm_->parent()) {
        supportForm_->closeCombos();
        takeOff(std::exchange(supportForm_, nullptr));
    } else if (!removeConfigScreen()) {
        return false;
    }
    menuTopMc->gotoAndStop(Plain);
    return true;
}

void MenuTop::openConfigs() {
    // A second tap on the button closes the settings the same way as their own close signal does
    // in portrait.
    if (configScreen && configScreen->parent()) {
        onConfigClosed();
        return;
    }
    removeOverlay();
    // Remembered before the player can change the language, for goBack() to compare with.
    currentLand_ = ResourceBundle::getUserPreferredLocale();
    configScreen = make<ConfigScreen>();
    // In landscape closing the settings ends the whole menu through closed; in portrait the menu
    // stays and returns to its plain frame.
    configScreen->closed.connect(own(Layout::isLandscape() ? &MenuTop::closeConfig : &MenuTop::onConfigClosed));
    showPanel(configScreen, Settings, Layout::isLandscape() ? LANDSCAPE_SETTINGS_Y : PANEL_Y);
}

void MenuTop::onConfigClosed() {
    goBack();
    ExtensionManager::getAds().showAd();
}

void MenuTop::closeConfig() {
    removeConfigScreen();
    // The owner may drop the menu on this signal, so nothing after it uses a member.
    if (Layout::isLandscape())
        closed.emit();
    ExtensionManager::getAds().showAd();
}

void MenuTop::goBack() {
    removeOverlay();
    menuTopMc->gotoAndStop(Plain);
    const std::string locale = ResourceBundle::getUserPreferredLocale();
    // If the settings opened in one language and close in another, the active screen is set up
    // again. The new locale is stored either way, so a second call finds no change. A table in
    // play is left alone.
    if (std::exchange(currentLand_, locale) != locale && !ScreenStack::isTableActive())
        ScreenStack::getActiveScreen().reinit();
}

void MenuTop::openBugReport() {
    // Must be read first: removeOverlay() empties the pointer, and the tap would then reopen the
    // form it has just closed.
    const bool wasOpen = supportForm_ && supportForm_->parent();
    removeOverlay();
    if (wasOpen)
        return;
    supportForm_ = make<BugReportScreen>();
    supportForm_->removedFromStage.connect(own([this] { menuTopMc->gotoAndStop(Plain); }));
    showPanel(supportForm_, Support, PANEL_Y);
}

void MenuTop::openSearch() {
    const bool wasOpen = search_ && search_->parent();
    removeOverlay();
    if (wasOpen)
        return;
    search_ = make<SearchScreen>();
    // Hangs on the removal itself, so that the room list scrolls again however the search was
    // closed.
    search_->removedFromStage.connect(own([this] {
        menuTopMc->gotoAndStop(Plain);
        if (auto* rooms = ScreenStack::activeAs<RoomChoiceScreen>())
            rooms->enableScroll();
    }));
    showPanel(search_, Search, PANEL_Y);
    if (auto* rooms = ScreenStack::activeAs<RoomChoiceScreen>())
        rooms->disableScroll();
}

void MenuTop::toggleStatusChoice() {
    // Read before removeOverlay(), which may change the frame. With another panel open, the frame
    // is not StatusChoice, so the tap switches to the choice.
    const bool opening = menuTopMc->currentFrame() != StatusChoice;
    removeOverlay();
    menuTopMc->child("status").gotoAndStop(opening ? 2 : 1);
    menuTopMc->gotoAndStop(opening ? StatusChoice : Plain);
    if (!opening)
        return;
    int number = 0;
    for (const int frame : chatStatus::otherFrames()) {
        Clip& option = menuTopMc->child("option" + std::to_string(++number));
        // The option's frame is also its value: chooseStatus() reads the chosen status back from
        // it.
        option.gotoAndStop(frame);
        option.onTap(own(&MenuTop::chooseStatus));
    }
}

void MenuTop::chooseStatus(PointerEvent& event) {
    const int frame = dynamic_cast<Clip&>(*event.currentTarget).currentFrame();
    menuTopMc->child("status.texts").gotoAndStop(frame);
    // The menu stands on StatusChoice at this point, so the toggle closes the choice.
    toggleStatusChoice();
    chatStatus::choose(frame);
}

void MenuTop::openChat() {
    ScreenStack::getActiveScreen().openChat();
}

void MenuTop::openFriends() {
    closed.emit();
    Screen& screen = ScreenStack::getActiveScreen();
    if (ScreenStack::activeAs<FriendListScreen>())
        screen.close();
    else
        screen.push<FriendListScreen>();
}

} // namespace kelmora
