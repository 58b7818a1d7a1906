/*
 * Shows the friends as rows with presence, location and last message, and holds the conversation
 * opened from them. After init has built the layout and asked for the friends, onFriends fills the
 * two nick lists, and showRows makes the rows from them, anew after a search or a presence change.
 * Smaller changes find their row through friendEntryMap_ and touch only its texts. Conversations
 * open through pushConversation, which closes the one before, and a choice made before the friends
 * have come waits in waitingNick_. Private messages and presence calls go on to MessageScreen as
 * well.
 */
#include "mobile/graphics/social/friends/FriendListScreen.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/social/SocialLook.h"
#include "mobile/graphics/social/Tindrel.h"
#include "mobile/graphics/social/friends/MessageScreen.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Unicode.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {
namespace {

using CollectionUtils::contains;

/// A quick reply shows no spinner.
constexpr Seconds SPINNER_DELAY = 0.1s;

// A reply of another shape gives an empty list, as does one that is too short to have this index.
std::vector<std::string> nicksAt(const Value& reply, std::size_t index) {
    if (!reply.isList() || reply.size() <= index || !reply.at(index).isList())
        return {};
    return reply.at(index).to<std::vector<std::string>>();
}

/// Stacks the lines as drawn; without a message, the others stand in the middle of the row.
void arrangeLines(Clip& row) {
    TextField& name = row.text("userName");
    TextField& location = row.text("location");
    const TextField& message = row.text("lastMsg");
    const double nameHeight = name.box().height;
    if (!message.text().empty()) {
        name.setY(message.y() - nameHeight);
        location.setY(message.y() + message.box().height);
        return;
    }
    // Only lines with text count: in a row 90 high with a name of 30 and a location of 20, the
    // name goes to 20 and the location to 50. Without a location the name goes to 30.
    const double height = nameHeight + (location.text().empty() ? 0 : location.box().height);
    name.setY((row.child("hitbox").height() - height) / 2);
    location.setY(name.y() + nameHeight);
}

void showLine(Clip& row, const std::string& text, const std::string& time) {
    constexpr int PREVIEW_LENGTH = 32;
    // That of the longest emoji; it bounds a flood of accents on one letter.
    constexpr int MAX_SIGN_LENGTH = 10;
    // The rough cut comes first, so the signs of a very long message are not all counted. The
    // result is compared with the whole text before line breaks are replaced, so 40 letters give
    // 32 and an ellipsis, while a short message of two lines gets none.
    const std::string start =
        unicode::firstSigns(QXStringUtils::left(text, PREVIEW_LENGTH * MAX_SIGN_LENGTH), PREVIEW_LENGTH);
    row.text("lastMsg").setText(QXStringUtils::replaceAll(start, "\n", " ") + (start == text ? "" : "…"));
    row.text("time").setText(time);
    arrangeLines(row);
}

} // namespace

FriendListScreen::FriendListScreen(std::string selectedFriend) : selectedFriend_(std::move(selectedFriend)) {}

void FriendListScreen::openConversation(const std::string& nick) {
    Screen& active = getActiveScreen();
    if (!isLandscape())
        return active.push<UserInteractionScreen>(nick).sendMessage();
    // Beside a list, the conversation is the active screen and the list its parent, so the list is
    // looked for there. A conversation opened from anything else stays as it is, since neither
    // branch below applies.
    Screen* host = activeAs<MessageScreen>() ? active.parentScreen() : &active;
    if (auto* friends = dynamic_cast<FriendListScreen*>(host))
        friends->selectFriend(nick);
    else if (host == &active)
        active.push<FriendListScreen>().selectFriend(nick);
}

bool FriendListScreen::isShowing() {
    return activeAs<FriendListScreen>() || activeAs<MessageScreen>();
}

