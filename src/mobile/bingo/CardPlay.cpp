/*
 * Handles taps and presses on the cards. A tap on a cell toggles a mark or feeds an armed
 * power-up, and may travel on to the card, where an armed change swaps it for a new one. Marks
 * gather in each view until a batch is sent, and a claim carries the pending ones along. During a
 * claim or a change, the flags `takesClaims`, `cellsLocked` and `awaitsVerdict` of the view decide
 * which input is accepted, so each outcome must set them again.
 */
#include "mobile/bingo/CardPlay.h"

#include "mobile/bingo/BallCaller.h"
#include "mobile/bingo/BingoSounds.h"
#include "mobile/bingo/CardRack.h"
#include "mobile/bingo/ChatPanel.h"
#include "mobile/bingo/PowerUps.h"
#include "mobile/bingo/Tutorial.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::bingo {
namespace {

constexpr Seconds LONG_PRESS = 1s;
constexpr int LOCK_COUNT = 5;
/// Long enough for the counter's 0 to be seen.
constexpr Seconds LOCK_TIME = 5.3s;
/// The new card is drawn half way through, behind the overlay.
constexpr Seconds CHANGE_TIME = 1s;

// `changeCard` uses this to give the new card as many jokers as the old one had.
int countJokers(const BingoCard& card) {
    int jokers = 0;
    for (int index = 1; index <= BingoCard::CELLS; ++index)
        jokers += card.valueAt(index) == BingoCard::JOKER;
    return jokers;
}

// Guards the conversion in `changeCard`: a reply that is no record, another kind of record, or a
// card with a malformed grid is refused.
bool isCard(const Value& reply) {
    const auto card = reply.isRecord() ? std::dynamic_pointer_cast<BingoCard>(reply.asRecord()) : nullptr;
    return card && card->isWellFormed();
}

} // namespace

CardPlay::CardPlay(BingoGameScreen& table) : BingoPart(table) {
    for (CardView* view : table.cards->views()) {
        for (int index = 1; index <= BingoCard::CELLS; ++index) {
            Clip& cell = view->cell(index);
            cell.onTap(own([this, view, index](PointerEvent& tap) { markNumber(*view, index, tap); }));
            cell.onPress(own([this, view, index] { startLongPress(*view, index); }));
        }
        // Letting go, on the card or outside it, stops the timer, so only a press held for the
        // full `LONG_PRESS` sends the chat line.
        for (const Pointer end : {Pointer::Release, Pointer::ReleaseOutside})
            view->on(end, own([this] { pressedTimer_.stop(); }));
        view->child("bingoButton").onTap(own([this, view](PointerEvent& tap) { bingoClick(*view, tap); }));
        view->onTap(own([this, view](PointerEvent& tap) { changeCard(*view, tap.position); }));
    }
}

// Marking

void CardPlay::markNumber(CardView& view, int index, PointerEvent& tap) {
    // Reading the flag also clears it, so just one tap is swallowed. Stopping the tap here keeps
    // it from reaching `changeCard` too.
    if (std::exchange(pressed_, false))
        return tap.stopPropagation();
    // With the change armed, the tap goes on to the card as a whole.
    if (!view.isInPlay() || view.cellsLocked || !BingoCard::isBall(view.card->valueAt(index)) ||
        game_.powerUps->isArmed(PowerUp::Change))
        return;
    if (game_.powerUps->isArmed(PowerUp::Choose))
        game_.powerUps->activeChoosePowerUp(view, index);
    else
        toggleMark(view, index);
}

void CardPlay::toggleMark(CardView& view, int index) {
    const int number = view.card->valueAt(index);
    // Must be worked out before the mark is toggled. A called, unmarked 42 is a hit and gets the
    // star; tapping it again is no hit, plays the plain sound and takes the mark off.
    const bool hit = !view.isMarked(index) && game_.balls->isCalled(number);
    game_.sounds->playSound(hit ? Cue::MarcaBolaCerta : Cue::MarcaBola);
    if (view.isMarked(index)) {
        view.unmark(index);
        game_.powerUps->refreshHints();
    } else {
        view.mark(index);
    }
    if (hit) {
        view.showStar(index);
        if (game_.tutorial)
            game_.tutorial->onCalledNumberMarked(view, number);
    }
    game_.cards->updateTips();
    lastBallCheck(view);
}

