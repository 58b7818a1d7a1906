/*
 * Takes called numbers into a queue and shows them one by one. The front of animFila_ is the ball
 * on show; once its animation and a pause are over, playListNumberCalled removes it and starts the
 * next. A shown ball joins openBalls_, from which the recent balls and the cards' missed numbers
 * are worked out. catchUp fills the same list without animation.
 */
#include "mobile/bingo/BallCaller.h"

#include "mobile/bingo/BingoSounds.h"
#include "mobile/bingo/CardPlay.h"
#include "mobile/bingo/CardRack.h"
#include "mobile/bingo/GiftBar.h"
#include "mobile/bingo/PowerUps.h"
#include "mobile/utils/CollectionUtils.h"

namespace kelmora::bingo {
namespace {

constexpr Seconds ROLL = 0.3s;
constexpr Seconds PAUSE = 0.1s;
/// The last of them only fades away.
constexpr int RECENT_BALLS = 6;
constexpr Color CALLED = 0xFFFFFF;
constexpr Color NOT_CALLED = 0x862574;
/// At this many numbers left unmarked on a card, the caller says so.
constexpr int REMINDER_COUNT = 8;
/// What a ball that no card holds adds to the gift bar.
constexpr int GIFT_PER_BALL = 40;

void paint(Clip& ball, int number) {
    ball.gotoAndStop(BingoCard::columnOf(number) + 1);
    ball.text("ballNumber").setText(number);
}

} // namespace

BallCaller::BallCaller(BingoGameScreen& table) : BingoPart(table) {
    reset();
}

bool BallCaller::isCalled(int number) const {
    return CollectionUtils::contains(openBalls_, number);
}

Clip& BallCaller::ball(int age) const {
    return table_.obj(age == 0 ? "lastBall" : "lastBall" + std::to_string(age));
}

void BallCaller::numberCalled(int number) {
    if (!BingoCard::isBall(number))
        return;
    game_.cards->unlockCells();
    animFila_.push_back(number);
    // The ball on show stays in the queue until its step ends, so a second entry means that one is
    // still running and will fetch this one.
    if (animFila_.size() > 1)
        return;
    numberCalledAnim(number);
    for (CardView* view : game_.cards->inPlay())
        if (view->card->alreadyBingoCheck(openBalls_))
            view->inviteClaim();
}

void BallCaller::playListNumberCalled() {
    animFila_.pop_front();
    if (!animFila_.empty())
        numberCalledAnim(animFila_.front());
}

void BallCaller::numberCalledAnim(int number) {
    game_.sounds->playSound(Cue::NovaBola);
    changeHistNumColor(number, CALLED);

    // Has to run before the number joins openBalls_, or the new ball would also appear as the
    // first recent one.
    std::vector<Tween> moves = moveRecentBalls();
    Clip& big = ball(0);
    paint(big, number);
    big.setScale(0);
    big.show();
    moves.push_back(tween(big, ROLL).scale(1));
    table_.animTimeline.append(moves);
    queueStep_ = table_.animTimeline.call(own(&BallCaller::playListNumberCalled), PAUSE);

    openBalls_.push_back(number);
    game_.sounds->sayNumber(number);
    game_.cardPlay->markedBallsSend();
    game_.cardPlay->unmarkedBallsSend();
    callBallsCardTips(number, true);
}

// The clips keep their ages and are repainted. After 5, 17 and 42, a new ball makes clip 1 show 42
// and slide from place 0 to 1, clip 2 show 17 and slide from 1 to 2, and clip 3 show 5.
std::vector<Tween> BallCaller::moveRecentBalls() {
    const auto place = [this](int age) -> Clip& { return table_.obj("ball_ref_" + std::to_string(age)); };
    std::vector<Tween> moves;
    for (int age = 1; age <= RECENT_BALLS && age <= std::ssize(openBalls_); ++age) {
        Clip& recent = ball(age);
        paint(recent, *(openBalls_.end() - age));
        recent.placeLike(place(age - 1));
        recent.setAlpha(1);
        recent.show();
        moves.push_back(tween(recent, ROLL).like(place(age)).alpha(age < RECENT_BALLS ? 1 : 0));
    }
    return moves;
}

void BallCaller::catchUp(const std::vector<int>& numbers) {
    openBalls_.clear();
    for (const int number : numbers) {
        // Skips invalid numbers and repeats, so each ball is held once.
        if (!BingoCard::isBall(number) || isCalled(number))
            continue;
        openBalls_.push_back(number);
        changeHistNumColor(number, CALLED);
        callBallsCardTips(number, false);
    }
}

void BallCaller::callBallsCardTips(int number, bool live) {
    CardRack& cards = *game_.cards;
    int rise = 0;
    for (CardView* view : cards.inPlay()) {
        if (CollectionUtils::contains(view->card->numbersMarked, number))
            continue;
        if (!view->card->holds(number)) {
            // Each card without the number adds its share in whole units: of three cards, two that
            // lack it add 13 each, 26 in all. The lower bound of 1 prevents a division by zero.
            rise += GIFT_PER_BALL / std::max(cards.currentNumberOfCards, 1);
            continue;
        }
        // Tests for equality, so a count already past the mark does not set off the reminder.
        if (view->missedBalls(openBalls_) == REMINDER_COUNT)
            game_.sounds->playSound(Cue::NumeroNaoMarcado);
        game_.powerUps->refreshHints();
    }
    // Balls from catchUp are not live and leave the gift bar as it is.
    if (live && rise > 0)
        game_.giftBar->raise(rise);
    cards.updateTips();
}

void BallCaller::changeHistNumColor(int number, Color color) {
    table_.obj("historicBalls").text("n" + std::to_string(number)).setColor(color);
}

void BallCaller::reset() {
    // Stopped before the queue is emptied, because playListNumberCalled pops the front without
    // looking whether there is one.
    queueStep_.stop();
    animFila_.clear();
    openBalls_.clear();
    for (int number = 1; number <= BingoCard::BALLS; ++number)
        changeHistNumColor(number, NOT_CALLED);
    for (int age = 0; age <= RECENT_BALLS; ++age)
        ball(age).hide();
}

} // namespace kelmora::bingo
