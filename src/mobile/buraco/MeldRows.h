#pragma once

#include "mobile/buraco/MeldPlace.h"

// One side's melds as fans from left to right, on up to three lines.
namespace kelmora::buraco {

/// No card's centre lies right of this.
inline constexpr double MELD_LIMIT_HORIZONTAL = 1045;
/// Three lines overlap, to fit in the height of two.
inline constexpr double SQUEEZED_LINE_PITCH = 55;

struct RowLayout {
    std::vector<MeldPlace> melds{};
    /// Between neighbouring cards.
    double distance = 0;
    int lines = 1;
    bool compact = false;
};

/// Takes the widest distance that needs only two lines; failing that compacts the melds, and at last squeezes in a
/// third line. A side that has been `compact` stays so.
RowLayout calculateAllXYs(const MeldShapes& melds, Point base, bool compact);

/// The cards of a meld that is held under the finger.
std::vector<Point> peekedRow(const MeldPlace& meld);
Rect rowTouchArea(const MeldPlace& meld);

} // namespace kelmora::buraco
