#pragma once

#include "platform/art/Stretch.h"
#include "platform/display/Leaf.h"

class QSvgRenderer;

namespace kelmora::art {

/// A run of SVG elements that is painted as one picture. It is parsed when first needed.
class Drawing {
public:
    /// `svg` is a document whose elements have the ids "e0" to "e<count - 1>".
    Drawing(std::string svg, int count);
    ~Drawing();

    Rect bounds() const;
    Rect inkBounds() const;

    /// The box of each element, for touches.
    const std::vector<Rect>& parts() const;

    void draw(QPainter& painter) const;

    /// The same number for the same stretch, so that equal placements share their picture.
    std::uint64_t contentFor(const Stretch& stretch) const;

private:
    void load() const;

    mutable std::string svg_;
    int count_;
    mutable std::unique_ptr<QSvgRenderer> renderer_;
    mutable std::vector<Rect> parts_;
    mutable Rect bounds_;
    mutable std::vector<std::pair<Stretch, std::uint64_t>> contents_;
};

/// A Drawing in the display tree.
class Shape : public Leaf {
public:
    explicit Shape(std::shared_ptr<const Drawing> drawing);

    void setStretch(const Stretch& stretch);
    Rect localBounds() const override { return stretch_.map(drawing_->bounds()); }

private:
    void draw(QPainter& painter) const override;
    Rect inkBounds() const override { return stretch_.map(drawing_->inkBounds()); }
    bool covers(Point point) const override;

    std::shared_ptr<const Drawing> drawing_;
    Stretch stretch_;
};

} // namespace kelmora::art
