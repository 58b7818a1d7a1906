/*
 * Throws a card at the screen, enlarged and turned, and at the end of that move plays the breaking
 * glass with sound and vibration.
 */
#include "mobile/truco/ZapEffect.h"

#include "mobile/sound/SoundMananger.h"

namespace kelmora::truco {

namespace {

constexpr Point IMPACT{566.4, 320};
constexpr Seconds CRACKS_STAY = 1s;

} // namespace

Tween ZapEffect::slam(DisplayObject& card) {
    return tween(card, 0.4s).to(IMPACT).scale(4).rotation(90).onEnd(own(&ZapEffect::breakScreen));
}

void ZapEffect::breakScreen() {
    dismiss(glass_);
    glass_ = makeClip("GlassBreakMovie");
    glass_->setTouchable(false);
    table_.gameScreen->addChild(glass_).gotoAndPlay(1);
    // The fade waits for the whole movie plus `CRACKS_STAY`. The callback holds its own clip, so
    // it removes that one even if `glass_` has since been replaced.
    tween(*glass_, 0.2s)
        .alpha(0.2)
        .delay(Scheduler::FRAME * glass_->totalFrames() + CRACKS_STAY)
        .onEnd(own([glass = glass_] { glass->removeFromParent(); }));
    SoundMananger::playSound("GlassBreakSound");
    Screen::vibrate(300ms);
}

} // namespace kelmora::truco
