#pragma once

#include "mobile/chess/ChessPiece.h"
#include "mobile/graphics/table/Checkerboard.h"
#include "mobile/graphics/table/CheckerboardScreen.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora::chess {

/// The pieces and marks on the board. The map changes with each call; the picture follows on the table's timeline.
/// A call about a square that is empty, or no square at all, is skipped.
class ChessPieces : GamePart<CheckerboardScreen> {
public:
    explicit ChessPieces(CheckerboardScreen& table) : GamePart(table) {}

    /// A finger has come down on a piece.
    Signal<ChessPiece&, Point> pressed;

    void setUp(bool myColorIsWhite);
    void clear();

    /// Null for an empty square and for a number that is no square.
    ChessPiece* at(int square) const;

    void move(int from, int to, bool capture);
    void capture(int square);
    void promote(int square, const std::string& code);
    void topple(int square);
    /// Brings the piece that belongs on the square back onto it.
    void slideHome(int square);
    void showValidMoves(const std::vector<int>& squares);

private:
    enum class MarkColor { LastMove = 1, ValidTarget };

    ChessPiece* require(int square) const;
    void add(int square, char code, bool white, bool mine);
    Tween slide(ChessPiece& piece, int square);
    Tween take(int square);
    std::shared_ptr<Clip> mark(int square, MarkColor color);

    std::array<std::shared_ptr<ChessPiece>, Checkerboard::CELLS> pieces_;
    std::array<std::shared_ptr<Clip>, 2> lastMove_;
};

} // namespace kelmora::chess
