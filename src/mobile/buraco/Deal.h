#pragma once

#include "mobile/buraco/RoundPart.h"

namespace kelmora::buraco {

/// The opening of a hand: the felt grows, the piles appear and the cards fly to the seats. With `refresh` the server
/// is restoring a hand in progress, whose cards are laid at once and fade in later.
class Deal : public RoundPart {
public:
    explicit Deal(Round& round);

    void begin(bool refresh);
    void distribute(Seat seat, const std::string& id, int deckSize, const CardIds& hand, const std::string& topCard,
                    bool refresh);
    /// Shows the live points and offers the sort.
    void finish();

private:
    void onTableCompleted(bool refresh);

    /// By seat; a hand that comes with a card may already name the cards still to come.
    std::array<int, SEAT_NAMES.size()> dealt_{};
    /// The time on the timeline at which the felt, the piles and the avatars are in their places.
    Seconds tableReady_{};
    std::string initTopCard_;
    bool initRefresh_ = false;
};

} // namespace kelmora::buraco
