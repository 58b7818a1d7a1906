#pragma once

#include "mobile/domino/system/DominoGame.h"
#include "mobile/domino/system/DominoView.h"
#include "mobile/system/LocalEngine.h"

#include <memory>

namespace kelmora::domino {

/// The local engine of Domino (four seats) and Domino mano (two): it seats the players, turns the events of the game
/// into table calls and starts the bots' turns.
class DominoSystem : public LocalEngineFor<DominoView>, private DominoEvents {
public:
    /// Throws for a seat count other than 2 or 4.
    DominoSystem(DominoView& table, EngineContext context, int numPlayers = 4);
    ~DominoSystem() override;

    void onBeginConfirmation();
    /// Starts a new game.
    void onFillWithBots(int level);
    void onPieceSelection(const std::string& pieceId);
    /// Plays the selected piece on that end. A refused play is dropped: the table checks before it sends.
    void onPlay(const std::string& side);
    /// Buys while the boneyard has pieces, and otherwise passes.
    void onPass();
    /// As `onPass`; answers whether the pass button stays available.
    bool onBuyOrPass();
    void onEndMatch();
    void onEndGame();

    /// The state of the current game; nothing is dealt before the first.
    const DominoData& data() const;
    /// The seat of each slot, in turn order.
    const std::vector<Seat>& positions() const { return positions_; }
    bool isUserOnTurn() const;

private:
    struct DominoContainer;

    void registerCalls(CallTable& calls) override;
    void startGame();
    void distributePieces();
    void playBotTurn();
    void endGame();
    void afterNextAnimations(Step step);

    void matchStarted() override;
    void slotPlayed(int slot, const DominoMove& move) override;
    void jogoTrancado() override;
    void slotTurn() override;
    void matchEnded(int totalTeam0, int totalTeam1) override;
    void gameEnded() override;

    std::vector<Seat> positions_;
    std::vector<std::string> nicks_;
    std::unique_ptr<DominoContainer> container_;
    /// Whether the table has been told the deal of a match that is still running.
    bool inPlay_ = false;
    std::string lastPieceId_;
};

} // namespace kelmora::domino
