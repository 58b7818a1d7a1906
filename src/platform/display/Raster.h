#pragma once

#include "platform/display/Image.h"
#include "platform/display/Leaf.h"

#include <vector>

namespace kelmora {

/// An opaque grid of pixels, one unit each, that is painted in place. What falls outside it is left out.
class Raster : public Leaf {
public:
    Raster(int width, int height, Color color);

    void clear(Color color);
    void fillRect(int x, int y, int width, int height, Color color);
    /// Recolours the pixels that have exactly the colour at that point and are joined to it by their edges.
    void floodFill(int x, int y, Color color);

    using Pixels = std::vector<std::uint32_t>;
    const Pixels& pixels() const { return pixels_; }
    /// Takes back what `pixels()` gave.
    void setPixels(Pixels pixels);

    Image image() const;
    Rect localBounds() const override { return {0, 0, 1.0 * width_, 1.0 * height_}; }

private:
    void draw(QPainter& painter) const override;
    bool drawsDirectly() const override { return true; }
    QImage view() const;

    int width_;
    int height_;
    Pixels pixels_;
};

} // namespace kelmora
