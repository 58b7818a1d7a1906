/*
 * Offers a button for each mode and, once faded in, a countdown. A press and the end of the
 * countdown both go through `gameModeSelected`, which shuts off the other ways to choose before it
 * reports the mode.
 */
#include "mobile/buraco/GameDurationSelect.h"

#include "platform/anim/Timeline.h"

#include <array>

namespace kelmora::buraco {
namespace {

constexpr int ONE_HAND = 1;
constexpr std::array MODES{ONE_HAND, 2000, 3000};
constexpr int SECONDS_TO_CHOOSE = 10;
constexpr Seconds FADE = 0.5s;

} // namespace

GameDurationSelect::GameDurationSelect(Timeline& timeline, Callback<int> onChosen)
    : Clip("BuracoGameDurationSelect"), timeline_(timeline), onChosen_(std::move(onChosen)) {}

void GameDurationSelect::setUp() {
    for (const int mode : MODES) {
        // The mode is part of the child's name, so a new entry in `MODES` needs a matching button
        // in the clip, as 2000 needs "button2000".
        Clip& button = child("button" + std::to_string(mode));
        button.setHandCursor(true);
        button.onPress(own([this, mode] { gameModeSelected(mode); }));
    }
    setAlpha(0);
    timeline_.append(tween(*this, FADE).alpha(1)).onEnd(own([this] {
        countdown_.start(text("secondsLeft"), "youHaveToSelect", SECONDS_TO_CHOOSE,
                         own([this] { gameModeSelected(ONE_HAND); }));
    }));
}

void GameDurationSelect::gameModeSelected(int mode) {
    // This silences the buttons, and keeps the countdown from starting after a choice during the fade.
    cancelCallbacks();
    countdown_.stop();
    // Made after `cancelCallbacks`, so this callback is not among those cancelled.
    timeline_.append(tween(*this, FADE).alpha(0)).onEnd(own([this] { removeFromParent(); }));
    onChosen_(mode);
}

} // namespace kelmora::buraco
