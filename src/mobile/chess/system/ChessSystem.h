#pragma once

#include "mobile/chess/system/Board.h"
#include "mobile/chess/system/ChessTable.h"
#include "mobile/chess/system/MiniMaxBot.h"
#include "mobile/system/LocalEngine.h"

namespace kelmora::chess {

/// Practice chess: the user plays white from the south against one bot, game after game at the same table.
/// The clocks are kept and shown, but running out of time ends nothing.
class ChessSystem : public LocalEngineFor<ChessTable> {
public:
    static constexpr std::chrono::milliseconds PLAYER_MAX_TIME = 30min;

    ChessSystem(ChessTable& gui, EngineContext context);

    /// From the table's squares (0 = a1) to the board's (0 = a8), and back.
    static constexpr int convertPosition(int square) { return flip(square); }

    // The table's requests. Squares are the table's.

    /// Asks for the level, then starts a game.
    void onBeginConfirmation();
    void selectPiece(int square);
    /// `info` is a list that starts with the target square. Tells whether a move was made.
    bool onPlay(const Value& info);
    /// Finishes a promotion with "ROOK", "BISHOP", "KNIGHT" or else a queen.
    void piecePromoved2(const std::string& piece);
    void offerDraw();
    /// The user resigns.
    void fallenKing();
    void onNeedEndGame();
    void playerInitTime();

    const Board& board() const { return board_; }
    bool isUsersTurn() const { return playing_ && board_.side() == LIGHT; }
    /// Later games start from this position.
    void setStartPosition(const Position& position) { startPosition_ = position; }

protected:
    void registerCalls(CallTable& calls) override;

private:
    void startGame(BotLevel level);
    /// Tells the user off when it is the bot's turn.
    bool mayUserAct();
    bool playUser(int target, std::optional<Piece> promoteTo);
    void refuseMove();
    void playBot();
    void showMove(Move move);
    void nextPlayer();
    void beginTurn();
    bool checkEndGame();
    void finish(Map record);
    Map resignation() const;
    double timeLeft(Color color) const;

    const int botIndex_;
    Position startPosition_ = Position::initial();
    Board board_;
    std::optional<MiniMaxBot> miniMaxBot_;
    bool seated_ = false;
    bool playing_ = false;
    std::array<std::string, 2> nickPerColor_;
    std::array<Instant, 2> timerPerPlayer_{};
    Instant initPlayTime_{};
    std::optional<int> currentSelectedPosition_; ///< A table square, like the next.
    std::optional<int> pendingPlay_;             ///< The target of a promotion whose piece is being chosen.
    std::optional<Map> result_;
};

} // namespace kelmora::chess
