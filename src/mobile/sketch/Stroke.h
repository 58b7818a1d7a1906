#pragma once

#include "mobile/serialization/QXMEPaintEvent.h"
#include "platform/display/Geometry.h"

namespace kelmora {
class Raster;
}

namespace kelmora::sketch {

inline constexpr Color BACKGROUND_COLOR = 0xFFFFFF;

/// Paints one stroke, the user's or a received one. Its points are those of the record, in pixels of the drawing.
class Stroke {
public:
    static constexpr int ERASE_BOX_HEIGHT = 40;

    Stroke(Raster& drawing, PaintToolType tool, Color color, int eraserSide = ERASE_BOX_HEIGHT);

    /// The point that stands for a touch: the touch itself, or the corner of the eraser's box around it.
    static Point pointFor(PaintToolType tool, Point touch);

    // Both return what they cost, in squares of the pencil.

    int moveTo(Point point);
    /// Leaves a dot where a pencil or brush began, and fills there.
    int finish();

private:
    struct Pixel {
        int x = 0;
        int y = 0;
    };

    static Pixel pixelAt(Point point);
    int line(Pixel from, Pixel to);
    int erase(Pixel corner);

    Raster& drawing_;
    PaintToolType tool_;
    Color color_;
    int eraserSide_;
    std::optional<Pixel> first_;
    Pixel previous_;
};

} // namespace kelmora::sketch
