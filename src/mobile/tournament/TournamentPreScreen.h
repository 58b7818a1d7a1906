#pragma once

#include "mobile/tournament/TournamentClock.h"
#include "mobile/tournament/TournamentRoomScreen.h"

namespace kelmora {

class TournamentRoundScreen;

/// The room where the player waits for a level's tournament to start. The server's first call about a round replaces it
/// by the round screen.
class TournamentPreScreen : public TournamentRoomScreen {
public:
    /// `selectedHour` is the start time as the server wrote it.
    TournamentPreScreen(int level, std::string selectedHour)
        : TournamentRoomScreen(level), selectedHour_(std::move(selectedHour)) {}

    void setUp() override;
    void init() override;
    void deInit() override;

protected:
    void registerCalls(CallTable& calls) override;
    bool hasNews() const override { return !clock_.time().empty(); }

private:
    void wireButtons(Clip& content);
    void showTime();
    void showSubscribed(bool subscribed);
    void subscribe();
    void showPeople(int count);
    void showBonus(int percent);
    void inviteFriends();
    std::shared_ptr<TournamentRoundScreen> switchToRound();

    const std::string selectedHour_;
    tournament::Clock clock_;
};

} // namespace kelmora
