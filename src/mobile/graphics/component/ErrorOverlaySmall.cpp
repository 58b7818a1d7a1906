#include "mobile/utils/DeviceID.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {
namespace {

/// The message box of the error overlays: it springs open, and only then shows its two lines.
class ErrorOverlaySmall : public Clip {
public:
    ErrorOverlaySmall() : Clip("ErrorOverlaySmall_638") {}

    void setUp() override {
        onFrame(1, own(&ErrorOverlaySmall::begin));
        onFrame(totalFrames(), own([this] { showLines(true); }));
        begin();
    }

private:
    void begin() {
        showLines(false);
        if (DeviceID::isIOS())
            gotoAndStop(totalFrames());
    }

    void showLines(bool shown) {
        text("msg").setVisible(shown);
        text("msg2").setVisible(shown);
    }
};

const SymbolClass<ErrorOverlaySmall> errorOverlay{"ErrorOverlaySmall_638"};

} // namespace
} // namespace kelmora
