/*
 * Plays a scripted practice round in which each step is a frame of the panel. nextBingoTutorial
 * moves one step on, showStep shows the frame and its button, and runStep starts what the step
 * does, such as a ball call or a timed move. What the player marks, swaps, taps or claims also
 * moves the script, so a player can get ahead of it, and offersNext then gives a button where no
 * event would follow. endBingoTutorial ends the script once and asks the server whether a reward
 * is shown before the table closes.
 */
#include "mobile/bingo/Tutorial.h"

#include "mobile/bingo/BallCaller.h"
#include "mobile/bingo/BingoSounds.h"
#include "mobile/bingo/CardRack.h"
#include "mobile/bingo/PowerUps.h"
#include "mobile/bingo/RoundFlow.h"
#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::bingo {
namespace {

/// The frames of the panel at which something happens; the others only explain.
enum Step {
    WELCOME_WITH_REWARD = 1,
    WELCOME = 2,
    START_ROUND = 8,
    SWAP_ROWS = 10,
    CALL_15 = 12,
    MARK_15 = 17,
    CALL_66 = 19,
    CALL_25 = 22,
    CALL_43 = 23,
    CALL_32 = 24,
    TAP_POWER_UP = 25,
    READ_INFO = 26,
    CHOOSE_13 = 28,
    CALL_56 = 31,
    MARK_56 = 32,
    COMPLETE_ROW = 33,
    CLAIM = 34,
    CELEBRATE = 35,
    FINISH = 36,
    REWARD = 37,
};

constexpr int FIRST_BALL = 15;
constexpr int CHOSEN_NUMBER = 13;
constexpr int LAST_BALL = 56;
/// Where the last ball stands on card B.
constexpr int LAST_BALL_CELL = 18;

// The script depends on where these numbers stand: 15 is on all four cards, 56 only on the second,
// and 13 on the second and third.
BingoCards fixedCards() {
    const std::vector<std::vector<int>> grids[] = {
        {{15, 29, 42, 59, 71}, {7, 27, 45, 49, 73}, {11, 17, 0, 57, 68}, {6, 25, 31, 48, 74}, {3, 16, 40, 53, 70}},
        {{11, 30, 36, 47, 67}, {5, 28, 44, 53, 74}, {13, 25, 0, 56, 66}, {15, 27, 38, 59, 65}, {12, 18, 32, 48, 68}},
        {{13, 30, 43, 60, 66}, {7, 17, 36, 51, 73}, {9, 24, 0, 54, 71}, {15, 23, 34, 55, 70}, {1, 20, 31, 48, 72}},
        {{1, 27, 39, 54, 65}, {15, 18, 44, 59, 62}, {5, 29, 0, 46, 67}, {11, 24, 35, 60, 75}, {7, 30, 41, 57, 72}},
    };
    BingoCards cards;
    for (const auto& grid : grids) {
        const auto card = std::make_shared<BingoCard>();
        card->bingoCardId = static_cast<int>(cards.size());
        card->numbers = grid;
        cards.push_back(card);
    }
    return cards;
}

// Cells count from 1 down each column, so the middle row is 3, 8, 13, 18 and 23. On card B that is
// 13, 25, the centre, 56 and 66. Cell 3 must hold the joker, a mark is not enough, and the centre
// is not tested.
bool hasMiddleRow(const CardView& view) {
    return view.card && view.card->valueAt(3) == BingoCard::JOKER && view.isMarked(8) &&
           view.isMarked(LAST_BALL_CELL) && view.isMarked(23);
}

} // namespace

