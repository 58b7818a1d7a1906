#pragma once

#include "mobile/bingo/FinalScreen.h"

namespace kelmora::bingo {

/// Follows the lounge's rounds: countdown, start, prizes, end, and the reset for the next one.
class RoundFlow : public BingoPart {
public:
    explicit RoundFlow(BingoGameScreen& table) : BingoPart(table), finalScreen_(table) {}

    void registerCalls(CallTable& calls);
    void bingoStarted(int bingoGameId);
    void resetBingo();
    void setPrizeText(const char* field, const std::string& text);

private:
    void bingoScheduled();
    void getTimeToNextGame();
    void startCountdown(int seconds);
    void onCountdownTick(int secondsLeft);
    void showRoundIsRunning();
    void setCountdownText(const std::string& text);

    void startRound(int bingoGameId);
    void gameInRunning(const std::vector<int>& openNumbers);
    void bingoGameInfo(int cardsSold, int usersOnline, int prizeLeft, int totalPrize, int totalPrizeValue);
    void showPrizeCount(int count);
    void bingo(const std::string& winner, int bingoCount, int prize);
    void bingoEnded(const std::vector<std::string>& nicks, const std::vector<int>& prizes,
                    const std::vector<std::string>& vipList);
    /// The reset's share of the table. What the server hands over under the final screen is for the next round, and
    /// brings it forward.
    void clearEndedRound();

    FinalScreen finalScreen_;
    Timer timerNextGame_;
    Timer start_;
    Timer reset_;
    /// How many prizes the round has.
    int totalPrize_ = 0;
    bool fiveSecondsPlayed_ = false;
};

} // namespace kelmora::bingo
