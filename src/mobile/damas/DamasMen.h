#pragma once

#include "mobile/damas/DamasLayout.h"
#include "mobile/damas/system/DamasTable.h"
#include "mobile/graphics/table/CheckerboardScreen.h"
#include "mobile/graphics/table/TablePart.h"

namespace kelmora::damas {

class DamasPiece : public Clip {
public:
    DamasPiece(bool isWhite, bool mine) : Clip("DamasPiece"), white(isWhite), myPiece(mine) {
        gotoAndStop(white ? 2 : 1);
    }

    const bool white;
    const bool myPiece;
    /// Where it stands, or stood last.
    int square = 0;

    bool crowned() const { return child("crown").visible(); }
};

/// The men and the touch squares beneath them. Moves play at once, beside the table's timeline. A call about a square
/// that is empty, or no square at all, is skipped.
class DamasMen : GamePart<CheckerboardScreen> {
public:
    DamasMen(CheckerboardScreen& table, DamasLayout boardLayout) : GamePart(table), layout(boardLayout) {}

    const DamasLayout layout;

    Signal<DamasPiece&> manPressed;
    /// With the square and the finger's place on the stage.
    Signal<int, Point> squarePressed;

    void setUp(bool myColorIsWhite);
    void clear();

    /// Null for an empty square and for a number that is no square.
    DamasPiece* at(int square) const;

    /// With `target` equal to `start` the man slides back onto its square.
    void move(int start, int target);
    void capture(int square);
    void crown(int square);
    /// Shows the selection mark on that square alone, or on none.
    void markSelected(std::optional<int> square);
    void markCaptures(const CaptureGrid& grid);
    void hideCaptureMarks();

    /// One colour's part of a saved position.
    struct Side {
        std::vector<int> squares;
        std::size_t removed = 0;
    };
    void restore(const Side& white, const Side& black);

private:
    Point spotOf(int square) const { return Checkerboard::spotOf(cellOf(square, layout)); }
    DamasPiece* require(int square) const;
    void addMan(int square, bool white, bool mine);
    void put(DamasPiece& man, int square);
    void sendToTray(DamasPiece& man);
    void restoreSide(const Side& side, bool white);

    /// In the order of their first slots.
    std::vector<std::shared_ptr<DamasPiece>> men_;
    std::array<DamasPiece*, NUM_SQUARES> pieces_{};
    /// By square; empty between matches.
    std::vector<std::shared_ptr<Clip>> touchSquares_;
};

} // namespace kelmora::damas
