/*
 * Sends the dealer and blind marks from seat to seat and gives the point from which cards are
 * dealt. The new holder is recorded at once while the flight waits on the timeline, so cards
 * created right after a move already start from the new dealer.
 */
#include "mobile/poker/DealerMarks.h"

namespace kelmora::poker {

namespace {

constexpr Seconds FLIGHT = 1s;
constexpr Point DEALING_OFFSET{20, 20};

} // namespace

void DealerMarks::move(const Position& dealer, const Position& smallBlind, const Position& bigBlind) {
    if (!table_.hasSeat(dealer))
        return;
    // They land in this order, so a seat with two roles shows the later one.
    Steps steps;
    pass(steps, dealer_, dealer, "button_dealer_anim", "dealer");
    pass(steps, smallBlind_, smallBlind, "button_sb_anim", "small");
    pass(steps, bigBlind_, bigBlind, "button_bb_anim", "big");
    table_.animTimeline.append(steps);
}

// An unknown seat leaves the role with its last holder. The old mark is hidden at the start and
// the new one shown at the end, so a role that stays at the same seat still ends up visible.
void DealerMarks::pass(Steps& steps, Position& holder, const Position& next, const char* movingMark, const char* role) {
    if (!table_.hasSeat(next))
        return;
    Clip* previous = table_.getObj("dealer_button_" + std::exchange(holder, next));
    Clip& moving = table_.obj(movingMark);
    Clip& mark = table_.obj("dealer_button_" + next);
    steps.push_back(tween(moving, FLIGHT)
                        .to(mark.position())
                        .onStart(own([&moving, previous] {
                            moving.show();
                            if (previous)
                                previous->hide();
                        }))
                        .onEnd(own([&moving, &mark, role] {
                            moving.hide();
                            mark.gotoAndStop(role);
                            mark.show();
                        })));
}

Point DealerMarks::dealingPoint() const {
    return dealer_.empty() ? table_.obj("deck").position() : avatarPlace(dealer_) + DEALING_OFFSET;
}

} // namespace kelmora::poker
