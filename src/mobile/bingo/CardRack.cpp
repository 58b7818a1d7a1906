/*
 * Keeps the player's cards and lays up to four of them out in places A to D. `createBingoNumbers`
 * draws the list, and `setCardPosition` arranges the views by their count. With more than two
 * cards, a button swaps the two rows; `scroll_` is filled while they move, and `moved_` flips only
 * on arrival. Cards bought after `endRound` are also set aside, and `reset` makes them the list
 * for the next round.
 */
#include "mobile/bingo/CardRack.h"

#include "mobile/bingo/BallCaller.h"
#include "mobile/bingo/BingoSounds.h"
#include "mobile/bingo/CardShop.h"
#include "mobile/bingo/Tutorial.h"
#include "platform/core/Log.h"

#include <numbers>

namespace kelmora::bingo {
namespace {

constexpr Seconds SCROLL = 0.15s;
constexpr Point ONE_CARD[] = {{684, 373}};
constexpr Point TWO_CARDS[] = {{482, 377}, {903, 377}};
constexpr Point FOUR_CARDS[] = {{466, 349}, {896, 349}, {466, 827}, {896, 827}};
// Cards in a row: places 0 and 1 form the first, 2 and 3 the second.
constexpr int ROW = 2;

// Drops null entries as well as malformed cards, so the code that draws them may dereference each
// one. A list gives one warning at most.
BingoCards wellFormed(BingoCards list) {
    if (std::erase_if(list, [](const auto& card) { return !card || !card->isWellFormed(); }) > 0)
        logging::warning("A bingo card without a proper grid was left out");
    return list;
}

} // namespace

CardRack::CardRack(BingoGameScreen& table) : BingoPart(table), button_(table.obj("nextCardsDown")) {
    for (int place = 0; place < PLACES; ++place) {
        const std::string letter(1, "ABCD"[place]);
        views_[place] = &table.obj<CardView>("card" + letter);
        views_[place]->text("letter.t").setText(letter);
    }
    button_.onTap(own(&CardRack::moveToNextCardsDown));
    reset();
}

std::vector<CardView*> CardRack::inPlay() const {
    std::vector<CardView*> playing;
    std::ranges::copy_if(views_, std::back_inserter(playing), &CardView::isInPlay);
    return playing;
}

void CardRack::setBingoCards(const BingoCards& list) {
    currentBingoCards = wellFormed(list);
    createBingoNumbers();
}

void CardRack::addBought(const BingoCards& list) {
    for (const auto& card : wellFormed(list)) {
        currentBingoCards.push_back(card);
        // Paid cards are lost with the table, also before their round.
        table_.gameBegan = !game_.tutorial;
        // `reset` replaces the current list, so cards for the next round must also be kept here to
        // survive it.
        if (roundOver_)
            boughtSinceEnd_.push_back(card);
    }
}

void CardRack::createBingoNumbers() {
    // Cards beyond the fourth stay in the list but are not drawn.
    currentNumberOfCards = std::min(static_cast<int>(currentBingoCards.size()), PLACES);
    table_.gameBegan = currentNumberOfCards > 0 && !game_.tutorial;
    if (currentNumberOfCards > 0) {
        game_.shop->buyCardsDisable();
        table_.hideLoadingIcon();
    }
    // All places are cleared first, so those beyond the new count do not keep an old card.
    for (CardView* view : views_)
        view->clear();
    for (int place = 0; place < currentNumberOfCards; ++place) {
        CardView& view = *views_[place];
        view.draw(currentBingoCards[place]);
        view.child("face").gotoAndStop(view.card->special ? "special" : "normal");
        view.takesClaims = !view.card->bingo && !game_.tutorial;
        if (view.card->bingo) {
            view.showOverlay("cardWinnerOverlay");
            view.child("bingoButton").gotoAndStop("pressed");
        }
    }
    setCardPosition(currentNumberOfCards);
    updateTips();
}

void CardRack::setCardPosition(int count) {
    // Emptying `scroll_` matters as much as stopping the tweens: a filled one makes
    // `moveToNextCardsDown` ignore the button.
    for (Tween& move : std::exchange(scroll_, {}))
        move.stop();
    moved_ = false;
    // Three cards use the first three places of the four-card layout. A count of 0 moves nothing
    // and just hides the button.
    const Point* places = count == 1 ? ONE_CARD : count == ROW ? TWO_CARDS : FOUR_CARDS;
    for (int place = 0; place < count; ++place) {
        views_[place]->setPosition(places[place]);
        views_[place]->setScale(1);
    }
    button_.setVisible(count > ROW);
    table_.obj("alphaCard").setVisible(count > ROW);
}

void CardRack::updateTips() {
    // The second argument is true for cards in the row out of view: places 2 and 3 at first, 0 and
    // 1 after a swap.
    for (int place = 0; place < PLACES; ++place)
        views_[place]->showTip(views_[place]->missedBalls(game_.balls->openBalls()), (place >= ROW) != moved_);
}

void CardRack::unlockCells() {
    for (CardView* view : views_)
        view->cellsLocked = false;
}

void CardRack::showFirstRow() {
    // A scroll that is under way must arrive before it can be undone.
    for (Tween& move : std::vector(scroll_))
        move.finish();
    if (moved_)
        moveToNextCardsDown();
}

void CardRack::moveToNextCardsDown() {
    if (!scroll_.empty())
        return;
    game_.sounds->playSound(Cue::MoverCartelaBaixo);
    pop(button_, 0.8);
    for (int place = 0; place < PLACES; ++place) {
        CardView& view = *views_[place];
        view.child("tipUp").hide();
        // Before a swap, places 0 and 1 go down to y 827 while 2 and 3 come up to 349; afterwards
        // it is the other way round.
        const bool goesDown = (place >= ROW) == moved_;
        // The sine runs from 0 to 1 and back, so a card going down shrinks to 0.7 half way and one
        // coming up grows to 1.1. Both end at scale 1.
        const double swell = goesDown ? -0.3 : 0.1;
        const auto scale = [&view, swell](double angle) { view.setScale(1 + swell * std::sin(angle)); };
        scroll_.push_back(
            tween(view, SCROLL).y(FOUR_CARDS[goesDown ? ROW : 0].y).value(0, std::numbers::pi, own(scale)));
    }
    // The tweens all last equally long, so one end handler, on the last, serves the whole swap.
    scroll_.back().onEnd(own(&CardRack::onRowsMoved));
    table_.animTimeline.append(scroll_);
}

void CardRack::onRowsMoved() {
    scroll_.clear();
    moved_ = !moved_;
    updateTips();
    if (game_.tutorial)
        game_.tutorial->onRowsSwapped();
}

void CardRack::endRound() {
    roundOver_ = true;
    table_.gameBegan = false;
}

void CardRack::reset() {
    for (CardView* view : views_)
        view->clear();
    setCardPosition(0);
    currentBingoCards = std::exchange(boughtSinceEnd_, {});
    currentNumberOfCards = 0;
    roundOver_ = false;
}

} // namespace kelmora::bingo
