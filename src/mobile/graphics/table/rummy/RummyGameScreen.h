#pragma once

#include "mobile/graphics/table/rummy/RummyCards.h"

namespace kelmora::rummy {

class RummyInput;
class RummyTutorial;

/// The play kinds of "onPlayMobile" that every rummy table sends.
inline constexpr const char* BUYPILE_CLIKED = "BUYPILE_CLIKED";
inline constexpr const char* DISCARDPILE_CLIKED = "DISCARDPILE_CLIKED";
inline constexpr const char* BOARD_CLIKED = "BOARD_CLIKED";

/// What Cacheta, Pif-Paf and Scala 40 share: a turn is a card taken from one of two piles and a card discarded. The
/// table decides no rule. Each call of the server takes its own stretch of the timeline, so they show in their order.
class RummyGameScreen : public GameScreen {
public:
    RummyGameScreen(const TableSetup& setup, RummyLayout layout);
    ~RummyGameScreen() override;

    void setUp() override;

    RummyCards& cards() const { return *cards_; }
    RummyTutorial& tutorial() const { return *tutorial_; }
    /// The user may take a card from a pile.
    bool isBuying() const { return buying_; }
    virtual bool isOnGood() const;

    // Called by the server

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    void hideHand(const Position& position) override;
    void setCurrentPlayer(const Position& position) override;
    /// Throws for piles that no game could have.
    virtual void createDeck(double deckSize, const Ids& discardPile);
    void handSorted(const Position& position, const Ids& hand);
    void beginRefresh();
    void endRefresh() { isCardsSelectable_ = true; }
    void onGameEnded() override;

    std::string getBeganAvatarEnter(const Position& position) const override { return "avatar_game_" + position; }

    // Called by the input

    /// While it is not, the hand neither answers the finger nor changes its order.
    virtual bool isHandPlayable() const { return true; }
    virtual void onSelectCard(Card& card);
    /// Lights the card while dropping it would be a play, and tells whether it would.
    virtual bool checkDrag(Card& card, Point touch);
    void playDrop(Card& card, Point touch);
    /// Tells a user who drops a card of the hand on the discard pile before drawing that the draw comes first.
    bool refuseEarlyDiscard(const Card& card, Point touch);
    /// A card dropped on the hand goes in front of the last card that it touches, unless this says otherwise.
    virtual bool goesAfterTarget(const Card&) const { return false; }
    virtual void endDrag(Card& card) { card.setHighlight(false); }
    virtual void onClickedDiscardPile(Point touch);
    /// Lays the user's hand out in its order, and marks its melds.
    void orderCards();
    /// The busy icon shows at `touch` until the answer, and a refusal sends `moved` back.
    void sendPlay(const char* kind, const Ids& ids, Point touch, Card* moved = nullptr);

protected:
    enum class DropPlace { Hand, Pile, Board, Nowhere };

    void registerCalls(CallTable& calls) override;
    /// What the finger is on. Only where that is nothing does it count what the card lies over.
    DropPlace dropPlace(const Card& card, Point touch) const;

    // What differs between the games

    /// The button with which the user declares, goes out or lays down.
    virtual Clip& actionButton() const = 0;
    virtual void showMeldsInHand() = 0;
    virtual Position scoreboardRow(const Position& position) const { return position; }
    virtual Args playArguments(const char* kind, const Ids& ids) const { return {kind, ids}; }
    virtual void onPlayAnswered() {}
    /// Where a card of the hand may be dropped besides the discard pile, and what that plays.
    virtual bool isOverBoard(const Card&) const { return false; }
    virtual bool isOnMeld(Point) const { return false; }
    virtual void playOnBoard(Card& card, Point touch) { sendPlay(BOARD_CLIKED, {card.value()}, touch, &card); }
    virtual bool isOverDiscardPile(const Card& card) const;
    virtual void onClickedBoard(Point touch);
    /// The turn has been shown to pass from `previous` to the current player.
    virtual void onTurnChanged(const Position& previous) = 0;
    /// A seat has taken a card: told when the call arrives, and again when it is shown.
    virtual void onBought(const Position& position) = 0;
    virtual void onTookDiscard(Card&) {}
    virtual void onPilesChanged() {}
    virtual void onCardsCleared() {}
    /// Hides what belongs to a game in progress.
    virtual void clearTable();

    // The steps of a hand

    /// Runs `show` a moment after what is queued and leaves it `duration`, unless the cards are cleared first.
    void queue(std::function<void()> show, Seconds duration = 0s);
    /// Makes a restoring call now if the hand has been dealt, else once it has been restored: a deal clears the table.
    void afterDeal(std::function<void()> call);
    /// `sendPlay` for a play with arguments of its own.
    void requestPlay(const Args& play, Point touch, Card* moved = nullptr);
    void beginHand(const std::vector<Position>& positions, bool refresh);
    void dealHands(const Map& hands, const Position& firstPosition, bool refresh);
    /// Queues the last step of the deal, and behind that of a restored one the calls that waited for it.
    void finishDeal(const Position& currentPlayer, bool refresh);
    void showDraw(const Position& position, const std::string& cardId, const std::string& topDeckCard);
    void giveCard(const std::shared_ptr<Card>& card, const Position& position);
    void showTake(const Position& position);
    void showDiscard(const Position& position, const std::string& cardId);
    void showTurnOver(const Ids& topFirst);
    /// Queues `show` as a seat's declaration: another seat's waits its turn twice, the user's once.
    void queueDeclaration(const Position& position, std::function<void()> show);
    void showBalloon(const Position& position);
    void pulseActionButton(double scale);
    /// Reports the end of the hand once there has been time to look at it.
    void acknowledgeEndOfHand();
    void storePoints(const Map& points);
    void storeNicks(const Map& nicks);
    void finishGame();

    bool isUsersTurn() const { return currentPlayerPosition == myPlayerPos; }
    /// Empty once the player has left.
    std::string nickAt(const Position& position) const;

    std::map<Position, int> playersPoints_;
    bool buying_ = false;
    bool isCardsSelectable_ = false;

private:
    /// Sorts the hand, reports ready and gives the turn to `currentPlayer`, unless it has gone to another meanwhile.
    void endDistribution(const Position& currentPlayer);
    void setCurrentPlayerTimeline(const Position& position);
    void onBuyAnnounced(const Position& position);
    void layOutHand(const Position& position, Seconds duration);
    void toggleSortMode();
    /// A tap now may repeat the one that took the discard, which was to throw no card away: the second half of a double
    /// click, or a try again while the card still lies there. With a card of the hand touched in between, it is a tap
    /// of its own.
    bool hasJustTaken() const;

    const RummyLayout layout_;
    std::unique_ptr<RummyCards> cards_;
    std::unique_ptr<RummyInput> input_;
    std::unique_ptr<RummyTutorial> tutorial_;
    std::map<Position, std::string> nicks_;
    Position lastCurrentPlayerAlreadyReceived_;
    std::vector<std::function<void()>> awaitingDeal_;
    Instant takeShownAt_{};
    bool touchedHandSincePlay_ = false;
    bool dealt_ = false;
};

} // namespace kelmora::rummy
