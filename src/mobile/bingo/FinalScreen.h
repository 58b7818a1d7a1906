#pragma once

#include "mobile/bingo/ChatPanel.h"
#include "platform/time/Timer.h"

namespace kelmora::bingo {

/// The winners of a round and their prizes.
class FinalScreen : public BingoPart {
public:
    /// Until the table is reset.
    static constexpr int SECONDS_SHOWN = 10;

    explicit FinalScreen(BingoGameScreen& table);

    void show(const std::vector<Winner>& winners);
    void hide() { screen_.hide(); }

private:
    void listWinners(const std::vector<Winner>& winners);
    void showTimeLeft();

    Clip& screen_;
    DragableObject list_;
    Timer timer_;
};

} // namespace kelmora::bingo
