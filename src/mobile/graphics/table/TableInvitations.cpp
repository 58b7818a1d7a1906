/*
 * Handles invitations to a table and, on tables of the social network, the paid plays.
 * addButtons() makes the ordinary invite buttons; showSocialButtons() puts two others in their
 * places once the plays counter exists. When a player came to meet a friend, allPlayersLoaded()
 * tells of the friend's absence, and the notice goes when that friend enters or payment begins.
 * Payment runs from wannaPayForPlay() through the start button to payOnePlay(), which begins the
 * game after a coin animation. The data on the friend and the number of plays are shared statics
 * of other classes.
 */
#include "mobile/graphics/table/TableInvitations.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/component/ConfirmOverlay.h"
#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/social/network/FacebookRoomScreen.h"
#include "mobile/graphics/table/GameMenuModern.h"
#include "mobile/graphics/table/TableStart.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

using QXStringUtils::toLowerCase;

namespace {

// The social network's two buttons never show beside the ordinary ones, and take their places.
constexpr const char* FRIENDS_PLACE = "invite_friends_place";
constexpr const char* PLAYER_PLACE = "invite_player_place";

/// Links name the month first, as among our languages only English does.
std::string inUsersOrder(const std::string& date) {
    // "12/25" becomes "25/12" for every locale but "_en_US"; text without a slash comes back
    // unchanged.
    auto parts = QXStringUtils::split(date, "/");
    if (parts.size() > 1 && ResourceBundle::getUserPreferredLocale() != "_en_US")
        std::swap(parts[0], parts[1]);
    return QXStringUtils::join(parts, "/");
}

} // namespace

void TableInvitations::registerCalls(CallTable& calls) {
    calls.add("allPlayersLoaded", this, &TableInvitations::allPlayersLoaded);
    calls.add("updateTableCredits", this, &TableInvitations::updateTableCredits);
    calls.add("wannaPayForPlay", this, &TableInvitations::wannaPayForPlay);
}

// The mark comes in two shapes: as the second entry of a list, or as the whole value.
bool TableInvitations::isFacebookTable() const {
    const Value& extra = table_.extraArgs;
    if (table_.traits.listsExtraArgs)
        return extra.isList() && extra.size() > 1 && extra.at(1) == Value("FACEBOOK");
    return extra == Value("FACEBOOK");
}

// Null until showPlaysCounter() has made the counter, so callers check it.
Clip* TableInvitations::playsCounter() const {
    return table_.getObj("tableCredits");
}

std::shared_ptr<Clip> TableInvitations::addButton(const char* symbol, const char* place, PointerListener onTap) {
    const auto button = makeClip(symbol);
    button->setName(symbol);
    // The placeholder in the table's art gives both position and size, so each layout decides
    // where the button lies.
    const Rect room = table_.obj(place).bounds();
    button->setPosition(room.topLeft());
    button->resize(room.width, room.height);
    button->onTap(std::move(onTap));
    table_.guiLayer->addChild(button);
    return button;
}

void TableInvitations::addButtons() {
    const std::string& room = table_.roomType;
    // In these rooms inviteButtons_ stays empty, and the loops that hide and show it do nothing.
    if (room == "TREINO" || room == "TORNEIO" || room == "RANKEADAPRO")
        return;
    inviteButtons_ = {addButton("InviteFacebookFriends", FRIENDS_PLACE, own(&TableInvitations::inviteFriends)),
                      addButton("InvitePlayerButton", PLAYER_PLACE, own([this] { table_.menuModern->openSearch(); }))};
}

// The social buttons are thrown away and made anew each time, but the ordinary ones are only
// hidden, for showAgain() to bring back.
void TableInvitations::removeButtons() {
    dismiss(callFriendsButton_);
    dismiss(shareButton_);
    for (const auto& button : inviteButtons_)
        button->hide();
}

void TableInvitations::showAgain() {
    if (Clip* counter = playsCounter())
        counter->show();
    for (const auto& button : inviteButtons_)
        button->show();
}

void TableInvitations::inviteFriends() {
    FacebookUtil::whenLoggedIn(own([this] {
        FacebookUtil::sendGameRequest(own(&TableInvitations::onRequestSent), table_.gameType, table_.roomType, false,
                                      tr("comePlayWithMe", tr(toLowerCase(table_.gameType))), "", -1,
                                      RoomScreen::lastSelectedTableNumber);
        ExtensionManager::getAnalytics().trackEvent("UI Events", "click", "botão de convidar amigos dentro da mesa");
    }));
}

void TableInvitations::onRequestSent(const Json& result) {
    // Without a result there is neither a message nor a tracked event.
    if (result.isNull())
        return;
    Screen::showOverlay(tr("gameRequestSent", tr("friends")));
    ExtensionManager::getAnalytics().trackSocialEvent("Facebook", "Game Request",
                                                      result["request"].text() + " / Name: " + tr("friends"));
}

void TableInvitations::showPlaysCounter() {
    if (!isFacebookTable())
        return;
    Clip& counter = table_.gameScreen->addChild(makeClip("TableCredits"));
    // playsCounter() finds the counter by this name.
    counter.setName("tableCredits");
    counter.placeLike(table_.obj("credits_place"));
    counter.text("plays").setText(FacebookRoomScreen::currentNumPlays);
    showSocialButtons();
}

