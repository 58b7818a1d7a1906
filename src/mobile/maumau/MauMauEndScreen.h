#pragma once

#include "mobile/graphics/table/GameScreen.h"
#include "mobile/maumau/MauMauRules.h"
#include "platform/time/Timer.h"

namespace kelmora::maumau {

/// The standings of a match, laid over the table. It hands the table back when its countdown ends or the user asks.
class MauMauEndScreen : public Clip, public Verbatim {
public:
    MauMauEndScreen(const Map& gameInfo, GameScreen& table)
        : Clip("MauMauEndScreen"), standings_(getOrderedPlayers(gameInfo)), table_(table) {}

    /// Fills the screen and starts the countdown.
    void showInfo();

private:
    void showStandings();
    void showPlayer(Clip& slot, const Standing& standing) const;
    void onTick();
    void share();
    bool stopWaiting();
    void close();
    bool inTournament() const { return table_.roomType == "TORNEIO"; }

    const std::vector<Standing> standings_;
    GameScreen& table_;
    Timer countdown_;
    std::shared_ptr<LoadingScreen> sharing_;
};

} // namespace kelmora::maumau
