#pragma once

#include "mobile/graphics/screen/ScreenLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// The slide show that introduces the rooms. Once closed, in any way, it never comes again on this device.
class GuidedTutorial : public Clip, public ScreenLayer {
public:
    static bool wasSeen();

    GuidedTutorial() : Clip("GuidedTutorial") {}
    void setUp() override;
    bool goBack() override;

private:
    void start();
    void advance();
    void close(PointerEvent& event);
    void finish();
};

} // namespace kelmora