void TableInvitations::showSocialButtons() {
    if (!isFacebookTable() || !playsCounter())
        return showAgain();
    // Clears the places first, so that a repeated call does not stack a second pair of buttons.
    removeButtons();
    const Callback<> callFriends = own([this] {
        FacebookUtil::sendGameRequest(own(&TableInvitations::onRequestSent), toLowerCase(table_.gameType),
                                      table_.roomType, false, tr("callYourFriendsToPlay"));
    });
    const Callback<> share = own(&TableInvitations::shareOnFeed);
    callFriendsButton_ =
        addButton("CallFriendsButton", FRIENDS_PLACE, own([=] { FacebookUtil::whenLoggedIn(callFriends); }));
    shareButton_ = addButton("InviteMultipleFriends", PLAYER_PLACE, own([=] { FacebookUtil::whenLoggedIn(share); }));
    shareButton_->text("txt").setText(tr("shareOnFeed"));
}

void TableInvitations::shareOnFeed() {
    FacebookUtil::getTableOwner(own([this] {
        table_.errorMessage("facebookWallFeedback");
        FacebookRoomScreen::shareOnFeed(table_.gameType, table_.roomType);
    }));
}

void TableInvitations::allPlayersLoaded() {
    const auto& nick = FacebookUtil::gameRequestFriendNick;
    // The nick is turned into a position and back; if another nick comes out, the friend is not
    // seated.
    if (!isFacebookTable() || !nick || table_.getNick(table_.getPosition(*nick)) == *nick)
        return;
    std::string question = tr("yourFriendIsNotHere");
    // "12/25-18:00" gives the day "12/25" and the time "18:00" for the question. Without a dash,
    // or without a schedule, the plain question stays.
    if (const auto when = QXStringUtils::split(FacebookUtil::gameRequestScheduledDate.value_or(""), "-");
        when.size() > 1)
        question = tr("yourFriendIsNotHereScheduledDate", inUsersOrder(when[0]), when[1]);

    // Yes keeps the player here and sends the friend a request; no closes the table.
    const auto wait = [this] {
        friendAbsentNotice_.reset();
        FacebookUtil::sendGameRequest({}, toLowerCase(table_.gameType), "GALERA", false, tr("imWaitingForYou"),
                                      FacebookUtil::gameRequestFriendFacebookId.value_or(""),
                                      FacebookUtil::gameRequestFriendId);
    };
    // The call may come again while a notice stands, which the new one then replaces.
    dismiss(friendAbsentNotice_);
    friendAbsentNotice_ =
        make<ConfirmOverlay>(question, Dialogs::Button{tr("no"), own([this] { table_.forceClose(); })},
                             Dialogs::Button{tr("yes"), own(wait)});
    friendAbsentNotice_->setName("yourFriendIsNotHereAlert");
    // The capture phase comes before the buttons' own listeners, so the shared dialog is cancelled
    // before the answer takes effect.
    friendAbsentNotice_->on(Pointer::Tap, own([] { Screen::onCancelCo(); }), Phase::Capture);
    table_.guiLayer->addChild(friendAbsentNotice_);
}

void TableInvitations::onPlayerEntered(const std::string& nick) {
    // An empty optional equals no nick, so nothing happens when no friend is awaited.
    if (FacebookUtil::gameRequestFriendNick != nick)
        return;
    dismiss(friendAbsentNotice_);
    // With the nick gone, a later allPlayersLoaded() does not ask again.
    FacebookUtil::gameRequestFriendNick.reset();
}

void TableInvitations::forgetFriend() {
    FacebookUtil::gameRequestFriendNick.reset();
    FacebookUtil::gameRequestFriendId = -1;
    FacebookUtil::gameRequestFriendFacebookId.reset();
}

void TableInvitations::updateTableCredits() {
    if (Clip* counter = playsCounter()) {
        counter->text("plays").setText(FacebookRoomScreen::currentNumPlays);
        counter->child("effect").gotoAndPlay(1);
    }
}

void TableInvitations::wannaPayForPlay() {
    if (friendAbsentNotice_) {
        dismiss(friendAbsentNotice_);
        // Paying means playing without the friend, so the notice must not come back.
        FacebookUtil::gameRequestFriendNick.reset();
    }
    removeButtons();
    start_.askPayment(own(&TableInvitations::payOnePlay));
}

void TableInvitations::payOnePlay() {
    // The counter is needed for the number and for the coin's starting place; without it the game
    // is not begun from here.
    Clip* counter = playsCounter();
    if (!counter)
        return;
    TextField& plays = counter->text("plays");
    // Lowers only the number on show, from "3" to 2; currentNumPlays stays as it is. Text that is
    // no number counts as 1 and becomes 0.
    plays.setText(QXStringUtils::parseInt(plays.text()).value_or(1) - 1);

    Clip& layer = *table_.guiLayer;
    Clip& coin = layer.addChild(makeClip("TableMc"));
    coin.gotoAndStop(2);
    // Both ends of the flight are measured in the coordinates of the layer that holds the coin,
    // though counter and button lie in other clips.
    coin.fitInto(counter->child("coin").boundsIn(layer));
    const Point slot = start_.button().child("coinSlot.slot").boundsIn(layer).topLeft();
    tween(coin, 1s).to(slot - Point{9, 9}).width(64).height(52);
    // Waits for the flight of one second, then plays the sound and lets the glow grow from 1 to
    // 20.
    tween(1s).delay(1s).onStart(table_.sound("TurnLostSound")).value(1, 20, coin.own([&coin](double blur) {
        coin.setGlow(Glow{0xFFF000, 1, blur, {}});
    }));
    // One second of flight, one of glow and one of rest; then the coin goes and the game begins.
    after(3s, own([this, &coin] {
              coin.removeFromParent();
              start_.begin();
          }));
}

} // namespace kelmora
