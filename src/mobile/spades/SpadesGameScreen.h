/*
 * Adapts the shared team trick table to Spades by overriding its steps for the deal, the check of
 * a card, the turn and the end of a match.
 */
#pragma once

#include "mobile/graphics/table/tricks/TeamGameScreen.h"
#include "mobile/spades/Bidding.h"

namespace kelmora::spades {

class SpadesGameMatchScreen;

/// Spades: two teams bid their tricks, and a spade may not lead until one has been played.
class SpadesGameScreen : public tricks::TeamGameScreen {
public:
    explicit SpadesGameScreen(const TableSetup& setup) : TeamGameScreen(setup) {}
    void setUp() override;
    void beginDistribution() override;

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("SpadesScreen"); }
    void registerCalls(CallTable& calls) override;
    tricks::Refusal refusal(const std::string& id, const tricks::Situation& situation) const override;
    void onCardPlayed(const std::string& id) override;
    // The seat is ignored: a turn hides the clocks and starts none.
    void showTurn(Seat) override { clocks.hideAll(); }
    void endMatch(const Map& gameInfo) override;
    void endRefresh() override;
    void hideScreen() override;

private:
    // Bound to this screen while it is still being constructed, once its base part is complete.
    Bidding bidding_{*this};
    bool spadesLiberated_ = false;
    std::shared_ptr<SpadesGameMatchScreen> matchScreen_;
};

} // namespace kelmora::spades
