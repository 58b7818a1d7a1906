#pragma once

// For the platform's own .cpp files.

#include "platform/display/PictureCache.h"

#include <QImage>

#include <functional>

class QPainter;

namespace kelmora {

/// A picture in the making. A large one can be drawn a band at a time, over several frames.
class Sheet {
public:
    /// Gets a painter that is set to the coordinates of what is drawn, and the map from those to its pixels.
    using Draw = std::function<void(QPainter&, const Matrix&)>;

    Sheet(const Rect& area, Size scale);

    /// Draws the next rows, about that many pixels.
    void drawBand(const Draw& draw, int pixels);
    bool finished() const { return nextRow_ >= image_.height(); }
    Picture take();

private:
    QImage image_;
    Matrix toPixels_;
    Size scale_;
    int nextRow_ = 0;
};

/// Draws `area` of something into a new picture.
Picture rasterize(const Rect& area, Size scale, const Sheet::Draw& draw);

} // namespace kelmora
