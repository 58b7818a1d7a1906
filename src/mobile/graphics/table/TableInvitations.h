#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

class Json;
class TableStart;

/// Getting people to a waiting table, and what a table of the social network's lobby adds: the counter of plays left,
/// paying one to start, and the notice that the invited friend has not come.
class TableInvitations : public TablePart {
public:
    TableInvitations(GameScreen& table, TableStart& start) : TablePart(table), start_(start) {}

    void registerCalls(CallTable& calls);

    /// The two invite buttons, in the rooms where the user may choose the company.
    void addButtons();
    void removeButtons();
    void showAgain();

    void showPlaysCounter();
    void showSocialButtons();

    void onPlayerEntered(const std::string& nick);
    static void forgetFriend();

private:
    bool isFacebookTable() const;
    Clip* playsCounter() const;
    std::shared_ptr<Clip> addButton(const char* symbol, const char* place, PointerListener onTap);
    void inviteFriends();
    void onRequestSent(const Json& result);
    void shareOnFeed();
    void allPlayersLoaded();
    void updateTableCredits();
    void wannaPayForPlay();
    void payOnePlay();

    TableStart& start_;
    std::vector<std::shared_ptr<Clip>> inviteButtons_;
    std::shared_ptr<Clip> callFriendsButton_;
    std::shared_ptr<Clip> shareButton_;
    std::shared_ptr<Clip> friendAbsentNotice_;
};

} // namespace kelmora
