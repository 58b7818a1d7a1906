#pragma once

#include "mobile/connection/CallTable.h"
#include "platform/core/Owner.h"
#include "platform/time/Duration.h"

namespace kelmora {

class QXMEShared;

/// The permanent listener of the chat and friends service: it stores private messages, asks about friend requests and
/// offers invitations.
class Tindrel : public ServerListener, private Owner {
public:
    /// The user's own chat status: "ONLINE", "OFFLINE" or "INVISIBLE".
    static inline std::string status = "ONLINE";

    Tindrel();
    ~Tindrel() override;

    bool hasClassAvailableForInvocation(const std::string& className) const override;

    static void showInviteGameNotification(const std::string& nick, const std::string& gameType,
                                           const std::string& roomType, int table);
    static void onConfirmFriendAdd(const std::string& nick);
    static void removeNotifications(const std::string& senderName);
    static void showConfirmFriendDialog(const std::string& nick, Instant earliestYes = {});
    /// Follows an invitation, unless a game is running or the user is there already.
    static void gotoGameAndTable(const std::string& gameType, const std::string& roomType, int table);
    /// Goes to the invited table by the `RoomRoad`. A tournament's `table` is its level's index, negated.
    static void enterGameInvite(const std::string& gameType, const std::string& roomType, int table);

private:
    void registerCalls(CallTable& calls) override;
    void onPrivateMessage(const std::string& user, const std::string& message, double time);

    std::unique_ptr<QXMEShared> shared_;
};

} // namespace kelmora
