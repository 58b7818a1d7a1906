#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

/// The slide show that introduces the rooms. Once closed, in any way, it never comes again on this device.
class GuidedTutorial : public Clip {
public:
    static bool wasSeen();

    GuidedTutorial() : Clip("GuidedTutorial") {}
    void setUp() override;

private:
    void start();
    void advance();
    void close(PointerEvent& event);
    void finish();
};

} // namespace kelmora
