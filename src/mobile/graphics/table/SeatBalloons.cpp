#include "mobile/graphics/table/SeatBalloons.h"

#include "mobile/graphics/table/GameFinalScreen.h"

namespace kelmora {

namespace {

constexpr Seconds READING_TIME = 2s;
constexpr Seconds FADE = 1s;

} // namespace

void SeatBalloons::show(const Position& position, const std::string& text) {
    const bool ended = table_.finalScreen && table_.finalScreen->parent();
    Clip* balloon = (ended ? *table_.finalScreen : *table_.gameScreen).find("msg_" + position);
    if (!balloon || !balloon->find<TextField>("msg"))
        return;
    TextField& field = balloon->text("msg");
    field.setText(text);
    table_.adjustBaloonTextY(field);
    balloon->onTap(own(&SeatBalloons::openChat));
    balloon->show();
    balloon->raise();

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
