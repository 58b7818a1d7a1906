#pragma once

#include "mobile/graphics/component/Countdown.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

/// The dialog of the vote on raising a ranked-pro bet. The user's play timer stands still meanwhile.
class RaiseVote : public TablePart {
public:
    explicit RaiseVote(GameScreen& table) : TablePart(table) {}

    /// `voters` maps every voter's id to the nick.
    void onPropose(const std::string& proposerId, const Map& voters, const std::string& myId, int betValue);
    void onDecision(const std::string& voterId, bool accepted);
    void onFinished(bool success);

    bool isOpen() const { return dialog_ != nullptr; }
    int betValue() const { return betValue_; }
    void close();

private:
    void showDialog();
    void layOnTable();
    void showVoters(const Map& voters);
    void showQuestion();
    void showButtons(bool shown);
    void toggleRefuseNext();
    void decide(bool accept);

    std::shared_ptr<Clip> dialog_;
    Countdown countdown_;
    int betValue_ = 0;
    bool refuseNextBets_ = false;
};

} // namespace kelmora
