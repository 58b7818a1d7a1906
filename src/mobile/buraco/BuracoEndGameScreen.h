#pragma once

#include "mobile/buraco/HandResult.h"
#include "mobile/buraco/Variant.h"
#include "platform/display/Clip.h"

namespace kelmora {
class GameScreen;
}

namespace kelmora::buraco {

/// The score sheet at the end of a hand, Buraco's or Tranca's: the player's team on the left, the other on the right.
/// It closes after ten seconds or on its button, and then calls the table's `onMatchEnded`.
class BuracoEndGameScreen : public Clip {
public:
    BuracoEndGameScreen(GameScreen& table, const Variant& variant, HandResult result,
                        std::array<std::int64_t, 2> earlierTotals);
    void setUp() override;

private:
    void fillRows(std::size_t side);
    void fillSlot(std::size_t slot, const std::string& position);
    void close();

    GameScreen& table_;
    const bool fourSeats_;
    const HandResult result_;
    const std::array<std::int64_t, 2> earlierTotals_;
};

} // namespace kelmora::buraco