void FriendListScreen::init() {
    Screen::init();
    listenAs();
    Clip& layout = setBackground(lobbyLook::makeLayout("FriendListScreenHoriz"));
    list_ = ref(socialLook::addList(layout));
    friendEntryMap_.clear();
    if (isLandscape()) {
        TextField& query = layout.text("search.nick");
        layout.child("search").onTap(own([&query] { query.focus(); }));
        query.submitted.connect(own([this, &query] { showRows(query.text()); }));
    }
    initBackground();
    lobbyLook::addProfileHeader(layout, "profile", "profile2");

    loaded_ = false;
    // The reply may come first, and loaded_ then keeps a late spinner from appearing after
    // onFriends has removed it.
    after(SPINNER_DELAY, own([this] {
              if (!loaded_)
                  showSimpleLoading();
          }));
    askServer("getTindrelFriends", {}, own(&FriendListScreen::onFriends), own([this] { loaded_ = true; }));
    shared->propagateMethodCallback("MobileLoginHandler.getTindrelFriendsLocation",
                                    own(&FriendListScreen::getTindrelFriendsLocation));
}

void FriendListScreen::reinit() {
    if (lastOri == isLandscape())
        init();
    else
        switchTo(make<FriendListScreen>());
}

void FriendListScreen::deInit() {
    closeConversation();
    if (!loaded_)
        removeSimpleLoading();
    Screen::deInit();
}

void FriendListScreen::goBack() {
    closeConversation();
    Screen::goBack();
}

// The rows

void FriendListScreen::onFriends(const Value& reply) {
    // Set before anything else, as selectFriend below would otherwise only put the nick back into
    // waitingNick_.
    loaded_ = true;
    removeSimpleLoading();
    friendListOnline_ = nicksAt(reply, 0);
    friendListOffline_ = nicksAt(reply, 1);
    if (!selectedFriend_.empty() && !contains(friendListOnline_, selectedFriend_) &&
        !contains(friendListOffline_, selectedFriend_))
        friendListOnline_.insert(friendListOnline_.begin(), selectedFriend_);
    showRows();
    // Emptied as it is read, so a later reply does not open the conversation again. The rows exist
    // by now, so openBeside can mark one.
    if (const auto nick = std::exchange(waitingNick_, std::nullopt))
        selectFriend(*nick);
}

void FriendListScreen::showRows(const std::string& query) {
    list_->content().removeChildren();
    friendEntryMap_.clear();
    const std::string wanted = QXStringUtils::toLowerCase(query);
    for (const bool online : {true, false})
        for (const std::string& nick : online ? friendListOnline_ : friendListOffline_)
            if (QXStringUtils::contains(QXStringUtils::toLowerCase(nick), wanted))
                addRow(nick, online);
    list_->scrollTo(0);
    // Tells of an empty friend list, not of a search without a match.
    background->child("noFriends").setVisible(friendListOnline_.empty() && friendListOffline_.empty());
}

void FriendListScreen::addRow(const std::string& nick, bool online) {
    const auto row = make<lobbyLook::NameClip>("FriendListEntry");
    row->gotoAndStop(background->currentFrame());
    row->setName("friend_" + nick);
    // The count is taken before the row is added: with rows 80 high, the third one finds two and
    // goes to 160.
    row->setY(row->child("hitbox").height() * list_->content().numChildren());
    row->text("userName").setText(nick);
    row->text("location").setText(locations_[nick]);
    row->child("status").gotoAndStop(online ? "online" : "offline");
    // Rows are made anew on each search or presence change, so the mark is restored from
    // highlighted_.
    row->child("bg").setVisible(nick == highlighted_);
    row->onTap(own([this, nick] { onRowTapped(nick); }));
    QXMEUser::getUserAvatar(nick, row->child("avatar.image"));
    list_->content().addChild(row);
    // Has to come before showLastMessage, which finds the row through this map.
    friendEntryMap_[nick] = row;
    showLastMessage(nick);
}

Clip* FriendListScreen::rowOf(const std::string& nick) const {
    const auto found = friendEntryMap_.find(nick);
    return found == friendEntryMap_.end() ? nullptr : found->second.get();
}

void FriendListScreen::showLastMessage(const std::string& nick) {
    Clip* row = rowOf(nick);
    if (!row)
        return;
    if (const auto messages = MessageHistory(nick).messages(); messages.empty())
        showLine(*row, {}, {});
    else
        showLine(*row, messages.back().text, MessageScreen::formatTime(messages.back().time));
}

// The conversation

void FriendListScreen::selectFriend(const std::string& nick) {
    if (!loaded_) {
        waitingNick_ = nick;
        return;
    }
    if (!contains(friendListOnline_, nick) && !contains(friendListOffline_, nick))
        friendListOnline_.push_back(nick);
    openBeside(nick);
}

