/*
 * Moves the user's cards between the marks of the hand clip, whose current frame is itself the
 * record of the layout. `show` therefore changes the frame before `gotoMark` looks up the marks.
 */
#include "mobile/truco/UserHand.h"

#include "mobile/truco/TrucoGameScreen.h"

namespace kelmora::truco {

const Clip& UserHand::mark(std::size_t index) const {
    const char* prefix = layout() == HandLayout::Play     ? "card_"
                         : layout() == HandLayout::Answer ? "mini_card_"
                                                          : "idle_card_";
    return clip().child(prefix + std::to_string(index));
}

void UserHand::open() {
    clip().gotoAndStop(static_cast<int>(HandLayout::Play));
    clip().show();
}

void UserHand::show(HandLayout layout, Seconds duration) {
    clip().gotoAndStop(static_cast<int>(layout));
    clip().show();
    gotoMark(duration);
}

// Earlier moves are stopped even during a deal, when no new ones start. Raising the cards in order
// leaves the later ones on top.
void UserHand::gotoMark(Seconds duration) {
    stopMoving();
    if (state_.distributing)
        return;
    game_.cards.fitIndexes(table_.myPlayerPos);
    std::size_t index = 0;
    for (const CardRef& card : game_.cards.mine()) {
        card->raise();
        handTimeline_.insert(GameScreen::createTween(*card, mark(index++), duration));
    }
}

} // namespace kelmora::truco
