#pragma once

#include "mobile/system/Seat.h"
#include "platform/display/Geometry.h"

namespace kelmora::tricks {

/// The steps between the cards of a hand.
struct Fan {
    double southStep = 55;
    double sideStep = 19;
    /// South's cards spread as they get fewer.
    bool spreads = true;

    /// From the seat's anchor to the card at `index` of a freshly dealt hand.
    Point dealOffset(Seat seat, int index) const;
    /// The same in a hand that has come down to `count` cards.
    Point offset(Seat seat, int index, int count) const;
};

/// A pile climbs up and to the left.
Point pileOffset(int index);
/// The cards of a pile lie so close that most need not be drawn.
bool showsInPile(int index, bool onTop = false);

} // namespace kelmora::tricks
