/*
 * Keeps the cards of the discard pile from bottom to top and shows them stacked, fanned out,
 * selected or locked. A card joins when its flight starts, and a bought pile is emptied when its
 * flights start, so the contents follow the animations and not the calls. For the fan,
 * `showingDiscard_` is what was last asked for and `isSpread_` what lies on the table;
 * `arrangeCards` brings the second in line with the first. The slides in progress are stopped
 * before the cards are arranged anew or taken.
 */
#include "mobile/buraco/DiscardPile.h"

#include "mobile/buraco/CardFacts.h"
#include "mobile/buraco/Round.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CardId.h"
#include "mobile/utils/CollectionUtils.h"

namespace kelmora::buraco {
namespace {

constexpr Seconds FAN_DELAY = 0.1s;
constexpr Seconds FAN_TIME = 0.2s;
constexpr double FAN_STEP = 40;
constexpr double FAN_RISE = 100;
/// A long pile closes up to end here, on the screen.
constexpr double FAN_LIMIT = 1090;
constexpr Seconds LOCK_FADE = 0.5s;
constexpr int LOCKING_RANK = 3;

} // namespace

DiscardPile::DiscardPile(Round& round) : RoundPart(round) {
    putAway({"trash", "count_discard_back", "tranca_lock"});
    setCount(0);
}

void DiscardPile::show() {
    obj("trash").show();
    obj("count_discard_back").show();
}

void DiscardPile::setCount(int discardSize) {
    obj("count_discard_back").text("size").setText(discardSize);
}

// The last card is the top one, and a 3 of whatever suit locks the pile, in Tranca variants alone.
bool DiscardPile::isLocked() const {
    return variant_.isTranca && !empty() && cardRank(graphicDiscard_.back()->value()) == LOCKING_RANK;
}

void DiscardPile::discardCard(Seat seat, const std::string& id, const CardIds& hand, int discardSize) {
    round_.hands.set(seat, hand);
    round_.hands.removeColorFromCards(seat);
    round_.selection.deselect(id);
    // The seat's hand is already set above, while the table catches up through the queue. If no
    // card shows this id, the flight and its new count are left out, but the hand is still laid
    // out again.
    if (Card* card = round_.cards.getCard(id))
        timeline().append(moveCardToDiscard(*card, discardSize)).onEnd(own([this, seat, hand] {
            round_.hands.settle(seat, hand);
        }));
    timeline().append(round_.hands.adjustCardsOnHand(seat));
    round_.blink.resetCountColor();
}

Tween DiscardPile::moveCardToDiscard(Card& card, int discardSize) {
    table_.hideLoadingIcon();
    SoundMananger::stopLoop();
    const Clip& anchor = obj("discard");
    return flight(card, anchor, anchor.position())
        .ease(Ease::Linear)
        .onStart(own([this, &card] {
            // Fanned out while it was empty, the pile would count as spread with a first card that is not.
            if (graphicDiscard_.empty() && isSpread_)
                showingDiscard_ = isSpread_ = false;
            graphicDiscard_.push_back(&card);
            round_.cards.labelsLayer->addChild(card);
            clearNewMarks(card);
            card.fitIndex();
            card.setFliped(false);
            playCardSound();
        }))
        .onEnd(own([this, &card, discardSize] { cardSentToDiscard(card, discardSize); }));
}

void DiscardPile::cardSentToDiscard(Card& card, int discardSize) {
    round_.cards.cardLayer->addChild(card);
    select(false);
    setCount(discardSize);
    // Judged on landing, by the card that is on top by then.
    showLock(isLocked());
}

void DiscardPile::showLock(bool shown) {
    // Called after each discard, so an unchanged state has to stop here, or the animation and its
    // sound would play again.
    if (std::exchange(showsLock_, shown) == shown)
        return;
    Clip& lock = obj("tranca_lock");
    const auto turn = [&lock](const char* animation) {
        lock.gotoAndPlay(animation);
        SoundMananger::playSound("TrancaLockSound");
    };
    // A fade still running from the opposite change would otherwise put away a lock that has just
    // been shown.
    stopTweens(lock);
    if (shown) {
        lock.gotoAndStop("closing");
        lock.setAlpha(0);
        lock.show();
        tween(lock, LOCK_FADE).alpha(1).onEnd(own([turn] { turn("closing"); }));
    } else {
        turn("opening");
        // The delay leaves the opening in full view for 0.5 s before the lock fades.
        tween(lock, LOCK_FADE).alpha(0).delay(LOCK_FADE).onEnd(own([this] { putAway({"tranca_lock"}); }));
    }
}

void DiscardPile::boughtDiscardPile(Seat seat, const CardIds& hand, const CardIds& pile) {
    // The flag is set for a buy by any seat, and its old value tells whether this is the turn's
    // first.
    const bool firstBuy = !std::exchange(round_.boughtThisTurn, true);
    round_.hands.set(seat, hand);
    table_.hideLoadingIcon();
    if (seat == Seat::South)
        round_.blink.resetCountColor();

    // The second mark is for what the player may not use freely: the cards under a closed pile's top, or a lone card,
    // which may not go straight back.
    const auto isRestricted = [&](const std::string& id) {
        // On the first buy of a closed pile a, b, c, with c on top, a and b get the second mark
        // and c the first. Otherwise only a pile of one card gets the second.
        return seat == Seat::South && (variant_.hasClosedDiscard && firstBuy ? id != pile.back() : pile.size() == 1);
    };
    // After a reconnection the table may know the pile's top alone.
    for (const std::string& id : pile)
        if (CollectionUtils::contains(hand, id))
            round_.cards.createCard(id, obj("discard"));
    // Emptying the pile goes into the queue with the flights, so that the cards stay in it until
    // they leave.
    std::vector<Tween> flights{delayedStep(0s, own(&DiscardPile::onTaken))};
    for (const std::string& id : pile)
        if (Card* card = round_.cards.getCard(id))
            flights.push_back(
                round_.hands.moveCardToHand(seat, *card, id).onStart(own([card, restricted = isRestricted(id)] {
                    restricted ? card->setHighlight4(true) : card->setHighlight3(true);
                })));
    timeline().append(flights);
    timeline().append(round_.hands.adjustCardsOnHand(seat));
}

void DiscardPile::onTaken() {
    // A slide left running would pull its card away from the flight to the hand.
    stopSlides();
    graphicDiscard_.clear();
    showingDiscard_ = isSpread_ = false;
    setCount(0);
    showLock(false);
    playCardSound();
}

void DiscardPile::createCardOnDiscard(const std::string& id, int discardSize) {
    Card& card = round_.cards.createCard(id, obj("discard"));
    card.setFliped(false, false);
    fadeInRestored(card);
    fadeInRestored(obj("trash"));
    refreshDiscardSize();
    moveCardToDiscard(card, discardSize).onEnd(own([this] {
        if (!showsLock_)
            return;
        // The lock waits with the pile that it guards, and is closed by then.
        Clip& lock = obj("tranca_lock");
        stopTweens(lock);
        lock.gotoAndPlay("closing");
        // The wait is shorter by CARD_TIME, which the card's flight has already used up.
        GameScreen::fadeInRestored(lock, REFRESH_DELAY - CARD_TIME);
    }));
}

void DiscardPile::refreshDiscardSize() {
    fadeInRestored(obj("count_discard_back"));
}

void DiscardPile::fanOut(bool selectCards) {
    // Asking again while the fan is shown or on its way queues nothing.
    if (!std::exchange(showingDiscard_, true))
        timeline().call(own([this, selectCards] { arrangeCards(selectCards); }), FAN_DELAY);
}

void DiscardPile::putDiscardBack() {
    showingDiscard_ = false;
    // A fan that is still waiting in the queue needs no call: it will find `showingDiscard_` false
    // and do nothing.
    if (isSpread_)
        timeline().call(own([this] { arrangeCards(false); }), FAN_DELAY);
}

void DiscardPile::arrangeCards(bool selectCards) {
    // While this waited its turn the player may have tapped again: the last tap counts.
    if (std::exchange(isSpread_, showingDiscard_) != showingDiscard_)
        showingDiscard_ ? spreadCards(selectCards) : gatherCards();
}

void DiscardPile::spreadCards(bool selectCards) {
    stopSlides();
    select(false);
    const Clip& anchor = obj("discard");
    const double gaps = static_cast<double>(graphicDiscard_.size()) - 1;
    // With the anchor at x = 790, 11 cards have 10 gaps in 300 units, so the step is 30 instead of
    // 40. The lower bound of 1 keeps a single card from dividing by zero.
    const double step = std::min(FAN_STEP, (FAN_LIMIT - anchor.x()) / std::max(gaps, 1.0));
    Point place = anchor.position() - Point{0, FAN_RISE};
    for (Card* card : graphicDiscard_) {
        round_.cards.labelsLayer->addChild(*card);
        // The visible strip is given in the card's own units, hence the division by the scale.
        card->fitIndex({step / anchor.scaleX(), Card::SIZE.height}, card != graphicDiscard_.back());
        slide(*card, place);
        place.x += step;
    }
    // The last slide is the top card's, so the pile is marked once it lies open.
    if (selectCards && !discardTweens_.empty())
        discardTweens_.back().onEnd(own([this] { select(true); }));
}

void DiscardPile::gatherCards() {
    stopSlides();
    for (Card* card : graphicDiscard_)
        slide(*card, obj("discard").position()).onEnd(own([this, card] {
            // The cards leave the upper layer only when they are back on the pile.
            round_.cards.cardLayer->addChild(*card);
            card->fitIndex();
            setSelected(*card, false);
        }));
}

Tween DiscardPile::slide(Card& card, Point place) {
    // An empty list means the first slide of a new arrangement, so the whole pile makes one sound.
    if (discardTweens_.empty())
        playCardSound();
    return discardTweens_.emplace_back(flight(card, obj("discard"), place, FAN_TIME).ease(Ease::Linear));
}

void DiscardPile::stopSlides() {
    for (Tween& move : std::exchange(discardTweens_, {}))
        move.stop();
}

bool DiscardPile::isSelected() const {
    // True for an empty pile as well, so whoever asks must check for cards separately, as
    // `canTakePile` does.
    return std::ranges::all_of(graphicDiscard_, &Card::selected);
}

void DiscardPile::select(bool selected) {
    // A card that has been taken lies here until its flight starts, but its mark is the hand's by then.
    for (Card* card : graphicDiscard_)
        if (!round_.hands.holderOf(card->value()))
            setSelected(*card, selected);
}

} // namespace kelmora::buraco
