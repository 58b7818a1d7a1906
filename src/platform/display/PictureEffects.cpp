/*
 * Derives new pictures from finished ones, leaving the source untouched. Tinting lets the painter
 * blend a colour within the existing shape; the silhouette keeps just the alpha values, blurs them
 * as integers and colours them afterwards. The result has the source's size, so a blur that should
 * spread outwards needs a transparent margin in the source.
 */
#include "platform/display/PictureEffects.h"

#include "platform/display/Pixels.h"
#include "platform/display/QtGeometry.h"

#include <QPainter>

namespace kelmora {
namespace {

/// Three box blurs are as good as a Gaussian one.
constexpr int BLUR_PASSES = 3;

/// Averages each value of `lines` lines with its neighbours; `step` leads along a line, `stride` to the next one.
void boxBlur(std::vector<int>& values, int lines, int stride, int length, int step, int radius) {
    // Running totals make each average one subtraction, whatever the radius, and allow the values
    // to be overwritten in place.
    std::vector<int> sums(length + 1);
    for (int line = 0; line < lines; ++line) {
        int* first = &values[line * stride];
        for (int i = 0; i < length; ++i)
            sums[i + 1] = sums[i] + first[i * step];
        // The divisor stays the same at the ends, so what lies beyond counts as 0: with radius 1,
        // a line of 255, 255, 255 becomes 170, 255, 170.
        for (int i = 0; i < length; ++i)
            first[i * step] =
                (sums[std::min(i + radius + 1, length)] - sums[std::max(i - radius, 0)]) / (2 * radius + 1);
    }
}

} // namespace

Color mixColors(Color from, Color to, double share) {
    Color mixed = 0;
    for (const int shift : {0, 8, 16}) {
        // Halfway from 0 to 255 is 127.5, rounded to 128. Shares outside 0 to 1 extrapolate and
        // are then clamped.
        const double channel = std::lerp(1.0 * (from >> shift & 0xFF), 1.0 * (to >> shift & 0xFF), share);
        mixed |= static_cast<Color>(std::clamp(std::lround(channel), 0L, 255L)) << shift;
    }
    return mixed;
}

Image tinted(const Image& image, Tint tint) {
    QImage result = blankPixels(image.native().size());
    QPainter painter(&result);
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.drawImage(0, 0, image.native());
    // This mode keeps the alpha already there, so transparent parts stay transparent.
    painter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
    painter.fillRect(result.rect(), toQt(tint.color, tint.amount));
    painter.end();
    return Image(std::move(result));
}

Image blurredSilhouette(const Image& image, Color color, double radius) {
    QImage result = image.native();
    const int width = result.width();
    const int height = result.height();
    // Asking for writable bits detaches the copy from the source. Rows of four-byte pixels have no
    // padding, so the buffer can be walked as one array.
    auto* pixels = reinterpret_cast<QRgb*>(result.bits());
    std::vector<int> alphas(static_cast<std::size_t>(width) * height);
    std::transform(pixels, pixels + alphas.size(), alphas.begin(), [](QRgb pixel) { return qAlpha(pixel); });

    // A radius of 8 gives a reach of 4, and three passes spread the shape by up to 12 pixels. Even
    // a radius of 0 blurs by 1.
    const int reach = std::max(1, static_cast<int>(std::lround(radius / 2)));
    for (int pass = 0; pass < BLUR_PASSES; ++pass) {
        boxBlur(alphas, height, width, width, 1, reach);
        boxBlur(alphas, width, 1, height, width, reach);
    }
    std::transform(alphas.begin(), alphas.end(), pixels,
                   [color](int alpha) { return qPremultiply(static_cast<QRgb>(alpha) << 24 | (color & 0xFFFFFF)); });
    return Image(std::move(result));
}

} // namespace kelmora
