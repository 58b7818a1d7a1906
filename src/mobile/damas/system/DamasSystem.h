#pragma once

#include "mobile/damas/system/Checkers.h"
#include "mobile/damas/system/DamasTable.h"
#include "mobile/system/LocalEngine.h"

namespace kelmora::damas {

/// Practice Damas: the user is `Player::One` at the south, against one bot. White opens, and the colours swap after
/// every game, starting with white for the user.
class DamasSystem : public LocalEngineFor<DamasTable> {
public:
    DamasSystem(DamasTable& gui, EngineContext context) : LocalEngineFor(gui, std::move(context)) {}

    // The table's requests.

    /// Asks for the level, then starts the first game.
    void onBeginConfirmation();
    void onFillWithBots(BotLevel level);
    /// The square, as text, from which the user's next step starts.
    void onPieceSelection(const std::string& pieceId);
    /// `info` is "s" and the target square. Tells whether a step was made.
    bool onPlay(const std::string& info);
    void offerDraw();
    void onEndGame();

    /// A step of the bot is here a second before the table is shown it.
    const Checkers& game() const { return game_; }
    bool isUsersTurn() const { return phase_ == Phase::UserToMove; }
    /// The steps of the running game: "5,1,4,0;2,2,3,1;".
    const std::string& movesStringList() const { return movesStringList_; }
    /// Later games start from this position.
    void setStartPosition(const Checkers::Squares& squares) { startPosition_ = squares; }

protected:
    void registerCalls(CallTable& calls) override;

private:
    enum class Phase { AwaitingLevel, UserToMove, BotToMove, Over };

    static constexpr int NO_SQUARE = -1;

    void apply(const Move& move);
    void show(const Move& move);
    void showCaptureHints();
    void playBot();
    void nextPlayer();
    void endGame(GameOver outcome);

    Checkers game_{Player::One};
    Checkers::Squares startPosition_ = game_.squares();
    Phase phase_ = Phase::AwaitingLevel;
    bool myPlayerIsWhite_ = true;
    std::string botNick_;
    int lastPosition_ = NO_SQUARE;
    std::string movesStringList_;
};

} // namespace kelmora::damas
