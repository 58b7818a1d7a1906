#pragma once

#include "mobile/connection/Reply.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// What lies under the rooms of a game: the player's performance, achievements still to reach, the last winners and the
/// ranking. Each block appears when its reply arrives.
class PlayerPanel : public Clip {
public:
    explicit PlayerPanel(std::string gameType) : gameType_(std::move(gameType)) {}
    void setUp() override;

    /// Asks for everything, once.
    void load();
    /// Asks for what belongs to the logged-in player.
    void loadOwnFigures(bool withAchievements);

    Signal<> morePerformance;
    Signal<> moreAchievements;

private:
    void onGetPerformance(const Value& data);
    void getMyAchievements(const Value& rows);
    void getLastWinners(const Value& winners);
    void setRanking(const Value& lines);
    void setMyRanking(const Value& line);
    void highlightPeriod();
    void onRankingSelected(std::size_t period);
    void onToggleFriends();
    void requestRankingList(std::size_t period, bool friends);
    Clip& addBlock(const std::shared_ptr<Clip>& drawing, const std::string& name);
    Clip& replaceRows(const std::string& name);
    void stackBlocks();

    const std::string gameType_;
    std::size_t period_ = 0;
    bool friendsSelected_ = false;
    bool playerDataLoaded_ = false;
};

} // namespace kelmora
