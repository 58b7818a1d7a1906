/*
 * Draws SVG pictures, plain or stretched, through Qt. A Drawing parses its text on first use and
 * can be shared by many Shapes, each of which adds its own Stretch. The Drawing hands out one
 * content id per stretch, so shapes that look the same share a cached picture. A stretched Shape
 * is painted in up to nine slices, each scaled by itself.
 */
#include "platform/art/Drawing.h"

#include "platform/display/PaintPool.h"
#include "platform/display/PictureCache.h"
#include "platform/display/QtGeometry.h"

#include <QPainter>
#include <QSvgRenderer>

namespace kelmora::art {
namespace {

/// A bar that is resized at every frame would otherwise be remembered at every size.
constexpr std::size_t MAX_REMEMBERED_SIZES = 64;

/// A part of an axis that is scaled evenly.
struct Band {
    double from;
    double to;
};

// An axis from 0 to 100 with low 20 and high 80 gives 0-20, 20-80 and 80-100. Limits outside the
// range are clamped, which leaves empty bands for the caller to skip.
std::vector<Band> bands(const Stretch::Axis& axis, double from, double to) {
    if (axis.plain())
        return {{from, to}};
    const double low = std::clamp(axis.low, from, to);
    const double high = std::clamp(axis.high, from, to);
    return {{from, low}, {low, high}, {high, to}};
}

} // namespace

Drawing::Drawing(std::string svg, int count, std::optional<Ground> ground)
    : svg_(std::move(svg)), count_(count), ground_(ground) {}

Drawing::~Drawing() = default;

void Drawing::load() const {
    if (renderer_)
        return;
    renderer_ = std::make_unique<QSvgRenderer>(QByteArray::fromStdString(svg_));
    // Frees the text's memory, which the renderer no longer needs; `renderer_` keeps load() from
    // reading it again.
    std::string().swap(svg_);
    for (int i = 0; i < count_; ++i) {
        const QString id = 'e' + QString::number(i);
        // Qt gives the box without the transforms of the parent elements, so they are applied
        // here.
        parts_.push_back(fromQt(renderer_->transformForElement(id).mapRect(renderer_->boundsOnElement(id))));
        bounds_ = bounds_.united(parts_.back());
    }
}

Rect Drawing::bounds() const {
    load();
    return bounds_;
}

Rect Drawing::inkBounds() const {
    // Qt's boxes leave out the tips of mitred corners.
    return bounds().empty() ? Rect{} : bounds_.grown(1);
}

const std::vector<Rect>& Drawing::parts() const {
    load();
    return parts_;
}

void Drawing::draw(QPainter& painter) const {
    load();
    // Rendering into the view box itself keeps one SVG unit equal to one unit of the painter.
    paintInPool([&] { renderer_->render(&painter, renderer_->viewBoxF()); });
}

std::uint64_t Drawing::contentFor(const Stretch& stretch) const {
    for (const auto& [known, content] : contents_)
        if (known == stretch)
            return content;
    if (contents_.size() == MAX_REMEMBERED_SIZES) {
        // The newest entry makes way, so a bar that keeps changing its size wears out one slot and
        // the 63 older ones stay.
        PictureCache::getInstance().drop(contents_.back().second);
        contents_.pop_back();
    }
    return contents_.emplace_back(stretch, PictureCache::getInstance().newContent()).second;
}

Shape::Shape(std::shared_ptr<const Drawing> drawing) : drawing_(std::move(drawing)) {
    contentChanged(drawing_->contentFor(stretch_));
}

void Shape::setStretch(const Stretch& stretch) {
    if (stretch_ == stretch)
        return;
    stretch_ = stretch;
    contentChanged(drawing_->contentFor(stretch_));
}

std::optional<Ground> Shape::ground() const {
    auto ground = drawing_->ground();
    // Changes a copy; the shared drawing keeps its unstretched area.
    if (ground)
        ground->area = stretch_.map(ground->area);
    return ground;
}

// Tests the boxes of the parts, so a gap in the ink inside a box still counts.
bool Shape::covers(Point point) const {
    const auto& parts = drawing_->parts();
    return std::any_of(parts.begin(), parts.end(),
                       [&](const Rect& part) { return stretch_.map(part).contains(point); });
}

void Shape::draw(QPainter& painter) const {
    if (stretch_.plain())
        return drawing_->draw(painter);
    const Rect ink = drawing_->inkBounds().grown(4);
    const QTransform toPixels = painter.transform();
    for (const Band across : bands(stretch_.x, ink.x, ink.right())) {
        for (const Band down : bands(stretch_.y, ink.y, ink.bottom())) {
            const Rect source{across.from, down.from, across.to - across.from, down.to - down.from};
            const Rect target = stretch_.map(source);
            // Slices meet on whole pixels, so no seam shows.
            const QRectF exact = toPixels.mapRect(toQt(target));
            // QRect includes its last pixel, hence the 1: edges at 10.4 and 20.6 give pixels 10 to
            // 20, and the next slice begins at 21.
            const QRect pixels(exact.topLeft().toPoint(), exact.bottomRight().toPoint() - QPoint(1, 1));
            // Also keeps empty bands from dividing by zero below.
            if (source.empty() || pixels.isEmpty())
                continue;
            painter.resetTransform();
            // Set without a transform, so that the clip is in whole pixels.
            painter.setClipRect(pixels);
            // Moves the slice to the origin, scales it and puts it in place, then goes to pixels.
            // Matrix applies its right-hand factor first, QTransform its left-hand one.
            painter.setTransform(toQt(Matrix::translation(target.topLeft()) *
                                      Matrix::scaling(target.width / source.width, target.height / source.height) *
                                      Matrix::translation(source.topLeft() * -1)) *
                                 toPixels);
            drawing_->draw(painter);
        }
    }
}

} // namespace kelmora::art
