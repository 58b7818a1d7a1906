/*
 * Turns the server's calls into the phases of a bingo round: countdown, start, wins, results and
 * reset. Each phase is passed on to the table's other parts, while the timers for the countdown,
 * the delayed start and the reset are kept here. Results stay up for some seconds after a round,
 * and news of the next round can arrive meanwhile. Handlers that bring such news therefore call
 * clearEndedRound() first, so that the old round is cleared before the new data is stored and not
 * after it.
 */
#include "mobile/bingo/RoundFlow.h"

#include "mobile/bingo/BallCaller.h"
#include "mobile/bingo/BingoSounds.h"
#include "mobile/bingo/CardPlay.h"
#include "mobile/bingo/CardRack.h"
#include "mobile/bingo/CardShop.h"
#include "mobile/bingo/GiftBar.h"
#include "mobile/bingo/PowerUps.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/RandomSource.h"

#include <set>

namespace kelmora::bingo {
namespace {

constexpr Seconds START_DELAY = 1.2s;
/// What the label reads after a round, until the next countdown ticks.
constexpr int USUAL_COUNTDOWN = 30;
constexpr int LAST_SECONDS = 5;

} // namespace

void RoundFlow::registerCalls(CallTable& calls) {
    // The time that comes with a schedule call is not used: the countdown asks for its own.
    calls.add("nextGameStartsIn", [this](int) {
        game_.balls->forgetCalls();
        getTimeToNextGame();
    });
    calls.add("bingoScheduled", [this](int) { bingoScheduled(); });
    calls.add("bingoRescheduled", [this](int) {
        table_.errorMessage("bingoRechedule");
        bingoScheduled();
    });
    calls.add("setBingoCards", [this](const BingoCards& list) {
        // Without this, the reset that is due after the results would wipe the cards just
        // received.
        clearEndedRound();
        game_.cards->setBingoCards(list);
    });
    calls.add("showGiftLoaded", [this](const std::vector<std::string>& names, const std::vector<int>& ids) {
        clearEndedRound();
        game_.powerUps->showGiftLoaded(names, ids);
    });
    calls.add("currentGiftLevel", [this](int level) {
        clearEndedRound();
        game_.giftBar->currentGiftLevel(level);
    });
    calls.add("bingoStarted", this, &RoundFlow::bingoStarted);
    calls.add("gameInRunning", this, &RoundFlow::gameInRunning);
    calls.add("bingo", this, &RoundFlow::bingo);
    calls.add("bingoEnded", this, &RoundFlow::bingoEnded);
    calls.add("bingoGameInfo", this, &RoundFlow::bingoGameInfo);
    calls.add("bingoPrizeValue", [this](int value) { setPrizeText("bingoPrizeValue", std::to_string(value)); });
    calls.add("bingoGameRunningInfo", [this](int value, int usersOnline) {
        setPrizeText("bingoPrizeValue", std::to_string(value));
        setPrizeText("bingoOnlinePlayer", std::to_string(usersOnline));
    });
    calls.ignore({"prizeValue", "userCards"});
}

// Before a round

void RoundFlow::bingoScheduled() {
    timerNextGame_.stop();
    game_.sounds->stopLobbyMusic();
    fiveSecondsPlayed_ = false;
    getTimeToNextGame();
    game_.shop->enableBuyButton();
}

// Whole seconds are cut towards zero: 4900 ms gives 4, and -500 ms still gives 0 and counts as a
// countdown. From -1000 ms on, the round is taken to be running.
void RoundFlow::getTimeToNextGame() {
    table_.propagateMethod("getTimeLeftToStart", {}, own([this](const Value& milliseconds) {
                               if (const int seconds = milliseconds.toInt() / 1000; seconds >= 0)
                                   startCountdown(seconds);
                               else
                                   showRoundIsRunning();
                           }),
                           plainError(table_));
}

// Ten seconds give nine ticks, from 9 down to 1. With 0 or 1 there is no tick left to show, so the
// timer stays stopped.
void RoundFlow::startCountdown(int seconds) {
    timerNextGame_.stop();
    if (seconds > 1)
        timerNextGame_.start(1s, own([this, seconds] { onCountdownTick(seconds - timerNextGame_.ticks()); }),
                             seconds - 1);
    game_.sounds->playLobbyMusic();
    table_.obj<TextField>("waitMsg").hide();
}

// A countdown can begin below five, so the cue tests for "at most" and relies on the flag to sound
// once. The music fades from 0.4 at four seconds to 0.1 at one.
void RoundFlow::onCountdownTick(int secondsLeft) {
    if (secondsLeft <= LAST_SECONDS && !std::exchange(fiveSecondsPlayed_, true))
        game_.sounds->playSound(Cue::FiveSeconds);
    if (secondsLeft < LAST_SECONDS)
        game_.sounds->setLobbyVolume(secondsLeft * 0.1);
    game_.shop->onCountdownTick(secondsLeft);
    setCountdownText(tr("bingoStartIn", secondsLeft));
}

void RoundFlow::showRoundIsRunning() {
    setCountdownText(tr("bingoRoundIsRunning"));
    table_.obj<TextField>("waitMsg").setVisible(game_.cards->currentBingoCards.empty());
}

void RoundFlow::setCountdownText(const std::string& text) {
    table_.obj<TextField>("lobbyBingoStartTimer.timeLeftToBegin").setText(text);
}

// The round

void RoundFlow::bingoStarted(int bingoGameId) {
    // The reset of the last round must not fall into this one.
    if (reset_.running())
        resetBingo();
    start_.startOnce(START_DELAY, own([this, bingoGameId] { startRound(bingoGameId); }));
}

// The usual label is set first because showRoundIsRunning() replaces it for a player without
// cards, who can then buy for the next round. The tutorial keeps its timer and music and registers
// no round.
void RoundFlow::startRound(int bingoGameId) {
    setCountdownText(tr("bingoStartIn", USUAL_COUNTDOWN));
    game_.cards->createBingoNumbers();
    if (game_.cards->currentBingoCards.empty()) {
        showRoundIsRunning();
        game_.shop->enableBuyButton();
    } else {
        game_.chatPanel->changeToHistoric();
    }
    if (!game_.tutorial) {
        timerNextGame_.stop();
        game_.sounds->stopLobbyMusic();
        game_.registerRound(bingoGameId);
    }
    game_.sounds->playSound(Cue::ComecouRodada);
}

// For a player who joins late. catchUp() must come before the last-ball checks, which depend on
// the numbers called so far.
void RoundFlow::gameInRunning(const std::vector<int>& openNumbers) {
    clearEndedRound();
    game_.shop->offerForm();
    getTimeToNextGame();
    game_.balls->catchUp(openNumbers);
    game_.chatPanel->changeToHistoric();
    for (CardView* view : game_.cards->inPlay())
        game_.cardPlay->lastBallCheck(*view);
}

void RoundFlow::setPrizeText(const char* field, const std::string& text) {
    table_.obj("prizeCard").text(field).setText(text);
}

void RoundFlow::showPrizeCount(int count) {
    setPrizeText("bingoPrizeLeft", std::to_string(count) + "/" + std::to_string(totalPrize_));
}

// totalPrize_ is stored first, as showPrizeCount() reads it: 3 of 10 shows as "3/10". It also
// serves the later calls of bingo().
void RoundFlow::bingoGameInfo(int cardsSold, int usersOnline, int prizeLeft, int totalPrize, int totalPrizeValue) {
    totalPrize_ = totalPrize;
    showPrizeCount(prizeLeft);
    setPrizeText("bingoOnlinePlayer", std::to_string(usersOnline));
    setPrizeText("bingoCardSold", std::to_string(cardsSold));
    setPrizeText("bingoPrizeValue", std::to_string(totalPrizeValue));
}

// The player's own win gets neither of the two winner cues. For others, the first win has its own
// cue and later ones sound about one time in ten. The cue for the last prize depends on the count
// alone, whoever wins.
void RoundFlow::bingo(const std::string& winner, int bingoCount, int prize) {
    game_.chatPanel->setBingoToChat(winner, prize);
    showPrizeCount(bingoCount);
    if (winner != QXMEUser::currentAlias()) {
        if (bingoCount == 1)
            game_.sounds->playSound(Cue::TemosVencedor);
        else if (RandomSource::getInstance().below(10) == 1)
            game_.sounds->playSound(Cue::MaisUmBingo);
    }
    if (bingoCount == totalPrize_)
        game_.sounds->playSound(Cue::PremiosEntregues);
}

// After a round

void RoundFlow::bingoEnded(const std::vector<std::string>& nicks, const std::vector<int>& prizes,
                           const std::vector<std::string>& vipList) {
    const std::set<std::string> vips(vipList.begin(), vipList.end());
    std::vector<Winner> winners;
    for (std::size_t i = 0; i < nicks.size(); ++i)
        winners.push_back({nicks[i], i < prizes.size() ? prizes[i] : 0, vips.contains(nicks[i])});
    game_.sounds->playSound(Cue::FimRodada);
    game_.chatPanel->setPositionText(winners);
    finalScreen_.show(winners);
    game_.cards->endRound();
    game_.shop->endRound();
    reset_.startOnce(FinalScreen::SECONDS_SHOWN * 1s, own(&RoundFlow::resetBingo));
}

// Does nothing while a round is on, so handlers may call it freely. The cards are cleared before
// reopen(), which makes its offer to a player without cards.
void RoundFlow::clearEndedRound() {
    if (!game_.cards->isRoundOver())
        return;
    table_.hideLoadingIcon();
    game_.cards->reset();
    game_.shop->reopen();
    game_.balls->reset();
    game_.powerUps->reset();
    game_.giftBar->reset();
    game_.chatPanel->dropOldRows();
    game_.chatPanel->changeToChat();
    fiveSecondsPlayed_ = false;
}

// Runs when the results time out, or early when the next round starts. Stopping the timer keeps an
// early run from being followed by a second one, which would count the game twice. The clearing
// may have been done already by a handler, but the rest still has to happen.
void RoundFlow::resetBingo() {
    reset_.stop();
    clearEndedRound();
    table_.incrementPlayedGames();
    finalScreen_.hide();
    // The balance is refreshed before checkCash() judges whether the player can afford a card.
    game_.shop->setLobbyCoins();
    game_.shop->checkCash();
}

} // namespace kelmora::bingo
