/*
 * Paints the stage into an image held in memory, at a fixed scale. Both ways of painting take the
 * stage's damage and go through paint, which adds up the pixels covered.
 */
#include "support/platform/Canvas.h"

#include "platform/display/PictureCache.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"

#include <QImage>

namespace kelmora::test {

Canvas::Canvas(double scale) : scale_(scale) {
    const Size size = Stage::getInstance().size();
    pixels_ = std::make_unique<QImage>(QSizeF(size.width * scale, size.height * scale).toSize(), QImage::Format_RGB32);
    PictureCache::getInstance().sizeForScreen(pixels_->width() * pixels_->height());
    repaintAll();
}

// Defined here because the header only knows QImage by name, and unique_ptr needs the full type to
// delete it.
Canvas::~Canvas() = default;

int Canvas::repaint() {
    return paint(Stage::getInstance().takeDamage());
}

void Canvas::repaintAll() {
    Stage& stage = Stage::getInstance();
    // Dropped because everything is painted next; otherwise the following repaint would count it
    // again.
    stage.takeDamage();
    paint({{0, 0, stage.stageWidth(), stage.stageHeight()}});
}

int Canvas::paint(const std::vector<Rect>& areas) {
    double painted = 0;
    for (const Rect& area : areas) {
        const Rect pixels = Renderer::paintStage(*pixels_, Matrix::scaling(scale_, scale_), area);
        painted += pixels.width * pixels.height;
    }
    return static_cast<int>(painted);
}

Image Canvas::image() const {
    return Image(*pixels_);
}

} // namespace kelmora::test
