#pragma once

#include "mobile/game/TournamentState.h"
#include "mobile/tournament/TournamentClock.h"
#include "mobile/tournament/TournamentList.h"
#include "mobile/tournament/TournamentRoomScreen.h"

namespace kelmora {

/// A running tournament: the countdown, the games of the round and the classification. It stays alive under the user's
/// table, whose scoreboard reads the `TournamentState`.
class TournamentRoundScreen : public TournamentRoomScreen, public TournamentState {
public:
    using TournamentRoomScreen::TournamentRoomScreen;

    void setUp() override;
    void init() override;
    void deInit() override;
    void openChat() override;
    bool runsTournament() const override { return true; }

protected:
    void registerCalls(CallTable& calls) override;

private:
    /// The frames of the tab buttons and of the column headings.
    enum class Tab { Classification = 1, Games };
    enum class Phase { Round, NextRound, End };

    void setCurrentRound(int current, int total);
    void setTime(Phase phase, const std::string& time);
    void updateResults(tournament::Standings standings);
    void updateRoundGame(const QXMETournamentGame& game);
    void showEnterQueueDialog(int queueSize);
    void showClock();
    void showTab(Tab tab);

    std::optional<tournament::Games> games_;
    tournament::Standings standings_;
    std::optional<Tab> tab_;
    /// Whether the user's row is highlighted: as the games tab last found the user with a game or without.
    bool showsBand_ = true;
    Phase phase_ = Phase::Round;
    tournament::Clock clock_;
    std::unique_ptr<tournament::List> list_;
};

} // namespace kelmora