void CardPlay::startLongPress(CardView& view, int index) {
    // Clears what a long press released outside the cell may have left, since no tap came to use
    // it up; the next short tap would otherwise be ignored.
    pressed_ = false;
    if (game_.tutorial || !view.isInPlay() || view.cellsLocked || !view.showsLastBall(index))
        return;
    // The number is captured when the press begins, so the chat line does not depend on which card
    // the view holds a second later.
    pressedTimer_.startOnce(LONG_PRESS, own([this, number = view.card->valueAt(index)] {
                                pressed_ = true;
                                game_.chatPanel->send(tr("bingoLastBall", number));
                            }));
}

void CardPlay::lastBallCheck(CardView& view) {
    const bool shown = view.markLastBalls(game_.balls->openBalls());
    if (game_.tutorial)
        game_.tutorial->onCardChanged(shown);
}

void CardPlay::markedBallsSend() {
    for (CardView* view : game_.cards->views()) {
        if (game_.tutorial || !view->card || view->markedBalls.empty())
            continue;
        // Sent before the batch is emptied below. The exchange then makes sure that the same
        // numbers are not reported twice.
        table_.propagateMethod("markNumberService", {view->card->bingoCardId, view->markedBalls});
        // Merges the batch into the card without duplicates: marked {5, 12} with batch {12, 30}
        // becomes {5, 12, 30}.
        for (const int number : std::exchange(view->markedBalls, {}))
            if (!CollectionUtils::contains(view->card->numbersMarked, number))
                view->card->numbersMarked.push_back(number);
    }
}

void CardPlay::unmarkedBallsSend() {
    for (CardView* view : game_.cards->views()) {
        if (game_.tutorial || !view->card || view->unmarkedBalls.empty())
            continue;
        table_.propagateMethod("unmarkNumberService", {view->card->bingoCardId, view->unmarkedBalls});
        // The counterpart of the merge in `markedBallsSend`: the reported numbers leave the card's
        // own list, and the batch starts empty again.
        CollectionUtils::removeAll(view->card->numbersMarked, std::exchange(view->unmarkedBalls, {}));
    }
}

void CardPlay::placeRandomJoker(CardView& view) {
    // Only ball numbers still to be called qualify, so the centre, existing jokers and called
    // numbers are never replaced. With no such cell left, nothing is sent or changed.
    std::vector<int> candidates;
    for (int index = 1; index <= BingoCard::CELLS; ++index)
        if (const int value = view.card->valueAt(index);
            index != BingoCard::CENTRE && BingoCard::isBall(value) && !game_.balls->isCalled(value))
            candidates.push_back(index);
    if (candidates.empty())
        return;
    const int index = candidates[RandomSource::getInstance().below(static_cast<int>(candidates.size()))];
    // The cell's number is read and reported before `putJoker` takes over the cell.
    table_.propagateMethod("markNumberJoker", {view.card->bingoCardId, view.card->valueAt(index)}, own([] {}));
    view.putJoker(index);
    lastBallCheck(view);
}

// Claiming

void CardPlay::bingoClick(CardView& view, PointerEvent& tap) {
    // The button lies on the card, so the tap would otherwise go on to `changeCard`.
    tap.stopPropagation();
    if (!view.takesClaims || !view.isInPlay() || game_.cards->isRoundOver())
        return;
    // Blocks a second claim while this one is out. It is set before the tutorial takes over, so it
    // holds there as well.
    view.takesClaims = false;
    if (game_.tutorial)
        return game_.tutorial->onClaim(view);
    view.awaitsVerdict = true;
    view.restButton();
    view.child("bingoButton").gotoAndStop("pressed");
    table_.showLoadingIcon(tap.position);
    // Pending marks and unmarks travel with the claim, so that the server can judge the card as
    // the player sees it. The batches are not emptied here.
    table_.propagateMethod("callBingo", {view.card->bingoCardId, view.markedBalls, view.unmarkedBalls},
                           view.own([this, &view](const Value& valid) { onClaimJudged(view, valid.toBool()); }),
                           claimFailed(view));
}

// Serves both requests of a claim, the verdict itself and the question about prizes left. Either
// failure puts the button back and lets the player claim again.
Reply CardPlay::claimFailed(CardView& view) {
    return plainError(table_, view.own([this, &view] {
        table_.hideLoadingIcon();
        view.awaitsVerdict = false;
        view.restButton();
        view.takesClaims = true;
    }));
}

