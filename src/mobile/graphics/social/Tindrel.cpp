/*
 * Receives the server calls addressed to Tindrel and turns them into stored messages,
 * notifications and dialogs. A private message goes into the peer's MessageHistory and leaves one
 * notification per sender, until removeNotifications takes it away. An accepted invitation passes
 * from its dialog through gotoGameAndTable, which checks where the user is, to enterGameInvite,
 * which finds the way to the table. The handlers for friend requests and invitations are static,
 * so screens can pass such calls on to them.
 */
#include "mobile/graphics/social/Tindrel.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/GameType.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/Choice2Overlay.h"
#include "mobile/graphics/lobby/RankeadaProScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/RoomList.h"
#include "mobile/graphics/lobby/RoomRoad.h"
#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/screen/OpenScreens.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/social/friends/MessageScreen.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/utils/NotificationManager.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr std::string_view TOURNAMENT_ROOM = "TORNEIO";
constexpr int MESSAGE_MARK_COLOR = 0x00FF00;
// Index of the sender in a notification, which is stored as text, mark colour, link and sender.
constexpr std::size_t SENDER_FIELD = 3;

// Each user of the device has a separate list, told apart by the alias.
std::string notificationsKey() {
    return "local_notification_" + QXMEUser::currentAlias();
}

// A missing value, or one of another type, counts as an empty list.
Value::List storedList(const std::string& key) {
    const Value stored = Register::getInstance().getValue(key);
    return stored.isList() ? stored.asList() : Value::List();
}

// The predicate keeps a reference to the sender, so it must not outlive that string. Entries too
// short to have a sender match nobody.
auto sentBy(const std::string& sender) {
    return [&sender](const Value& entry) {
        return entry.isList() && entry.size() > SENDER_FIELD && entry.at(SENDER_FIELD).toString() == sender;
    };
}

bool isInTournament() {
    return std::ranges::any_of(openScreens(),
                               [](const Screen* screen) { return screen->role() == ScreenRole::TournamentRoom; });
}

// The game has to be given in lower case, since only the open game's type is converted here.
bool isThereAlready(const std::string& game, const std::string& room, int table) {
    const auto open = GameFactory::currentGame();
    if (!open || QXStringUtils::toLowerCase(open->getGameType()) != game)
        return false;
    // A lounge goes by two names, and has no numbered tables.
    if (const auto lounge = loungeNumber(room))
        return loungeNumber(Selection::selectedRoomType) == lounge;
    return Selection::selectedRoomType == room && RoomScreen::lastSelectedTableNumber == table;
}

/// Those over it may close by themselves, as a waiting table does.
Screen& firstScreen() {
    Screen* screen = &Screen::getActiveScreen();
    // Stops at the screen just above the root: with a lobby, a list and a table stacked on it, the
    // result is the lobby.
    while (screen->parentScreen() && screen->parentScreen() != &ScreenStack::root())
        screen = screen->parentScreen();
    return *screen;
}

bool isAsking(const Screen& screen) {
    return screen.optionDialogMc && screen.optionDialogMc->onStage();
}

} // namespace

Tindrel::Tindrel() : shared_(std::make_unique<QXMEShared>(this)) {
    const Value stored = Register::getInstance().getValue("lastTindrelStatus");
    status = stored.toBool() ? stored.toString() : "ONLINE";
    MessageHistory::shortenStored();
    // A connection error drops every endpoint.
    shared_->controller.completed.connect(own([this] { shared_->controller.addSharedFirst(*shared_); }));
}

Tindrel::~Tindrel() = default;

bool Tindrel::hasClassAvailableForInvocation(const std::string& className) const {
    return className == "Tindrel";
}

void Tindrel::registerCalls(CallTable& calls) {
    calls.add("onPrivateMessage", this, &Tindrel::onPrivateMessage);
    calls.add("onConfirmFriendAdd", [](const std::string& nick) { onConfirmFriendAdd(nick); });
    calls.add("showInviteGameNotification",
              [](const std::string& nick, const std::string& game, const std::string& room, int table) {
                  showInviteGameNotification(nick, game, room, table);
              });
    calls.add("onChangeMyStatus", [](const std::string& changed) { status = changed; });
    calls.ignore({"onRemoveFriend", "onUserOnline", "onUserOffline", "onTypingMessage", "onUserLocationChange"});
}

