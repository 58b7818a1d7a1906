#pragma once

#include "mobile/system/Seat.h"
#include "platform/display/Geometry.h"

// Where the cards of the hands lie. `base` is the place of a hand's first card.
namespace kelmora::buraco {

/// The player's hand takes a second line, this much lower, when it holds more cards than this.
inline constexpr int SECOND_LINE_LIMIT = 25;
inline constexpr double SECOND_LINE_DROP = 57;

/// The step between the cards of one line of the player's hand.
double getHandSpace(int cardsInLine);
int cardsInFirstLine(int count);

Point handPlace(Seat seat, Point base, int index, int count);
/// During the deal, when the size of the hand is not known yet; `count` is its size so far.
Point dealtPlace(Seat seat, Point base, int index, int count);
/// Spread along the seat's edge of the table, at the end of a hand.
Point revealedPlace(Seat seat, Point base, int index, int count);

} // namespace kelmora::buraco
