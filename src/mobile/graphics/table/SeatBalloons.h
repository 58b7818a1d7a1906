#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

/// Shows a chat line for a moment beside the seat of its writer.
class SeatBalloons : public TablePart {
public:
    explicit SeatBalloons(GameScreen& table) : TablePart(table) {}

    void show(const Position& position, const std::string& text);

private:
    Clip* balloonOf(const Position& position) const;
    void openChat(PointerEvent& tap);
};

} // namespace kelmora
