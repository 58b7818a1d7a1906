/*
 * Keeps a second picture of the game beside the engine's. The table calls feed the hands, the line
 * and the seat on turn, and `checkInvariants` compares them with the engine's data while a match
 * is on. The picture starts afresh with each match, except for the totals, which run through the
 * whole game.
 */
#pragma once

#include "HeadlessTable.h"
#include "mobile/domino/system/DominoSystem.h"

#include <deque>

namespace kelmora::selfplay {

/// Follows a Domino game from the table calls alone, and holds the engine's state against that picture.
class DominoPlay : public HeadlessTable, public domino::DominoView {
public:
    DominoPlay(GameSetup setup, int numPlayers);

    domino::DominoSystem& engine() override { return engine_; }
    void playUser() override;
    void checkInvariants() override;

    void beginDistribution() override;
    void distribute(const std::string& position, const std::string& pieceId) override;
    void setCurrentPlayer(const std::string& position) override;
    void playPiece(const std::string& pieceId, int side, bool echo) override;
    void onPass() override;
    void onBuy(const std::string& position) override { record("onBuy", {position}); }
    void showMessageWithoutSound(const std::string& text) override { record("showMessageWithoutSound", {text}); }
    void changePassButtonVisibility(bool visible, bool force) override {
        record("changePassButtonVisibility", {visible, force});
    }
    void setOnPassPropagating(bool propagating) override { record("setOnPassPropagating", {propagating}); }
    void updateScore(int total1, int total2, bool showScoreboard, const std::string& methodToPropagate) override;
    void endMatch() override { record("endMatch"); }

private:
    // Judges by this picture alone, not by the engine's rules. The line must not be empty and the
    // seat must have been dealt a hand.
    bool canPlay(const std::string& position) const;

    domino::DominoSystem engine_;
    // By seat name, in the order dealt; each piece is a text of two digits.
    std::map<std::string, std::vector<std::string>> hands_;
    /// Each piece turned so that its digits touch their neighbours'.
    std::deque<std::string> line_;
    // The seat on turn, kept because `playPiece` and `onPass` do not name one.
    std::string current_;
    // Points by team, added up over the matches.
    std::array<int, 2> totals_{};
    // On from `beginDistribution` to `updateScore`.
    bool inMatch_ = false;
};

} // namespace kelmora::selfplay
