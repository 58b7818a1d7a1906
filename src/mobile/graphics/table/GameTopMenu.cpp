#include "mobile/graphics/table/GameTopMenu.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/lobby/LobbySeams.h"
#include "mobile/graphics/lobby/MenuTop.h"
#include "mobile/graphics/social/RateUtils.h"
#include "mobile/graphics/social/Tindrel.h"
#include "mobile/graphics/social/WebViewer.h"
#include "mobile/graphics/table/TablePart.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/NotificationManager.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {

namespace {

const SymbolClass<GameTopMenu> topMenuSymbol{"GameTopMenu"};

enum Field { MESSAGE, COLOR, LINK, SENDER, FIELDS };

std::vector<std::string> fieldsOf(const std::string& line) {
    auto fields = QXStringUtils::split(line, ";");
    fields.resize(FIELDS);
    return fields;
}

/// Only the Poker tables have people to talk to in the practice room.
bool hasChat() {
    return Selection::selectedRoomType != "TREINO" || Selection::selectedGameType.starts_with("poker");
}

} // namespace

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
    child("logo").gotoAndStop(CollectionUtils::indexOf(logoLocales, ResourceBundle::getUserPreferredLocale()) + 2);
    child("back").off(Pointer::Tap);
    child("back").onTap(own([] { Screen::getActiveScreen().goBack(); }));

    const bool guest = QXMEUser::currentAlias() == tr("player");
    Clip& options = child("options");
    options.gotoAndStop(1);
    options.child("chat").setPosition(148, 10);
    options.child("chat").setVisible(hasChat() && !guest);
    for (const auto& [name, panel] : {std::pair{"config", Panel::Config}, {"bug", Panel::Bug}, {"search", Panel::Search}}) {
        Clip& option = options.child(name);
        option.setVisible(!guest || panel == Panel::Config);
        option.off(Pointer::Tap);
        option.onTap(own([this, chosen = panel] { openMenuTop(chosen); }));
    }
    showProfile();
}

void GameTopMenu::closeBar() {
    dismiss(box_);
    closeMenuTop();
    gotoAndStop(1);
    child("options").gotoAndStop(2);
    child("options.chat").setPosition(208, 8);
}

void GameTopMenu::openMenuTop(Panel panel) {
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
    // On a dead link the request would count as a connection error.
    if (QXMESharedController::getInstance().isConnected())
        NotificationManager::getNotifications(own(&GameTopMenu::onNotifications));
}

void GameTopMenu::onNotifications(const Value& lines) {
    Clip* badge = find("profile.notification");
    if (!lines.isList() || !badge)
        return;
    notifications_ = lines.to<std::vector<std::string>>();
    const Value local = Register::getInstance().getValue("local_notification_" + QXMEUser::currentAlias());
    for (const auto& entry : local.to<std::vector<std::vector<std::string>>>())
        if (const std::string line = QXStringUtils::join(entry, ";"); !CollectionUtils::contains(notifications_, line))
            notifications_.push_back(line);
    badge->setVisible(!notifications_.empty());
    badge->text("text").setText(static_cast<int>(notifications_.size()));
    badge->onTap(own(&GameTopMenu::toggleBox));
}

void GameTopMenu::toggleBox(PointerEvent& tap) {
    tap.stopPropagation();
    if (box_)
        return dismiss(box_);
    box_ = make<Clip>();
    child("profile").addChild(box_).setPosition(child("profile.notification").position() + Point{-224, 40});
    double y = 0;
    for (const std::string& line : notifications_) {
        const auto fields = fieldsOf(line);
        Clip& entry = box_->addChild(makeClip("TopMenuNotification"));
        entry.text("text").setText(fields[MESSAGE]);
        entry.child("color").setTint(Value(fields[COLOR]).to<Color>());
        entry.onTap(own([this, line] { follow(line); }));
        entry.setY(y);
        y += entry.child<DisplayObject>("hitbox").height();
    }
}

void GameTopMenu::follow(const std::string& line) {
    dismiss(box_);
    const auto fields = fieldsOf(line);
    const std::string& link = fields[LINK];
    if (link == "app//user_message") {
        CollectionUtils::remove(notifications_, line);
        Tindrel::removeNotifications(fields[SENDER]);
        seams::openFriendList();
    } else if (link == "app//friend_request") {
        CollectionUtils::remove(notifications_, line);
        Tindrel::showConfirmFriendDialog(fields[SENDER]);
    } else if (link == "app//market") {
        RateUtils::goToDefaultMarketORStore();
    } else if (link != "app//profile") {
        QXMESharedController::getInstance().propagateMethodCallback(
            "MobileLoginHandler.getLogedLink", own([](const Value& address) { WebViewer::openUrl(address.to<std::string>()); }), link);
    }
}

} // namespace kelmora