Tutorial::Tutorial(BingoGameScreen& table, bool rewarded) : BingoPart(table), panel_(table.obj("tutorial")) {
    table.round->setPrizeText("bingoPrizeValue", "Tutorial");
    table.round->setPrizeText("bingoPrizeLeft", "0/1");
    table.round->setPrizeText("bingoOnlinePlayer", "1");
    table.round->setPrizeText("bingoCardSold", "4");

    panel_.show();
    showStep(rewarded ? WELCOME : WELCOME_WITH_REWARD);
    Clip& next = panel_.child("nextBtn");
    next.onTap(own([this, &next] { step_ == FINISH ? endBingoTutorial(true, next) : nextBingoTutorial(); }));
    Clip& exit = panel_.child("exit");
    exit.onTap(own([this, &exit] { endBingoTutorial(false, exit); }));
    table.sounds->playLobbyMusic(true);
}

CardView& Tutorial::cardB() const {
    return *game_.cards->views()[1];
}

// The script

void Tutorial::nextBingoTutorial() {
    if (ended_ || step_ >= FINISH)
        return;
    // Both welcomes lead to frame 3: max(1, 2) + 1 = 3.
    showStep(std::max<int>(step_, WELCOME) + 1);
    runStep();
}

void Tutorial::showStep(int step) {
    // Set first, since offersNext and the label go by step_.
    step_ = step;
    panel_.gotoAndStop(step);
    updateNextButton();
}

void Tutorial::updateNextButton() {
    if (ended_)
        return;
    panel_.child("nextBtn").setVisible(offersNext());
    panel_.text("nextBtn.label").setText(tr(step_ == FINISH ? "bingoTutorial30" : "continue"));
}

bool Tutorial::offersNext() const {
    // A step that waits for the player offers the button when the player is ahead of it, or it would wait for ever.
    switch (step_) {
    // Told by the cards: a 15 that was marked before its call has not been counted.
    case MARK_15:
        return std::ranges::all_of(game_.cards->views(), [this](const CardView* view) {
            return view->missedBalls(game_.balls->openBalls()) == 0;
        });
    case TAP_POWER_UP: return chooseTapped_;
    case READ_INFO: return !table_.obj("powerUpInfo").visible();
    case MARK_56: return cardB().isMarked(LAST_BALL_CELL);
    case CHOOSE_13:
    case COMPLETE_ROW: return hasMiddleRow(cardB());
    case START_ROUND:
    case SWAP_ROWS:
    case CALL_15:
    case CALL_66:
    case CALL_25:
    case CALL_43:
    case CALL_32:
    case CALL_56:
    case CLAIM:
    case CELEBRATE: return false;
    default: return true;
    }
}

void Tutorial::runStep() {
    switch (step_) {
    case START_ROUND:
        game_.sounds->stopLobbyMusic();
        game_.cards->addBought(fixedCards());
        game_.round->bingoStarted(0);
        return stepAfter(2s);
    case SWAP_ROWS: waitsForSwap_ = true; return;
    case CALL_15: return callBall(FIRST_BALL, 1s);
    case MARK_15: return game_.powerUps->activeTimerPowerUp();
    case CALL_66: return callBall(66, 1s);
    // The ball comes after 5 s and the next step 1 s later, so frames 22 to 24 run by themselves
    // for 18 s.
    case CALL_25: return callBall(25, 5s);
    case CALL_43: return callBall(43, 5s);
    case CALL_32: return callBall(32, 5s);
    case CALL_56: return callBall(LAST_BALL, 5s);
    case MARK_56: game_.cards->showFirstRow(); return game_.cards->disableScroll();
    // Claims are opened before the invitation, so that a quick tap on it already counts.
    case CLAIM: cardB().takesClaims = true; return cardB().inviteClaim();
    case CELEBRATE: return stepAfter(3s);
    default: return;
    }
}

void Tutorial::callBall(int number, Seconds delay) {
    // Owned by the panel, so that endBingoTutorial can cancel calls that are still waiting.
    after(delay, panel_.own([this, number] { game_.balls->numberCalled(number); }));
    stepAfter(delay + 1s);
}

void Tutorial::stepAfter(Seconds delay) {
    // Moves on only if the script still stands where the clock was started. If 56 is called at 5 s
    // and marked at 5.5 s, the mark leads to MARK_56, and the timer due at 6 s finds another step
    // and does nothing.
    after(delay, panel_.own([this, step = step_] {
        if (step_ == step)
            nextBingoTutorial();
    }));
}

