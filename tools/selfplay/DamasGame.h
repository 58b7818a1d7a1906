/*
 * Joins the windowless table to a damas engine. The table calls defined here record their
 * arguments and do nothing else, while the user's steps travel to the engine as delayed requests.
 * The piece counts are kept between checks, so each check compares the board with the one before.
 */
#pragma once

#include "HeadlessTable.h"
#include "mobile/damas/system/DamasSystem.h"

namespace kelmora::selfplay {

/// Damas with no window. The user takes any allowed step.
class DamasGame : public HeadlessTable, public damas::DamasTable {
public:
    explicit DamasGame(GameSetup setup) : HeadlessTable(setup), engine_(*this, context()) {}

    damas::DamasSystem& engine() override { return engine_; }
    void playUser() override;
    void checkInvariants() override;

    void setColor(bool myColorIsWhite) override { record("setColor", {myColorIsWhite}); }
    void selectPiece(int pieceIndex, bool selected, bool fromServer) override {
        record("selectPiece", {pieceIndex, selected, fromServer});
    }
    void movePieceTo(int target, int start) override { record("movePieceTo", {target, start}); }
    void capturePiece(int target, int start, int captured) override {
        record("capturePiece", {target, start, captured});
    }
    void crownPiece(int square) override { record("crownPiece", {square}); }
    void showCaptureMoves2(const damas::CaptureGrid& grid) override;
    // Recorded under the name that `checkInvariants` looks for: every step the user sends comes
    // from the allowed ones, so a refusal is a violation.
    void onInvalidMove(bool showMsg) override { record("onInvalidMove", {showMsg}); }
    void endMatch() override;

private:
    damas::DamasSystem engine_;
    // Player One's count, then Player Two's, as of the last check.
    std::array<int, 2> pieces_{12, 12};
};

} // namespace kelmora::selfplay
