/*
 * Runs the Truco table as the server's calls direct it, passing cards, raises and signs to the
 * parts that handle them. A named turn sets `state.isMe` at once, while `state.isMyturn` waits for
 * the end of the light's animation, and the user's cards are laid out by the latter. A finished
 * game is held for two seconds before `endGameTruco` clears the table; a new deck or deal runs it
 * early, before laying down anything of its own.
 */
#include "mobile/truco/TrucoGameScreen.h"

#include "mobile/game/GameType.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/graphics/table/TurnLights.h"
#include "mobile/sound/SoundMananger.h"

namespace kelmora::truco {

namespace {

constexpr Seconds AVATAR_MOVE = 1s;
/// Time to see the last trick, and for the last score to arrive.
constexpr Seconds FINAL_SCREEN_DELAY = 2s;

} // namespace

// A game type other than TRUCOMINEIRO is played as Paulista.
TrucoGameScreen::TrucoGameScreen(const TableSetup& setup)
    : GameScreen(setup), variant(gameType == GameType::TRUCOMINEIRO ? Variant::Mineiro : Variant::Paulista) {
    traits.logoWidth = 200;
}

void TrucoGameScreen::setUp() {
    GameScreen::setUp();
    setUpScoreboard().hide();
    input.setUp();
    raises.setUp();
    signs.setUp();
    makeChairsAnimations();
}

void TrucoGameScreen::registerCalls(CallTable& calls) {
    GameScreen::registerCalls(calls);
    calls.add("createDeck", [this] {
        // The old game goes first, since clearing it empties the table and would take the new deck
        // along.
        endGameTruco();
        cards.createDeck();
    });
    cards.registerCalls(calls);
    raises.registerCalls(calls);
    calls.add("signsMappingAcquired", &signs, &Signs::signsMappingAcquired);
    calls.add("playerSign", &signs, &Signs::playerSign);
    calls.add("updateScore", [this](int ours, int theirs, int handValue) {
        scoreboard->updateScore(ours, theirs);
        scoreboard->updateTrucoValue(handValue);
    });
    const auto setElevenHand = [this](bool eleven) {
        state.isInElevenHand = eleven;
        initStuffFirstDist();
    };
    calls.add("setElevenHand", setElevenHand, true);
}

bool TrucoGameScreen::isInIronHand() const {
    return isIronHand(variant, scoreboard->getScores());
}

void TrucoGameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) {
    scoreboard->setTeamPlayer(position, nick);
    if (Avatar* seat = seats().avatarAt(position))
        seat->gotoAndStop("buraco");
    GameScreen::enterPlayer(position, nick, avatar);
}

void TrucoGameScreen::beginDistribution() {
    // This may set `firstDist_` again, so it must run before the test below for the deal to open
    // the table anew.
    endGameTruco();
    cards.beginHand();
    raises.beginHand();
    hand.open();
    if (firstDist_) {
        resetScoreboard();
        initStuffFirstDist();
    } else {
        animTimeline.call(own(&TrucoGameScreen::resetScoreboard), 0.1s);
    }
    GameScreen::beginDistribution();
}

void TrucoGameScreen::resetScoreboard() {
    scoreboard->resetScoreboard(variant == Variant::Mineiro);
}

// Clearing `firstDist_` here keeps a deal that follows `setElevenHand` from queuing the opening
// again. The scoreboard and the pile appear when the zoom ends, the faces after the avatars have
// moved.
void TrucoGameScreen::initStuffFirstDist() {
    firstDist_ = false;
    signs.hidePanel();
    animTimeline.append(zoomTableIn()).onStart(sound("ZoomInSound")).onEnd(own(&TrucoGameScreen::onTableCompleted));
    animTimeline.append(moveAvatars("avatar_mini_", AVATAR_MOVE));
    animTimeline.call(own([this] { signs.showFaces(true); }));
    SoundMananger::stopLoop();
}

