/*
 * Draws the waiting cover for the present orientation and ends the wait after the delay.
 */
#include "mobile/graphics/screen/LoadingScreen.h"

namespace kelmora {

void LoadingScreen::reinit() {
    lastOri = isLandscape();
    Clip& cover = setBackground(makeClip("LoadingScreenBase"));
    // The social network's layout stays on frame 2 even in portrait.
    cover.gotoAndStop(facebookMode_ ? 2 : orientationFrame());
    scaleObj(cover);
}

void LoadingScreen::init() {
    reinit();
    after(delay_, own([this] {
              close();
              cancelled.emit();
          }));
}

} // namespace kelmora
