#pragma once

#include "platform/display/Leaf.h"

namespace kelmora {

/// A plain rectangle whose size only the code knows: a scrim, a bar, or with no opacity a touch area.
class Box : public Leaf {
public:
    explicit Box(const Rect& area, Color color = 0, double opacity = 0, double radius = 0)
        : area_(area), color_(color), opacity_(opacity), radius_(radius) {}

    void setArea(const Rect& area);

    /// Draws only a line of that thickness, just inside the edge; 0 fills again.
    void setOutline(double thickness);

    Rect localBounds() const override { return area_; }

private:
    void draw(QPainter& painter) const override;
    Rect inkBounds() const override { return opacity_ > 0 ? area_ : Rect{}; }
    bool drawsDirectly() const override { return true; }

    Rect area_;
    Color color_;
    double opacity_;
    double radius_;
    double outline_ = 0;
};

} // namespace kelmora
