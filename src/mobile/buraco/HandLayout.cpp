/*
 * Computes card places from a seat, an index and a count, and keeps no state. Cards stand a widest
 * step apart until their line would grow too long, and then the step shrinks. The player's settled
 * hand may break into two lines, while dealt and revealed hands keep to one.
 */
#include "mobile/buraco/HandLayout.h"

namespace kelmora::buraco {
namespace {

constexpr double WIDEST_STEP = 76;
constexpr double LINE_LENGTH = 10 * WIDEST_STEP;
constexpr double WIDEST_SMALL_STEP = 50;
constexpr double SMALL_LINE_LENGTH = 100;
constexpr double DEALT_SMALL_STEP = 10;
constexpr double WIDEST_REVEALED_STEP = 30;

/// The widest step, up to `widest`, at which the cards stay within `length`.
double stepWithin(double length, double widest, int count) {
    // The first card needs no step: 11 cards in 760 still stand 76 apart, 21 stand 38 apart. A
    // single card would divide by 0.
    return count > 1 ? std::min(widest, length / (count - 1)) : widest;
}

/// The way in which a seat's hand grows: to that player's right.
Point directionOf(Seat seat) {
    // The entries follow the order of the values of `Seat`, which index them.
    constexpr std::array<Point, 4> DIRECTIONS{{{1, 0}, {-1, 0}, {0, -1}, {0, 1}}};
    return DIRECTIONS.at(static_cast<std::size_t>(seat));
}

double centredBetween(double from, double to, int index, int count) {
    const double step = stepWithin(to - from, WIDEST_REVEALED_STEP, count);
    // Three cards between 130 and 890 lie at 480, 510 and 540.
    return (from + to) / 2 + step * (index - (count - 1) / 2.0);
}

} // namespace

double getHandSpace(int cardsInLine) {
    return stepWithin(LINE_LENGTH, WIDEST_STEP, cardsInLine);
}

int cardsInFirstLine(int count) {
    // An odd card goes to the first line: 27 cards make 14 and 13.
    return count > SECOND_LINE_LIMIT ? (count + 1) / 2 : count;
}

Point handPlace(Seat seat, Point base, int index, int count) {
    if (seat != Seat::South)
        return base + directionOf(seat) * (index * stepWithin(SMALL_LINE_LENGTH, WIDEST_SMALL_STEP, count));
    const int firstLine = cardsInFirstLine(count);
    const bool second = index >= firstLine;
    const int column = second ? index - firstLine : index;
    // Both lines use the first line's step, so their columns align.
    return {std::trunc(base.x + column * getHandSpace(firstLine)),
            std::trunc(base.y + (second ? SECOND_LINE_DROP : 0))};
}

Point dealtPlace(Seat seat, Point base, int index, int count) {
    return base + directionOf(seat) * (index * (seat == Seat::South ? getHandSpace(count) : DEALT_SMALL_STEP));
}

Point revealedPlace(Seat seat, Point base, int index, int count) {
    if (seat == Seat::West)
        return {base.x + 10, centredBetween(90, 470, index, count)};
    if (seat == Seat::East)
        return {base.x - 10, centredBetween(110, 490, index, count)};
    return {centredBetween(130, 890, index, count), base.y + 8};
}

} // namespace kelmora::buraco
