#pragma once

#include "platform/art/Stretch.h"
#include "platform/display/Leaf.h"

class QSvgRenderer;

namespace kelmora::art {

/// A plain, upright rectangle of one colour.
struct Ground {
    Rect area;
    Color color = 0;
    double opacity = 1;
};

/// A run of SVG elements that is painted as one picture. It is parsed when first needed.
class Drawing {
public:
    /// `svg` is a document whose elements have the ids "e0" to "e<count - 1>". `ground` is the first of them, if that
    /// is one.
    Drawing(std::string svg, int count, std::optional<Ground> ground);
    ~Drawing();

    Rect bounds() const;
    Rect inkBounds() const;
    const std::optional<Ground>& ground() const { return ground_; }

    /// The box of each element, for touches.
    const std::vector<Rect>& parts() const;

    void draw(QPainter& painter) const;

    /// The same number for the same stretch, so that equal placements share their picture.
    std::uint64_t contentFor(const Stretch& stretch) const;

private:
    void load() const;

    mutable std::string svg_;
    int count_;
    std::optional<Ground> ground_;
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

    /// The rectangle that everything else in it is drawn over, if it has one.
    std::optional<Ground> ground() const;

    /// It is that rectangle alone, and needs no picture.
    bool isFlat() const { return drawing_->ground() && drawing_->parts().size() == 1; }

private:
    void draw(QPainter& painter) const override;
    Rect inkBounds() const override { return stretch_.map(drawing_->inkBounds()); }
    bool covers(Point point) const override;

    std::shared_ptr<const Drawing> drawing_;
    Stretch stretch_;
};

} // namespace kelmora::art
