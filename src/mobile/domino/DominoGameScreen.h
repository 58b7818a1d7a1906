#pragma once

#include "mobile/domino/Tile.h"
#include "mobile/domino/system/DominoView.h"
#include "mobile/graphics/table/GameScreen.h"

namespace kelmora::domino {

class DominoBoard;
class DominoGameMatchScreen;
class DominoInput;
class DominoSystem;
class PassButton;

/// The table of Domino (two teams of two) and Domino mano (two players and a boneyard).
///
/// A call that changes the board queues a short step, and the step queues its animations when it runs. So after a burst
/// of calls all their steps run first and the animations follow, in the same order. A step that must wait for those
/// animations goes to the back of the queue once more. The end of a hand does so several times, so the calls that come
/// meanwhile are held back until its last step is queued.
class DominoGameScreen : public GameScreen, public DominoView {
public:
    explicit DominoGameScreen(const TableSetup& setup);
    ~DominoGameScreen() override;
    void setUp() override;

    std::string getGameName() const override { return "Domino"; }
    std::string getRealName() const override { return "Dominó"; }
    Seconds getDefaultPlaytime() const override { return 25s; }
    Seconds onPayDelay() const override { return 2s; }
    std::string getVipMark(const Position& position) const override;
    void languageChanged() override;
    void setTableNumber(int tableNumber) override;

    bool isDominoMano() const;
    const DominoBoard& board() const { return *board_; }
    /// Null online.
    const DominoSystem* engine() const;

    // Seats

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    void setAvatarImg(const std::string& nick, const Bytes& picture) override;

    // A hand

    void beginDistribution() override;
    void distribute(const Position& position, const std::string& pieceId) override;
    void setCurrentPlayer(const Position& position) override;
    /// Without `echo` it is the user's own play, shown before the server has answered.
    void playPiece(const std::string& pieceId, int side, bool echo) override;
    void onPass() override;
    void onBuy(const Position&) override {}
    void changePassButtonVisibility(bool visible, bool force) override;
    void setOnPassPropagating(bool propagating) override { onPassPropagating_ = propagating; }

    /// As last announced, which is before the turn light shows it.
    bool isUsersTurn() const { return currentPlayerPosition == myPlayerPos; }
    /// Whether the user may put the tile on that end now.
    bool checkValidPlay(Tile tile, int side) const;

    // Messages

    void errorMessage(const std::string& text) override;
    void externalMessage(const std::string& text);
    void showMessageWithoutSound(const std::string& text) override { showMessage(text); }

    // The end of a hand and of a game

    void updateScore(int total1, int total2, bool showScoreboard, const std::string& methodToPropagate) override;
    void endMatch() override;
    void refreshScoreboard(int total1, int total2);
    void endGame(const Value& gameInfo) override;
    void setFinalScreenRankingData(const Value& ranking, const std::string& myPoints) override;
    void onGameEnded() override;

    using Ids = std::vector<std::string>;
    /// Rebuilds a hand in play after a reconnection. In Domino mano `handWest` is the boneyard.
    void refreshFull(const Ids& piecesOnTable, const Ids& handSouth, const Ids& handNorth, const Ids& handEast,
                     const Ids& handWest, const std::string& initPieceId);

protected:
    void registerCalls(CallTable& calls) override;
    std::shared_ptr<Clip> getGameScreen() override;

private:
    struct HandEnd;
    using Teams = std::array<std::vector<std::string>, 2>;

    void queueStep(std::function<void()> step);
    /// Whether the end of a hand is under way. If so, the call is kept and made again afterwards.
    bool heldBack(std::function<void()> call);
    void showOnPanel(const Position& position);
    void setUpDeal();
    void setInputEnabled(bool enabled);
    /// Until the step of a turn that is announced from now on.
    void closeHand();
    Tile openingTile() const;
    void queuePlay(const std::string& pieceId, int side);
    void echoOwnPlay(const std::string& pieceId, int side);
    void playPieceImpl(const std::string& pieceId, int side, bool saveAnim = false);

    void onPieceTap(PointerEvent& tap);
    void onPassClick();
    void requestPassOrBuy(const std::string& method, const Args& args);

    void revealHands(const HandEnd& end);
    void updateScoreTimeline(const HandEnd& end);
    void showTotals(int total1, int total2);
    void showPanel();
    void closeGame(const Teams& teams, const Value& gameInfo);
    void showResult(const Teams& teams, const Value& gameInfo);

    std::unique_ptr<DominoBoard> board_;
    std::unique_ptr<DominoInput> input_;
    std::unique_ptr<PassButton> passButton_;
    std::shared_ptr<DominoGameMatchScreen> matchScreen_;

    /// The user's play that is shown but not yet echoed.
    std::optional<Tile> unconfirmedPlay_;
    int unconfirmedSide_ = 0;
    /// Turns and plays so far. A turn opens the hand only if none has come since.
    int turn_ = 0;
    /// Hands ended in this game.
    int matchCount_ = 0;
    /// The felt has yet to zoom in for this game.
    bool firstDist_ = true;
    /// A deal has been called since the last `endGame`.
    bool theGameHasBegan_ = false;
    /// The game has ended, and its final screen is still to come.
    bool resultDue_ = false;
    bool handEnding_ = false;
    std::vector<std::function<void()>> heldCalls_;
    bool isRefresh_ = false;
    bool onPassPropagating_ = false;
};

} // namespace kelmora::domino
