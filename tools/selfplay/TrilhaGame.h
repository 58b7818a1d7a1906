/*
 * Joins the windowless table to the Trilha engine by being both the harness's game and the table
 * that the engine calls. What the engine would show is recorded by name and arguments instead of
 * drawn. Removals are also counted, so that `checkInvariants` can compare the board with them.
 */
#pragma once

#include "HeadlessTable.h"
#include "mobile/trilha/system/TrilhaSystem.h"
#include "platform/device/Device.h"

namespace kelmora::selfplay {

/// Trilha with no window. The user makes any legal play.
class TrilhaGame : public HeadlessTable, public trilha::TrilhaTable {
public:
    // The base classes are built before `engine_`, so `context()` can be called here. The lambda
    // reads the free memory anew at each call.
    explicit TrilhaGame(GameSetup setup)
        : HeadlessTable(setup), engine_(*this, context(), [] { return DeviceFacts().freeMemory; }) {}

    trilha::TrilhaSystem& engine() override { return engine_; }
    void playUser() override;
    void checkInvariants() override;

    void showPiecesOnDrawer(bool darkPieces, bool isRefresh) override {
        record("showPiecesOnDrawer", {darkPieces, isRefresh});
    }
    void showTrilhaPlayTime(int playTime, const std::string& position, bool changingCards) override {
        record("showTrilhaPlayTime", {playTime, position, changingCards});
    }
    void onPutPieceOnPanel(const std::string& position, int tileId) override {
        record("onPutPieceOnPanel", {position, tileId});
    }
    void movePiece(int originId, int endId, const std::string& position) override {
        record("movePiece", {originId, endId, position});
    }
    void playerCanRemovePiece(bool myPlayer) override { record("playerCanRemovePiece", {myPlayer}); }
    void opponentMill() override { record("opponentMill"); }
    // Unlike the other table calls, this one also changes state, adding one to `removed_`.
    void removePieceFromBoard(int tileId) override;
    void endGameTrilha(int pointsSouth, int pointsNorth, const std::string& winner) override {
        record("endGameTrilha", {pointsSouth, pointsNorth, winner});
    }

private:
    trilha::TrilhaSystem engine_;
    // Pieces taken off in this game, counted from the engine's calls and not read from its board,
    // which makes it a separate check.
    int removed_ = 0;
};

} // namespace kelmora::selfplay
