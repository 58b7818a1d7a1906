/*
 * Binds each part to the screen's one `PlayState`, and dims a pressed button briefly before
 * restoring it.
 */
#include "mobile/truco/TrucoPart.h"

#include "mobile/truco/TrucoGameScreen.h"

namespace kelmora::truco {

TrucoPart::TrucoPart(TrucoGameScreen& game) : GamePart(game), state_(game.state) {}

void TrucoPart::showPress(DisplayObject& button) {
    tween(button, 0.1s).alpha(0.6);
    tween(button, 0.1s).alpha(1).delay(0.1s);
}

} // namespace kelmora::truco
