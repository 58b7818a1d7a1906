/*
 * Turns the points of a stroke into squares on a raster. moveTo paints each segment or eraser box
 * as its point arrives, while a fill only remembers its first point and floods from there in
 * finish. finish belongs after the last moveTo.
 */
#include "mobile/sketch/Stroke.h"

#include "platform/display/Raster.h"

#include <utility>

namespace kelmora::sketch {

namespace {

constexpr int BRUSH_W = 4;
/// Well beyond the board. It bounds the work that a received point can cause.
constexpr double REACH = 4096;
constexpr int FILL_COST = 20'000;
/// How much of the eraser's box costs as much as a square of the pencil.
constexpr int ERASED_PER_SQUARE = 400;

} // namespace

Stroke::Stroke(Raster& drawing, PaintToolType tool, Color color, int eraserSide)
    : drawing_(drawing), tool_(tool), color_(color), eraserSide_(eraserSide) {}

// NaN becomes 0 and infinities are clamped, because converting either to int is undefined. No
// segment can then take more than 8192 steps.
Stroke::Pixel Stroke::pixelAt(Point point) {
    const auto whole = [](double value) {
        return std::isnan(value) ? 0 : static_cast<int>(std::clamp(value, -REACH, REACH));
    };
    return {whole(point.x), whole(point.y)};
}

Point Stroke::pointFor(PaintToolType tool, Point touch) {
    if (tool != PaintToolType::Eraser)
        return touch;
    // With half a box being 20, a touch at (100.7, 12) gives the corner (80, 0).
    const auto corner = [](double value) { return std::max(0.0, std::trunc(value) - ERASE_BOX_HEIGHT / 2); };
    return {corner(touch.x), corner(touch.y)};
}

int Stroke::moveTo(Point point) {
    const Pixel next = pixelAt(point);
    // The first point makes a segment of no length, so a pencil or brush paints nothing yet.
    if (!first_)
        first_ = previous_ = next;
    const Pixel from = std::exchange(previous_, next);
    if (tool_ == PaintToolType::Eraser)
        return erase(next);
    return tool_ == PaintToolType::Fill ? 1 : line(from, next);
}

int Stroke::finish() {
    if (tool_ == PaintToolType::Eraser || !first_)
        return 1;
    if (tool_ != PaintToolType::Fill)
        return line(*first_, {first_->x + 1, first_->y + 1});
    drawing_.floodFill(first_->x, first_->y, color_);
    return FILL_COST;
}

int Stroke::line(Pixel from, Pixel to) {
    const int side = tool_ == PaintToolType::Brush ? BRUSH_W : BRUSH_W / 2;
    const int steps = std::max(std::abs(to.x - from.x), std::abs(to.y - from.y));
    // One square for each pixel of the longer axis: from (0, 0) to (4, 2) the offsets are (0, 0),
    // (1, 0), (2, 1) and (3, 1). The end is left out, since the next segment starts there.
    for (int i = 0; i < steps; ++i)
        drawing_.fillRect(from.x - side / 2 + (to.x - from.x) * i / steps,
                          from.y - side / 2 + (to.y - from.y) * i / steps, side, side, color_);
    return steps + 1;
}

int Stroke::erase(Pixel corner) {
    drawing_.fillRect(corner.x, corner.y, eraserSide_, eraserSide_, BACKGROUND_COLOR);
    // The default side of 40 costs 1600 / 400 + 1 = 5.
    return eraserSide_ * eraserSide_ / ERASED_PER_SQUARE + 1;
}

} // namespace kelmora::sketch
