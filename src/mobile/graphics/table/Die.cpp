/*
 * Keeps a die tumbling by restarting the roll at its last frame, until showFace stops it on a
 * face, and pulses its glow on demand.
 */
#include "mobile/graphics/table/Die.h"

#include "platform/art/SymbolClass.h"
#include "platform/time/RandomSource.h"

namespace kelmora {

namespace {

const SymbolClass<Die> dieSymbol{"Die"};

constexpr Seconds PULSE = 0.6s;

} // namespace

void Die::setUp() {
    onFrame(totalFrames(), own(&Die::roll));
}

void Die::turnAtRandom() {
    setRotation(RandomSource::getInstance().next() * 360);
}

void Die::setInviting(bool inviting) {
    Clip& glow = child("highlight");
    // Stopping the old pulse first keeps two from running at once.
    pulse_.stop();
    glow.setVisible(inviting);
    glow.setAlpha(1);
    if (inviting)
        pulse_ = tween(glow, PULSE).alpha(0.35).ease(Ease::SineInOut).repeat(Tween::FOREVER, true);
}

} // namespace kelmora
