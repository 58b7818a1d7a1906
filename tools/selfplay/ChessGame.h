/*
 * Joins the windowless table to a chess engine. The engine drives the game through the table
 * calls, and those defined here only record what they are given. The user's moves go back as
 * requests, and the checks after each step read both the recorded calls and the engine's board.
 */
#pragma once

#include "HeadlessTable.h"
#include "mobile/chess/system/ChessSystem.h"

namespace kelmora::selfplay {

/// Chess with no window. The user plays any legal move.
class ChessGame : public HeadlessTable, public chess::ChessTable {
public:
    // The base classes are built before `engine_`, so `context()` can already use the random
    // source and bind its callbacks to this table.
    explicit ChessGame(GameSetup setup) : HeadlessTable(setup), engine_(*this, context()) {}

    chess::ChessSystem& engine() override { return engine_; }
    void playUser() override;
    void checkInvariants() override;

    void setColor(bool myColorIsWhite) override { record("setColor", {myColorIsWhite}); }
    void setCurrentPlayer2(const std::string& position, double playTime) override {
        record("setCurrentPlayer2", {position, playTime});
    }
    void selectPiece(int square, bool selected) override { record("selectPiece", {square, selected}); }
    void showValidMoves(const std::vector<int>& squares) override { record("showValidMoves", {squares}); }
    // `checkInvariants` looks for this call by its name, so the two strings must stay equal.
    void onInvalidMove(bool showErrorMsg) override { record("onInvalidMove", {showErrorMsg}); }
    void movePiece(int from, int to, bool capture) override { record("movePiece", {from, to, capture}); }
    void piecePromotion(const std::string& color, int square) override { record("piecePromotion", {color, square}); }
    void promovePiece(int square, const std::string& pieceType) override {
        record("promovePiece", {square, pieceType});
    }
    void check(bool mate) override { record("check", {mate}); }
    void endMatch(const Value& gameInfo) override;

private:
    chess::ChessSystem engine_;
    // The count at the last check. It may only fall from here.
    std::ptrdiff_t pieces_ = 32;
};

} // namespace kelmora::selfplay
