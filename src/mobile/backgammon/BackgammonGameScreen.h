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
    void showBoardNumbers(bool south) override { pieces_->showBoardNumbers(south); }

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
    void showNick(const Position& position, const std::string& nick);
    void startTurn(bool withOpeningDice);
    void restartScreen();

    TurnDials dials_{*this};
    std::optional<BoardPieces> pieces_;
    std::optional<TableDice> dice_;
    std::optional<MoveInput> input_;
    /// Until the next turn change, which keeps the restored dice.
    bool isRefreshing_ = false;
    /// Both the peer and the final screen end a game, and it counts once.
    bool ended_ = false;
};

} // namespace kelmora::backgammon
