#pragma once

#include "mobile/graphics/component/Countdown.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

/// The number in a voter's id, "P1" to "P8"; none for any other text.
std::optional<int> voterNumber(const std::string& voterId);

/// The panel of the vote on annulling the match or, in a tournament, on unblocking the chat. A new vote replaces
/// what was there, and a question does so unless a vote is running.
class AnnulmentVote : public TablePart {
public:
    explicit AnnulmentVote(GameScreen& table) : TablePart(table) {}

    void askToPropose();
    void askToUnblockChat();

    /// `voters` maps every voter's id to the nick.
    void onPropose(const std::string& proposerId, const Map& voters, const std::string& myId,
                   const std::string& proposerNick);
    void onDecision(const std::string& voterId, bool accepted);
    void onFinished(bool success);

    void close();

private:
    bool aboutChat() const;
    void ask();
    /// False unless a vote waits for answers.
    bool bringVoteForward();
    void openPanel(int page);
    void showPanel();
    void showPage(int page);
    void decide(bool accept);
    void onTimeUp();

    /// Kept after it has left the screen: a late result brings it back.
    std::shared_ptr<Clip> panel_;
    Countdown countdown_;
    int playerOffset_ = 0;
    bool votationRunning_ = false;
};

} // namespace kelmora
