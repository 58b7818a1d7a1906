#pragma once

// For the platform's own .cpp files.

#include <QImage>

namespace kelmora {

/// A transparent picture with premultiplied alpha; null when there is no memory for it.
QImage blankPixels(QSize size);

} // namespace kelmora
