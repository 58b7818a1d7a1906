#pragma once

#include "mobile/graphics/table/AnnulmentVote.h"
#include "mobile/graphics/table/RaiseVote.h"

namespace kelmora {

/// What the players of a table agree on: a draw, and the vote that the server runs to annul the match, unblock a
/// tournament's chat or raise the bet.
class TableVotes : public TablePart {
public:
    explicit TableVotes(GameScreen& table) : TablePart(table), annulment_(table), raise_(table) {}

    void registerCalls(CallTable& calls);

    void offerDraw();
    /// Asks the user first, except in a tournament.
    void offerAnnulment();
    /// The slide menu's road: the server is asked whether a vote may be proposed, then the user.
    void checkAndOfferAnnulment();

    /// Whether a raise has ever been proposed at this table.
    bool hasSeenRaise() const { return raise_.betValue() > 0; }
    void stopTimers();

private:
    void wannaDraw(const std::string& nick);
    void answerDraw(bool accepted);
    void sendDrawAnswer(bool accepted);
    void proposeAnnulment();

    AnnulmentVote annulment_;
    RaiseVote raise_;
    DelayedCall drawRefusal_;
};

} // namespace kelmora
