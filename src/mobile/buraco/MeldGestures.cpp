/*
 * Tells a tap on a meld from a hold by a timer of 0.2 s that starts with the press. A release
 * while it runs is a tap and may request a play; once it has fired, the meld may be spread out,
 * and a release or leave puts it back.
 */
#include "mobile/buraco/MeldGestures.h"

#include "mobile/buraco/Round.h"

namespace kelmora::buraco {
namespace {

constexpr Seconds HOLD = 0.2s;

} // namespace

void MeldGestures::listenTo(Clip& touchBox, Team team, int index) {
    touchBox.onPress(own([this, team, index] { onPress(team, index); }));
    touchBox.onRelease(own(&MeldGestures::onRelease));
    touchBox.on(Pointer::Leave, own(&MeldGestures::onLeave));
}

void MeldGestures::onPress(Team team, int index) {
    if (round_.selection.isSelecting())
        return;
    // A second finger must not leave the first one's meld spread out.
    endPeek();
    pressedTeam_ = team;
    pressedIndex_ = index;
    meldPressTime_.startOnce(HOLD, own([this, team, index] { showingMeld_ = round_.melds.of(team).at(index).peek(); }));
}

void MeldGestures::onRelease(PointerEvent& release) {
    if (meldPressTime_.running()) {
        meldPressTime_.stop();
        if (pressedTeam_ == Team::South && !round_.selection.getSelectedPieces().empty())
            round_.selection.requestPlay("INSERT_MELD", pressedIndex_, release);
    } else {
        endPeek();
    }
}

void MeldGestures::onLeave() {
    // With the timer stopped, a release that follows counts as no tap and plays nothing.
    meldPressTime_.stop();
    endPeek();
}

void MeldGestures::endPeek() {
    // The flag is cleared first, so a leave after a release does not lay the side out twice.
    if (std::exchange(showingMeld_, false))
        round_.melds.returnMeldToPlace(pressedTeam_);
}

} // namespace kelmora::buraco
