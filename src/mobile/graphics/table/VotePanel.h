#pragma once

#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/StageBands.h"

namespace kelmora {

/// A vote runs against the clock, so its panel lies in front of whatever was opened over the table. `place` is in the
/// table's units.
inline StageBands::Rules& showVotePanel(Clip& panel, Screen& table, Point place) {
    const auto fit = [&panel, place] {
        Layout::scaleWide(panel);
        panel.setPosition(place.x * panel.scaleX(), place.y * panel.scaleY());
    };
    fit();
    return StageBands::add(panel, Band::Question).leavesWith(table).onTurn(panel.own(fit));
}

} // namespace kelmora
