/*
 * Pulses the counters of the piles between two greens once the player has waited four seconds.
 * Each pulse, on ending, starts the next in the other colour, and the condition is checked again
 * before each, so the chain ends by itself after a play. Both reminders share one timeline, and
 * starting either clears the other.
 */
#include "mobile/buraco/CounterBlink.h"

#include "mobile/buraco/Round.h"

namespace kelmora::buraco {
namespace {

constexpr Color DEFAULT_COLOR = 0x1A6F2D;
constexpr Color TWEEN_COLOR = 0x14BD3A;
constexpr Seconds PATIENCE = 4s;
constexpr Seconds PULSE = 0.5s;

Color opposite(Color color) {
    return color == TWEEN_COLOR ? DEFAULT_COLOR : TWEEN_COLOR;
}

} // namespace

CounterBlink::CounterBlink(Round& round) : RoundPart(round) {
    resetCountColor();
}

void CounterBlink::remindToBuy() {
    if (round_.drawPile.size() == 0)
        return;
    timeline().call(own([this] {
        resetCountColor();
        countTimeline_.call(own([this] { changeCountColor(TWEEN_COLOR); }), PATIENCE);
    }));
}

void CounterBlink::remindToDiscard() {
    resetCountColor();
    countTimeline_.call(own([this] { changeDiscardCountColor(TWEEN_COLOR); }), PATIENCE);
}

void CounterBlink::resetCountColor() {
    countTimeline_.clear();
    obj("count_back.back").setTint(DEFAULT_COLOR);
    obj("count_discard_back.back").setTint(DEFAULT_COLOR);
}

void CounterBlink::changeCountColor(Color color) {
    if (!round_.mustBuy())
        return resetCountColor();
    // The discard counter joins in only while that pile can be bought: it has cards and is not
    // locked.
    if (!round_.discardPile.empty() && !round_.discardPile.isLocked())
        tint("count_discard_back", color);
    // Only the draw counter's tween carries the chain on; a second callback would double the
    // pulses each round.
    tint("count_back", color).onEnd(own([this, color] { changeCountColor(opposite(color)); }));
}

void CounterBlink::changeDiscardCountColor(Color color) {
    if (!table_.isMyTurn() || round_.selection.getSelectedPieces().size() != 1)
        return resetCountColor();
    tint("count_discard_back", color).onEnd(own([this, color] { changeDiscardCountColor(opposite(color)); }));
}

Tween CounterBlink::tint(std::string_view counter, Color color) {
    return countTimeline_.insert(tween(obj(counter).child("back"), PULSE).tint(color));
}

} // namespace kelmora::buraco
