#pragma once

#include "mobile/chess/ChessPieces.h"

namespace kelmora::chess {

/// Turns taps and drags into "selectPiece" and "onPlay". It knows no rule: the peer answers every attempt.
class ChessInput : public GamePart<CheckerboardScreen> {
public:
    ChessInput(CheckerboardScreen& table, ChessPieces& pieces) : GamePart(table), pieces_(pieces) {}

    void listen();
    void onInvalidMove(bool showErrorMsg);
    /// Ends the drag. Its piece slides back, unless it is the one about to move from `movingFrom`.
    void endDrag(std::optional<int> movingFrom = {});

private:
    void boardClicked(Point finger);
    void pieceClicked(ChessPiece& piece, Point finger);
    void pickUp(int square);
    void releasePiece(Point finger);
    bool mayPlay();
    std::optional<int> squareAt(Point finger) const;

    ChessPieces& pieces_;
    /// The square of the piece in hand. It stays set after a drop, until the peer has answered.
    std::optional<int> dragStart_;
    Owner gesture_;
};

} // namespace kelmora::chess
