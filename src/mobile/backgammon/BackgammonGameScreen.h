#pragma once

#include "mobile/backgammon/MoveInput.h"
#include "mobile/backgammon/system/BackgammonView.h"
#include "mobile/graphics/table/TurnDials.h"

namespace kelmora::backgammon {

/// The backgammon table. A call changes the record at once and queues its drawing; one that does not fit the board is
/// logged and skipped.
class BackgammonGameScreen : public GameScreen, public BackgammonView {
public:
    explicit BackgammonGameScreen(const TableSetup& setup);

    void setUp() override;
    void deInit() override;

    const BoardPieces& pieces() const { return *pieces_; }
    const TableDice& dice() const { return *dice_; }
    const MoveInput& input() const { return *input_; }

    std::string getGameName() const override { return "BackGammon"; }
    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    void hideHand(const Position& position) override;
    std::string getAvatarName(const Position& position) const override { return "avatar_game_" + position; }
    std::string getVipMark(const Position&) const override { return "bottom_left"; }
    void addBotsButton(Clip& button) override;
    void onSelectBotLevel(BotLevel level) override;
    void errorMessage(const std::string& text) override;

    void beginDistribution2() override;
    void createPiece(const std::string& color, int tile, const std::string& myColor) override;
    void showBoardNumbers(bool south) override;

    void setCurrentPlayer(const Position& position) override;
    void showBackgammonPlayTime(int playTime, const std::string& position) override;
    void clearHighlights() override { input_->clearHighlights(); }
    void hideSelection() override { input_->hideSelection(); }

    void sweepstakePlayer(const std::string& position) override;
    void rollDiceSweepstake(int numberRolled, int diceId, const std::string& color, bool fromServer) override;
    void playerSweepstaked(const std::string& position) override;
    void rollBothDices(int numberRolled1, int numberRolled2, const std::string& color, bool fromServer) override;

    void capturePiece(int) override {}
    void movePiece(int piecePos, int newTile, int diceId, const std::string& bearOffPosition, bool fromServer) override;
    void rescuePiece(const std::string& color, int newPos, int diceId) override;
    void bearOffPiece(const std::string& color, int oldPiecePos, int diceId, bool fromServer) override;

    void refreshStuff(bool sweepstake);
    void refreshDices(bool thrownDices, int diceValue1, int diceValue2, bool halfUsed1, bool halfUsed2, bool used1,
                      bool used2, const std::string& currentColor);
    void refreshCurrentPlayer(const Position& position);

    void endGameBackgammon(int pointsSouth, int pointsNorth) override;
    void endGame(const Value& gameInfo) override;

protected:
    void registerCalls(CallTable& calls) override;
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("BackgammonScreen"); }

private:
    /// What a reconnection has told so far, until play goes on. Its calls come in any order.
    struct Refresh {
        struct Dice {
            std::string color;
            bool thrown;
            TurnDice state;
        };
        std::optional<Dice> dice;
        /// Whose turn it was.
        std::optional<Side> side;
        /// False at first. An initialiser here would keep Clang from making the optional below.
        bool turnNamed;
    };

    void showNick(const Position& position, const std::string& nick);
    void queueTurnOf(const Position& position);
    /// Ends the opening roll's dice, and tells of a player who leaves dice unplayed.
    void endTurnBefore(Side next);
    void startTurn(bool diceAreOut);
    /// Anew after each restoring call: whose dice they are, and what they allow, depends on the pieces and the numbers.
    void showRestoredDice();
    /// Whether a turn change only names the turn that was restored. Any other ends the refresh.
    bool resumesRestoredTurn(const Position& position);
    void restartScreen();

    TurnDials dials_{*this};
    std::optional<BoardPieces> pieces_;
    std::optional<TableDice> dice_;
    std::optional<MoveInput> input_;
    std::optional<Refresh> refresh_;
    /// Brings the final screen. A game that starts before it has, finishes it first.
    Tween ending_;
    /// Whose dice are out, as the calls tell it.
    std::optional<Side> thrower_;
    /// Turns and moves, counted as the calls arrive, ahead of the timeline.
    int playsTold_ = 0;
};

} // namespace kelmora::backgammon
