/*
 * Keeps the gift level from 0 to 99 and animates the ring towards it. level_ changes and is
 * reported at once, while the ring and the gift follow through the queue in movement_.
 */
#include "mobile/bingo/GiftBar.h"

#include "mobile/bingo/BingoSounds.h"
#include "mobile/bingo/PowerUps.h"

namespace kelmora::bingo {
namespace {

constexpr int FULL = 100;
constexpr Seconds TIME_PER_POINT = 0.03s;

} // namespace

GiftBar::GiftBar(BingoGameScreen& table) : BingoPart(table) {
    reset();
}

// From 80, a rise of 50 fills to 100, queues the gift, then fills to 30, the level reported.
void GiftBar::raise(int points) {
    const int end = level_ + std::clamp(points, 0, FULL);
    pop(table_.obj("giftBall"), 1.15);
    fill(level_, std::min(end, FULL));
    level_ = end % FULL;
    if (end >= FULL) {
        movement_.call(own(&GiftBar::onFull));
        fill(0, level_);
    }
    game_.report("saveGiftLevel", {level_});
}

void GiftBar::currentGiftLevel(int level) {
    level_ = 0;
    raise(level);
}

void GiftBar::fill(int from, int to) {
    movement_.append(tween((to - from) * TIME_PER_POINT).value(from, to, own(&GiftBar::showLevel)).ease(Ease::Linear));
}

void GiftBar::showLevel(double level) {
    Clip& ring = table_.obj("animatedGift");
    ring.setVisible(level > 0);
    ring.setMask(SectorMask{.center = {}, .from = 0, .sweep = 360 * level / FULL});
}

void GiftBar::onFull() {
    game_.sounds->playSound(Cue::NovoPresente);
    game_.powerUps->newPowerUp();
    pop(table_.obj("giftBall"), 1.6);
}

// Queued fills would otherwise redraw the ring after it was emptied.
void GiftBar::reset() {
    movement_.clear();
    level_ = 0;
    showLevel(0);
}

} // namespace kelmora::bingo
