#pragma once

#include "platform/anim/Tween.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// A die, around its centre.
class Die : public Clip {
public:
    static constexpr int FACES = 6;
    static bool isFace(int value) { return value >= 1 && value <= FACES; }

    Die() : Clip("Die") {}
    void setUp() override;

    void showFace(int value) { gotoAndStop("d" + std::to_string(value)); }
    /// Tumbles until a face is shown.
    void roll() { gotoAndPlay("animation"); }
    void turnAtRandom();
    /// The pulsing glow that asks for a throw.
    void setInviting(bool inviting);

private:
    Tween pulse_;
};

} // namespace kelmora
