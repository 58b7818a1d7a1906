#pragma once

#include "mobile/bingo/BingoPart.h"

namespace kelmora::bingo {

/// The ring round the gift. Balls that the player's cards lack fill it, and each full turn wins a power-up.
class GiftBar : public BingoPart {
public:
    explicit GiftBar(BingoGameScreen& table);

    /// By at most a full turn; what passes the top is carried over.
    void raise(int points);
    /// The level that the server has kept.
    void currentGiftLevel(int level);
    void reset();

private:
    void fill(int from, int to);
    void showLevel(double level);
    void onFull();

    int level_ = 0;
    /// Rises are queued, so that a quick second one cannot cut off the gift of the first.
    Timeline movement_;
};

} // namespace kelmora::bingo
