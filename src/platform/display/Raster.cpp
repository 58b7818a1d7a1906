/*
 * Keeps a grid of 32-bit pixels in memory, row by row, and paints straight into it. Changes end
 * with contentChanged(), while calls that alter nothing return before it. Drawing wraps the same
 * memory in a QImage without copying.
 */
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
    if (area.isEmpty())
        return;
    // QRect's bottom() is the last row inside it, hence the `<=`.
    for (int row = area.top(); row <= area.bottom(); ++row)
        std::fill_n(pixels_.begin() + row * width_ + area.left(), area.width(), OPAQUE | color);
    contentChanged();
}

void Raster::floodFill(int x, int y, Color color) {
    if (!QRect(0, 0, width_, height_).contains(x, y))
        return;
    const std::uint32_t old = pixels_[y * width_ + x];
    const std::uint32_t painted = OPAQUE | color;
    // Without this, filled pixels would still match `old` and the loop below would not end.
    if (old == painted)
        return;

    // One point in each span that is still to be painted.
    std::vector<QPoint> open{{x, y}};
    while (!open.empty()) {
        const QPoint start = open.back();
        open.pop_back();
        std::uint32_t* row = pixels_.data() + start.y() * width_;
        // Another span may have reached this one first.
        if (row[start.x()] != old)
            continue;
        int left = start.x();
        int end = left + 1;
        while (left > 0 && row[left - 1] == old)
            --left;
        while (end < width_ && row[end] == old)
            ++end;
        std::fill(row + left, row + end, painted);
        for (const int next : {start.y() - 1, start.y() + 1}) {
            if (next < 0 || next >= height_)
                continue;
            const std::uint32_t* beside = pixels_.data() + next * width_;
            // Adds one point for each run of the old colour. A run that goes on beyond `left` is
            // widened when its turn comes.
            for (int i = left; i < end; ++i)
                if (beside[i] == old && (i == left || beside[i - 1] != old))
                    open.emplace_back(i, next);
        }
    }
    contentChanged();
}

void Raster::setPixels(Pixels pixels) {
    pixels_ = std::move(pixels);
    contentChanged();
}

// Borrows pixels_, so the result must not outlive them or a change of the vector; image()
// therefore copies it.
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
