/*
 * Turns elapsed progress into eased progress by looking up the matching Qt curve in a table.
 */
#include "platform/anim/Ease.h"

#include <QEasingCurve>

namespace kelmora {

double eased(Ease ease, double progress) {
    using Q = QEasingCurve;
    // In the order of Ease.
    static const Q curves[] = {Q::Linear,     Q::InQuad,   Q::OutQuad,   Q::InOutQuad, Q::InCubic,   Q::OutCubic,
                               Q::InOutCubic, Q::OutQuart, Q::InQuint,   Q::OutQuint,  Q::InOutSine, Q::OutExpo,
                               Q::InBack,     Q::OutBack,  Q::OutBounce, Q::OutElastic};
    // An ease added without a curve stops the build here; two entries in the wrong order would
    // not.
    static_assert(std::size(curves) == static_cast<std::size_t>(Ease::ElasticOut) + 1);
    return curves[static_cast<int>(ease)].valueForProgress(progress);
}

} // namespace kelmora
