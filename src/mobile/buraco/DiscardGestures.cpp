#include "mobile/buraco/DiscardGestures.h"

#include "mobile/buraco/Round.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/Scheduler.h"

namespace kelmora::buraco {
namespace {

constexpr Seconds HOLD = 0.2s;
/// With a card ready to go, a slow tap must still discard it.
constexpr Seconds HOLD_WITH_DISCARD = 1s;
constexpr Seconds HINT_DELAY = 1.3s;
constexpr Instant TURN_NOTICED = 500ms;

} // namespace

DiscardGestures::DiscardGestures(Round& round) : RoundPart(round), area_(ref(obj("discard_area"))) {
    // Over the cards, which would fly in between as the pile is fanned out under the finger.
    round_.cards.effectsLayer->addChild(area_);
    area_->hide();
    area_->setHandCursor(true);
    area_->onPress(own(&DiscardGestures::onPress));
    area_->onRelease(own(&DiscardGestures::onRelease));
    area_->on(Pointer::Leave, own(&DiscardGestures::onLeave));
    obj("hand_south_base").onPress(own(&DiscardGestures::onHandAreaPress));
}

DiscardGestures::~DiscardGestures() {
    table_.gameScreen->addChild(area_);
}

void DiscardGestures::onTurn() {
    if (round_.discardPile.isSpread())
        mayTakeFrom_ = Scheduler::getInstance().now() + TURN_NOTICED;
}

void DiscardGestures::onPress() {
    mayTakeFrom_ = {};
    const bool readyToDiscard = round_.mayDiscard() && round_.selection.getSelectedPieces().size() == 1;
    pressTime_.startOnce(readyToDiscard ? HOLD_WITH_DISCARD : HOLD, own([this] { showDiscard(false); }));
    clickedOnTrash_ = true;
}

void DiscardGestures::onRelease(PointerEvent& release) {
    clickedOnTrash_ = false;
    DiscardPile& pile = round_.discardPile;
    const bool wasTap = pressTime_.running();
    const bool wasFannedOut = pile.isFannedOut();
    pile.putDiscardBack();
    if (!wasTap)
        return;
    if (round_.mayDiscard()) {
        // With nothing to discard the timer runs on, and the player gets a look at the pile.
        if (wasFannedOut || !round_.selection.getSelectedPieces().empty())
            pressTime_.stop();
        discardPlay(release);
        return;
    }
    pressTime_.stop();
    if (!wasFannedOut)
        showDiscard(true);
}

void DiscardGestures::onLeave(PointerEvent& leave) {
    if (!std::exchange(clickedOnTrash_, false))
        return;
    if (leave.cancelled) {
        pressTime_.stop();
        round_.discardPile.putDiscardBack();
    } else if (canTakePile()) {
        pressTime_.stop();
        discardPlay(leave);
    }
}

void DiscardGestures::onHandAreaPress(PointerEvent& press) {
    if (round_.discardPile.isFannedOut() && canTakePile())
        discardPlay(press);
}

bool DiscardGestures::takeOfferedPile(const PointerEvent& press) {
    DiscardPile& pile = round_.discardPile;
    if (!canTakePile() || !(pile.isFannedOut() || pile.isSelected()))
        return false;
    pile.select(false);
    discardPlay(press);
    return true;
}

void DiscardGestures::onRefused() {
    dropHint();
    // The pile may have been asked for, and then nothing else puts it back.
    if (!round_.discardPile.isFannedOut())
        round_.discardPile.putDiscardBack();
}

bool DiscardGestures::canTakePile() const {
    return round_.mustBuy() && !round_.discardPile.empty() && Scheduler::getInstance().now() >= mayTakeFrom_;
}

void DiscardGestures::showDiscard(bool selectCards) {
    DiscardPile& pile = round_.discardPile;
    if (!variant_.hasClosedDiscard)
        return pile.fanOut(selectCards);
    if (selectCards)
        pile.select(!pile.isSelected());
    if (howToBuyMessage_.pending())
        dropHint();
    else
        howToBuyMessage_ = after(HINT_DELAY, own(&DiscardGestures::showHint));
}

void DiscardGestures::showHint() {
    if (!round_.discardPile.empty() && !round_.discardPile.isLocked())
        table_.showMessage(tr("howToBuyDiscard"));
}

void DiscardGestures::discardPlay(const PointerEvent& touch) {
    dropHint();
    // One request serves both: before the buy it takes the pile, after it it discards.
    round_.selection.requestPlay("DISCARD", std::nullopt, touch);
    round_.discardPile.forgetFan();
}

} // namespace kelmora::buraco
