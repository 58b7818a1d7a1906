/*
 * Shows and hides a seat's die, its bonus and its "+1", and hands a throw over to the one big die
 * that the seats share. A throw goes through showDie, roll, land and straighten, and
 * animateHideDice then takes it away. The calls start their effects at once, so the caller has to
 * time them.
 */
#include "mobile/parchis/SeatDice.h"

#include "mobile/graphics/table/Die.h"

namespace kelmora::parchis {

namespace {

constexpr Seconds POP = 0.3s;
constexpr Seconds STRAIGHTEN = 0.2s;
constexpr Seconds STRAIGHTEN_DELAY = 0.1s;

// Stopping a running popOut matters, as its end would hide the clip again.
void popIn(Clip& clip) {
    stopTweens(clip);
    clip.show();
    clip.setScale(0);
    tween(clip, POP).scale(1).ease(Ease::BackOut);
}

} // namespace

Die& SeatDice::bigDie() const {
    return table_.obj<Die>("dado");
}

Die& SeatDice::dieOf(const Position& seat) const {
    return display(seat).child<Die>("dado");
}

void SeatDice::popOut(Clip& clip) {
    if (!clip.visible())
        return;
    stopTweens(clip);
    tween(clip, POP).scale(0).ease(Ease::QuadIn).onEnd(own([&clip] { clip.hide(); }));
}

void SeatDice::clear() {
    land(Die::FACES);
    bigDie().hide();
    for (const Position& seat : table_.directions) {
        dieOf(seat).setInviting(false);
        display(seat).hide();
        plus(seat).hide();
    }
}

void SeatDice::showDie(const Position& seat, int face, bool inviting) {
    bigDie().hide();
    display(seat).child("bonus").hide();
    waitingFace_ = face;
    dieOf(seat).showFace(face);
    dieOf(seat).setInviting(inviting);
    dieOf(seat).show();
    popIn(display(seat));
}

void SeatDice::shake() {
    dieOf(table_.myPlayerPos).roll();
}

// Shaking is not yet the throw, so the face that showDie set comes back.
void SeatDice::stopShaking() {
    dieOf(table_.myPlayerPos).showFace(waitingFace_);
}

void SeatDice::roll(const Position& seat) {
    dieOf(seat).stop();
    dieOf(seat).setInviting(false);
    // Only the die is hidden, not the display around it, which animateHideDice needs visible to
    // shrink it.
    dieOf(seat).hide();
    bigDie().setPosition(table_.obj("dado_" + seat).position());
    bigDie().turnAtRandom();
    bigDie().show();
    bigDie().roll();
}

void SeatDice::land(int face) {
    bigDie().showFace(face);
}

Tween SeatDice::straighten() const {
    return tween(bigDie(), STRAIGHTEN).rotation(0).delay(STRAIGHTEN_DELAY);
}

void SeatDice::showBonus(const Position& seat, int tiles) {
    bigDie().hide();
    dieOf(seat).hide();
    display(seat).text("bonus.label").setText('+' + std::to_string(tiles));
    display(seat).child("bonus").show();
    popIn(display(seat));
}

void SeatDice::showPlus(const Position& seat) {
    popIn(plus(seat));
}

void SeatDice::hidePlusAnimation(const Position& seat) {
    popOut(plus(seat));
}

void SeatDice::animateHideDice(const Position& seat) {
    // The big die is not part of the seat's display, so its face passes to the seat's die, which
    // shrinks along with the display. After a bonus the big die is already hidden and this is
    // skipped.
    if (bigDie().visible()) {
        dieOf(seat).gotoAndStop(bigDie().currentFrame());
        dieOf(seat).show();
        bigDie().hide();
    }
    dieOf(seat).setInviting(false);
    popOut(display(seat));
}

} // namespace kelmora::parchis
