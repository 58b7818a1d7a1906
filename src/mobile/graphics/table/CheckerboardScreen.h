#pragma once

#include "mobile/graphics/table/GameScreen.h"

namespace kelmora {

/// What the Chess and Damas tables share: the clip, two seats, the zoom onto the board and back, the trays of captured
/// pieces, the sliding action panel and the final screen.
class CheckerboardScreen : public GameScreen {
public:
    static constexpr Seconds MOVE_TIME = 0.4s;

    /// The pieces and marks, in the units of `Checkerboard`.
    Clip& piecesLayer() const { return obj("boardPieces"); }
    /// Takes a captured piece to the next place in its side's tray. Not queued.
    Tween moveToTray(Clip& piece, bool mine);
    /// Fades in the `path` of a `SelectSquare`.
    static void lightMark(Clip& mark);

    void setUp() override;
    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    void hideHand(const Position& position) override;
    void currentPlayerStarted(const Position& position, Clip& light) override;
    void onGameEnded() override;

    std::string getBeganAvatarEnter(const Position& position) const override { return "avatar_" + position + "_in"; }
    std::string getBeganAvatarExit(const Position& position) const override { return "avatar_" + position + "_out"; }
    std::string getVipMark(const Position& position) const override;

protected:
    /// `actionPanel` names the game's own among the clip's panels.
    CheckerboardScreen(const TableSetup& setup, std::string actionPanel);

    std::shared_ptr<Clip> getGameScreen() override { return makeClip("ChessScreen"); }

    Clip& actionPanel() const { return obj(actionPanel_); }
    TextField& nameText(const Position& position) const { return obj<TextField>(position + "_name"); }

    /// Queues the way from the waiting table to the board, whose pieces layer slides in last.
    void openBoard();
    /// The avatars have reached their places beside the board.
    virtual void onSeated() { showNames(true); }
    void resetTrays() { captured_ = {}; }
    /// One point for the user or, when `winner` names anybody else, for the opponent.
    GameFinalScreen& showResult(const Value& winner);

private:
    void showNames(bool shown);
    void slideActionPanel(bool open);

    const std::string actionPanel_;
    bool gameActionsOpen_ = true;
    double gameActionsPanelInitPos_ = 0;
    double boardInitScale_ = 1;
    double piecesLayerX_ = 0;
    /// How many pieces the opponent and the user have lost.
    std::array<int, 2> captured_{};
};

} // namespace kelmora