void FriendListScreen::onRowTapped(const std::string& nick) {
    if (isLandscape())
        openBeside(nick);
    else
        pushConversation(nick, false);
}

void FriendListScreen::openBeside(const std::string& nick) {
    highlighted_ = nick;
    for (const auto& [name, row] : friendEntryMap_)
        row->child("bg").setVisible(name == nick);
    pushConversation(nick, true);
    currentHeader()->checkifIsLogedin();
}

void FriendListScreen::pushConversation(const std::string& nick, bool keepList) {
    closeConversation();
    const auto conversation = make<MessageScreen>(nick);
    msgScreen_ = conversation;
    conversation->historyChanged.connect(own([this, nick] { showLastMessage(nick); }));
    addScreen(conversation, keepList);
    // Comes after addScreen, because MessageScreen::onPresence looks for the conversation among
    // the open screens. A nick that is not known to be offline counts as online.
    MessageScreen::onPresence(nick, !contains(friendListOffline_, nick));
}

void FriendListScreen::closeConversation() {
    // The weak pointer is empty once the conversation has been destroyed, and one that has left
    // the stack has no parent; neither is closed again.
    if (const auto conversation = msgScreen_.lock(); conversation && conversation->parentScreen())
        conversation->close(false);
}

// Server calls

bool FriendListScreen::hasClassAvailableForInvocation(const std::string& className) const {
    // Answers for MessageScreen too, so calls meant for a conversation can arrive here and be
    // passed on by the handlers.
    return className == "Tindrel" || className == "MessageScreen";
}

void FriendListScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    calls.add("getTindrelFriendsLocation", this, &FriendListScreen::getTindrelFriendsLocation);
    calls.add("onUserLocationChange", this, &FriendListScreen::onUserLocationChange);
    calls.add("onPrivateMessage", this, &FriendListScreen::onPrivateMessage);
    calls.add("onTypingMessage", this, &FriendListScreen::onTypingMessage);
    calls.add("onUserOnline", [this](const std::string& user) { onPresence(user, true); });
    calls.add("onUserOffline", [this](const std::string& user) { onPresence(user, false); });
    calls.add("showInviteGameNotification",
              [](const std::string& nick, const std::string& game, const std::string& room, int table) {
                  Tindrel::showInviteGameNotification(nick, game, room, table);
              });
}

void FriendListScreen::getTindrelFriendsLocation(const Value& locations) {
    if (!locations.isMap())
        return;
    for (const auto& [nick, location] : locations.asMap())
        onUserLocationChange(Value(nick).to<std::string>(), location.to<std::string>());
}

void FriendListScreen::onUserLocationChange(const std::string& nick, const std::string& location) {
    // Kept even without a row, so addRow can show it later.
    locations_[nick] = location;
    if (Clip* row = rowOf(nick)) {
        row->text("location").setText(location);
        arrangeLines(*row);
    }
}

void FriendListScreen::onPrivateMessage(const std::string& user, const std::string& msg, double time) {
    MessageScreen::onPrivateMessage(user, msg, time);
    if (Clip* row = rowOf(user))
        showLine(*row, msg, MessageScreen::formatTime(time));
}

void FriendListScreen::onTypingMessage(const std::string& user, const std::string& command) {
    if (Clip* row = rowOf(user)) {
        // The command clr empties the line, done says that something was written, and any other
        // says that the user is writing. The stored messages are not touched.
        row->text("lastMsg").setText(command == "clr" ? "" : tr(command == "done" ? "wroteMsg" : "writing"));
        arrangeLines(*row);
    }
}

void FriendListScreen::onPresence(const std::string& user, bool online) {
    if (!rowOf(user))
        return;
    // Taking the nick out of both lists first leaves it in exactly one, at the end, even when the
    // same presence is reported twice.
    std::erase(friendListOnline_, user);
    std::erase(friendListOffline_, user);
    (online ? friendListOnline_ : friendListOffline_).push_back(user);
    // The rows are rebuilt without a filter, so the search text goes too, unless the user is in
    // the field.
    if (auto* query = background->find<TextField>("search.nick"); query && !query->hasFocus())
        query->setText("");
    showRows();
    MessageScreen::onPresence(user, online);
}

} // namespace kelmora
