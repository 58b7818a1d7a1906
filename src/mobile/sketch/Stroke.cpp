#include "mobile/sketch/Stroke.h"

#include "platform/display/Raster.h"

namespace kelmora::sketch {

namespace {

constexpr int BRUSH_W = 4;
/// Well beyond the board. It bounds the work that a received point can cause.
constexpr double REACH = 4096;

} // namespace

Stroke::Stroke(Raster& drawing, PaintToolType tool, Color color, Point start, int eraserSide)
    : drawing_(drawing), tool_(tool), color_(color), eraserSide_(eraserSide), first_(pixelAt(start)) {
    if (tool_ == PaintToolType::Eraser)
        erase(first_);
}

Stroke::Pixel Stroke::pixelAt(Point point) {
    const auto whole = [](double value) {
        return std::isnan(value) ? 0 : static_cast<int>(std::clamp(value, -REACH, REACH));
    };
    return {whole(point.x), whole(point.y)};
}

Point Stroke::pointFor(PaintToolType tool, Point touch) {
    if (tool != PaintToolType::Eraser)
        return touch;
    const auto corner = [](double value) { return std::max(0.0, std::trunc(value) - ERASE_BOX_HEIGHT / 2); };
    return {corner(touch.x), corner(touch.y)};
}

void Stroke::moveTo(Point point) {
    const Pixel next = pixelAt(point);
    if (tool_ == PaintToolType::Eraser)
        erase(next);
    else if (tool_ != PaintToolType::Fill)
        line(previous_.value_or(next), next);
    previous_ = next;
}

void Stroke::finishAt(Point point) {
    // The other players fill at the record's first point, so this board must too.
    if (tool_ == PaintToolType::Fill)
        drawing_.floodFill(first_.x, first_.y, color_);
    else if (tool_ != PaintToolType::Eraser && pixelAt(point) == first_)
        line(first_, {first_.x + 1, first_.y + 1});
}

void Stroke::line(Pixel from, Pixel to) {
    const int side = tool_ == PaintToolType::Brush ? BRUSH_W : BRUSH_W / 2;
    const int steps = std::max(std::abs(to.x - from.x), std::abs(to.y - from.y));
    for (int i = 0; i < steps; ++i)
        drawing_.fillRect(from.x - side / 2 + (to.x - from.x) * i / steps,
                          from.y - side / 2 + (to.y - from.y) * i / steps, side, side, color_);
}

void Stroke::erase(Pixel corner) {
    drawing_.fillRect(corner.x, corner.y, eraserSide_, eraserSide_, BACKGROUND_COLOR);
}

} // namespace kelmora::sketch
