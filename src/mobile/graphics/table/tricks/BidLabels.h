#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "mobile/graphics/table/tricks/TrickRules.h"

namespace kelmora::tricks {

inline constexpr int DOUBLE_NIL = -1;

/// The label under each avatar: the tricks that the seat has taken over the tricks that it bid.
class BidLabels : public TablePart {
public:
    explicit BidLabels(GameScreen& table) : TablePart(table) {}

    Clip& label(Seat seat) const { return table_.obj("bet_" + seatName(seat)); }
    /// Below `DOUBLE_NIL` when the server has said that the seat is still to bid.
    std::optional<int> bid(Seat seat) const { return bids_[seat]; }

    void set(Seat seat, int tricks, int bid);
    void countTrick(Seat seat);
    void forget();
    void hideAll();

private:
    void write(Seat seat);

    PerSeat<int> wins_;
    PerSeat<std::optional<int>> bids_;
};

} // namespace kelmora::tricks