void TrucoGameScreen::onTableCompleted() {
    scoreboard->show();
    if (firstGame_) {
        scoreboard->openHalfScoreBoard();
        signs.slidePanel(true);
    } else {
        // Only a later game inherits a light. In the first, one that shows is the turn of a re-entry.
        toggleCurrentPlayerLights(false);
    }
    cards.showPile();
}

void TrucoGameScreen::setCurrentPlayer(const Position& position) {
    if (!hasSeat(position))
        return;
    // The turn takes its number now, but `shownTurn_` gets it only when the timeline arrives here.
    // If turns 5, 6 and 7 are named in quick succession, the light of 5 finds 5 against 7 and is
    // known to be out of date.
    animTimeline.call(own([this, turn = ++turn_] { shownTurn_ = turn; }));
    GameScreen::setCurrentPlayer(position);
    state.isMe = position == myPlayerPos;
    raises.onTurnAnnounced(state.isMe);
    if (state.isMe && state.distributing)
        input.endDealing();
}

void TrucoGameScreen::onCurrentPlayerAnimEnd(const Position& position, bool forceShowLight) {
    state.isMyturn = position == myPlayerPos;
    // The server may have played for the user before his light came on, and may even have come round to him again.
    if (!state.isMyturn || (state.isMe && shownTurn_ == turn_))
        followTurn();
    if (!state.isMyturn)
        input.allowPlay(false);
    cards.forgetPendingPlay();
    GameScreen::onCurrentPlayerAnimEnd(position, forceShowLight);
    if (state.isInElevenHand)
        raises.hideButton();
    // The turn change has put out the light that counts down the user's decision.
    if (hand.layout() == HandLayout::Answer)
        lights().light(myPlayerPos)->show();
}

void TrucoGameScreen::followTurn() {
    if (state.distributing || state.myTeamIsInElevenHand || hand.layout() == HandLayout::Answer)
        return;
    // `Waiting` is not shown again when it is already up, as that would start the cards' move
    // over.
    if (state.isMyturn && !state.waitingElevenHandResponse)
        input.beginTurn();
    else if (!state.isMyturn && !state.inTruco && hand.layout() != HandLayout::Waiting)
        hand.show(HandLayout::Waiting);
}

void TrucoGameScreen::hidePlayTime() {
    // The countdown is paused, not hidden, while a question is open or the user has the turn
    // against bots.
    if (hand.layout() == HandLayout::Answer || (state.isMyturn && isPlayingWithBots()))
        lights().pausePlayTimer();
    else
        GameScreen::hidePlayTime();
}

void TrucoGameScreen::endGame(const Value& gameInfo) {
    endedGame_ = gameInfo;
    resultTimer_.startOnce(FINAL_SCREEN_DELAY, own(&TrucoGameScreen::endGameTruco));
}

void TrucoGameScreen::endGameTruco() {
    if (!endedGame_)
        return;
    // Taking the result out makes a second run do nothing, as when the timer fires after a new
    // deal has already shown it.
    const Value gameInfo = *std::exchange(endedGame_, std::nullopt);
    firstDist_ = true;
    firstGame_ = gameBegan = false;
    raises.endGame();
    input.allowPlay(false);
    cards.clear();
    // Assigned in place, because the parts hold references to this very object. `distributing`
    // returns to true.
    state = {};

    // Read before the reset below, or the final screen would show 0 to 0.
    const auto names = scoreboard->getTeamNames();
    const auto totals = scoreboard->getScores();
    resetScoreboard();
    scoreboard->updateScore(0, 0);
    showFinalScreen({names[0], names[1], totals[0], totals[1]});
    GameScreen::endGame(gameInfo);
}

void TrucoGameScreen::onGameEnded() {
    // `endGameTruco` cleared this flag, so if it is set, another game has begun and the table must
    // stay up.
    if (gameBegan)
        return;
    hand.clip().hide();
    toggleCurrentPlayerLights(false);
    scoreboard->hide();
    signs.showFaces(false);
    moveAvatars("avatar_show_", AVATAR_MOVE);
    zoomTableOut();
    GameScreen::onGameEnded();
}

} // namespace kelmora::truco
