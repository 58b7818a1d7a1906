/*
 * Joins a backgammon engine to a table that draws nothing. The engine reports to this object as
 * its view, and the view methods here only write down the call with its arguments. Moves go the
 * other way, from playUser to the engine, and checkInvariants reads the engine's board directly
 * instead of the recorded calls.
 */
#pragma once

#include "HeadlessTable.h"
#include "mobile/backgammon/system/BackgammonSystem.h"

namespace kelmora::selfplay {

/// Backgammon with no window. The user makes any legal move.
class BackgammonGame : public HeadlessTable, public backgammon::BackgammonView {
public:
    // The base is built first, then engine_, which receives this object while borneOff_ is still
    // unset. View methods that the engine might call from its constructor must therefore not use
    // borneOff_.
    explicit BackgammonGame(GameSetup setup) : HeadlessTable(setup), engine_(*this, context()) {}

    backgammon::BackgammonSystem& engine() override { return engine_; }
    void playUser() override;
    void checkInvariants() override;

    // The arguments are recorded in the order of the signature, here and in the methods below.
    // None of them answers the engine.
    void createPiece(const std::string& color, int tile, const std::string& myColor) override {
        record("createPiece", {color, tile, myColor});
    }
    void beginDistribution2() override { record("beginDistribution2"); }
    void showBoardNumbers(bool south) override { record("showBoardNumbers", {south}); }
    void sweepstakePlayer(const std::string& position) override { record("sweepstakePlayer", {position}); }
    void rollDiceSweepstake(int numberRolled, int diceId, const std::string& color, bool fromServer) override {
        record("rollDiceSweepstake", {numberRolled, diceId, color, fromServer});
    }
    void playerSweepstaked(const std::string& position) override { record("playerSweepstaked", {position}); }
    void rollBothDices(int numberRolled1, int numberRolled2, const std::string& color, bool fromServer) override {
        record("rollBothDices", {numberRolled1, numberRolled2, color, fromServer});
    }
    void showBackgammonPlayTime(int playTime, const std::string& position) override {
        record("showBackgammonPlayTime", {playTime, position});
    }
    void clearHighlights() override { record("clearHighlights"); }
    void hideSelection() override { record("hideSelection"); }
    void capturePiece(int piecePos) override { record("capturePiece", {piecePos}); }
    void movePiece(int piecePos, int newTile, int diceId, const std::string& bearOffPosition,
                   bool fromServer) override {
        record("movePiece", {piecePos, newTile, diceId, bearOffPosition, fromServer});
    }
    void rescuePiece(const std::string& color, int newPos, int diceId) override {
        record("rescuePiece", {color, newPos, diceId});
    }
    void bearOffPiece(const std::string& color, int oldPiecePos, int diceId, bool fromServer) override {
        record("bearOffPiece", {color, oldPiecePos, diceId, fromServer});
    }
    void endGameBackgammon(int pointsSouth, int pointsNorth) override {
        record("endGameBackgammon", {pointsSouth, pointsNorth});
    }

private:
    backgammon::BackgammonSystem engine_;
    // Pieces in each tray at the last check, indexed by the side's integer value, which must be 0
    // or 1. Starting from zero lets the first check pass with any count.
    std::array<int, 2> borneOff_{};
};

} // namespace kelmora::selfplay
