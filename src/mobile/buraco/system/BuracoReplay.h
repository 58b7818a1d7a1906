#pragma once

#include "mobile/system/SysCard.h"

namespace kelmora::buraco {

/// The text record of practice play that goes with a problem report: the last deck dealt, and a line for every turn
/// finished since the app started. Support tools parse these lines, so even their empty fields are fixed.
class BuracoReplay {
public:
    static BuracoReplay& get();
    /// Marks a line of the server's log as part of this user's record.
    static std::string getAliasString(const std::string& nick);

    void setDeck(CardSpan shuffledDeck);
    void startCurrentPlayer() { turn_ = {}; }
    void setReplayFirstBuyOrDiscard(bool tookDiscardPile) { turn_.buy = tookDiscardPile ? "2" : "1"; }
    /// `meldBefore` is empty for a new meld.
    void addCombination(bool hadMortoOnThisPlay, CardSpan played, CardSpan meldBefore, int index);
    void finishCurrentPlayer(SysCard discarded);

    /// The record in the pieces that are logged one by one.
    std::vector<std::string> getPieces() const;
    std::string toString() const;

private:
    struct Turn {
        std::string buy;
        std::vector<std::string> plays;
        std::vector<std::string> playsAfterMorto;
    };

    std::string deck_;
    Turn turn_;
    std::vector<std::string> replayListRecord_;
};

} // namespace kelmora::buraco
