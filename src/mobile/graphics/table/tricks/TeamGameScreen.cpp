/*
 * Keeps the two teams' totals and brings them to the scoreboard, at once through updateScoreboard
 * or in turn on the timeline through queueTotals. endGame builds the final screen from the same
 * totals, with the team names read back from the scoreboard.
 */
#include "mobile/graphics/table/tricks/TeamGameScreen.h"

#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/MatchResult.h"

namespace kelmora::tricks {

void TeamGameScreen::registerCalls(CallTable& calls) {
    TrickGameScreen::registerCalls(calls);
    calls.add("updateScoreboard", this, &TeamGameScreen::updateScoreboard);
    calls.add("show" + getGameName() + "PlayTime",
              [this](int milliseconds, const Position& position) { clocks.start(seatNamed(position), milliseconds); });
}

void TeamGameScreen::writeOnScoreboard(const Position& position, const std::string& nick) {
    scoreboard->setTeamPlayer(position, nick);
}

void TeamGameScreen::updateScoreboard(int team1, int team2) {
    totals_ = {team1, team2};
    scoreboard->updateScore(team1, team2);
}

void TeamGameScreen::queueTotals(std::array<int, 2> totals) {
    totals_ = totals;
    // The step reads totals_ when it runs, not when it is queued: if 50 and then 80 are queued for
    // a team before either step runs, both show 80.
    animTimeline.call(own([this] { scoreboard->updateScore(totals_[0], totals_[1]); }));
}

void TeamGameScreen::endGame(const Value&) {
    const auto names = scoreboard->getTeamNames();
    showFinalScreen(
        {.team1names = names[0], .team2names = names[1], .team1points = totals_[0], .team2points = totals_[1]});
    clocks.stop();
    TrickGameScreen::endGame({});
}

} // namespace kelmora::tricks
