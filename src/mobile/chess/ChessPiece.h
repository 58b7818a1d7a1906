#pragma once

#include "platform/display/Clip.h"

namespace kelmora::chess {

/// A piece on the table. It stays the same object when it is promoted, so that queued moves still find it.
class ChessPiece : public Clip {
public:
    /// The symbol for one of the codes "K", "Q", "R", "B", "C" and "P".
    static std::optional<std::string_view> symbolOf(std::string_view code);

    ChessPiece(std::string_view symbol, bool white, bool mine);

    const bool white;
    const bool myPiece;
    bool moving = false;
    bool captured = false;

    bool locked() const { return moving || captured; }
    const std::string& kind() const { return drawing_->symbolName(); }
    void become(std::string_view symbol);
    Clip& figure() const { return drawing_->child("piece"); }
    bool selected() const { return drawing_->child("selected").visible(); }
    void setSelected(bool selected) { drawing_->child("selected").setVisible(selected); }

private:
    Clip* drawing_ = nullptr;
};

} // namespace kelmora::chess
