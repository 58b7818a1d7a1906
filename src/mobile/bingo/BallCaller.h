#pragma once

#include "mobile/bingo/BingoPart.h"

#include <deque>

namespace kelmora::bingo {

/// The called balls: shows them one at a time, keeps the board of all numbers and passes each on to the cards.
class BallCaller : public BingoPart {
public:
    explicit BallCaller(BingoGameScreen& table);

    /// In call order. A number joins when its ball is shown, not when it arrives.
    const std::vector<int>& openBalls() const { return openBalls_; }
    bool isCalled(int number) const;

    void numberCalled(int number);
    /// The balls that were called before the player came in.
    void catchUp(const std::vector<int>& numbers);
    void forgetCalls() { openBalls_.clear(); }
    void reset();

private:
    void numberCalledAnim(int number);
    void playListNumberCalled();
    std::vector<Tween> moveRecentBalls();
    void callBallsCardTips(int number, bool live);
    void changeHistNumColor(int number, Color color);
    /// 0 is the big ball; the recent ones count from 1.
    Clip& ball(int age) const;

    std::vector<int> openBalls_;
    /// The ball being shown, and those that wait for it.
    std::deque<int> animFila_;
    Tween queueStep_;
};

} // namespace kelmora::bingo
