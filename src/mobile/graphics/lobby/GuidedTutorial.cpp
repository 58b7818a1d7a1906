#include "mobile/graphics/lobby/GuidedTutorial.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/screen/Layout.h"
#include "mobile/utils/Register.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

constexpr const char* SEEN_KEY = "guided_tutorial";
/// Keeps a double tap on the start button from skipping the first slide.
constexpr Seconds FIRST_SLIDE_TIME = 1s;
/// The rooms below are new too, and both drawn at once would drop a frame.
constexpr Seconds PAINT_DELAY = 2 * Scheduler::FRAME;

} // namespace

bool GuidedTutorial::wasSeen() {
    return Register::getInstance().getValue(SEEN_KEY).toBool();
}

void GuidedTutorial::setUp() {
    gotoAndStop(Layout::orientationFrame());
    child("tuto.ok").onTap(own(&GuidedTutorial::start));
    child("tuto.close").onTap(own(&GuidedTutorial::close));
    setAlpha(0); // it takes the touches already
    after(PAINT_DELAY, own([this] { setAlpha(1); }));
}

void GuidedTutorial::start() {
    child("tuto").gotoAndStop(2);
    child("tuto.exit").onTap(own(&GuidedTutorial::close));
    after(FIRST_SLIDE_TIME, own([this] { onTap(own(&GuidedTutorial::advance)); }));
}

void GuidedTutorial::advance() {
    Clip& slides = child("tuto");
    if (slides.currentFrame() == slides.totalFrames()) {
        finish();
        return;
    }
    ExtensionManager::getAds().destroyAd();
    slides.gotoAndStop(slides.currentFrame() + 1);
}

void GuidedTutorial::close(PointerEvent& event) {
    event.stopPropagation();
    finish();
}

bool GuidedTutorial::goBack() {
    finish();
    return true;
}

void GuidedTutorial::finish() {
    removeFromParent();
    ExtensionManager::getAds().showAd();
    Register::getInstance().saveValue(SEEN_KEY, true);
}

} // namespace kelmora
