#pragma once

#include "mobile/graphics/table/rummy/RummyGameScreen.h"

namespace kelmora::scala40 {

/// The numbers under the two piles. They blink to show a user who hesitates where to play.
class PileCounters : public GamePart<rummy::RummyGameScreen> {
public:
    explicit PileCounters(rummy::RummyGameScreen& table) : GamePart(table) {}

    /// With the discard pile's size. The draw pile's comes with the first card that leaves it.
    void show();
    /// Writes both sizes.
    void update();
    void setDeckSize(std::size_t size);
    void hide();

    /// Each starts after a while, and stops by itself once it no longer applies.
    void hintDraw() { start(Hint::Draw); }
    void hintDiscard() { start(Hint::Discard); }
    void resetCountColor();

private:
    enum class Hint { Draw, Discard };

    void start(Hint hint);
    void blink(Hint hint, bool lit);
    void setVisible(bool visible);

    DelayedCall next_;
};

} // namespace kelmora::scala40
