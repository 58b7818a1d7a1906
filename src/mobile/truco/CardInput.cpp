/*
 * Turns presses, drags and taps into flips and plays. A press selects a card and, when the turn
 * allows it, starts a drag that followDrag watches on each frame until endDrag. A drop on the felt
 * and a tap on it both end in onPlayCard, which normally throws the card before the server has
 * answered; a refusal brings it back through onPlayRefused. Flips wait on the timeline, so
 * onFlipCard looks at the card again when its step runs.
 */
#include "mobile/truco/CardInput.h"

#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/truco/TrucoGameScreen.h"
#include "mobile/utils/CollectionUtils.h"
#include "platform/display/Stage.h"

namespace kelmora::truco {

namespace {

constexpr Seconds STEP = 0.1s;
constexpr Seconds INSTANT = 0.01s;
constexpr Seconds TAKE_BACK = 0.3s;
constexpr Seconds LONG_PRESS = 0.8s;
constexpr Seconds FLIP_OFFERED = 2s;
/// From the middle of the card, in its own units.
constexpr Point FLIP_BUTTON_PLACE{-2, -360};
/// How the server names the side of a card that is up.
enum Side { FACE = 0, BACK = 3 };

} // namespace

void CardInput::setUp() {
    table_.obj("table").onTap(own([this] { onPlayCard(); }));
    // Heard on the stage and not on the card, so that a release counts wherever the finger ends.
    Stage::getInstance().onRelease(own(&CardInput::onRelease));
}

void CardInput::enable(Card& card) {
    card.setTouchable(true);
    card.onPress(own(&CardInput::onPress));
}

void CardInput::disable(Card& card) {
    if (cardDragged_.get() == &card)
        endDrag();
    // The flip button belongs to the card pressed last, which is the selected one. This has to be
    // asked before selected is cleared below.
    if (card.selected)
        dismiss(flipButton_);
    card.off(Pointer::Press);
    card.setTouchable(false);
    card.selected = false;
    card.setHighlight(false);
    card.showCard();
}

void CardInput::endDealing() {
    state_.distributing = false;
    for (const CardRef& card : game_.cards.mine())
        enable(*card);
}

void CardInput::beginTurn() {
    game_.hand.show(HandLayout::Play, UserHand::QUICK);
    // The permission comes only when the hand has had the same time to reach its new layout.
    allowPlayAfter(UserHand::QUICK);
}

void CardInput::allowPlay(bool allowed) {
    // A delayed permission still running from allowPlayAfter would otherwise undo a ban set in the
    // meantime.
    playDelay_.stop();
    canPlayCard_ = allowed;
}

void CardInput::allowPlayAfter(Seconds delay) {
    playDelay_.startOnce(delay, own([this] { allowPlay(true); }));
}

CardRef CardInput::getSelectedCard() const {
    const auto& mine = game_.cards.mine();
    const auto found = std::ranges::find(mine, true, &Card::selected);
    return found == mine.end() ? nullptr : *found;
}

void CardInput::selectOnly(const Card& chosen) {
    // onSelected works as a toggle, so it is called just where the state differs: pressing a card
    // that is already selected leaves it selected.
    for (const CardRef& card : game_.cards.mine())
        if (card->selected != (card.get() == &chosen))
            card->onSelected();
}

// Dragging

void CardInput::onPress(PointerEvent& press) {
    endDrag();
    dismiss(flipButton_);
    cardDragged_ = ref(dynamic_cast<Card&>(*press.currentTarget));
    SoundMananger::playSound("SelectCardSound");
    selectOnly(*cardDragged_);
    // Out of turn the card can still be selected, only not dragged. cardDragged_ stays set, so
    // onRelease handles this press too.
    if (game_.hand.isMoving() || state_.distributing || !state_.isMyturn || state_.askTruco)
        return;
    cardDragged_->raise();
    cardDragged_->fitIndex();
    cardDragged_->startDrag();
    lastPosition_ = cardDragged_->position();
    Scheduler::getInstance().addFrameListener(own(&CardInput::followDrag));
}

bool CardInput::canDrop(const Card& card) const {
    // Does not look at canPlayCard_: a card may light up over the felt a little too early, and
    // onPlayCard then sends it back.
    return state_.isMyturn && !state_.inTruco && card.getHitBox().overlaps(table_.obj("playArea"));
}

void CardInput::followDrag() {
    Card& card = *cardDragged_;
    card.setHighlight(canDrop(card));

    const bool overPile = card.getHitBox().overlaps(table_.obj("deck"));
    // Over the pile a card is covered; off it, a card is uncovered only if canUnflip_ says that
    // the pile had covered it, so one hidden by a long press stays hidden. Several frames may
    // queue the same cover before the first step runs, and onFlipCard drops the repeats.
    if (overPile ? !card.fliped() : card.fliped() && canUnflip_) {
        queueFlip(cardDragged_, overPile, INSTANT);
        canUnflip_ = overPile;
    }

    // Moving the card, or holding it where it can be dropped, starts the long press over. A card
    // at rest elsewhere for 0.8 s brings up the button, except in an iron hand.
    if (std::exchange(lastPosition_, card.position()) != card.position() || card.highlight()) {
        pressTime_.stop();
        dismiss(flipButton_);
    } else if (!pressTime_.running() && !flipButton_ && !game_.isInIronHand()) {
        pressTime_.startOnce(LONG_PRESS, own(&CardInput::offerFlip));
    }
}

void CardInput::endDrag() {
    Scheduler::getInstance().removeFrameListener(own(&CardInput::followDrag));
    pressTime_.stop();
    // The field is emptied first, so ending a drag that is not there does nothing but stop the
    // listener and the timer. onPress relies on this.
    if (const CardRef card = std::exchange(cardDragged_, nullptr)) {
        card->stopDrag();
        card->setHighlight(false);
    }
}

void CardInput::onRelease(PointerEvent& release) {
    if (!cardDragged_)
        return;
    // The press has selected it, and the next click on the felt would play it.
    if (release.cancelled && cardDragged_->selected)
        cardDragged_->onSelected();
    // Has to be worked out before endDrag, which clears cardDragged_.
    const bool dropped = canDrop(*cardDragged_);
    endDrag();
    // A plain tap comes this way as well: the card was not dropped, so it stays selected and the
    // hand settles on its marks.
    if (!dropped || !onPlayCard())
        game_.hand.gotoMark(UserHand::QUICK);
}

// Playing

bool CardInput::onPlayCard() {
    if (!state_.isMyturn || !canPlayCard_)
        return false;
    const CardRef card = getSelectedCard();
    if (!card) {
        table_.errorMessage("nocardselected");
        return false;
    }
    // In the first trick a card may not be played face down. An iron hand is excepted, because
    // there the user's cards lie covered from the deal on.
    const bool hiddenTooEarly = state_.currentTurn == 0 && card->fliped() && !game_.isInIronHand();
    // The usual case does not wait for the server: the card is thrown at once, and true keeps
    // onRelease from moving the hand back.
    if (!hiddenTooEarly && !state_.askTruco && !state_.myTeamIsInElevenHand) {
        game_.cards.playPiece(card->value(), table_.myPlayerPos, card->fliped(), false);
        sendPlay(card->value());
        return true;
    }

    if (state_.inTruco) {
        table_.errorMessage("youCantPlay");
    } else if (hiddenTooEarly) {
        queueFlip(card, false, STEP);
        table_.errorMessage("cantplayflipped");
    } else {
        sendPlay(card->value()); // the card moves only if the server plays it
    }
    return false;
}

void CardInput::sendPlay(const std::string& id) {
    // The refusal is queued, so it runs behind the throw that playPiece has already put on the
    // timeline.
    const auto answered = [this](const Value& accepted) {
        if (!accepted.toBool())
            timeline().call(own(&CardInput::onPlayRefused), STEP);
    };
    // A failed request is given the same step as a false answer, so that it does not leave the
    // card on the felt.
    table_.propagateMethod("trucoPlay", {id}, own(answered), plainError(table_, own([answered] { answered(false); })));
}

void CardInput::onPlayRefused() {
    // Nothing is pending if the server has confirmed the play meanwhile, or if the card was sent
    // without being thrown.
    if (!game_.cards.takeBackPendingPlay())
        return;
    game_.hand.gotoMark(TAKE_BACK);
    allowPlayAfter(TAKE_BACK);
}

// Turning a card over

void CardInput::onPlayCardFliped() {
    if (game_.isInIronHand())
        return;
    const CardRef card = getSelectedCard();
    if (!card)
        return table_.errorMessage("nocardselected");
    if (!card->fliped()) {
        // Flip first, play second: onPlayCard reads the side of the card when its step runs, and
        // so finds it covered.
        queueFlip(card, true, STEP);
        timeline().call(own([this] { onPlayCard(); }), STEP);
        canUnflip_ = true;
    } else if (std::exchange(canUnflip_, false)) {
        // The card is still in the hand, so the play did not go through, and a further tap on the
        // pile turns it face up again.
        queueFlip(card, false, STEP);
    }
}

void CardInput::queueFlip(const CardRef& card, bool faceDown, Seconds delay) {
    timeline().call(own([this, card, faceDown] { onFlipCard(card, faceDown); }), delay);
}

void CardInput::onFlipCard(const CardRef& card, bool faceDown) {
    // While the step waited, the card may have been played or turned by an earlier one.
    if (game_.isInIronHand() || card->fliped() == faceDown || !CollectionUtils::contains(game_.cards.mine(), card))
        return;
    // At most one card of the hand is face down: covering one uncovers the others, while
    // uncovering touches that card alone.
    for (const CardRef& held : game_.cards.mine())
        if (held == card || faceDown)
            held->setFliped(held == card && faceDown);
    SoundMananger::playSound("HideCardSound");
    table_.propagateMethod("onPieceSelection", {card->value(), static_cast<int>(faceDown ? BACK : FACE), faceDown});
}

void CardInput::offerFlip() {
    // Over the card's place in the hand, to which it returns when the finger lifts to reach the button.
    const Clip& home = game_.hand.mark(CollectionUtils::indexOf(game_.cards.mine(), cardDragged_));
    flipButton_ = makeClip("FlipCardButton");
    Clip& button = table_.gameScreen->addChild(*flipButton_);
    button.setScale(home.scaleX());
    // The offset shrinks with the card: at a scale of 0.5 the button stands (-1, -180) from the
    // mark and not (-2, -360).
    button.setPosition(home.position() + FLIP_BUTTON_PLACE * home.scaleX());
    // The card is captured because cardDragged_ is already empty once the finger has lifted. Its
    // side is read at the press, so the same button also uncovers a hidden card.
    button.onPress(button.own([this, card = cardDragged_] {
        dismiss(flipButton_);
        queueFlip(card, !card->fliped(), INSTANT);
    }));
    tween(button, 1s).alpha(0).delay(FLIP_OFFERED).onEnd(button.own([&button] { button.removeFromParent(); }));
}

} // namespace kelmora::truco
