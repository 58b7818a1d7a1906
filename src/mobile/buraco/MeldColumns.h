#pragma once

#include "mobile/buraco/MeldPlace.h"

// Kel-Buraco's melds, as columns read downwards. Both sides share one band: the player's from the left, the other up
// to the right, with a divider between them.
namespace kelmora::buraco {

inline constexpr double COLUMN_STEP = 36;
inline constexpr double DEFAULT_COLUMN_WIDTH = 68.38;

/// How many columns each side has. Melds beyond that number go in a second row.
struct ColumnSplit {
    int south = 0;
    int north = 0;

    bool operator==(const ColumnSplit&) const = default;
};

struct ColumnLayout {
    std::vector<MeldPlace> south{};
    std::vector<MeldPlace> north{};
    double dividerX = 0;
    double indexGrowth = 0;
};

/// Each side has `perSide` columns, and borrows those that the other does not need.
ColumnSplit splitColumns(int southMelds, int northMelds, int perSide);

/// `top` is the y of the first card of the first row.
ColumnLayout calculateAllXYsVertical(const MeldShapes& south, const MeldShapes& north, double top,
                                     double cardWidth = DEFAULT_COLUMN_WIDTH);

/// The cards of a meld that is held under the finger.
std::vector<Point> peekedColumn(const MeldPlace& meld);
Rect columnTouchArea(const MeldPlace& meld);

} // namespace kelmora::buraco
