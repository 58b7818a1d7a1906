#pragma once

#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

class MessageScreen;
class ScrollPane;

/// The user's friends, online ones first. A conversation opens beside the list in landscape and over it in portrait.
/// While the list is in the stack it gets the conversation's server calls, and passes them on.
class FriendListScreen : public Screen {
public:
    /// `selectedFriend` gets a row even when not a friend.
    explicit FriendListScreen(std::string selectedFriend = {});

    /// Opens the conversation with the nick from any screen, the way the present orientation shows it.
    static void openConversation(const std::string& nick);
    /// Whether the list or a conversation is the active screen.
    static bool isShowing();

    /// Opens that conversation as soon as the list has loaded.
    void selectFriend(const std::string& nick);

    void init() override;
    void reinit() override;
    void deInit() override;
    void goBack() override;
    bool admitsAdverts() const override { return false; }
    bool hasClassAvailableForInvocation(const std::string& className) const override;

protected:
    void registerCalls(CallTable& calls) override;

private:
    void onFriends(const Value& reply);
    void showRows(const std::string& query = {});
    void addRow(const std::string& nick, bool online);
    Clip* rowOf(const std::string& nick) const;
    void showLastMessage(const std::string& nick);

    void onRowTapped(const std::string& nick);
    void openBeside(const std::string& nick);
    void pushConversation(const std::string& nick, bool keepList);
    void closeConversation();

    void getTindrelFriendsLocation(const Value& locations);
    void onUserLocationChange(const std::string& nick, const std::string& location);
    void onPrivateMessage(const std::string& user, const std::string& msg, double time);
    void onTypingMessage(const std::string& user, const std::string& command);
    void onPresence(const std::string& user, bool online);

    const std::string selectedFriend_;
    std::vector<std::string> friendListOnline_;
    std::vector<std::string> friendListOffline_;
    /// The rows on show; a friend whom the search hides has none.
    std::map<std::string, std::shared_ptr<Clip>> friendEntryMap_;
    std::map<std::string, std::string> locations_;
    std::shared_ptr<ScrollPane> list_;
    std::weak_ptr<MessageScreen> msgScreen_;
    std::string highlighted_;
    std::optional<std::string> waitingNick_;
    bool loaded_ = false;
};

} // namespace kelmora
