/*
 * Puts short-lived clips on a layer, animates them and takes them off again. Every clip starts
 * transparent and deaf to touches, and its removal is tied either to the end of its last tween or
 * to a timer. `showCardPoints` hands its tweens to the caller, whereas the canastra effect and its
 * stars start by themselves.
 */
#include "mobile/buraco/MeldEffects.h"

#include "mobile/buraco/RoundPart.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/sound/SoundMananger.h"
#include "platform/time/RandomSource.h"

namespace kelmora::buraco {
namespace {

constexpr Seconds POINTS_FADE = 0.2s;
constexpr Seconds POINTS_END = 1.5s;
constexpr double POINTS_RISE = 10;

constexpr Seconds EFFECT_RISE_TIME = 0.8s;
constexpr Seconds EFFECT_SHOWN = 2.3s;
constexpr Seconds EFFECT_SHOWN_BRIEFLY = 1s;
constexpr Seconds EFFECT_FADE = 0.3s;
constexpr double EFFECT_RISE = 35;
constexpr double EFFECT_SINK = 10;
constexpr Color LOSS_COLOR = 0xFF0000;

constexpr Seconds STAR_TIME = 0.8s;
constexpr Seconds STARS_SHOWN = 2.5s;

struct Star {
    Point offset;
    int frame;
};

constexpr std::array<Star, 9> STARS{{{{-10, 50}, 1},
                                     {{5, 5}, 1},
                                     {{50, 10}, 1},
                                     {{110, 30}, 1},
                                     {{175, -20}, 1},
                                     {{20, 30}, 2},
                                     {{145, 5}, 2},
                                     {{45, 65}, 3},
                                     {{170, 45}, 3}}};

Clip& addUnseen(Clip& layer, std::string_view symbol, Point place) {
    // No pointer to the clip is kept here: the layer holds it, and the reference is good until the
    // clip is taken off.
    Clip& clip = layer.addChild(makeClip(symbol));
    clip.setTouchable(false);
    clip.setPosition(place);
    clip.setAlpha(0);
    return clip;
}

Callback<> removalOf(Clip& clip) {
    // Captures a bare reference, so the callback must not run once the clip is gone.
    return clip.own([&clip] { clip.removeFromParent(); });
}

void showCanastraStars(Clip& layer, Point place) {
    RandomSource& random = RandomSource::getInstance();
    for (const auto& [offset, frame] : STARS) {
        Clip& star = addUnseen(layer, "EstrelaCanastra", place + offset);
        star.gotoAndStop(frame);
        star.setScale(0);
        star.setRotation(random.below(180));
        // Random delays keep the stars from moving in step. With draws from 0 to 1, the latest
        // fade starts at 1.5 s and ends at 2.3 s, before the removal at 2.5 s.
        tween(star, STAR_TIME).scale(1).alpha(1).delay(0.5s * random.next());
        tween(star, STAR_TIME).alpha(0).delay(0.5s + 1s * random.next());
        after(STARS_SHOWN, removalOf(star));
    }
}

} // namespace

std::vector<Tween> showCardPoints(Clip& layer, Point place, int points) {
    Clip& popup = addUnseen(layer, "CardPoints", place);
    popup.text("points").setText(points);
    // Both tweens have to be queued, since the popup is removed when the second one ends. The
    // first waits for the card's own move to finish.
    return {tween(popup, POINTS_FADE).alpha(1).y(place.y - POINTS_RISE).delay(CARD_TIME),
            tween(popup, POINTS_FADE).alpha(0).y(place.y).delay(POINTS_END).onEnd(removalOf(popup))};
}

void showCanastraEffect(Clip& layer, Point place, const Announcement& announcement) {
    Clip& effect = addUnseen(layer, "CanastraLimpaEffect2", place);
    // Shifts the effect left if it would pass the right edge. The stars below use the shifted
    // place too, and so stay with it.
    place.x = std::min(place.x, Layout::WIDE_SIDE - effect.width());
    effect.setX(place.x);
    for (const char* field : {"text", "text2"})
        effect.text(field).setText(signedText(announcement.points));
    if (announcement.points < 0)
        effect.text("text").setColor(LOSS_COLOR);

    // The rise takes 0.8 s. A brief effect then vanishes at 1 s without fading, while the other
    // starts to sink and fade at 2.3 s and is gone at 2.6 s.
    tween(effect, EFFECT_RISE_TIME).alpha(1).y(place.y - EFFECT_RISE);
    if (announcement.brief)
        after(EFFECT_SHOWN_BRIEFLY, removalOf(effect));
    else
        tween(effect, EFFECT_FADE).alpha(0).y(place.y + EFFECT_SINK).delay(EFFECT_SHOWN).onEnd(removalOf(effect));
    if (announcement.stars)
        showCanastraStars(layer, place);
    if (!announcement.sound.empty())
        SoundMananger::playSound(announcement.sound);
}

} // namespace kelmora::buraco
