#pragma once

#include "mobile/buraco/Variant.h"
#include "mobile/graphics/component/Card.h"
#include "mobile/graphics/table/GameScreen.h"

namespace kelmora::buraco {

class Round;

/// One flight of a card.
inline constexpr Seconds CARD_TIME = 0.5s;
/// What the server restores after a reconnection stays unseen this long, until all of it has come.
inline constexpr Seconds REFRESH_DELAY = 8s;

/// The base of the pieces of a `Round`. Each owns its callbacks, and all die together with the round's cards, so a
/// callback may refer to any card and any other part.
class RoundPart : public Owner {
protected:
    explicit RoundPart(Round& round);

    Clip& obj(std::string_view name) const { return table_.obj(name); }
    Timeline& timeline() const { return table_.animTimeline; }

    /// Hides children of the layout, whatever the round before left them doing.
    void putAway(std::initializer_list<std::string_view> names) const;

    /// A move to `place` that takes the rotation and scale of `anchor`. It is not queued.
    static Tween flight(DisplayObject& object, const DisplayObject& anchor, Point place, Seconds duration = CARD_TIME);
    static void fadeInRestored(DisplayObject& object) { GameScreen::fadeInRestored(object, REFRESH_DELAY); }
    static void playCardSound();

    Round& round_;
    GameScreen& table_;
    const Variant variant_;
};

} // namespace kelmora::buraco
