/*
 * Draws an area of vector art into an image, in one go or in bands of rows. The constructor fixes
 * the pixel grid, drawBand() fills the next rows until finished(), and take() then moves the image
 * out together with the map from its pixels back to the drawn coordinates. rasterize() does it all
 * with a single band.
 */
#include "platform/display/Sheet.h"

#include "platform/display/Pixels.h"
#include "platform/display/QtGeometry.h"

#include <QPainter>

namespace kelmora {
namespace {

/// No picture is larger than this; what would be is drawn coarser and enlarged.
constexpr double MAX_PICTURE_PIXELS = 4096.0 * 3072;

} // namespace

Sheet::Sheet(const Rect& area, Size scale) : scale_(scale) {
    const double excess = area.width * scale.width * area.height * scale.height / MAX_PICTURE_PIXELS;
    // Both sides shrink by the root of the excess: 8192 by 6144 pixels are 4 times too many, so
    // each side is halved.
    const double reduction = excess > 1 ? 1 / std::sqrt(excess) : 1;
    const Matrix zoom = Matrix::scaling(scale.width * reduction, scale.height * reduction);
    const QRect pixels = toQt(zoom.map(area)).toAlignedRect();
    toPixels_ = Matrix::translation({-1.0 * pixels.x(), -1.0 * pixels.y()}) * zoom;
    // At least one pixel, since drawBand() divides by the width.
    image_ = blankPixels(pixels.size().expandedTo({1, 1}));
}

void Sheet::drawBand(const Draw& draw, int pixels) {
    if (finished())
        return;
    const int rows = std::clamp(pixels / image_.width(), 1, image_.height() - nextRow_);
    // Shares the memory of `image_`, so what is painted lands there without a copy.
    QImage band(image_.scanLine(nextRow_), image_.width(), rows, image_.bytesPerLine(), image_.format());
    const Matrix toBand = Matrix::translation({0, -1.0 * nextRow_}) * toPixels_;
    nextRow_ += rows;
    QPainter painter(&band);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.setTransform(toQt(toBand));
    draw(painter, toBand);
}

Picture Sheet::take() {
    // The scale is the one asked for, even where the picture was drawn coarser.
    return {Image(std::move(image_)), toPixels_.inverted(), scale_};
}

Picture rasterize(const Rect& area, Size scale, const Sheet::Draw& draw) {
    Sheet sheet(area, scale);
    sheet.drawBand(draw, std::numeric_limits<int>::max());
    return sheet.take();
}

} // namespace kelmora
