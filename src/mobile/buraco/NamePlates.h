#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "mobile/system/Seat.h"

namespace kelmora::buraco {

/// Tells for a moment who sits where and how many cards each one holds, while the avatars have come forward.
class NamePlates : public TablePart {
public:
    explicit NamePlates(GameScreen& table) : TablePart(table) {}

    /// Moves the layout's plates onto `layer`, above the cards.
    void moveTo(Clip& layer);
    void showNames(const std::function<int(Seat)>& cardsOf);
    void eraseNameTexts();

private:
    Clip& plate(const Position& position) const;

    DelayedCall showing_;
    DelayedCall hiding_;
};

} // namespace kelmora::buraco
