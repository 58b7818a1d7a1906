/*
 * Shows raises and answers as balloons on two clocks: a raise flies on tweens of its own that
 * start at once, while answers and fades are appended to the table's timeline and wait their turn
 * there. The balloon of another seat's raise is kept in trucoBallons_ until fadeCalls or
 * removeCalls empties that list. The user's own balloon never enters the list and fades by itself.
 */
#include "mobile/truco/CallBalloons.h"

#include "mobile/sound/SoundMananger.h"

namespace kelmora::truco {

namespace {

constexpr Seconds FLIGHT_IN = 0.3s;
constexpr Seconds IN_THE_MIDDLE = 1.6s;
constexpr Seconds FLIGHT_BACK = 0.7s;
constexpr Seconds FADE = 0.4s;
constexpr Seconds ANSWER_SHOWN = 1s;

struct Shout {
    /// Followed by "Ballon" it names the drawing, and by "VoiceSound" the voice.
    std::string word;
    std::string sound;
};

// Level 10 gives "DezBallon" and "DezVoiceSound" but shares its effect with 9. An unlisted level
// still gets the "Truco" drawing and voice; its empty sound makes showCall skip the effect.
Shout shoutOf(int level) {
    switch (level) {
    case 3:
    case 4: return {"Truco", "Truco3Sound"};
    case 6: return {"Seis", "Truco6Sound"};
    case 9: return {"Nove", "Truco9Sound"};
    case 10: return {"Dez", "Truco9Sound"};
    case 12: return {"Doze", "Truco12Sound"};
    default: return {"Truco", ""};
    }
}

} // namespace

void CallBalloons::showCall(const Position& seat, int level, Callback<> onVoice, Callback<> onEnd) {
    const Shout shout = shoutOf(level);
    if (!shout.sound.empty())
        SoundMananger::playSound(shout.sound);

    const Clip& home = table_.obj("truco_ballon_" + seat);
    const auto balloon = makeClip(shout.word + "Ballon");
    balloon->setTouchable(false);
    table_.gameScreen->addChild(balloon).placeLike(home);
    tween(*balloon, FLIGHT_IN)
        .like(table_.obj("truco_middle"))
        .ease(Ease::Linear)
        .onEnd(table_.sound(shout.word + "VoiceSound"))
        .onEnd(std::move(onVoice));
    // The way back is a second tween on the same clip, so its delay has to cover the first: 0.3 +
    // 1.6 = 1.9 s after the shout it turns back and onEnd runs.
    Tween back = tween(*balloon, FLIGHT_BACK).like(home).ease(Ease::Linear).delay(FLIGHT_IN + IN_THE_MIDDLE);
    back.onStart(std::move(onEnd));

    if (seat != table_.myPlayerPos)
        return trucoBallons_.push_back(balloon);
    // The fade waits 0.3 + 1.6 + 0.7 = 2.6 s, until the balloon is home again.
    tween(*balloon, 0.2s).alpha(0).delay(FLIGHT_IN + IN_THE_MIDDLE + FLIGHT_BACK).onEnd(own([balloon] {
        balloon->removeFromParent();
    }));
}

void CallBalloons::showAnswer(const Position& seat, bool ranAway) {
    Clip& balloon = table_.obj("ballon_" + seat);
    const char* sound = !ranAway          ? "AcceptTrucoSound"
                        : seat == "NORTH" ? "OpponentGiveupTrucoSound"
                                          : "GiveupTrucoSound";
    // Done now and not in the queued step, so that the fade has an invisible balloon to start
    // from.
    balloon.setAlpha(0);
    table_.animTimeline.append(tween(balloon, FADE).alpha(1))
        .onStart(table_.sound(sound))
        .onStart(own([&balloon, ranAway] {
            balloon.gotoAndStop(ranAway ? 2 : 1);
            balloon.child(ranAway ? "run" : "accept").gotoAndPlay(1);
            balloon.show();
            balloon.raise();
        }));
    table_.animTimeline.append(tween(balloon, FADE).alpha(0).delay(ANSWER_SHOWN));
}

void CallBalloons::fadeCalls() {
    std::vector<Tween> fades;
    // The list is emptied before the fades are queued, so a second call finds nothing to fade
    // twice. Each closure holds its balloon until it has left the screen.
    for (const auto& balloon : std::exchange(trucoBallons_, {}))
        fades.push_back(
            tween(*balloon, FADE).alpha(0).ease(Ease::Linear).onEnd(own([balloon] { balloon->removeFromParent(); })));
    table_.animTimeline.append(fades);
}

void CallBalloons::removeCalls() {
    for (const auto& balloon : std::exchange(trucoBallons_, {}))
        balloon->removeFromParent();
}

} // namespace kelmora::truco
