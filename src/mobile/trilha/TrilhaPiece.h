#pragma once

#include "mobile/graphics/table/Disc.h"
#include "mobile/trilha/system/TrilhaBoard.h"

namespace kelmora::trilha {

/// A disc on the board, in a drawer or on a turn indicator.
class TrilhaPiece : public Disc {
public:
    TrilhaPiece() : Disc("trilha_peca_lado") {}

    Side side = Side::South;
    /// Where it stands, if it is on the board.
    std::optional<int> tile;
    bool captured = false;
    /// The user may drag it.
    bool enabled = false;

    /// Not played yet.
    bool isFree() const { return !tile && !captured; }

    void markCapturable(bool shown) { child("capturable").setVisible(shown); }
};

} // namespace kelmora::trilha