// A valid claim flags the card as won and lowers the count of cards; `takesClaims` stays false.
// After a wrong one, the server is asked how many prizes are left: with 2 left the card is locked
// for a while, with 0 it shows `noMorePrize` and takes no more claims.
void CardPlay::onClaimJudged(CardView& view, bool valid) {
    table_.hideLoadingIcon();
    view.awaitsVerdict = false;
    view.showTip(0, false);
    if (valid) {
        game_.sounds->playSound(Cue::BingoCerto);
        view.showOverlay("cardWinnerOverlay");
        view.card->bingo = true;
        --game_.cards->currentNumberOfCards;
        return;
    }
    table_.propagateMethod("getPrizeLeft", {}, view.own([this, &view](const Value& prizesLeft) {
        game_.sounds->playSound(Cue::BingoErrado);
        if (prizesLeft.toInt() > 0)
            lockCard(view);
        else
            view.showOverlay("noMorePrize");
    }),
                           claimFailed(view));
}

void CardPlay::lockCard(CardView& view) {
    TextField& counter = view.text("wrongOverlay.counter");
    counter.setText(LOCK_COUNT);
    view.showOverlay("wrongOverlay");
    view.showWrongMarks(game_.balls->openBalls());
    view.cellsLocked = true;
    // The counter starts at 5; the tick after one second shows 4, and the one after five seconds
    // shows 0. The card opens again 0.3 seconds later.
    for (int tick = 1; tick <= LOCK_COUNT; ++tick)
        after(tick * 1s, view.own([&counter, tick] { counter.setText(LOCK_COUNT - tick); }));
    after(LOCK_TIME, view.own([&view] {
        view.child("wrongOverlay").hide();
        view.restButton();
        view.takesClaims = true;
        view.cellsLocked = false;
    }));
}

// Changing

void CardPlay::changeCard(CardView& view, Point at) {
    // A card whose claim is still being judged cannot be swapped, or the verdict would be applied
    // to the new card.
    if (!game_.powerUps->isArmed(PowerUp::Change) || !view.isInPlay() || view.awaitsVerdict)
        return;
    // Spent before the tutorial check, so the power-up is used up there too, though no card is
    // changed.
    const int giftId = game_.powerUps->spendArmed();
    if (game_.tutorial)
        return;
    table_.showLoadingIcon(at);
    game_.sounds->playSound(Cue::UseChangePU);
    // Keeps the old card alive after it leaves the list and the view, so that `keepOld` can put it
    // back if the request fails.
    const auto old = view.card;
    std::erase(game_.cards->currentBingoCards, old);
    view.clear();
    view.show();

    // The jokers are counted now, from the old card, because the view holds another one by the
    // time they are placed.
    const auto onReply = [this, &view, giftId, jokers = countJokers(*old)](const Value& card) {
        table_.hideLoadingIcon();
        if (!isCard(card))
            return;
        game_.cards->currentBingoCards.push_back(card.to<std::shared_ptr<BingoCard>>());
        game_.powerUps->updateGift(giftId);
        view.showOverlay("changeCardOverlay");
        // The card is drawn at 0.5 seconds, under the overlay, which goes away at 1 second. Claims
        // open only then, when the new card can be seen.
        after(CHANGE_TIME / 2, view.own([this, &view, card, jokers] { createBingoNumberChange(view, card, jokers); }));
        after(CHANGE_TIME, view.own([&view] {
            view.child("changeCardOverlay").hide();
            view.takesClaims = true;
        }));
    };
    // The card is still drawn, with its marks.
    const auto keepOld = [this, &view, giftId, old] {
        table_.hideLoadingIcon();
        game_.cards->currentBingoCards.push_back(old);
        view.card = old;
        view.takesClaims = true;
        view.cellsLocked = false;
        game_.powerUps->giveBack(PowerUp::Change, giftId);
    };
    table_.propagateMethod("changeCard", {old->bingoCardId}, view.own(onReply), plainError(table_, view.own(keepOld)));
}

void CardPlay::createBingoNumberChange(CardView& view, const Value& card, int jokers) {
    view.draw(card.to<std::shared_ptr<BingoCard>>());
    // The card arrives in the middle of a round, so numbers already called are marked for the
    // player and reported at once.
    for (int index = 1; index <= BingoCard::CELLS; ++index)
        if (game_.balls->isCalled(view.card->valueAt(index)))
            view.mark(index);
    markedBallsSend();
    lastBallCheck(view);
    // Comes last, once the new card is drawn and marked. If the old card had two jokers, two
    // uncalled numbers are replaced, or fewer if the candidates run out.
    for (int joker = 0; joker < jokers; ++joker)
        placeRandomJoker(view);
}

} // namespace kelmora::bingo
