#include "platform/display/Pixels.h"

#include <sys/mman.h>

namespace kelmora {
namespace {

constexpr auto FORMAT = QImage::Format_ARGB32_Premultiplied;
constexpr std::size_t HUGE_PAGE = 2 << 20;

struct Mapping {
    void* start;
    std::size_t length;
};

void unmap(void* info) {
    const std::unique_ptr<Mapping> mapping(static_cast<Mapping*>(info));
    munmap(mapping->start, mapping->length);
}

} // namespace

QImage blankPixels(QSize size) {
    const std::size_t bytes = sizeof(QRgb) * size.width() * size.height();
    if (bytes < HUGE_PAGE) {
        QImage image(size, FORMAT);
        image.fill(Qt::transparent);
        return image;
    }
    // Touching a screenful of fresh small pages takes longer than drawing on them. Huge ones come at once and cleared,
    // and go back to the system with the picture.
    const std::size_t length = bytes + HUGE_PAGE;
    void* start = mmap(nullptr, length, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (start == MAP_FAILED)
        return {};
    void* pixels = start;
    std::size_t room = length;
    std::align(HUGE_PAGE, bytes, pixels, room);
    madvise(pixels, bytes / HUGE_PAGE * HUGE_PAGE, MADV_HUGEPAGE);
    return {static_cast<uchar*>(pixels), size.width(), size.height(), FORMAT, unmap, new Mapping{start, length}};
}

} // namespace kelmora
