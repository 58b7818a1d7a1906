#include "platform/display/Box.h"

#include "platform/display/QtGeometry.h"

#include <QPainter>

namespace kelmora {

void Box::setArea(const Rect& area) {
    area_ = area;
    contentChanged();
}

void Box::setColor(Color color, double opacity) {
    color_ = color;
    opacity_ = opacity;
    contentChanged();
}

void Box::draw(QPainter& painter) const {
    painter.setPen(Qt::NoPen);
    painter.setBrush(toQt(color_, opacity_));
    painter.drawRoundedRect(toQt(area_), radius_, radius_);
}

} // namespace kelmora
