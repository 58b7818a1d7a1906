#pragma once

#include "mobile/system/LocalTable.h"

#include <optional>
#include <vector>

namespace kelmora::damas {

/// Rows of cells, each empty or the number of a square to mark. Only the numbers matter to the table.
using CaptureGrid = std::vector<std::vector<std::optional<int>>>;

/// What the Damas engine needs of its table, in the server's own terms. Squares run from 0 to 31.
class DamasTable : public virtual LocalTable {
public:
    virtual void setColor(bool myColorIsWhite) = 0;
    /// `pieceIndex` is 31 minus the square.
    virtual void selectPiece(int pieceIndex, bool selected, bool fromServer) = 0;
    virtual void movePieceTo(int target, int start) = 0;
    virtual void capturePiece(int target, int start, int captured) = 0;
    /// Follows every step of a king, not only the crowning one.
    virtual void crownPiece(int square) = 0;
    virtual void showCaptureMoves2(const CaptureGrid& grid) = 0;
    virtual void onInvalidMove(bool showMsg) = 0;
    virtual void endMatch() = 0;
};

} // namespace kelmora::damas
