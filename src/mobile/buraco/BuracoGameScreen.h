#pragma once

#include "mobile/buraco/HandResult.h"
#include "mobile/buraco/NamePlates.h"
#include "mobile/buraco/Variant.h"
#include "mobile/buraco/system/BuracoTable.h"

namespace kelmora {

namespace buraco {
class BuracoSystem;
class Round;
} // namespace buraco

/// The table of all nine games of the Buraco family. It keeps what lasts from hand to hand (the seats, the score and
/// the way from one hand to the next) and passes every play on to the `Round` in progress.
///
/// Practice Buraco and Buraco mano are run by the local engine, which makes the same calls as the server.
class BuracoGameScreen : public GameScreen, public buraco::BuracoTable {
public:
    explicit BuracoGameScreen(const TableSetup& setup);
    ~BuracoGameScreen() override;
    void setUp() override;
    void deInit() override;

    const buraco::Variant variant;

    /// Throws once the table has closed.
    buraco::Round& round() const;
    /// Null when the server runs the game.
    buraco::BuracoSystem* engine() const;

    std::string getGameName() const override { return "Buraco"; }
    std::string getRemoteClassName() const override { return "BurracoController2"; }
    Seconds getDefaultPlaytime() const override { return 75s; }
    Seconds getCardTime(bool refresh) const override;
    void setTableNumber(int tableNumber) override;
    void sendTicket(const std::string& text, Reply onOk, Reply onError, DisplayObject* overlay = nullptr) override;

    // Seats and turns

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    void hideHand(const Position& position) override;
    void showPlayers() override;
    std::string getBeganAvatarEnter(const Position& position) const override { return "avatar_show_" + position; }
    void setCurrentPlayer(const Position& position) override;
    void userMessage(const std::string& nick, const std::string& text, const Position& position) override;
    void errorMessage(const std::string& text) override;
    void updateScore(int total1, int total2) override;

    // The start of a match and of a hand

    void drawBotsButton() override;
    void beginConfirmation() override;
    void createDeck(int deckSize) override;
    void beginDistribution() override { beginDistribution2(false); }
    void beginDistribution2(bool refresh);
    void distributeBuraco(const Position& position, const std::string& cardId, int deckSize, const CardIds& hand,
                          const std::string& topCard, bool refresh) override;

    // Plays

    void handSorted(const Position& position, const CardIds& hand) override;
    void adjustCardsOnHand(const Position& position, const CardIds& hand) override;
    void setBoughtThisTurn(bool bought);
    void boughtFromDrawDeck(const Position& position, const std::string& cardId, const CardIds& hand,
                            const std::string& topCard) override;
    void boughtDiscardPile(const Position& position, const CardIds& hand, const CardIds& pile) override;
    void meldPlayed(const Position& position, int indexMeld, const CardIds& meld, const CardIds& hand,
                    bool refresh) override;
    void discardCard(const Position& position, const std::string& cardId, const CardIds& hand,
                     int discardSize) override;
    void updateFoot(const Position& position, int chosenFootNumber) override;
    void moveFootToDeck() override;
    void moveFootToHand(const Position& position, const CardIds& foot) override;

    // The end of a hand and of the match

    void endMatch(const Value& gameInfo) override;
    void onMatchEnded() override;
    void endGame(const Value& gameInfo) override;
    void onGameEnded() override;

protected:
    std::shared_ptr<Clip> getGameScreen() override;
    void createShared() override;
    void registerCalls(CallTable& calls) override;
    void currentPlayerStarted(const Position& position, Clip& light) override;

private:
    /// Kel-Buraco's melds begin right under the corner icons and grow downwards.
    void makeRoomForColumns();
    void checkCreateLocalBot();
    /// Takes the round off the table and sets out an empty one.
    void clearCards();
    /// The same within a turn.
    void replaceRound();
    void clickedOnAvatar();
    buraco::HandResult readResult(const Value& gameInfo) const;
    void showHandsCards(const Value& gameInfo);
    /// Clears the table for the score sheet, if one is due. What starts the next hand cannot wait for it, and calls
    /// this.
    void callMatchGameScreen();

    /// The scoreboard, name plates, balloons and score sheet: over the round's layers, under the menus and dialogs.
    const std::shared_ptr<Clip> scoreboardLayer_ = make<Clip>();
    buraco::NamePlates namePlates_{*this};
    std::unique_ptr<buraco::Round> round_;
    std::shared_ptr<Clip> gameDurationSelect_;
    std::optional<buraco::HandResult> dueSheet_;
    /// After the last hand that was seen to end.
    std::array<int, 2> gameTotals_{};
};

} // namespace kelmora
