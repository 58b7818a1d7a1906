#pragma once

#include "mobile/trilha/TrilhaInput.h"
#include "mobile/trilha/system/TrilhaTable.h"

namespace kelmora::trilha {

class TrilhaSystem;

/// The nine men's morris table. Each call of the peer becomes a step of the timeline and looks at the board only when
/// its turn comes; one that does not fit the board then is logged and skipped.
class TrilhaGameScreen : public GameScreen, public TrilhaTable {
public:
    explicit TrilhaGameScreen(const TableSetup& setup);

    void setUp() override;
    void deInit() override;

    const TrilhaPieces& pieces() const { return *pieces_; }
    /// Null online.
    TrilhaSystem* engine() const { return system_.get(); }

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    void hideHand(const Position& position) override;
    std::string getAvatarName(const Position& position) const override { return "avatar_game_" + position; }
    std::string getVipMark(const Position& position) const override;
    void addBotsButton(Clip& button) override;
    void onSelectBotLevel(BotLevel level) override;

    void showPiecesOnDrawer(bool darkPiecesOnSouth, bool isRefresh) override;
    void setCurrentPlayer(const Position& position) override;
    void refreshCurrentPlayer(const Position& position);
    void showTrilhaPlayTime(int playTime, const std::string& position, bool keep) override;
    void onPutPieceOnPanel(const std::string& position, int tile) override;
    void movePiece(int from, int to, const std::string& position) override;
    void playerCanRemovePiece(bool mine) override;
    void opponentMill() override { playerCanRemovePiece(false); }
    void removePieceFromBoard(int tile) override;
    /// Of the captured pieces only the number counts.
    void refreshPiecesOnBoard(const std::vector<int>& southTiles, const std::vector<int>& northTiles,
                              const Value::List& southCaptured, const Value::List& northCaptured);
    void endGameTrilha(int pointsSouth, int pointsNorth, const std::string& winner) override;
    void endGame(const Value& gameInfo) override;

protected:
    void registerCalls(CallTable& calls) override;
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("TrilhaScreen"); }

private:
    Clip& drawer(Side side) const { return obj("gaveta_" + nameOf(side)); }
    std::vector<TrilhaPiece*> drawerPieces(Side side) const;
    void showDrawerPieces(bool shown);
    void switchColors();
    void applyColors();
    void hideIndicators();
    /// `choose` names the piece, or none, when the step starts.
    void queueLanding(std::function<TrilhaPiece*()> choose, int tile);
    void restartScreen();

    std::optional<TrilhaPieces> pieces_;
    std::optional<TrilhaInput> input_;
    std::shared_ptr<TrilhaSystem> system_;
    /// 0 is black and white, 1 brown and beige.
    int pieceColors_ = 0;
    bool darkPiecesOnSouth_ = false;
    int lastPlaceMoved_ = 0;
    /// Brings the final screen. A game that starts before it has, finishes it first.
    Tween ending_;
    Tween playTimeTween_;
};

} // namespace kelmora::trilha
