#pragma once

#include "mobile/system/LocalEngine.h"
#include "mobile/trilha/system/TrilhaGame.h"
#include "mobile/trilha/system/TrilhaTable.h"

namespace kelmora::trilha {

/// Practice Trilha: the user at the south against one bot, with a coin tossed for the first turn.
class TrilhaSystem : public LocalEngineFor<TrilhaTable> {
public:
    /// The bot sizes each search from what `freeMemory` says then, in bytes.
    TrilhaSystem(TrilhaTable& gui, EngineContext context, std::function<std::size_t()> freeMemory)
        : LocalEngineFor(gui, std::move(context)), freeMemory_(std::move(freeMemory)) {}

    // The table's requests, in tiles. A play tells whether it was accepted.

    /// Asks for the level, then starts a game.
    void onBeginConfirmation();
    /// Whatever play is due: a placement, a removal, or the move of the piece last selected.
    bool onPlayMobile(int tile);
    bool onMoveMobile(int origin, int destination);
    void onUserMessage(const std::string& text);

    /// The running game, or the last one. It speaks of board indexes: `translation` gives their tiles.
    const TrilhaGame& game() const { return game_; }
    bool isUsersTurn() const { return playing_ && game_.currentPlayer() == Side::South; }
    /// Later games start as this one stands.
    void setStartPosition(const TrilhaGame& game) { startPosition_ = game; }

protected:
    void registerCalls(CallTable& calls) override;

private:
    void startGame(BotLevel level);
    void showCurrentPlayer();
    /// The way of every play, the bot's too. `origin` is a board index and `tile` a tile.
    bool play(Side side, std::optional<int> origin, int tile);
    bool refuse(Side side, const std::string& key);
    void show(TrilhaGameMode mode, Side side, TrilhaPlay play);
    void playBot();
    std::optional<TrilhaPlay> chooseBotsPlay();
    void endGame();

    const std::function<std::size_t()> freeMemory_;
    std::optional<TrilhaGame> startPosition_;
    TrilhaGame game_{Side::South};
    bool playing_ = false;
    std::optional<int> pieceSelected_; ///< A board index.
    std::string botNick_;
    /// The user's last play was the only one possible.
    bool userIsPenned_ = false;
    /// How often the bot has had to play on each board of this game with the user penned.
    std::map<TrilhaBoard, int> timesFaced_;
};

} // namespace kelmora::trilha
