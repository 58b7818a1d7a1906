/*
 * Paints an image at one unit per pixel, shrinking it beforehand when the painter's transform
 * would reduce it.
 */
#include "platform/display/Bitmap.h"

#include "platform/display/QtGeometry.h"

#include <QPainter>

namespace kelmora {

Rect Bitmap::localBounds() const {
    return {0, 0, 1.0 * image_.width(), 1.0 * image_.height()};
}

void Bitmap::draw(QPainter& painter) const {
    // The painter only interpolates, which makes a reduced photo grainy.
    const QSize onDevice = painter.transform().mapRect(toQt(localBounds())).size().toSize().expandedTo({1, 1});
    // A 400-pixel width shown at 100 is scaled first; an equal or larger width goes to the painter
    // unchanged.
    const bool reduced = onDevice.width() < image_.width();
    painter.drawImage(toQt(localBounds()),
                      (reduced ? image_.scaled(onDevice.width(), onDevice.height()) : image_).native());
}

} // namespace kelmora