// Works with MessageScreen::onPrivateMessage so that a message is stored once: an active
// conversation with the sender stores it there, otherwise a logged-in user gets it stored here.
void Tindrel::onPrivateMessage(const std::string& user, const std::string& message, double time) {
    // An open conversation gets its peer's messages by a call of its own.
    const auto* conversation = Screen::activeAs<MessageScreen>();
    if (QXMEUser::isNotLogged() || (conversation && conversation->nick == user))
        return;
    MessageHistory(user).append({message, false, time});

    Value::List notifications = storedList(notificationsKey());
    // One notification stands for all of a sender's messages: after three from the same nick the
    // history has three new entries and this list has one.
    if (std::ranges::any_of(notifications, sentBy(user)))
        return;
    notifications.emplace_back(listOf(tr("userSentYouAMessage", user), MESSAGE_MARK_COLOR, "app//user_message", user));
    Register::getInstance().saveValueSoon(notificationsKey(), std::move(notifications));
    if (ScreenHeader* header = Screen::getActiveScreen().currentHeader())
        header->checkifIsLogedin();
}

void Tindrel::removeNotifications(const std::string& senderName) {
    Value::List notifications = storedList(notificationsKey());
    if (!QXMEUser::isNotLogged() && std::erase_if(notifications, sentBy(senderName)) > 0)
        Register::getInstance().saveValue(notificationsKey(), std::move(notifications));
}

void Tindrel::onConfirmFriendAdd(const std::string& nick) {
    // At a table the request waits among the notifications instead.
    if (Screen::isTableActive())
        NotificationManager::forceUpdate = true;
    else
        showConfirmFriendDialog(nick, Dialogs::onceNoticed());
}

void Tindrel::showConfirmFriendDialog(const std::string& nick, Instant earliestYes) {
    if (isAsking(firstScreen()))
        return;
    Screen& screen = Screen::getActiveScreen();
    // Both answers differ only in the flag they send. The nick is copied into the inner callback,
    // as the reference ends with this call, and the server's reply belongs to the app, so it still
    // sets forceUpdate when the screen has gone.
    const auto reply = [&screen, &nick](bool accept) {
        return screen.own([nick, accept] {
            askServer("confirmFriend", {nick, accept}, appOwner().own([] { NotificationManager::forceUpdate = true; }));
        });
    };
    screen.showOptionDialog(tr("wantToAddFriend", nick), {tr("no"), reply(false)},
                            {tr("yes"), reply(true), earliestYes}, true);
}

void Tindrel::showInviteGameNotification(const std::string& nick, const std::string& gameType,
                                         const std::string& roomType, int table) {
    // The invitation is dropped, not queued, when the game is unknown, a game or tournament is on,
    // or the active screen already has a dialog up.
    if (!GameType::getGameType(gameType) || RoomRoad::isGameRunning() || isInTournament() ||
        isAsking(Screen::getActiveScreen()))
        return;
    const std::string game = QXStringUtils::toLowerCase(gameType);
    const auto lounge = loungeNumber(roomType);
    const std::string room = lounge ? "LEVEL_" + std::to_string(*lounge) : roomType;
    // A tournament's table is a negated level index, which would mean nothing to the user, so the
    // number stays empty and the trimming below removes a space it may leave at the end.
    const std::string number = roomType == TOURNAMENT_ROOM ? "" : std::to_string(table);
    Screen& screen = firstScreen();
    const auto accept = [nick, gameType, roomType, table] {
        if (RoomRoad::isOutsideEdition(gameType)) {
            RoomChoiceScreen::openOtherGamesStore();
            // It is still open when the player comes back from the store.
            return showInviteGameNotification(nick, gameType, roomType, table);
        }
        gotoGameAndTable(gameType, roomType, table);
    };
    screen.showOptionDialog(QXStringUtils::trim(tr("inviteToPlayBody", nick, tr(game), tr(room), number)), {tr("no")},
                            {tr("yes"), screen.own(accept), Dialogs::onceNoticed()}, true);
}

void Tindrel::gotoGameAndTable(const std::string& gameType, const std::string& roomType, int table) {
    const std::string game = QXStringUtils::toLowerCase(gameType);
    if (RoomRoad::isGameRunning() || !isThereAlready(game, roomType, table))
        enterGameInvite(game, roomType, table);
}

void Tindrel::enterGameInvite(const std::string& gameType, const std::string& roomType, int table) {
    const std::string game = QXStringUtils::toLowerCase(gameType);
    if (RoomRoad::isOutsideEdition(game))
        return;
    const bool coinRoom = roomType == "RANKEADAPRO" || roomType == "ABONADOS";
    // A table list that can be returned to is the shortest way. Without one the road leads through
    // the room choice, and if that cannot be reached either, nothing happens.
    if (RoomScreen* list = coinRoom ? nullptr : RoomRoad::backToTableList(game, roomType))
        return list->enterTable(table);
    RoomChoiceScreen* rooms = RoomRoad::toRoomChoice(game, roomType);
    if (!rooms)
        return;
    if (coinRoom)
        rooms->push<RankeadaProScreen>();
    else if (roomType == TOURNAMENT_ROOM)
        rooms->playTorneio(-table);
    else
        rooms->enterRoomAndTable(table);
}

} // namespace kelmora
