#pragma once

#include "mobile/hearts/CardPass.h"
#include "mobile/hearts/HeartsRules.h"

namespace kelmora::hearts {

class HeartsGameMatchScreen;

/// Hearts: four players each for themselves, three cards passed before the tricks, and the fewest points win. The
/// server's lists of four run south, west, north, east.
class HeartsGameScreen : public tricks::TrickGameScreen {
public:
    explicit HeartsGameScreen(const TableSetup& setup);
    void setUp() override;
    void beginDistribution() override;

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("HeartsScreen"); }
    void registerCalls(CallTable& calls) override;
    tricks::Refusal refusal(const std::string& id, const tricks::Situation& situation) const override;
    void writeOnScoreboard(const Position& position, const std::string& nick) override;
    void onCardPlayed(const std::string& id) override;
    void endMatch(const Map& gameInfo) override;
    void hideScreen() override;

private:
    void showHeartsPlayTime(int milliseconds, const Position& position, bool changingCards);
    std::map<Position, int> bySeat(const std::vector<int>& points) const;
    void updatePoints(const std::vector<int>& points);
    void endGameHearts(const Value& players, const std::vector<int>& points);

    CardPass pass_{*this};
    Progress progress_;
    std::shared_ptr<HeartsGameMatchScreen> matchScreen_;
};

} // namespace kelmora::hearts
