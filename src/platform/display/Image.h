#pragma once

#include "platform/core/Bytes.h"
#include "platform/display/Geometry.h"

#include <memory>
#include <optional>
#include <span>
#include <string_view>

class QImage;

namespace kelmora {

/// A picture in memory. Copies are cheap and independent.
class Image {
public:
    /// What decode() accepts at most, since pictures come from the network.
    static constexpr std::size_t MAX_BYTES = 16 << 20;
    static constexpr int MAX_PIXELS = 4096 * 4096;
    static constexpr int PHOTO_SIDE = 2048;

    Image() = default;
    Image(int width, int height, Color color = 0, double alpha = 0);
    explicit Image(QImage image);

    /// PNG or JPEG only; none for anything damaged or too large. It comes scaled down to at most PHOTO_SIDE.
    static std::optional<Image> decode(std::span<const std::uint8_t> bytes);

    /// The same for a photo that the user picked, which may be far larger.
    static std::optional<Image> decodePhoto(std::span<const std::uint8_t> bytes);

    /// A shipped picture, by its path below res/.
    static std::optional<Image> fromResource(std::string_view name);

    Bytes encodePng() const;

    /// Baseline JPEG, quality 1 to 100; what is transparent turns white.
    Bytes encodeJpeg(int quality) const;

    int width() const;
    int height() const;
    bool empty() const { return width() == 0; }

    /// 0xAARRGGBB; 0 outside the picture.
    std::uint32_t pixel(int x, int y) const;

    Image scaled(int width, int height) const;

    void fill(const Rect& area, Color color, double alpha = 1);
    void draw(const Image& other, const Matrix& placement = {});

    /// For the platform layer.
    const QImage& native() const;

private:
    std::shared_ptr<const QImage> image_;
};

} // namespace kelmora
