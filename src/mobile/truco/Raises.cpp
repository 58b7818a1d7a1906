/*
 * Handles raises and the hand of eleven, from the server's calls to the user's answer. trucoCalled
 * starts a balloon, and only when an opponent's balloon turns back does askUser put up the
 * question with its timer; a hand of eleven asks the same question without a balloon. An answer
 * may come from the buttons, the timer or the server, so closing steps must bear being run when
 * nothing is open. state_.askTruco marks a raise without an answer, state_.inTruco that the user
 * has to answer first, and CardInput reads both before a play.
 */
#include "mobile/truco/Raises.h"

#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/TurnLights.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/truco/TrucoGameScreen.h"

namespace kelmora::truco {

namespace {

constexpr int PLAY_TIME_MS = 20'000;
constexpr int AWAY_TIME_MS = 2'000;
constexpr Seconds BUTTON_FADE = 0.5s;
/// Below this the button is not seen yet, so a tap on it is an accident.
constexpr double MIN_BUTTON_ALPHA = 0.2;

} // namespace

void Raises::setUp() {
    button().onTap(own(&Raises::onTrucoButtonPressed));
}

void Raises::registerCalls(CallTable& calls) {
    calls.add("trucoCalled", this, &Raises::trucoCalled);
    calls.add("trucoAccepted", this, &Raises::trucoAccepted);
    calls.add("trucoAnswered", this, &Raises::trucoAnswered, Value());
    calls.add("runawayTruco", this, &Raises::runawayTruco);
    calls.add("elevenHand", this, &Raises::elevenHand);
    calls.add("elevenHandAccepted", [this](bool /*opponent*/) { elevenHandAccepted(); });
}

void Raises::beginHand() {
    withdrawQuestion();
    settleCall();
    trucoLevel_ = 1;
    // Left true, it would keep the button from the user in the new hand on account of a raise in
    // the old one.
    trucoRunning_ = false;
    setButtonFrame(1);
}

void Raises::endGame() {
    // Comes first, or a balloon still in flight could open a question after the game has ended.
    pendingCall_.cancelCallbacks();
    withdrawQuestion();
    balloons_.removeCalls();
    hideButton();
}

// The button

void Raises::setButtonFrame(int frame) {
    button().gotoAndStop(frame);
    // A frame without this text field is allowed; then only the picture changes.
    if (auto* value = button().find<TextField>("trucoValue"))
        value->setText(std::to_string(raiseOnFrame(game_.variant, frame)) + "+");
}

void Raises::onTurnAnnounced(bool toUser) {
    // Until a raise is accepted either team may raise; afterwards only the team that did not make
    // the last one. If our raise was accepted, trucoRunning_ is true and opponentAskTruco_ false,
    // so the button stays away until the opponents have raised in turn.
    const bool mayRaise =
        toUser && (!trucoRunning_ || opponentAskTruco_) && trucoLevel_ != HIGHEST_CALL && !state_.myTeamIsInElevenHand;
    button().setVisible(mayRaise);
    if (!mayRaise)
        return;
    // While the button fades in, onTrucoButtonPressed ignores taps below MIN_BUTTON_ALPHA.
    button().setAlpha(0);
    timeline().append(tween(button(), BUTTON_FADE).alpha(1));
}

// Calls

void Raises::trucoCalled(int level, bool opponent, const std::string& nick) {
    opponentAskTruco_ = opponent;
    const Position seat = table_.getPosition(nick);
    if (seat.empty())
        return;
    state_.askTruco = true;
    trucoLevel_ = level;
    hideButton();
    // There may be no raise above this level, and then the button keeps its frame.
    if (const auto frame = raiseFrameAfter(game_.variant, level))
        setButtonFrame(*frame);
    // The partner has raised in the user's place.
    if (!opponent)
        withdrawQuestion();

    // A raise can be the answer to a raise. Steps left over from the former call would open the
    // question while the new balloon is still on its way.
    pendingCall_.cancelCallbacks();
    // The table's own() would outlast an answer, and these must not outlast the table's closing either.
    const auto whilePending = [this](auto step) { return own([due = Callback<>(pendingCall_.own(step))] { due(); }); };
    balloons_.showCall(seat, level, whilePending([opponent] {
                           if (opponent)
                               SoundMananger::playLoop("WaitingForTrucoLoopSound");
                       }),
                       whilePending([this, opponent] { onCallShown(opponent); }));
}

void Raises::onCallShown(bool opponent) {
    if (!opponent)
        return;
    table_.lights().stopOtherPlayersTimer();
    askUser();
    // Shown at once and without a fade: the user may answer a raise with a higher one, unless this
    // was the highest. The alpha is set because onTurnAnnounced may have left it at 0.
    button().setAlpha(1);
    button().setVisible(trucoLevel_ != HIGHEST_CALL);
    SoundMananger::playLoop("OpponentTrucoLoopSound");
}

void Raises::settleCall() {
    // The loop is stopped only if a call was open, since beginHand comes here without one as well.
    if (std::exchange(state_.askTruco, false))
        SoundMananger::stopLoop();
    pendingCall_.cancelCallbacks();
    balloons_.fadeCalls();
}

void Raises::trucoAccepted(int value) {
    table_.scoreboard->updateTrucoValue(value);
    trucoRunning_ = true;
    withdrawQuestion();
    hideButton();
    // withdrawQuestion may have paused the timer, so a user who is on turn gets the light back
    // after it, with a full 20 s if a play timer exists. The qualified name runs GameScreen's own
    // version and no override.
    if (state_.isMe) {
        table_.GameScreen::setCurrentPlayer(table_.myPlayerPos);
        if (table_.lights().hasPlayTimer())
            table_.showPlayTime(PLAY_TIME_MS);
    }
    settleCall();
}

void Raises::trucoAnswered(const std::string& answer, const std::optional<std::string>& nick) {
    const Position seat = nick ? table_.getPosition(*nick) : "";
    // The user needs no balloon for an answer of their own, and a raise is announced by
    // trucoCalled. Without a nick there is no seat to show it at.
    if (!seat.empty() && seat != table_.myPlayerPos && answer != "RAISE")
        balloons_.showAnswer(seat, answer == "RUNAWAY");
}

void Raises::runawayTruco() {
    if (std::exchange(state_.waitingElevenHandResponse, false))
        SoundMananger::stopLoop();
    withdrawQuestion();
    settleCall();
    // With no seat named as best, all cards on the felt leave as losers; false keeps the trick
    // lights as they are.
    game_.cards.endTurnTied({}, false);
}

// The hand of eleven

void Raises::elevenHand(bool opponent) {
    state_.isInElevenHand = state_.waitingElevenHandResponse = true;
    SoundMananger::playLoop("ElevenHandLoopSound");
    game_.input.allowPlay(false);
    hideButton();
    if (opponent)
        return;
    // Set here and not in askUser, so that no card can be dropped during the 0.2 s before the
    // question.
    state_.myTeamIsInElevenHand = state_.inTruco = true;
    coverPartnersCards(false);
    // An answer that arrives before this step clears myTeamIsInElevenHand, and the question is
    // then never opened.
    timeline().call(own([this] {
                        if (!state_.myTeamIsInElevenHand)
                            return;
                        askUser();
                        // No shout has announced this one, and the cards just dealt lay there.
                        for (const char* name : {"accept_button", "runaway_button"})
                            Dialogs::ignoreBefore(Dialogs::onceNoticed(), game_.hand.clip().child(name));
                    }),
                    0.2s);
}

void Raises::elevenHandAccepted() {
    table_.scoreboard->updateTrucoValue(elevenHandValue(game_.variant));
    // isInElevenHand is left set, so onTrucoButtonPressed goes on refusing raises after the
    // acceptance.
    state_.inTruco = state_.waitingElevenHandResponse = false;
    game_.input.allowPlay(true);
    table_.propagateMethod("onScreenReady");
    coverPartnersCards(true);
    playOn();
}

void Raises::coverPartnersCards(bool covered) {
    for (const CardRef& card : game_.cards.of("NORTH"))
        card->setFliped(covered);
}

// The user's answer

bool Raises::isAsking() const {
    // The layout itself is the record of an open question: showing any other layout counts as
    // closing it.
    return game_.hand.layout() == HandLayout::Answer;
}

void Raises::askUser() {
    state_.inTruco = true;
    game_.hand.show(HandLayout::Answer);
    Clip& hand = game_.hand.clip();
    hand.child("accept_button").onTap(own(&Raises::onAcceptButtonPressed));
    hand.child("runaway_button").onTap(own(&Raises::onRunaway));
    for (const char* name : {"accept_button", "runaway_button"})
        Feedback::addFeedback(hand.child(name));

    // Letting the time run out is the same as running away. A user who is away gets 2 s instead of
    // 20.
    table_.displayTimer(table_.isAway() ? AWAY_TIME_MS : PLAY_TIME_MS, own(&Raises::onRunaway));
    Clip& light = *table_.lights().light(table_.myPlayerPos);
    light.show();
    light.setAlpha(1);
}

void Raises::closeQuestion() {
    state_.myTeamIsInElevenHand = false;
    game_.hand.show(state_.isMyturn ? HandLayout::Play : HandLayout::Waiting);
    hideButton();
    TurnLights& lights = table_.lights();
    lights.pausePlayTimer();
    // On the user's own turn the light stays on and only the time goes; otherwise askUser had lit
    // it just for the question.
    if (state_.isMyturn)
        table_.hidePlayTime();
    else
        lights.light(table_.myPlayerPos)->hide();
    SoundMananger::stopLoop();
}

void Raises::playOn() {
    closeQuestion();
    // Does nothing in one case: the seat on turn is the user's but isMe is false, because
    // throwCard has already played the card.
    if (state_.isMe || table_.currentPlayerPosition != table_.myPlayerPos)
        table_.lights().onLightShown(table_.currentPlayerPosition, true);
}

void Raises::withdrawQuestion() {
    if (isAsking())
        closeQuestion();
    // Cleared even if no question is open: in a hand of eleven both flags are set before askUser
    // runs, and clearing them calls the queued question off.
    state_.inTruco = state_.myTeamIsInElevenHand = false;
}

void Raises::onAcceptButtonPressed() {
    // inTruco is not cleared here, so canDrop refuses cards until a later call such as
    // trucoAccepted ends the answer mode.
    coverPartnersCards(true);
    table_.propagateMethod("onTrucoButtonClicked", {"ACCEPT"});
    playOn();
}

void Raises::onRunaway() {
    // The timer can run out after the question has been closed; nothing may be sent then.
    if (!isAsking())
        return;
    table_.propagateMethod("onTrucoButtonClicked", {"RUNAWAY"});
    withdrawQuestion();
}

void Raises::onTrucoButtonPressed() {
    if (button().alpha() < MIN_BUTTON_ALPHA || state_.isInElevenHand)
        return;
    showPress(button());
    table_.propagateMethod("onTrucoButtonClicked", {"RAISE"});
    // A raise may also be the answer to an open question, which playOn closes along with its
    // timer.
    state_.inTruco = false;
    playOn();
}

} // namespace kelmora::truco
