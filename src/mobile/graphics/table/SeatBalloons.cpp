/*
 * Puts a chat line into the balloon at its writer's seat, fades it out after two seconds and opens
 * the chat on a tap.
 */
#include "mobile/graphics/table/SeatBalloons.h"

#include "mobile/graphics/table/GameFinalScreen.h"

namespace kelmora {

namespace {

constexpr Seconds READING_TIME = 2s;
constexpr Seconds FADE = 1s;

} // namespace

// A final screen that is showing has balloons of its own, which go first. The result may be null,
// and show() then drops the line.
Clip* SeatBalloons::balloonOf(const Position& position) const {
    if (table_.finalScreen && table_.finalScreen->parent())
        return table_.finalScreen->find("msg_" + position);
    // A seat that waits in one place and plays in another has a balloon for each.
    if (Clip* waiting = table_.getObj("msg_show_" + position)) {
        const Point avatar = table_.obj(table_.getAvatarName(position)).position();
        // A distance below 1 counts as still in the waiting place.
        if (!table_.gameBegan || (avatar - table_.obj("avatar_show_" + position).position()).length() < 1)
            return waiting;
    }
    return table_.getObj("msg_" + position);
}

void SeatBalloons::show(const Position& position, const std::string& text) {
    Clip* balloon = balloonOf(position);
    if (!balloon || !balloon->find<TextField>("msg"))
        return;
    TextField& field = balloon->text("msg");
    field.setText(text);
    table_.adjustBaloonTextY(field);
    balloon->onTap(own(&SeatBalloons::openChat));
    balloon->show();
    balloon->raise();

    // The fade of an earlier line would otherwise go on and hide this one too soon.
    stopTweens(*balloon);
    balloon->setAlpha(1);
    tween(*balloon, FADE).alpha(0).delay(READING_TIME).onEnd(balloon->own([balloon] {
        balloon->hide();
        balloon->setAlpha(1);
    }));
}

void SeatBalloons::openChat(PointerEvent& tap) {
    tap.currentTarget->hide();
    table_.openChat();
}

} // namespace kelmora
