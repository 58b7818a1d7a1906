#pragma once

#include "mobile/tournament/TournamentList.h"
#include "mobile/tournament/TournamentRoomScreen.h"
#include "mobile/tournament/TournamentRules.h"

namespace kelmora {

/// How a tournament ended. The other lists run beside `teams`, and may be shorter.
struct FinalStandings {
    tournament::Standings teams;
    std::vector<int> bonus;
    /// Of each player.
    std::vector<std::vector<int>> levels;
    /// Shown in place of the levels.
    std::optional<std::vector<int>> coins;
};

/// The final standings, until the server announces the next tournament.
class TournamentFinalScreen : public TournamentRoomScreen {
public:
    TournamentFinalScreen(int level, FinalStandings standings)
        : TournamentRoomScreen(level), standings_(std::move(standings)) {}

    void init() override;

protected:
    void registerCalls(CallTable& calls) override;

private:
    const FinalStandings standings_;
    std::unique_ptr<tournament::List> list_;
};

} // namespace kelmora
