/*
 * Slides the players' boxes in from their own side and out again, and shows each one's role and
 * points. Whether a box shows depends on covered_ and on a nick in its seat, so a player who
 * enters while the big board is up stays hidden until setCovered(false).
 */
#include "mobile/sketch/PlayerBoxes.h"

namespace kelmora::sketch {

namespace {

constexpr double BOX_WIDTH = 136;
constexpr double MARGIN = 10;
constexpr Seconds SLIDE = 0.6s;
constexpr Seconds SLIDE_DELAY = 0.1s;

// Seats A to D sort before "E" and wait at -146; the others wait beyond the right edge of the wide
// screen.
double offScreenX(const std::string& seat) {
    return PlayerBoxes::isOnTheLeft(seat) ? -BOX_WIDTH - MARGIN : Layout::WIDE_SIDE + BOX_WIDTH;
}

} // namespace

void PlayerBoxes::setUp(int tableSize) {
    if (tableSize != 6)
        return;
    for (const std::string prefix : {"avatar_box_", "msg_"}) {
        Clip& e = table_.obj(prefix + "e");
        Clip& h = table_.obj(prefix + "h");
        const double y = e.y();
        e.setY(h.y());
        h.setY(y);
    }
}

void PlayerBoxes::enter(const Position& seat, const std::string& nick) {
    // A returning link names the same players again.
    if (table_.getNick(seat) != nick) {
        setRole(seat, Role::Guessing);
        setPoints(seat, 0);
    }
    Clip& shown = box(seat);
    // A slide out from leave() may still be running, and would pull the box away again.
    stopTweens(shown);
    shown.child("avatar").gotoAndStop("buraco");
    shown.setX(offScreenX(seat));
    shown.setVisible(!covered_);
    const double x = isOnTheLeft(seat) ? MARGIN : Layout::WIDE_SIDE - BOX_WIDTH - MARGIN;
    table_.animTimeline.append(tween(shown, SLIDE).x(x).delay(SLIDE_DELAY));
}

void PlayerBoxes::leave(const Position& seat) {
    Clip& shown = box(seat);
    stopTweens(shown);
    // The picture leaves with its box.
    shown.child("avatar").show();
    tween(shown, SLIDE).x(offScreenX(seat)).delay(SLIDE_DELAY).onEnd(own([&shown] { shown.hide(); }));
}

void PlayerBoxes::setCovered(bool covered) {
    covered_ = covered;
    for (const Position& seat : table_.directions)
        box(seat).setVisible(!covered && !table_.getNick(seat).empty());
}

void PlayerBoxes::setRole(const Position& seat, Role role) {
    // The frame number is the role's own value, from 1 to 3.
    if (table_.hasSeat(seat))
        box(seat).gotoAndStop(static_cast<int>(role));
}

void PlayerBoxes::resetRoles() {
    for (const Position& seat : table_.directions)
        setRole(seat, Role::Guessing);
}

void PlayerBoxes::setPoints(const Position& seat, int points) {
    if (table_.hasSeat(seat))
        box(seat).text("pts").setText(points);
}

} // namespace kelmora::sketch
