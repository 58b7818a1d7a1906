/*
 * Wraps a shared, immutable QImage, which both constructors bring to premultiplied ARGB. Copies
 * share that buffer, and drawing works on a separate QImage that then replaces the object's own
 * pointer, so other copies keep their pixels. Decoding goes through readPicture, while encoding
 * goes through one helper that reports failure as empty Bytes.
 */
#include "platform/display/Image.h"

#include "platform/core/Resources.h"
#include "platform/display/PictureReader.h"
#include "platform/display/QtGeometry.h"

#include <QBuffer>
#include <QPainter>

namespace kelmora {
namespace {

/// More than any camera takes.
constexpr int MAX_PHOTO_PIXELS = 16384 * 16384;

// An empty picture also ends up as empty Bytes, since Qt refuses to save a null image.
Bytes encode(const QImage& image, const char* format, int quality) {
    QBuffer buffer;
    if (!image.save(&buffer, format, quality))
        return {};
    return {buffer.data().begin(), buffer.data().end()};
}

} // namespace

Image::Image(int width, int height, Color color, double alpha) {
    QImage image(width, height, QImage::Format_ARGB32_Premultiplied);
    image.fill(toQt(color, alpha));
    image_ = std::make_shared<QImage>(std::move(image));
}

Image::Image(QImage image)
    : image_(std::make_shared<QImage>(std::move(image).convertToFormat(QImage::Format_ARGB32_Premultiplied))) {}

std::optional<Image> Image::decode(std::span<const std::uint8_t> bytes) {
    return bytes.size() <= MAX_BYTES ? readPicture(bytes, MAX_PIXELS) : std::nullopt;
}

std::optional<Image> Image::decodePhoto(std::span<const std::uint8_t> bytes) {
    // Naming the side matters although it equals the default: readPicture then holds an oversized
    // picture's bytes against the pixel limit passed here instead of MAX_WHOLE_BYTES.
    return readPicture(bytes, MAX_PHOTO_PIXELS, PHOTO_SIDE);
}

std::optional<Image> Image::fromResource(std::string_view name) {
    const auto content = resources::read(name);
    if (!content)
        return std::nullopt;
    return decode({reinterpret_cast<const std::uint8_t*>(content->data()), content->size()});
}

Bytes Image::encodePng() const {
    return encode(native(), "png", -1);
}

Bytes Image::encodeJpeg(int quality) const {
    // JPEG has no alpha channel, so the picture is laid over white first; half-transparent black
    // comes out mid-grey.
    Image opaque(width(), height(), 0xFFFFFF, 1);
    opaque.draw(*this);
    return encode(opaque.native(), "jpeg", quality);
}

int Image::width() const {
    return native().width();
}

int Image::height() const {
    return native().height();
}

std::uint32_t Image::pixel(int x, int y) const {
    // Stored channels are already multiplied by alpha, so half-transparent red, kept as
    // 0x80800000, is returned as 0x80FF0000.
    return native().valid(x, y) ? qUnpremultiply(native().pixel(x, y)) : 0;
}

Image Image::scaled(int width, int height) const {
    return empty() ? Image() : Image(native().scaled(width, height, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
}

void Image::fill(const Rect& area, Color color, double alpha) {
    if (empty())
        return;
    QImage changed = native();
    QPainter(&changed).fillRect(toQt(area), toQt(color, alpha));
    *this = Image(std::move(changed));
}

void Image::draw(const Image& other, const Matrix& placement) {
    if (empty())
        return;
    // This copy shares its data until the painter first writes, when Qt detaches it.
    QImage changed = native();
    QPainter painter(&changed);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.setTransform(toQt(placement));
    painter.drawImage(0, 0, other.native());
    // The painter has to let go of the image before it is moved from.
    painter.end();
    *this = Image(std::move(changed));
}

const QImage& Image::native() const {
    // Static, so that the returned reference outlives the call; its width of 0 is what makes a
    // default Image empty().
    static const QImage none;
    return image_ ? *image_ : none;
}

} // namespace kelmora
