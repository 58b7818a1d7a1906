/*
 * Keeps the tricks and the bid of each seat and rewrites the seat's label when set or countTrick
 * changes them; forget leaves the written text alone.
 */
#include "mobile/graphics/table/tricks/BidLabels.h"

namespace kelmora::tricks {

void BidLabels::set(Seat seat, int tricks, int bid) {
    wins_[seat] = std::clamp(tricks, 0, FULL_HAND);
    bids_[seat] = bid;
    write(seat);
}

void BidLabels::countTrick(Seat seat) {
    ++wins_[seat];
    write(seat);
}

void BidLabels::forget() {
    wins_ = {};
    bids_ = {};
}

void BidLabels::hideAll() {
    for (const Seat seat : SEATS)
        label(seat).hide();
}

void BidLabels::write(Seat seat) {
    // Two tricks with a bid of 5 read "2/5", with -1 "2/00" and with -2 "2/-".
    const int bid = bids_[seat].value_or(DOUBLE_NIL);
    const std::string shown = bid < DOUBLE_NIL ? "-" : bid == DOUBLE_NIL ? "00" : std::to_string(bid);
    label(seat).text("label").setText(std::to_string(wins_[seat]) + "/" + shown);
}

} // namespace kelmora::tricks