// What the player does

void Tutorial::onRowsSwapped() {
    // Only the first swap after SWAP_ROWS moves the script; earlier and later ones are ignored.
    if (std::exchange(waitsForSwap_, false))
        nextBingoTutorial();
}

void Tutorial::onCalledNumberMarked(const CardView& view, int number) {
    // The count is never reset, so every further PLACES marks of 15 move the script once more.
    if (number == FIRST_BALL && ++firstBallMarks_ % CardRack::PLACES == 0)
        nextBingoTutorial();
    // The script must not run past the claim.
    if (number == LAST_BALL && step_ < CLAIM)
        nextBingoTutorial();
    // One mark can move two steps: 56 marked at MARK_56 leads to COMPLETE_ROW, and if the row is
    // then full, straight on to CLAIM.
    if (hasMiddleRow(view) && step_ < CLAIM)
        nextBingoTutorial();
}

void Tutorial::onCardChanged(bool lastBallShown) {
    if (lastBallShown && step_ == CHOOSE_13)
        nextBingoTutorial();
    else
        updateNextButton();
}

void Tutorial::onChooseTapped() {
    // The first tap is remembered even if it comes early, and TAP_POWER_UP then offers its button.
    if (!std::exchange(chooseTapped_, true))
        nextBingoTutorial();
    else
        updateNextButton(); // The explanation goes when the power-up is disarmed.
}

void Tutorial::onChosen() {
    if (auto* info = panel_.find<TextField>("infoTutorial"))
        info->setText(tr("bingoTutorial21"));
}

bool Tutorial::acceptsChoice(const CardView& view, int number) const {
    // The step is tested first, so cardB() is not asked for before the cards are dealt. The card
    // matters too, because 13 also stands on the third one.
    return step_ >= CHOOSE_13 && &view == &cardB() && number == CHOSEN_NUMBER;
}

void Tutorial::onClaim(CardView& view) {
    game_.sounds->playSound(Cue::BingoCerto);
    view.showOverlay("cardWinnerOverlay");
    nextBingoTutorial();
}

// The end

void Tutorial::endBingoTutorial(bool completed, const DisplayObject& button) {
    if (std::exchange(ended_, true))
        return;
    // Stops the panel's clock only. The server's answer below belongs to the tutorial itself and
    // still arrives.
    panel_.cancelCallbacks();
    table_.showLoadingIcon(button.stageBounds().center());
    table_.propagateMethod("endBingoTutorial", {completed}, own([this](const Value& rewarded) {
                               table_.hideLoadingIcon();
                               if (!rewarded.toBool())
                                   return closeBingoTutorial();
                               // Only the panel's frame changes here; step_ stays, and ended_
                               // keeps the script from moving again.
                               panel_.gotoAndStop(REWARD);
                               pop(panel_.child("gotCoin.coin"), 0);
                               panel_.child("gotCoin.ok").onTap(own(&Tutorial::closeBingoTutorial));
                           }),
                           own([this] {
                               // Not noted as done, so that its reward can still be won.
                               game_.round->resetBingo();
                               table_.close();
                               showServerError();
                           }));
}

void Tutorial::closeBingoTutorial() {
    // Leaving by the exit button is noted as done just like finishing, once the server has
    // answered.
    Register::getInstance().setValue("bingoTutorial", true);
    Register::getInstance().setValue("bingoTutorialReward", true);
    game_.cards->endRound();
    game_.round->resetBingo();
    table_.close();
    const auto onError = [](const Value& text) { Dialogs::showOverlay(text.isNull() ? tr("error") : text.toString()); };
    // The table is already closed, so these callbacks belong to the application and use nothing of
    // the tutorial.
    QXMESharedController::getInstance().propagateMethodWithErrorCallback(
        "BingoGameBridge.setBingoServiceTutorial", appOwner().own([] {}), appOwner().own(onError), {});
}

} // namespace kelmora::bingo
