#pragma once

#include "mobile/graphics/table/tricks/TrickGameScreen.h"

namespace kelmora::tricks {

/// A trick table of two teams, south with north against east with west.
class TeamGameScreen : public TrickGameScreen {
public:
    void endGame(const Value& gameInfo) override;

protected:
    using TrickGameScreen::TrickGameScreen;
    void registerCalls(CallTable& calls) override;
    void writeOnScoreboard(const Position& position, const std::string& nick) override;

    void updateScoreboard(int team1, int team2);
    /// The totals count from now on, also for a final screen that does not wait for the timeline. The scoreboard
    /// shows them after what is queued.
    void queueTotals(std::array<int, 2> totals);

private:
    std::array<int, 2> totals_{};
};

} // namespace kelmora::tricks
