#pragma once

#include "mobile/domino/system/DominoData.h"

namespace kelmora {
class RandomSource;
}

namespace kelmora::domino {

/// What a game reports to its owner, in the order in which it happens.
class DominoEvents {
public:
    virtual ~DominoEvents() = default;

    virtual void matchStarted() = 0;
    /// After a buy, `move.piece` is the piece bought.
    virtual void slotPlayed(int slot, const DominoMove& move) = 0;
    /// A seat asked to pass and nobody can play: reported in place of the pass.
    virtual void jogoTrancado() = 0;
    virtual void slotTurn() = 0;
    virtual void matchEnded(int totalTeam0, int totalTeam1) = 0;
    virtual void gameEnded() = 0;
};

/// What the bots are told, to remember the play.
class DominoAI {
public:
    virtual ~DominoAI() = default;

    virtual void resetDominoMemory() = 0;
    virtual void played(PieceId piece) = 0;
    /// The seat has nothing for the present ends: told when its turn begins, and again when it passes.
    virtual void passed(int slot) = 0;
};

/// The rule keeper of one game: matches are dealt and played until a team has 50 points.
class DominoGame {
public:
    static constexpr int WINNING_SCORE = 50;

    /// `data` is a fresh game to `start`, or a position to go on from.
    DominoGame(DominoEvents& events, RandomSource& random, DominoData data);

    const DominoData& data() const { return data_; }
    void addAI(DominoAI& ai) { dominoAis_.push_back(&ai); }

    void start();
    /// Deals the next match; does nothing while one is running or once the game has ended.
    void startMatch();

    /// The one entry for the user and the bots. A refusal changes nothing. Throws after the end of the game, and for
    /// a buy with four seats.
    DominoPlayResult playPredefined(int slot, DominoMove move);

    /// Whether no seat can go on.
    bool dominoStopped() const;

private:
    void distribute();
    int findFirstOpener() const;
    DominoPlayResult check(int slot, const DominoMove& move) const;
    bool isStuck(int slot) const;
    void playPiece(int slot, const DominoMove& move);
    void pass(int slot);
    void buy(int slot);
    void passTurn();
    void reportPass(int slot);
    void endMatch(std::optional<int> winnerTeam);

    DominoEvents& events_;
    RandomSource& random_;
    DominoData data_;
    std::vector<DominoAI*> dominoAis_;
};

} // namespace kelmora::domino
