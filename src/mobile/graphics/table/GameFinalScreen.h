#pragma once

#include "mobile/graphics/component/Countdown.h"
#include "mobile/graphics/table/MatchResult.h"
#include "platform/display/Clip.h"

namespace kelmora {

class GameScreen;
class Value;

/// The result of a match, over its table: who won, and then, where there are any, the player's coins and ranking
/// points. Each page waits twelve seconds or for a tap; the last one calls the table's `onGameEnded`.
/// `GameScreen::showFinalScreen` shows one.
class GameFinalScreen : public Clip {
public:
    GameFinalScreen(GameScreen& table, MatchResult result);
    void setUp() override;

    const MatchResult& result() const { return result_; }

    /// `ranking` maps each nick to its line; anything else is ignored.
    void setRankingData(const Value& ranking, const std::string& myData);
    /// For the games whose points say nothing.
    void hideScore();

    /// To the page of coins and points, or out.
    void nextScreen();

private:
    Clip& panel() const { return child("panel"); }
    Clip& slot(std::size_t index) const;
    void initFrame();
    void fillSlots();
    void placeBalloons();
    void fillPlayer(Clip& place, const std::string& nick, const std::optional<RankingEntry>& entry, bool winner);
    void showSeatPoints();
    void startPage();
    bool hasCredits() const;
    void showRake();
    void makeBarAnimation(Clip& credits, int coins);
    void facebookShare();
    void leave();

    GameScreen& table_;
    const MatchResult result_;
    std::optional<RankingEntry> myEntry_;
    int pointChange_ = 0;
    Countdown countdown_;
};

} // namespace kelmora
