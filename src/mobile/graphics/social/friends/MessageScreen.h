#pragma once

#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/social/friends/MessageHistory.h"

namespace kelmora {

class ScrollPane;

/// One private conversation: a screen of its own in portrait, a panel beside the friend list in landscape.
class MessageScreen : public Screen {
public:
    explicit MessageScreen(std::string peer);

    /// "09:05" for a moment of today, else the day and the month's short name.
    static std::string formatTime(double milliseconds);

    const std::string nick;
    Signal<> historyChanged;

    void init() override;
    void reinit() override;
    void goBack() override;
    void onHandleDeactivate() override { onKeyboardDeactivate(); }
    bool admitsAdverts() const override { return false; }
    bool standsBesideParent() const override { return !coversAll(); }

    /// Adds one bubble; `time` is its stamp.
    void sendMsg(const std::string& msg, bool mine, const std::string& time);
    /// The peer's messages count as read.
    void checkNotificationOnOpenMsg();

    // The oldest endpoint gets the calls of all conversations, so these two go to each one that is open with `user`.
    static void onPrivateMessage(const std::string& user, const std::string& msg, double time);
    static void onPresence(const std::string& user, bool online);

protected:
    void registerCalls(CallTable& calls) override;
    void onKeyboardActivate() override;
    void onKeyboardDeactivate() override;

private:
    void wireContact();
    void wireInput();
    void onPlayerData(const Value& reply);
    /// Has the button send the call about the peer, and show the message `done` on the reply.
    void wireAction(const char* button, const char* method, const char* done);
    void openPlayerCard();

    struct Bubble {
        std::shared_ptr<Clip> box;
        double bottom;
    };

    Clip& addBubble(const std::string& msg, bool mine, const std::string& time);
    /// Has the list hold only the bubbles in and about its view: with thousands, every frame of a drag would be late.
    void showNearby();
    void scrollToEnd();

    void send();
    void onSent(const std::string& text, double time);
    /// The server has not taken it, or not said so.
    void onUnanswered(const std::string& text);
    void askToClear();
    void liftInput(double lift);

    const MessageHistory history_;
    std::shared_ptr<ScrollPane> list_;
    double offsetY_;
    std::vector<Bubble> bubbles_;
    double shownFrom_ = 0;
    double shownTo_ = 0;
    /// The text on its way. The field keeps it until the server has taken it.
    std::string unanswered_;
    DelayedCall forgetUnanswered_;
};

} // namespace kelmora
