#include "platform/display/Raster.h"

#include <QPainter>

namespace kelmora {

namespace {

constexpr std::uint32_t OPAQUE = 0xFF000000;

} // namespace

Raster::Raster(int width, int height, Color color)
    : width_(width), height_(height), pixels_(static_cast<std::size_t>(width) * height, OPAQUE | color) {}

void Raster::clear(Color color) {
    fillRect(0, 0, width_, height_, color);
}

void Raster::fillRect(int x, int y, int width, int height, Color color) {
    const QRect area = QRect(x, y, width, height) & QRect(0, 0, width_, height_);
    for (int row = area.top(); row <= area.bottom(); ++row)
        std::fill_n(pixels_.begin() + row * width_ + area.left(), area.width(), OPAQUE | color);
    contentChanged();
}

void Raster::floodFill(int x, int y, Color color) {
    if (!QRect(0, 0, width_, height_).contains(x, y))
        return;
    const std::uint32_t old = pixels_[y * width_ + x];
    const std::uint32_t painted = OPAQUE | color;
    if (old == painted)
        return;

    std::vector<int> open;
    const auto reach = [&](int index) {
        if (pixels_[index] != old)
            return;
        pixels_[index] = painted;
        open.push_back(index);
    };
    reach(y * width_ + x);
    while (!open.empty()) {
        const int index = open.back();
        open.pop_back();
        if (index >= width_)
            reach(index - width_);
        if (index < width_ * (height_ - 1))
            reach(index + width_);
        if (index % width_ > 0)
            reach(index - 1);
        if (index % width_ < width_ - 1)
            reach(index + 1);
    }
    contentChanged();
}

QImage Raster::view() const {
    return {reinterpret_cast<const uchar*>(pixels_.data()), width_, height_, QImage::Format_RGB32};
}

Image Raster::image() const {
    return Image(view().copy());
}

void Raster::draw(QPainter& painter) const {
    painter.drawImage(0, 0, view());
}

} // namespace kelmora
