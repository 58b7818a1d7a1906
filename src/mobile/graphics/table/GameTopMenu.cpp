/*
 * Drives the bar at the top of a table, using the clip's own frame as its state: frame 1 is
 * closed, any other is open. The menu button toggles it, and each opening sets up the logo,
 * options and profile afresh. Config, bug and search share one drop-down, while back and chat act
 * on whichever screen is active when tapped. Closing the bar also shuts the notifications and the
 * drop-down.
 */
#include "mobile/graphics/table/GameTopMenu.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/account/NotificationCenter.h"
#include "mobile/graphics/lobby/MenuTop.h"
#include "mobile/graphics/table/TablePart.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {

namespace {

const SymbolClass<GameTopMenu> topMenuSymbol{"GameTopMenu"};

/// Only the Poker tables have people to talk to in the practice room.
bool hasChat() {
    return Selection::selectedRoomType != "TREINO" || Selection::selectedGameType.starts_with("poker");
}

} // namespace

GameTopMenu::GameTopMenu() : Clip("GameTopMenu") {}

GameTopMenu::~GameTopMenu() = default;

void GameTopMenu::setUp() {
    child("menuBtn").onTap(own(&GameTopMenu::menuClicked));
    child("options.chat").onTap(own([] { Screen::getActiveScreen().openChat(); }));
    child("options.chat").setVisible(hasChat());
    child("options").gotoAndStop(2);
}

void GameTopMenu::menuClicked() {
    isOpen() ? closeBar() : openBar();
}

void GameTopMenu::openBar() {
    gotoAndStop(Selection::selectedGameType == "bingo" || Selection::selectedGameType == "backgammon" ? 3 : 2);
    raise();
    const std::array<std::string, 5> logoLocales{"_en_US", "_it_IT", "_de_DE", "_fr_FR", "_es_ES"};
    // The frame follows the order of the list: "_en_US" at index 0 shows frame 2 and "_es_ES" at
    // index 4 shows frame 6, so reordering the list would show the wrong logos.
    child("logo").gotoAndStop(CollectionUtils::indexOf(logoLocales, ResourceBundle::getUserPreferredLocale()) + 2);
    // The handler of the previous opening goes first; otherwise one tap after a second opening
    // would go back twice.
    child("back").off(Pointer::Tap);
    child("back").onTap(own([] { Screen::getActiveScreen().goBack(); }));

    // A user whose alias equals the translated "player" text counts as a guest and keeps only the
    // config option.
    const bool guest = QXMEUser::currentAlias() == tr("player");
    Clip& options = child("options");
    options.gotoAndStop(1);
    options.child("chat").setPosition(148, 10);
    options.child("chat").setVisible(hasChat() && !guest);
    for (const auto& [name, panel] :
         {std::pair{"config", Panel::Config}, {"bug", Panel::Bug}, {"search", Panel::Search}}) {
        Clip& option = options.child(name);
        option.setVisible(!guest || panel == Panel::Config);
        option.off(Pointer::Tap);
        option.onTap(own([this, chosen = panel] { openMenuTop(chosen); }));
    }
    showProfile();
}

void GameTopMenu::closeBar() {
    if (notifications_)
        notifications_->closeNotifications();
    closeMenuTop();
    gotoAndStop(1);
    child("options").gotoAndStop(2);
    child("options.chat").setPosition(208, 8);
}

void GameTopMenu::openMenuTop(Panel panel) {
    // A tap on any option closes an open drop-down, so going from one panel to another takes two
    // taps.
    if (menuTop)
        return closeMenuTop();
    menuTop = make<MenuTop>();
    menuTop->closed.connect(own([this] { dismiss(menuTop); }));
    MenuTop& dropDown = addChildAt(menuTop, 0);
    dropDown.setPosition(-590, 0);
    if (panel == Panel::Config) {
        ExtensionManager::log("GameTopMenu.openConfig");
        dropDown.openConfigs();
    } else if (panel == Panel::Bug) {
        dropDown.openBugReport();
    } else {
        dropDown.openSearch();
    }
    dropDown.setButtonsInvisible();
}

void GameTopMenu::closeMenuTop() {
    // The local copy keeps the drop-down alive through `closeConfig`, even if `closed` fires
    // meanwhile and its handler dismisses `menuTop`.
    if (const auto dropDown = menuTop)
        dropDown->closeConfig();
    dismiss(menuTop);
}

void GameTopMenu::showProfile() {
    const auto user = QXMEUser::getInstance();
    Clip& area = child("profile");
    area.setVisible(user != nullptr);
    if (!user)
        return;
    area.text("profile.alias").setText(user->alias);
    area.child("profile.downArrow").hide();
    QXMEUser::getUserAvatar(user->alias, area.child("profile.avatar.avatarImage"));
    area.child("notification").hide();
    notifications_ = std::make_unique<NotificationCenter>(nullptr, area);
    notifications_->refresh();
}

} // namespace kelmora
