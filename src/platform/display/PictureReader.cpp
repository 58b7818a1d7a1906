#include "platform/display/PictureReader.h"

#include <QBuffer>
#include <QImageReader>
#include <QtEndian>

#include <zlib.h>

namespace kelmora {
namespace {

/// What a picture may take that is read whole to be shown large: a 4K screen as a PNG, or a phone's photo as a
/// progressive JPEG.
constexpr qint64 MAX_WHOLE_BYTES = 40'000'000;

/// Each scan of a progressive JPEG costs a pass over the whole picture. Encoders make about ten, and a large picture
/// may have hardly more.
constexpr int MAX_JPEG_SCANS = 100;
constexpr int MAX_FULL_SIZE_SCANS = 12;

/// For each new segment the decoder goes through all earlier ones. Photos have some hundred at most.
constexpr int MAX_JPEG_SEGMENTS = 2000;

/// None for a JPEG that takes long whatever its size. Reads the markers as the decoder does, since photos embed others
/// and have whole films after their end.
std::optional<int> countJpegScans(const QByteArray& data) {
    constexpr int FIRST_WITH_LENGTH = 0xC0, FIRST_RESTART = 0xD0, START = 0xD8, END = 0xD9, SCAN = 0xDA, FILLER = 0xFF;
    constexpr int ARITHMETIC = 0xC9, ARITHMETIC_PROGRESSIVE = 0xCA;
    int scans = 0, segments = 0;
    for (qsizetype at = data.indexOf(char(FILLER)); at >= 0 && at + 3 < data.size();
         at = data.indexOf(char(FILLER), at)) {
        const auto byte = [&](qsizetype i) { return static_cast<std::uint8_t>(data[i]); };
        const int marker = byte(++at);
        if (marker == END)
            break;
        if (marker == ARITHMETIC || marker == ARITHMETIC_PROGRESSIVE)
            return std::nullopt;
        scans += marker == SCAN;
        const bool restarts = marker >= FIRST_RESTART && marker <= START;
        if (marker >= FIRST_WITH_LENGTH && !restarts && marker != FILLER) {
            at += 1 + std::max(byte(at + 1) << 8 | byte(at + 2), 2);
            ++segments;
        }
    }
    return scans <= MAX_JPEG_SCANS && segments <= MAX_JPEG_SEGMENTS ? std::optional(scans) : std::nullopt;
}

/// The file with nothing but its pixels, since a short text or profile may unpack to megabytes; and their packed data.
std::pair<QByteArray, QByteArray> barePng(const QByteArray& file) {
    constexpr qsizetype SIGNATURE = 8, TYPE_AT = 4, DATA_AT = 8, CHECKSUM = 4;
    QByteArray bare = file.left(SIGNATURE), pixels;
    std::vector<QByteArrayView> once{"IHDR", "PLTE", "tRNS", "IEND"};
    for (qsizetype at = SIGNATURE; at + DATA_AT + CHECKSUM <= file.size();) {
        const qsizetype size = qFromBigEndian<quint32>(file.data() + at);
        const QByteArrayView chunk =
            QByteArrayView(file).sliced(at).first(std::min(DATA_AT + size + CHECKSUM, file.size() - at));
        const QByteArrayView type = chunk.sliced(TYPE_AT, DATA_AT - TYPE_AT);
        if (type == "IDAT")
            pixels += chunk.sliced(DATA_AT).chopped(CHECKSUM);
        if (type == "IDAT" || std::erase(once, type) > 0)
            bare += chunk;
        at += chunk.size();
    }
    return {bare, pixels};
}

/// The pixels of a PNG, which may be twice as deep as they are read. Each row has a byte more and may end within one;
/// interlacing makes up to twice the rows, and a few.
qint64 mostUnpacked(QSize size, int bitsPerPixel) {
    return 2 * (qint64{size.width()} * size.height() * bitsPerPixel / 8 + 2 * size.height() + 8);
}

/// Each block of packed data may bring code tables, which cost far more than their bytes. Encoders fill a block with
/// thousands of pixels; a few end each row with an empty one.
constexpr qint64 MAX_EMPTY_BLOCKS = 10'000;
constexpr qint64 LEAST_IN_BLOCK = 1000;

/// Whether there is more to unpack than the pixels: data that goes on after them, which the decoder would read to the
/// end, or blocks that hold next to nothing.
bool unpacksToMore(QByteArray packed, qint64 most) {
    std::array<Bytef, 1 << 16> unpacked;
    z_stream stream{};
    inflateInit(&stream);
    stream.next_in = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    qint64 blocks = 0;
    const auto tooMuch = [&] {
        const qint64 size = stream.total_out;
        return size > most || blocks > MAX_EMPTY_BLOCKS + size / LEAST_IN_BLOCK;
    };
    do {
        stream.next_out = unpacked.data();
        stream.avail_out = unpacked.size();
        ++blocks;
    } while (inflate(&stream, Z_BLOCK) == Z_OK && !tooMuch());
    inflateEnd(&stream);
    return tooMuch();
}

/// Smooth scaling takes every pixel in full colour, so what is far too large is thinned out before.
constexpr int MAX_REDUCTION = 4;

QImage reduced(QImage image, QSize size) {
    const QSize most = (size * MAX_REDUCTION).boundedTo(image.size());
    if (most != image.size())
        image = image.scaled(most);
    return std::move(image)
        .convertToFormat(QImage::Format_ARGB32_Premultiplied)
        .scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

} // namespace

std::optional<Image> readPicture(std::span<const std::uint8_t> file, int maxPixels, std::optional<int> maxSide) {
    QByteArray data = QByteArray::fromRawData(reinterpret_cast<const char*>(file.data()), std::ssize(file));
    const bool png = data.startsWith("\x89PNG");
    if (!png && !data.startsWith("\xFF\xD8"))
        return std::nullopt;
    const auto scans = png ? 0 : countJpegScans(data);
    if (!scans)
        return std::nullopt;
    QByteArray packedPixels;
    if (png)
        std::tie(data, packedPixels) = barePng(data);

    QBuffer buffer(&data);
    QImageReader reader(&buffer, png ? "png" : "jpeg");
    reader.setAutoDetectImageFormat(false);
    reader.setAutoTransform(true);
    const QSize size = reader.size();
    const qint64 pixels = qint64{size.width()} * size.height();
    if (size.isEmpty() || pixels > maxPixels || pixels * *scans > qint64{maxPixels} * MAX_FULL_SIZE_SCANS)
        return std::nullopt;
    const int side = maxSide.value_or(Image::PHOTO_SIDE);
    const bool tooLarge = std::max(size.width(), size.height()) > side;
    // Only a JPEG of one scan is scaled as it is read. The others must fit into memory first, and quickly.
    const qint64 inFullColour = std::min(pixels, qint64{side} * side * MAX_REDUCTION * MAX_REDUCTION) * 4;
    const int bitsPerPixel = png ? QImage::toPixelFormat(reader.imageFormat()).bitsPerPixel() : *scans > 1 ? 24 : 0;
    const qint64 bytes = std::max(pixels * bitsPerPixel / 8, png ? inFullColour : 0);
    if (tooLarge && bytes > (maxSide ? maxPixels : MAX_WHOLE_BYTES))
        return std::nullopt;
    if (png && unpacksToMore(std::move(packedPixels), mostUnpacked(size, bitsPerPixel)))
        return std::nullopt;
    const QSize wanted = tooLarge ? size.scaled(side, side, Qt::KeepAspectRatio).expandedTo({1, 1}) : size;
    if (tooLarge && !png)
        reader.setScaledSize(wanted);
    QImage image = reader.read();
    if (image.isNull())
        return std::nullopt;
    return Image(tooLarge && png ? reduced(std::move(image), wanted) : std::move(image));
}

} // namespace kelmora
