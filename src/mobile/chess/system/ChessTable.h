#pragma once

#include "mobile/system/LocalTable.h"

#include <vector>

namespace kelmora::chess {

/// What the chess engine needs of its table, in the server's own terms. Squares are the table's: 0 = a1 to 63 = h8.
class ChessTable : public virtual LocalTable {
public:
    virtual void setColor(bool myColorIsWhite) = 0;
    /// `playTime` is what the seat has left, in milliseconds.
    virtual void setCurrentPlayer2(const std::string& position, double playTime) = 0;
    virtual void selectPiece(int square, bool selected) = 0;
    virtual void showValidMoves(const std::vector<int>& squares) = 0;
    virtual void onInvalidMove(bool showErrorMsg) = 0;
    /// A castling is two calls, the king's first. An en-passant capture is a capture onto an empty square.
    virtual void movePiece(int from, int to, bool capture) = 0;
    /// Asks which piece the user wants; the answer is "piecePromoved2".
    virtual void piecePromotion(const std::string& color, int square) = 0;
    /// `pieceType` is "Q", "R", "B" or, for the knight, "C".
    virtual void promovePiece(int square, const std::string& pieceType) = 0;
    virtual void check(bool mate) = 0;
    /// The table answers with "onNeedEndGame", and then gets the same record in `endGame`.
    virtual void endMatch(const Value& gameInfo) = 0;
};

} // namespace kelmora::chess
