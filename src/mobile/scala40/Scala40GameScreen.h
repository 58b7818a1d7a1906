#pragma once

#include "mobile/graphics/table/rummy/RummyGameScreen.h"
#include "mobile/scala40/Scala40Rules.h"
#include "platform/time/Timer.h"

namespace kelmora::scala40 {

class MeldBoard;
class PileCounters;
class SuitChoice;

/// The table of Scala 40: thirteen cards a hand, melds on a shared board, and penalty points that put a player out.
/// It has no local engine; the server seats its practice bots too.
class Scala40GameScreen : public rummy::RummyGameScreen {
public:
    explicit Scala40GameScreen(const TableSetup& setup);
    ~Scala40GameScreen() override;

    void setUp() override;

    // Called by the server

    void beginDistributionScala40(const std::vector<Position>& positions, const Map& nicks, bool refresh,
                                  int maxPoints);
    void createDeck(double deckSize, const Ids& discardPile) override;
    void distributeCardsScala40(int deckSize, const Ids& discardPile, const Map& hands, const Position& firstPosition,
                                const std::string& topDeckCard, bool refresh, const Position& currentPlayer,
                                bool buying);
    void moveFirstCardToTrash(const std::string& cardId, const std::string& topDeckCardId);
    /// `melds` is the whole board; `index` is -1 on a refresh.
    void moveMeldToBoard(const Position& position, const Melds& melds, int index);
    void moveJokerToHand(const Position& position, int meldIndex, const std::string& joker);
    void showChooseSuitDialog(const Ids& suits, const Ids& meld);
    void setSuitReplace(const std::string& joker, const std::string& suit);
    void showOnGoodBaloon(const Position& position, const Value& alias);
    void updateScore(const Map& playersPoints, bool refresh);
    void endMatch(const Map& playersPoints);
    void endGameScala40(const Value& gameInfo, const Map& nicks);
    void setCurrentPlayer(const Position& position) override;
    void hidePlayTime() override;

    // Hooks of the table

    Seconds getDefaultPlaytime() const override { return 60s; }
    std::string getVipMark(const Position& position) const override {
        return position == "EAST" ? "bottom_right" : "bottom_left";
    }
    void currentPlayerStarted(const Position& position, Clip& light) override;
    void createOtherPlayersTimer() override;
    void displayTimer(int milliseconds, Callback<> onRunOut) override;
    void languageChanged() override;

    // Hooks of the input

    bool isHandPlayable() const override;
    void onSelectCard(Card& card) override;
    bool checkDrag(Card& card, Point touch) override;
    bool goesAfterTarget(const Card& card) const override;
    void endDrag(Card& card) override;
    void onClickedDiscardPile(Point touch) override;

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("Scala40Screen"); }
    void registerCalls(CallTable& calls) override;

    Clip& actionButton() const override { return obj("scala40_open"); }
    void showMeldsInHand() override;
    Args playArguments(const char* kind, const Ids& ids) const override;
    void onPlayAnswered() override;
    bool isOverBoard(const Card& card) const override;
    bool isOnMeld(Point touch) const override;
    void playOnBoard(Card& card, Point touch) override;
    bool isOverDiscardPile(const Card& card) const override;
    void onClickedBoard(Point touch) override;
    void onTurnChanged(const Position& previous) override;
    void onBought(const Position& position) override;
    void onTookDiscard(Card& card) override;
    void onPilesChanged() override;
    void onCardsCleared() override;
    void clearTable() override;

private:
    void onGoodClicked(PointerEvent& tap);
    void onClickedMeld(PointerEvent& tap);
    void playMeldOrInsert(int index, const Ids& ids, Point touch, Card* moved = nullptr);
    /// Moves the selected cards that are in no meld side by side and returns them, if there are enough for one.
    Ids putSelectedCardsTogether();
    void setOpened(bool opened);
    void markTakenCard();
    void colourPanel(const Position& position, bool onTurn);
    void stopClocks();
    Clip& timeBar() const { return obj("current_player_south.bar"); }

    std::unique_ptr<MeldBoard> board_;
    std::unique_ptr<PileCounters> counters_;
    std::unique_ptr<SuitChoice> suitChoice_;
    /// Taken from the discard pile before opening; it stays marked for the turn.
    std::shared_ptr<Card> lastBoughtCard_;
    /// The seat last named, which the timeline may not have shown yet.
    Position announcedTurn_;
    Timer ringTimer_;
    int maxPoints_ = 101;
    int gamesEnded_ = 0;
    bool opened_ = false;
    bool dealing_ = false;
};

} // namespace kelmora::scala40
