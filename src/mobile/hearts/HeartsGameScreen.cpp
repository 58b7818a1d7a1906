/*
 * Fits the general trick table to Hearts: it names the calls it answers, tracks the progress that
 * the rules need, and sends points to the scoreboard and the end-of-hand panel. A new deal clears
 * the pass and the progress, CardPass handles the exchange, and each card played updates
 * progress_, which refusal reads when it judges the next one. Lists of points carry no seat names
 * and are matched to seats by the order of directions.
 */
#include "mobile/hearts/HeartsGameScreen.h"

#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/hearts/HeartsGameMatchScreen.h"

namespace kelmora::hearts {

using namespace tricks;

HeartsGameScreen::HeartsGameScreen(const TableSetup& setup) : TrickGameScreen(setup) {
    directions = {"SOUTH", "WEST", "NORTH", "EAST"};
    southHand.hasDragLock = true;
}

void HeartsGameScreen::setUp() {
    TrickGameScreen::setUp();
    pass_.setUp();
    matchScreen_ = make<HeartsGameMatchScreen>(*this);
    // Must come after the panel is made, since totals are written there as well as on the
    // scoreboard.
    updatePoints({0, 0, 0, 0});
}

void HeartsGameScreen::registerCalls(CallTable& calls) {
    TrickGameScreen::registerCalls(calls);
    calls.add("distributeHearts", [this](const Ids& south, const Ids& west, const Ids& north, const Ids& east) {
        dealAll({{Seat::South, south}, {Seat::West, west}, {Seat::North, north}, {Seat::East, east}}, true);
    });
    calls.add("needToPassCards", &pass_, &CardPass::needToPassCards);
    calls.add("moveCardsToChangePile", &pass_, &CardPass::moveCardsToChangePile);
    calls.add("updateHandAfterPass", &pass_, &CardPass::updateHandAfterPass);
    calls.add("showHeartsPlayTime", this, &HeartsGameScreen::showHeartsPlayTime, false);
    calls.add("updatePoints", this, &HeartsGameScreen::updatePoints);
    calls.add("endGameHearts", this, &HeartsGameScreen::endGameHearts);
    calls.add("refreshBid", this, &HeartsGameScreen::refreshBid);
    calls.add("refreshFirstHand", [this](const Position& leader, bool heartsPlayed) {
        refreshFirstSuit(leader);
        // Play is taken to have begun, so the opening-card rule no longer applies; the caller says
        // whether hearts are free.
        progress_ = {.firstCardPlay = false, .heartsLiberated = heartsPlayed};
    });
}

void HeartsGameScreen::writeOnScoreboard(const Position& position, const std::string& nick) {
    scoreboard->enterPlayerCacheta(position, nick);
}

void HeartsGameScreen::beginDistribution() {
    pass_.reset();
    progress_ = {};
    TrickGameScreen::beginDistribution();
}

void HeartsGameScreen::showHeartsPlayTime(int milliseconds, const Position& position, bool changingCards) {
    // While the pass dialog is open, a clock for playing is not started, but one for changing
    // cards is.
    if (changingCards || !pass_.isDialogShown())
        clocks.start(seatNamed(position), milliseconds, changingCards);
}

Refusal HeartsGameScreen::refusal(const std::string& id, const Situation& situation) const {
    return hearts::refusal(id, situation, progress_);
}

void HeartsGameScreen::onCardPlayed(const std::string& id) {
    progress_.firstCardPlay = false;
    // Once free, hearts stay free until progress_ is set anew. The queen of spades does not free
    // them.
    progress_.heartsLiberated = progress_.heartsLiberated || cardSuit(id) == HEARTS;
}

std::map<GameScreen::Position, int> HeartsGameScreen::bySeat(const std::vector<int>& points) const {
    std::map<Position, int> result;
    // For example, {3, 0, 10, 13} becomes SOUTH 3, WEST 0, NORTH 10, EAST 13. A list shorter than
    // directions throws from at, and extra entries are ignored.
    for (std::size_t i = 0; i < directions.size(); ++i)
        result[directions[i]] = points.at(i);
    return result;
}

void HeartsGameScreen::updatePoints(const std::vector<int>& points) {
    for (const auto& [position, total] : bySeat(points)) {
        scoreboard->updatePlayerPointsCacheta(position, total);
        matchScreen_->updateTotalScore(position, total);
    }
}

void HeartsGameScreen::endMatch(const Map& gameInfo) {
    for (const Position& position : directions)
        matchScreen_->updateScore(position, gameInfo.getValue(position).toInt());
    showMatchPanel(*matchScreen_, {});
}

void HeartsGameScreen::hideScreen() {
    TrickGameScreen::hideScreen();
    pass_.reset();
}

void HeartsGameScreen::endGameHearts(const Value&, const std::vector<int>& points) {
    showFinalScreen(MatchResult::singleGameFinal(getPlayersByPosition(), bySeat(points), gameType));
    endGame({});
}

} // namespace kelmora::hearts
