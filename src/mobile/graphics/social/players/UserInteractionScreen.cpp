/*
 * Shows another player's card, with buttons to befriend, block or write to the player and to open
 * further pages. init() wires the buttons before the data is known and asks for it behind a
 * spinner; onPlayerData() then fills in the figures and both relations. Friendship and blocking
 * share one mechanism: a Relation holds the names and messages, and a bool member holds the state
 * that wireRelation() reads at each tap and showRelation() turns into a label.
 */
#include "mobile/graphics/social/players/UserInteractionScreen.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/social/SocialLook.h"
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/graphics/social/friends/MessageScreen.h"
#include "mobile/graphics/social/players/PerformanceScreen.h"
#include "mobile/graphics/social/players/PlayerData.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

/// A button that starts or ends something between the user and the player.
struct UserInteractionScreen::Relation {
    struct Change {
        /// The remote method, which is also the key of the button's label.
        const char* method;
        const char* doneMessage;
    };

    const char* button;
    Change start;
    Change end;
};

const UserInteractionScreen::Relation UserInteractionScreen::FRIENDSHIP{
    "addFriend", {"addFriend", "friendAdded"}, {"removeFriend", "friendRemoved"}};
const UserInteractionScreen::Relation UserInteractionScreen::BLOCKING{
    "block", {"blockUser", "userBlocked"}, {"unblockUser", "userUnblocked"}};

UserInteractionScreen::UserInteractionScreen(std::string userName) : userName_(std::move(userName)) {}

void UserInteractionScreen::init() {
    Screen::init();
    listenAs();
    Clip& layout = setBackground(lobbyLook::makeLayout("UserInteractionScreenHoriz"));
    socialLook::showName(layout.text("userName"), userName_);
    QXMEUser::getUserAvatar(userName_, layout.child("avatar.image"));

    wireRelation(FRIENDSHIP, isFriend_);
    wireRelation(BLOCKING, isBlocked_);
    layout.child("showProfile").onTap(own([this] { SitePages::openLink("getUserProfileLink", {userName_}); }));
    layout.child("sendHome").onTap(own([this] { SitePages::openLink("getHomageLink", {}); }));
    layout.child("showPerformance").onTap(own([this] { push<PerformanceScreen>(userName_); }));
    layout.child("sendMessage").onTap(own(&UserInteractionScreen::sendMessage));
    layout.child("close").onTap(own([this] { close(); }));
    initBackground();
    if (isLandscape())
        bottomBar->removeFromParent();
    ExtensionManager::getAds().destroyAd();

    // Set before the request goes out, so that deInit() can tell that the spinner is still this
    // card's to remove.
    waiting_ = true;
    showSimpleLoading(SPINNER_TIMEOUT, own(&Screen::back));
    askServer("requestPlayerData", {userName_}, own(&UserInteractionScreen::onPlayerData));
}

void UserInteractionScreen::reinit() {
    ExtensionManager::getAds().destroyAd();
    close();
}

void UserInteractionScreen::deInit() {
    // Once the reply has come the spinner is gone, and one that something else has put up since
    // must stay.
    if (waiting_)
        removeSimpleLoading();
    Screen::deInit();
}

void UserInteractionScreen::close(bool showParent) {
    const Screen* parent = parentScreen();
    // The stage may have turned behind a table's banner, with the parent still laid out as before.
    const bool stayedShown =
        lastOri == true && isLandscape() && parent && parent->onStage() && parent->fitsOrientation();
    // The parent is not shown again if it stayed on the stage in a fitting layout. In the other
    // cases, such as a missing parent, the caller's wish holds.
    Screen::close(showParent && !stayedShown);
}

void UserInteractionScreen::sendMessage() {
    if (isLandscape())
        push<FriendListScreen>(userName_).selectFriend(userName_);
    else
        push<MessageScreen>(userName_);
}

void UserInteractionScreen::onPlayerData(const Value& reply) {
    waiting_ = false;
    // Comes before the reply is checked, so that an unusable one ends the wait as well. The card
    // then stays open with both relations false.
    removeSimpleLoading();
    const auto player = PlayerData::from(reply);
    if (!player)
        return;
    background->text("level").setText(player->level);
    background->text("trophy").setText(player->trophies);
    background->text("achievs").setText(player->achievements);
    // The level picks the picture: level 12 loads "gem-12-zoom.png".
    showRemotePicture(background->child("emblem"),
                      configValue("imgs_url") + "orbisk/brasao/gem-" + std::to_string(player->level) + "-zoom.png");
    isFriend_ = player->isFriend;
    isBlocked_ = player->isBlocked;
    showRelation(FRIENDSHIP, isFriend_);
    showRelation(BLOCKING, isBlocked_);
}

void UserInteractionScreen::wireRelation(const Relation& relation, bool& state) {
    // The change and the next state are fixed at the tap, so the callback applies what was asked
    // for even if onPlayerData() has set the state meanwhile. The callback keeps references to the
    // relation, which is static, and to the state, which is a member.
    background->child(relation.button).onTap(own([this, &relation, &state] {
        const Relation::Change& change = state ? relation.end : relation.start;
        askServerOnce(change.method, {userName_}, own([this, &relation, &state, &change, next = !state] {
                          state = next;
                          showRelation(relation, state);
                          showOverlay(tr(change.doneMessage, userName_));
                      }));
    }));
}

void UserInteractionScreen::showRelation(const Relation& relation, bool state) {
    // The label names what a tap will do, not how things stand: a friend's button reads
    // "removeFriend".
    background->child(relation.button).text("txt").setText(tr(state ? relation.end.method : relation.start.method));
}

} // namespace kelmora
