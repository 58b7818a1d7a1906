/*
 * Works out where cards lie: offsets from a seat's anchor for hands, and from the first card for
 * piles.
 */
#include "mobile/graphics/table/tricks/TrickLayout.h"

#include "mobile/graphics/table/tricks/TrickRules.h"

namespace kelmora::tricks {
namespace {

constexpr double NORTH_STEP = 25;
constexpr double HALF_SIDE_HAND = 113;
/// From this many cards down, the fan stops keeping the width of a full hand.
constexpr int FEW_CARDS = 7;
constexpr double FEW_CARDS_STEP = 85;
constexpr int DRAWN_EVERY = 8;

} // namespace

Point Fan::dealOffset(Seat seat, int index) const {
    switch (seat) {
    case Seat::South: return {std::trunc(index * southStep), 0};
    case Seat::North: return {-index * NORTH_STEP, 0};
    case Seat::East: return {0, index * sideStep - HALF_SIDE_HAND};
    case Seat::West: return {0, HALF_SIDE_HAND - index * sideStep};
    }
    return {};
}

Point Fan::offset(Seat seat, int index, int count) const {
    Fan spread = *this;
    // With more than seven cards the hand keeps its full width: 10 cards step 55 * 13 / 10 = 71.5,
    // so index 3 lies at 214.
    if (spreads)
        spread.southStep = count > FEW_CARDS ? southStep * FULL_HAND / count : FEW_CARDS_STEP;
    return spread.dealOffset(seat, index);
}

Point pileOffset(int index) {
    // Index 5 lies 2 to the left and 1 up.
    return {-std::trunc(index / 2.0), -std::trunc(index / 4.0)};
}

bool showsInPile(int index, bool onTop) {
    return onTop || index % DRAWN_EVERY == 0;
}

} // namespace kelmora::tricks
