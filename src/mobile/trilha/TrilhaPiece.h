#pragma once

#include "mobile/trilha/system/TrilhaBoard.h"
#include "platform/display/Clip.h"

namespace kelmora::trilha {

/// A disc on the board, in a drawer or on a turn indicator.
class TrilhaPiece : public Clip {
public:
    enum class View { Side, Top, Lit };

    TrilhaPiece() : Clip("trilha_peca_lado") {}

    Side side = Side::South;
    /// Where it stands, if it is on the board.
    std::optional<int> tile;
    bool captured = false;
    /// The user may drag it.
    bool enabled = false;

    /// Not played yet.
    bool isFree() const { return !tile && !captured; }

    /// "preta", "branca", "marrom" or "bege".
    void setColor(std::string_view color);
    void setView(View view);
    void markCapturable(bool shown) { child("capturable").setVisible(shown); }

private:
    std::string color_ = "preta";
    View view_ = View::Side;
};

} // namespace kelmora::trilha
