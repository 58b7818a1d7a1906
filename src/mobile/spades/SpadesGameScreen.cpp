/*
 * Adds the bidding and the rule on leading spades to the team table. The rule rests on
 * spadesLiberated_: a new deal clears it, a played spade sets it and a refresh takes it from the
 * server. Dialogs left open are closed before the base class begins a deal.
 */
#include "mobile/spades/SpadesGameScreen.h"

#include "mobile/spades/SpadesGameMatchScreen.h"

namespace kelmora::spades {

using namespace tricks;

void SpadesGameScreen::setUp() {
    TeamGameScreen::setUp();
    bidding_.setUp();
    matchScreen_ = make<SpadesGameMatchScreen>(*this);
}

void SpadesGameScreen::registerCalls(CallTable& calls) {
    TeamGameScreen::registerCalls(calls);
    calls.add("distributeSpades", [this](const Ids& south, const Ids& north, const Ids& west, const Ids& east) {
        dealAll({{Seat::South, south}, {Seat::North, north}, {Seat::West, west}, {Seat::East, east}}, false);
    });
    calls.add("playerBetting", &bidding_, &Bidding::playerBetting);
    calls.add("needSetBid", &bidding_, &Bidding::needSetBid);
    calls.add("setBid", &bidding_, &Bidding::setBid);
    calls.add("refreshBid", this, &SpadesGameScreen::refreshBid);
    calls.add("refreshFirstHand", [this](const Position& leader, bool spadesPlayed) {
        refreshFirstSuit(leader);
        spadesLiberated_ = spadesPlayed;
    });
}

void SpadesGameScreen::beginDistribution() {
    spadesLiberated_ = false;
    bidding_.close();
    TeamGameScreen::beginDistribution();
}

Refusal SpadesGameScreen::refusal(const std::string& id, const Situation& situation) const {
    // Until a spade has been played, only a hand of nothing but spades may lead one; without that
    // exception such a hand could not lead at all. In other cases followSuit decides.
    if (situation.leading && cardSuit(id) == SPADES && !spadesLiberated_ && !situation.holdsOnly(SPADES))
        return "cantPlaySpades";
    return followSuit(id, situation);
}

void SpadesGameScreen::onCardPlayed(const std::string& id) {
    // A spade thrown on another suit counts too, and the flag then stays set until the next deal.
    spadesLiberated_ = spadesLiberated_ || cardSuit(id) == SPADES;
}

void SpadesGameScreen::endMatch(const Map& gameInfo) {
    const TeamScores scores = TeamScores::read(gameInfo);
    matchScreen_->updateScore(scores);
    queueTotals(scores.totals);
    showMatchPanel(*matchScreen_, {.y = 320, .fadesOut = false});
}

void SpadesGameScreen::endRefresh() {
    TeamGameScreen::endRefresh();
    // reopen reads the bids from the labels, so it comes after the base class has ended its
    // refresh.
    bidding_.reopen();
}

void SpadesGameScreen::hideScreen() {
    TeamGameScreen::hideScreen();
    bidding_.close();
}

} // namespace kelmora::spades
