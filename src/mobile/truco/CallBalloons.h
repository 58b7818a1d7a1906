#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora::truco {

/// What the players shout: a raise, which flies to the middle of the table and back, and the answers to it.
class CallBalloons : public TablePart {
public:
    explicit CallBalloons(GameScreen& table) : TablePart(table) {}

    /// Starts at once, whatever is queued. `onVoice` runs in the middle and `onEnd` as the balloon turns back.
    void showCall(const Position& seat, int level, Callback<> onVoice, Callback<> onEnd);
    void showAnswer(const Position& seat, bool ranAway);
    /// Queues the end of the balloons that wait beside their callers.
    void fadeCalls();
    void removeCalls();

private:
    std::vector<std::shared_ptr<Clip>> trucoBallons_;
};

} // namespace kelmora::truco
