/*
 * Shows the sizes of the two piles and makes their counters blink as a hint. start() waits out the
 * hesitation, then blink() changes the colour and books its own next call in next_. Each call
 * tests again whether the hint still applies, so it ends by itself, and resetCountColor() can end
 * it earlier.
 */
#include "mobile/scala40/PileCounters.h"

#include "mobile/scala40/Scala40Rules.h"

namespace kelmora::scala40 {
namespace {

constexpr const char* DECK = "count_back";
constexpr const char* DISCARD = "count_discard_back";
constexpr Color LIT = 0x14BD3A;
constexpr Color UNLIT = 0x1A6F2D;
constexpr Seconds HESITATION = 4s;
constexpr Seconds BLINK = 0.5s;

} // namespace

void PileCounters::setVisible(bool visible) {
    for (const char* part : {DECK, DISCARD, "count_rims", "deck_size_text", "discard_size_text"})
        table_.obj<DisplayObject>(part).setVisible(visible);
}

void PileCounters::setDeckSize(std::size_t size) {
    table_.obj<TextField>("deck_size_text").setText(static_cast<int>(size));
}

void PileCounters::update() {
    show();
    setDeckSize(game_.cards().deckList.size());
}

void PileCounters::show() {
    setVisible(true);
    table_.obj<TextField>("discard_size_text").setText(static_cast<int>(game_.cards().discardList.size()));
}

void PileCounters::hide() {
    resetCountColor();
    setVisible(false);
    // show() does not write this size, so an old number would come back with it.
    table_.obj<TextField>("deck_size_text").setText("");
}

void PileCounters::resetCountColor() {
    // A call still pending would start the blinking again after the colours were put back.
    next_.cancel();
    for (const char* back : {DECK, DISCARD}) {
        stopTweens(table_.obj(back));
        table_.obj(back).setTint(UNLIT);
    }
}

void PileCounters::start(Hint hint) {
    resetCountColor();
    next_ = after(HESITATION, own([this, hint] { blink(hint, true); }));
}

void PileCounters::blink(Hint hint, bool lit) {
    rummy::RummyCards& cards = game_.cards();
    // A draw hint holds while the user has yet to draw, a discard hint while exactly one card is
    // selected.
    const bool applies = hint == Hint::Draw ? game_.isBuying() : cards.getMySelectedCardIds().size() == 1;
    if (!table_.isMyTurn() || !applies)
        return resetCountColor();
    if (hint == Hint::Draw)
        tween(table_.obj(DECK), BLINK).tint(lit ? LIT : UNLIT);
    // Only a player who has opened may simply take the discard.
    if (hint == Hint::Discard || (cards.myHand().size() < HAND_SIZE && !cards.discardList.empty()))
        tween(table_.obj(DISCARD), BLINK).tint(lit ? LIT : UNLIT);
    // The wait is as long as the colour change, so each one ends as the next begins.
    next_ = after(BLINK, own([this, hint, lit] { blink(hint, !lit); }));
}

} // namespace kelmora::scala40
