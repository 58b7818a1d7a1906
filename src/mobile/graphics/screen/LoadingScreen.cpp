#include "mobile/graphics/screen/LoadingScreen.h"

namespace kelmora {

void LoadingScreen::init() {
    Clip& cover = setBackground(makeClip("LoadingScreenBase"));
    cover.gotoAndStop(facebookMode_ ? 2 : orientationFrame());
    scaleObj(cover);
    after(delay_, own([this] {
              close();
              cancelled.emit();
          }));
}

} // namespace kelmora
