#include "platform/display/PictureReader.h"

#include <QBuffer>
#include <QImageReader>

namespace kelmora {
namespace {

/// Each scan of a progressive JPEG costs a pass over the whole picture. Encoders make about ten, and a large picture
/// may have hardly more.
constexpr int MAX_JPEG_SCANS = 100;
constexpr int MAX_FULL_SIZE_SCANS = 12;

/// Reads the markers as the decoder does, since photos embed others and have whole films after their end.
int countJpegScans(const QByteArray& data) {
    constexpr int FIRST_WITH_LENGTH = 0xC0, FIRST_RESTART = 0xD0, START = 0xD8, END = 0xD9, SCAN = 0xDA, FILLER = 0xFF;
    int scans = 0;
    for (qsizetype at = data.indexOf(char(FILLER)); at >= 0 && at + 3 < data.size();
         at = data.indexOf(char(FILLER), at)) {
        const auto byte = [&](qsizetype i) { return static_cast<std::uint8_t>(data[i]); };
        const int marker = byte(++at);
        if (marker == END)
            break;
        scans += marker == SCAN;
        const bool restarts = marker >= FIRST_RESTART && marker <= START;
        if (marker >= FIRST_WITH_LENGTH && !restarts && marker != FILLER)
            at += 1 + std::max(byte(at + 1) << 8 | byte(at + 2), 2);
    }
    return scans;
}

/// Smooth scaling takes every pixel in full colour, so what is far too large is thinned out before.
QImage reduced(const QImage& image, QSize size) {
    constexpr int MAX_REDUCTION = 4;
    const QSize most = (size * MAX_REDUCTION).boundedTo(image.size());
    return image.scaled(most)
        .convertToFormat(QImage::Format_ARGB32_Premultiplied)
        .scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

} // namespace

std::optional<Image> readPicture(std::span<const std::uint8_t> file, int maxPixels, std::optional<int> maxSide) {
    QByteArray data = QByteArray::fromRawData(reinterpret_cast<const char*>(file.data()), std::ssize(file));
    const bool png = data.startsWith("\x89PNG");
    if (!png && !data.startsWith("\xFF\xD8"))
        return std::nullopt;
    const int scans = png ? 0 : countJpegScans(data);
    if (scans > MAX_JPEG_SCANS)
        return std::nullopt;

    QBuffer buffer(&data);
    QImageReader reader(&buffer, png ? "png" : "jpeg");
    reader.setAutoDetectImageFormat(false);
    reader.setAutoTransform(true);
    const QSize size = reader.size();
    const qint64 pixels = qint64{size.width()} * size.height();
    if (size.isEmpty() || pixels > maxPixels || pixels * scans > qint64{maxPixels} * MAX_FULL_SIZE_SCANS)
        return std::nullopt;
    const bool tooLarge = maxSide && std::max(size.width(), size.height()) > *maxSide;
    // Only a JPEG of one scan is scaled as it is read. The others must fit into memory first, and quickly.
    const bool readWhole = png || scans > 1;
    if (tooLarge && readWhole && pixels * QImage::toPixelFormat(reader.imageFormat()).bitsPerPixel() / 8 > maxPixels)
        return std::nullopt;
    const QSize wanted = tooLarge ? size.scaled(*maxSide, *maxSide, Qt::KeepAspectRatio).expandedTo({1, 1}) : size;
    if (tooLarge && !png)
        reader.setScaledSize(wanted);
    QImage image = reader.read();
    if (image.isNull())
        return std::nullopt;
    return Image(tooLarge && png ? reduced(image, wanted) : std::move(image));
}

} // namespace kelmora
