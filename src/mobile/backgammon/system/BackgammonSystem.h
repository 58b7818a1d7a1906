#pragma once

#include "mobile/backgammon/system/BackgammonDice.h"
#include "mobile/backgammon/system/BackgammonTable.h"
#include "mobile/backgammon/system/BackgammonView.h"
#include "mobile/system/LocalEngine.h"

#include <deque>

namespace kelmora::backgammon {

/// Practice backgammon: the user plays white from the south against one bot. Single games, with no doubling cube
/// and no gammons. A request that does not fit the state of the game changes nothing.
class BackgammonSystem : public LocalEngineFor<BackgammonView> {
public:
    enum class Phase {
        AwaitingLevel,
        UserOpening, ///< The user is to throw the opening die.
        BotOpening,
        Rolling, ///< The side to move is to throw both dice.
        Moving,
    };

    BackgammonSystem(BackgammonView& gs, EngineContext context) : LocalEngineFor(gs, std::move(context)) {}

    // The table's requests.

    /// Asks for the level, then starts the first game.
    void onBeginConfirmation();
    void onFillWithBots(BotLevel level);
    void rollSweepstakeDice();
    void rollDices();
    /// One piece by one die; the user's bar is 25.
    void onMoveMobile(int from, int to);
    /// `to` is `from` minus the die. Throws for a point outside the user's home quadrant.
    void onBearOffPieceMobile(int from, int to);
    /// False between games.
    bool isEqualToCurrentPlayerColor(const std::string& color) const;

    Phase phase() const { return phase_; }
    /// South until the opening roll is decided.
    Side currentPlayer() const { return currentPlayer_; }
    /// The running game, or the last one.
    const BackgammonTable& board() const { return board_; }
    const BackgammonDice& availableDices() const { return availableDices_; }
    /// Every move that an unplayed die allows the side to move.
    std::vector<BackgammonMove> legalMoves() const;

    /// Later games start from this position.
    void setStartPosition(const BackgammonTable& board) { startPosition_ = board; }
    /// The next dice thrown, by either side, show these values.
    void setNextDice(std::deque<int> values) { nextDice_ = std::move(values); }

protected:
    void registerCalls(CallTable& calls) override;

private:
    void createPieces();
    void offerOpeningDie(Side side);
    void throwBotsOpeningDie(int usersDie);
    int randomDice();
    void roll();
    void beginMoving(int first, int second);
    void goOn();
    void play(const BackgammonMove& move);
    void passTurn();
    void endGame();

    BackgammonTable startPosition_;
    BackgammonTable board_;
    Phase phase_ = Phase::AwaitingLevel;
    Side currentPlayer_ = Side::South;
    BackgammonDice availableDices_;
    std::deque<int> nextDice_;
};

} // namespace kelmora::backgammon
