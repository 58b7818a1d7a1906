/*
 * Runs a Sueca table from calls that arrive by name. A deal resets the per-deal state, queues the
 * hands and the trump on one animation timeline, and adds up South's card points on the way. The
 * first turn is held back until the hand is sorted, or until a refresh ends; later turns pass
 * straight through. Captured piles give the teams' points during play, and the end of the hand
 * hands the scores, the accumulated points and the bandeirada flag to the match panel.
 */
#include "mobile/sueca/SuecaGameScreen.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/sueca/SuecaGameMatchScreen.h"
#include "mobile/sueca/SuecaPoints.h"
#include "mobile/utils/ResourceBundle.h"

#include <set>

namespace kelmora::sueca {

using namespace tricks;

namespace {

constexpr std::size_t HAND_SIZE = 10;
constexpr int POOR_HAND = 10;
constexpr int WINNING_TOTAL = 4;

constexpr Seconds TRUMP_SHOWN = 1.5s;
constexpr Seconds TRUMP_PAUSE = 1s;
constexpr Seconds TRUMP_TO_HAND = 0.5s;
constexpr Seconds REVEAL = 1s;
constexpr Seconds REVEALED_FOR = 3s;
constexpr Seconds PANEL_SHOWN = 6s;

/// From the seat's anchor to a card of a hand that is laid open.
Point revealOffset(Seat seat, int index) {
    switch (seat) {
    case Seat::North: return {100 - 50.0 * index, 0};
    case Seat::South: return {60.0 * index, -40};
    // East and West run in opposite directions: ten cards reach from -200 to 250 for East, and
    // from 200 to -250 for West.
    case Seat::East: return {0, -200 + 50.0 * index};
    case Seat::West: return {0, 200 - 50.0 * index};
    }
    return {};
}

} // namespace

SuecaGameScreen::SuecaGameScreen(const TableSetup& setup)
    : TeamGameScreen(setup, {.southStep = 60, .sideStep = 25, .spreads = false}) {}

void SuecaGameScreen::setUp() {
    TeamGameScreen::setUp();
    // The end of a match and of the game use this panel without a null check, so setUp has to run
    // before either.
    matchScreen_ = make<SuecaGameMatchScreen>(*this);
}

void SuecaGameScreen::registerCalls(CallTable& calls) {
    TeamGameScreen::registerCalls(calls);
    calls.add("distributeSueca", this, &SuecaGameScreen::distributeSueca);
    calls.add("distributeTrunfo", this, &SuecaGameScreen::distributeTrunfo);
    calls.add("onLessThanTenPoints", this, &SuecaGameScreen::onLessThanTenPoints);
    calls.add("setMatchPointsValue", &marks_, &SuecaMarks::setMatchPointsValue);
    // The flag must arrive after the deal has begun, which clears it, and before endMatch, which
    // reads it.
    calls.add("setBandeirada", [this] { deal_.isBandeirada = true; });
    calls.add("refreshTrunfo", [this](const std::string& id) {
        for (Clip* part : marks_.restoreTrump(cardSuit(id)))
            cards.fadeIn(*part);
    });
}

// The deal

void SuecaGameScreen::beginDistribution() {
    // This also makes the next first turn wait again. A position held in firstCurrentPlayer_ lies
    // outside the struct and survives the reset.
    deal_ = {};
    // One member of each side is enough, because the points are written by side and not by seat.
    for (const Seat member : {Seat::South, Seat::East})
        marks_.setTeamPoints(member, 0);
    TeamGameScreen::beginDistribution();
}

void SuecaGameScreen::distributeSueca(const Position& position, const Ids& ids) {
    const Seat seat = seatNamed(position);
    // Only the first hand of a deal sets this; handPointsHint later compares it with South.
    if (!deal_.firstPos)
        deal_.firstPos = seat;
    // The deck's last card is the trump.
    Moves moves = cards.deal(seat, ids, true, 1);
    if (seat == Seat::South) {
        // Counted from the whole hand rather than from the ids just received, so a repeated call
        // replaces the sum instead of adding to it.
        deal_.southHandPoints = cardPoints(idsOf(cards.hand(seat)));
        southHand.setEnabled(true);
        // The hint starts with the move of the tenth card. A batch of fewer than ten moves sets
        // none here; distributeTrunfo does so if South receives the trump.
        if (moves.size() >= HAND_SIZE)
            moves[HAND_SIZE - 1].onStart(handPointsHint());
    }
    animTimeline.append(moves);
}

void SuecaGameScreen::distributeTrunfo(const Position& position, const std::string& id) {
    const Seat seat = seatNamed(position);
    // The size before the draw is the index just past the cards already held: with nine cards it
    // is 9.
    const int slot = static_cast<int>(cards.hand(seat).size());
    const CardRef trump = cards.draw(seat, id);
    if (!trump)
        return;
    // This tween moves nothing: it gives the trump 1.5 seconds face up in the queue before the
    // step with the flight.
    animTimeline.append(tween(TRUMP_SHOWN)).onStart(sound("CardPlaySound")).onStart(own([trump] {
        trump->show();
        trump->face().setFliped(false);
    }));

    Tween flight = cards.flyToHand(trump, seat, slot, TRUMP_TO_HAND, seat == Seat::South).delay(TRUMP_PAUSE);
    // Sorting waits until the trump has landed, whichever seat receives it.
    flight.onEnd(own(&SuecaGameScreen::sortHand));
    if (seat == Seat::South) {
        // The addition must precede handPointsHint, which copies the sum: 5 points and a king as
        // trump are announced as 9.
        deal_.southHandPoints += cardPoints(id);
        flight.onStart(handPointsHint());
    }
    animTimeline.append({flight, marks_.flyTrump(cardSuit(id))});
}

Callback<> SuecaGameScreen::handPointsHint() {
    // Ten points still count as few, but never for the seat that was dealt to first: South with 10
    // gets the message if East was first, and not if South was.
    const bool tooFew = deal_.southHandPoints <= POOR_HAND && deal_.firstPos != Seat::South;
    // The points are copied when the callback is made, so a change of deal_ before it runs does
    // not alter the hint.
    return own([this, points = deal_.southHandPoints, tooFew] { marks_.showPointsOnHand(points, tooFew); });
}

void SuecaGameScreen::onLessThanTenPoints(const Position& position) {
    const Seat seat = seatNamed(position);
    // A copy, so that the reversal below leaves the order of the hand itself alone.
    CardList revealed = cards.hand(seat);
    Moves moves;
    for (int i = 0; i < std::ssize(revealed); ++i)
        moves.push_back(revealed[i]->moveTo(obj("hand_" + position), REVEAL, revealOffset(seat, i)));
    // The other seats' fans run towards their cards' corner index, which must stay uncovered.
    if (seat != Seat::South)
        std::ranges::reverse(revealed);
    // The nickname and the cards are captured now, while restacking and turning the cards wait
    // until this tween starts.
    moves.push_back(tween(REVEALED_FOR).onStart(own([this, revealed, nick = getNickByPosition(position)] {
        restack(revealed);
        for (const CardRef& card : revealed)
            card->face().setFliped(false);
        errorMessage(tr("lessThan10Points", nick));
    })));
    animTimeline.append(moves);
    southHand.letGo();
    // The server may still go through with the deal, and waits for its acknowledgements.
    cards.takeOffFelt();
}

void SuecaGameScreen::handSorted(const Ids& ids) {
    // Once the first turn is out, later sorts stop here and do not reach the base class either.
    if (deal_.isFirstCurrentPlayerSet)
        return;
    TeamGameScreen::handSorted(ids);
    if (isSorted())
        setCurrentPlayerFirstTime();
}

// Tricks

void SuecaGameScreen::setCurrentPlayer(const Position& position) {
    // Before the release a turn is only remembered, and a later one replaces it. A position
    // without a seat is not stored.
    if (deal_.isFirstCurrentPlayerSet)
        TeamGameScreen::setCurrentPlayer(position);
    else if (hasSeat(position))
        firstCurrentPlayer_ = position;
}

void SuecaGameScreen::setCurrentPlayerFirstTime() {
    // The flag is raised before the call, or setCurrentPlayer would store the position again
    // instead of passing it on. A second release does nothing.
    if (!std::exchange(deal_.isFirstCurrentPlayerSet, true))
        setCurrentPlayer(std::exchange(firstCurrentPlayer_, {}));
}

void SuecaGameScreen::showTurn(Seat seat) {
    clocks.hideAll(seat);
    clocks.show(seat);
}

Refusal SuecaGameScreen::refusal(const std::string& id, const Situation& situation) const {
    return followSuit(id, situation);
}

int SuecaGameScreen::capturedPoints(Seat member) const {
    int points = 0;
    // Both partners' piles count: with 21 points captured by South and 14 by North, either seat
    // gives 35.
    for (const Seat seat : SEATS)
        if (isOurSide(seat) == isOurSide(member))
            points += cardPoints(idsOf(cards.captured(seat)));
    return points;
}

void SuecaGameScreen::endTurn(Seat winner) {
    // This empty tween takes its place in the queue before the base class can add its own
    // animations. The points are counted after the base call, from the piles as that call leaves
    // them, and written when the tween ends.
    Tween shown = animTimeline.append(tween(0s));
    TeamGameScreen::endTurn(winner);
    shown.onEnd(own([this, winner, points = capturedPoints(winner)] { marks_.setTeamPoints(winner, points); }));
}

// After a reconnection

void SuecaGameScreen::refreshCaptured(Seat seat, const Ids& ids) {
    TeamGameScreen::refreshCaptured(seat, ids);
    // Counted after the base call, so that the pile just restored is included; the sum is complete
    // once both partners' piles are back.
    marks_.setTeamPoints(seat, capturedPoints(seat));
    marks_.showPoints();
}

void SuecaGameScreen::endRefresh() {
    TeamGameScreen::endRefresh();
    // Passes on a turn remembered during the refresh without waiting for a sort; if the first turn
    // is already out, nothing happens.
    setCurrentPlayerFirstTime();

    // The refresh does not say who led. With several suits on the table a guess could forbid the only legal cards, so
    // the server alone judges that trick.
    std::set<char> suits;
    for (const Seat seat : SEATS)
        if (const CardRef& card = cards.played(seat))
            suits.insert(cardSuit(card->id()));
    // A single suit is taken as the one led. An empty table gives NO_SUIT, just as two or more
    // suits do.
    cards.setFirstSuit(suits.size() == 1 ? *suits.begin() : NO_SUIT);
}

// The end of a hand and of the game

void SuecaGameScreen::endMatch(const Map& gameInfo) {
    const TeamScores scores = TeamScores::read(gameInfo);
    matchScreen_->updateScore(scores, marks_.accumulatedPoints(), deal_.isBandeirada);
    queueTotals(scores.totals);
    const bool gameOver = std::ranges::max(scores.totals) >= WINNING_TOTAL;
    // Either team's total ends the game: at 4 to 2 the last callback stays empty and showAvatars
    // is not requested.
    showMatchPanel(*matchScreen_, {.shown = PANEL_SHOWN},
                   deal_.isBandeirada ? own(&SuecaGameScreen::playBandeirada) : Callback<>(),
                   gameOver ? Callback<>() : own(&SuecaGameScreen::showAvatars));
}

void SuecaGameScreen::playBandeirada() {
    obj("bandeirada").raise();
    obj("bandeirada").gotoAndPlay("start");
    SoundMananger::playSound("SuecaBandeiradaSound");
}

void SuecaGameScreen::hideScreen() {
    TeamGameScreen::hideScreen();
    marks_.hideAll();
}

void SuecaGameScreen::endGame(const Value& gameInfo) {
    matchScreen_->removeFromParent();
    TeamGameScreen::endGame(gameInfo);
    // Done after the base call, so that the zeros are the last scores written here.
    updateScoreboard(0, 0);
}

} // namespace kelmora::sueca
