/*
 * Declares a table that stands in for the Buraco screen and for the user. start hands control to
 * the engine, which calls back through the table methods, while playUser supplies South's
 * decisions. The flags and sums below are the table's own view of the match, kept apart from the
 * engine's state so that the two can be compared.
 */
#pragma once

#include "HeadlessTable.h"
#include "mobile/buraco/system/BuracoSystem.h"

namespace kelmora::selfplay {

/// A game of Buraco or Buraco mano with no window. It answers the engine as the real table does.
class BuracoGame : public HeadlessTable, public buraco::BuracoTable {
public:
    /// `mode` is the game length that the table will choose.
    BuracoGame(GameSetup setup, std::string_view gameType, int mode);

    buraco::BuracoSystem& engine() override { return engine_; }
    // The reference is good only as long as this game exists.
    const buraco::BuracoReplay& replay() const { return replay_; }
    void start() override { engine_.init(); }
    void playUser() override;
    void checkInvariants() override;

    void beginConfirmation() override;
    void createDeck(int deckSize) override;
    void beginDistribution() override;
    void updateFoot(const std::string& position, int chosenFootNumber) override;
    void distributeBuraco(const std::string& position, const std::string& cardId, int deckSize, const CardIds& hand,
                          const std::string& topCard, bool refresh) override;
    void handSorted(const std::string& position, const CardIds& hand) override;
    void boughtFromDrawDeck(const std::string& position, const std::string& cardId, const CardIds& hand,
                            const std::string& topCard) override;
    void boughtDiscardPile(const std::string& position, const CardIds& hand, const CardIds& pile) override;
    void meldPlayed(const std::string& position, int indexMeld, const CardIds& meld, const CardIds& hand,
                    bool refresh) override;
    void discardCard(const std::string& position, const std::string& cardId, const CardIds& hand,
                     int discardSize) override;
    void adjustCardsOnHand(const std::string& position, const CardIds& hand) override;
    void moveFootToDeck() override;
    void moveFootToHand(const std::string& position, const CardIds& foot) override;
    void updateScore(int total1, int total2) override;
    void endMatch(const Value& gameInfo) override;
    // The same half second whatever the argument.
    Seconds getCardTime(bool) const override { return 0.5s; }

private:
    int mode_;
    bool isDealt_ = false;
    // Set by endMatch, and cleared by playUser's answer or by the next deal.
    bool isShowingScore_ = false;
    // Unclamped sums per team since the last beginConfirmation; they can be negative.
    std::array<int, 2> sumOfHands_{};
    // Must stay above engine_. Members are built in the order of declaration and destroyed in
    // reverse, so the replay exists for the whole life of the engine that is given it.
    buraco::BuracoReplay replay_;
    buraco::BuracoSystem engine_;
};

} // namespace kelmora::selfplay
