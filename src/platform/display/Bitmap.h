#pragma once

#include "platform/display/Image.h"
#include "platform/display/Leaf.h"

namespace kelmora {

/// Shows an Image, one unit for each pixel, from its origin.
class Bitmap : public Leaf {
public:
    explicit Bitmap(Image image = {}) : image_(std::move(image)) {}

    const Image& image() const { return image_; }

    Rect localBounds() const override;

private:
    void draw(QPainter& painter) const override;

    Image image_;
};

} // namespace kelmora
