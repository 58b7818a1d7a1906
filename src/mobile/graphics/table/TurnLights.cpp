/*
 * Lights the seat in turn and runs that light down frame by frame. passTurnTo queues fades on the
 * table's timeline; their start and end call hooks of the table, whose base behaviour here resets
 * the light and asks for the timer of another player. The user's own light has a separate timer,
 * started by startPlayTimer, which can be paused. When another player's light has run out, a last
 * timer waits before it marks the avatar.
 */
#include "mobile/graphics/table/TurnLights.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/sound/SoundMananger.h"

namespace kelmora {

namespace {

constexpr Seconds FADE = 0.1s;
/// Another player's light runs out this long before the turn does.
constexpr Seconds OTHERS_MARGIN = 5s;
/// The user's runs out this long before, and the clock ticks for the rest.
constexpr Seconds OWN_MARGIN = 8s;
constexpr Seconds BAD_CONNECTION_AFTER = 50s;
constexpr auto TURN_VIBRATION = 300ms;

} // namespace

Clip* TurnLights::light(const Position& position) const {
    return table_.getObj("current_player_" + position);
}

Clip* TurnLights::ownLight() const {
    return light(table_.myPlayerPos);
}

bool TurnLights::isLit(const Clip& lit) const {
    return lit.visible() || (&lit == ownLight() && ownFadeIn_.active());
}

void TurnLights::passTurnTo(const Position& current) {
    // Reset before the fades, or fadeOut would turn Lit into PutOut, the state that lets
    // showPlayTime light the user's seat again.
    ownTurn_ = OwnTurn::None;
    for (const Position& position : table_.directions) {
        Clip* lit = light(position);
        if (!lit)
            continue;
        fadeOut(position);
        if (position != current)
            continue;
        if (position != table_.myPlayerPos)
            lit->gotoAndStop(1);
        fadeIn(position, *lit);
    }
}

void TurnLights::fadeIn(const Position& position, Clip& lit) {
    Tween fade = table_.animTimeline.append(tween(lit, FADE).alpha(1));
    if (&lit == ownLight()) {
        ownFadeIn_ = fade;
        ownTurn_ = OwnTurn::Lit;
    }
    fade.onStart(own([this, position, &lit] { table_.currentPlayerStarted(position, lit); }))
        .onEnd(own([this, position] { table_.onCurrentPlayerAnimEnd(position, false); }));
}

void TurnLights::fadeOut(const Position& position) {
    Clip* lit = light(position);
    if (!lit)
        return;
    lit->setTouchable(false);
    if (lit == ownLight() && ownTurn_ == OwnTurn::Lit)
        ownTurn_ = OwnTurn::PutOut;
    if (isLit(*lit))
        table_.animTimeline.append(tween(*lit, FADE).alpha(0)).onEnd(own([lit] {
            lit->hide();
            // Whole again once hidden, so that showAll, which does not fade, finds it opaque.
            lit->setAlpha(1);
        }));
}

void TurnLights::showAll(bool shown) {
    for (const Position& position : table_.directions)
        if (Clip* lit = light(position)) {
            lit->setTouchable(false);
            lit->setVisible(shown);
        }
}

void TurnLights::onLightStarted(const Position& position, Clip& lit) {
    if (otherPlayersLight_)
        otherPlayersLight_->hide();
    // stepOtherPlayersLight works on whatever light the pointer names, so the timer stops before
    // the pointer moves to the next seat.
    otherPlayersTimer_.stop();
    lit.show();
    lit.gotoAndStop(1);
    lit.setAlpha(0);

    if (position == table_.myPlayerPos) {
        Screen::vibrate(TURN_VIBRATION);
        SoundMananger::playSound("MyTurnSound");
    } else {
        otherPlayersLight_ = &lit;
    }
}

void TurnLights::onLightShown(const Position& position, bool forceShowLight) {
    if (position == table_.myPlayerPos) {
        if (Clip* mine = light("SOUTH"); mine && forceShowLight && table_.isPlayingWithBots())
            fadeIn(position, *mine);
    } else if (otherPlayersLight_) {
        otherPlayersTimer_.stop();
        otherPlayersLight_->show();
        otherPlayersLight_->setAlpha(1);
        otherPlayersLight_->gotoAndStop(1);
        // The light may have waited on the timeline until after the end, which has stopped the clocks.
        if (!table_.isGameOver())
            table_.createOtherPlayersTimer();
    }
}

bool TurnLights::runDown(Clip& lit, int ticks) const {
    if (!table_.traits.lightsRunDown)
        return false;
    // With 10 frames, 0 ticks show frame 1 and 9 show frame 10, still true; the tenth tick stays
    // on frame 10 and returns false.
    lit.gotoAndStop(std::min(ticks + 1, lit.totalFrames()));
    return ticks < lit.totalFrames();
}

// Needs otherPlayersLight_, which onLightStarted sets. With 30 seconds of play time and 50 frames,
// each step takes (30 - 5) / 50 = 0.5 seconds.
void TurnLights::startOtherPlayersTimer() {
    const int frames = otherPlayersLight_->totalFrames();
    otherPlayersTimer_.start((table_.getDefaultPlaytime() - OTHERS_MARGIN) / frames,
                             own([this] { table_.playLightTime(); }), frames);
}

void TurnLights::stepOtherPlayersLight() {
    // The frame number is one more than the ticks behind it, so passing it as the ticks moves the
    // light on by one frame.
    if (runDown(*otherPlayersLight_, otherPlayersLight_->currentFrame()))
        return;
    otherPlayersTimer_.stop();
    watchConnection();
}

void TurnLights::showPlayTime(int milliseconds) {
    Clip* mine = ownLight();
    if (!mine)
        return;
    mine->gotoAndStop(1);
    table_.displayTimer(milliseconds, {});
    // The end of the last turn's time, which came after the start of this turn, has put out its light.
    if (table_.currentPlayerPosition != table_.myPlayerPos || ownTurn_ != OwnTurn::PutOut)
        return;
    // fadeIn is not used, since its hooks would tell the table of the same turn twice.
    ownTurn_ = OwnTurn::Lit;
    ownFadeIn_ = table_.animTimeline.append(tween(*mine, FADE).alpha(1)).onStart(own([mine] {
        mine->show();
        mine->setAlpha(0);
    }));
}

void TurnLights::startPlayTimer(int milliseconds, Callback<> onRunOut) {
    // An earlier timer stops even if no new one follows. Without a light, or in a TREINO room,
    // nothing starts and onRunOut is dropped.
    playTimer_.stop();
    playTimerPaused_ = false;
    Clip* mine = ownLight();
    if (!mine)
        return;
    mine->gotoAndStop(1);
    if (table_.roomType == "TREINO")
        return;

    // Whole seconds only: 30500 ms gives 30 - 8 = 22 seconds, and less than 10000 ms gives the
    // least span of 1.
    const Seconds span = std::max<Seconds>(Seconds(milliseconds / 1000) - OWN_MARGIN, 1s);
    auto tick = [this, mine, ranOut = false]() mutable {
        // By the ticks: the light starts over when it comes on, which may be well into the turn.
        if (ranOut || runDown(*mine, playTimer_.ticks()))
            return;
        // Latched, so that the loop is started at most once for each timer.
        ranOut = true;
        if (table_.currentPlayerPosition == table_.myPlayerPos && !table_.isGameOver())
            SoundMananger::playLoop("TicTacSound");
    };
    hasPlayTimer_ = true;
    playTimer_.start(span / mine->totalFrames(), own(tick), mine->totalFrames(), std::move(onRunOut));
}

void TurnLights::hidePlayTime() {
    Clip* mine = ownLight();
    if (!hasPlayTimer_ || !mine || !isLit(*mine))
        return;
    playTimer_.stop();
    playTimerPaused_ = false;
    mine->gotoAndStop(1);
    fadeOut(table_.myPlayerPos);
}

void TurnLights::pausePlayTimer() {
    // A second pause finds the timer stopped and must not erase the mark of the first.
    playTimerPaused_ = playTimerPaused_ || playTimer_.running();
    playTimer_.stop();
}

void TurnLights::resumePlayTimer() {
    if (std::exchange(playTimerPaused_, false))
        playTimer_.resume();
}

void TurnLights::watchConnection() {
    // Players on the device have no connection to lose.
    if (QXMESharedController::getInstance().ignoreConnectionErrors)
        return;
    badConnectionTimer_.start(BAD_CONNECTION_AFTER, own(&TurnLights::activatePlayerBadConnection));
}

// The player is looked up when this runs, so the mark goes to whoever is current then; a seat
// without an avatar or a finished game gets none.
void TurnLights::activatePlayerBadConnection() {
    const std::string nick = table_.getNick(table_.currentPlayerPosition);
    Avatar* avatar = nick.empty() ? nullptr : table_.getAvatar(nick);
    if (!avatar || table_.isGameOver())
        return;
    if (!checkCon_)
        checkCon_ = makeClip("CheckConnection");
    // Inside the avatar, so that the mark follows it.
    avatar->addChild(checkCon_).setPosition(-checkCon_->width() / 2, -checkCon_->height() / 2);
    Clip& veil = avatar->child("overlay");
    veil.show();
    veil.setAlpha(0);
    tween(veil, 0.2s).alpha(0.8);
    playerBadCon_ = avatar;
}

void TurnLights::resetPlayerBadConnection() {
    badConnectionTimer_.stop();
    // playerBadCon_ is set only after checkCon_ is made, so the mark exists here. The exchange
    // makes a second call do nothing more.
    if (Avatar* avatar = std::exchange(playerBadCon_, nullptr)) {
        checkCon_->removeFromParent();
        avatar->child("overlay").hide();
    }
}

// Only the clocks stop; the lights stay as they are, and a mark stays until
// resetPlayerBadConnection.
void TurnLights::stopTimers() {
    otherPlayersTimer_.stop();
    playTimer_.stop();
    badConnectionTimer_.stop();
}

} // namespace kelmora
