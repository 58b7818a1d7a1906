/*
 * Paints a rounded rectangle, filled, or as an outline once a thickness is set.
 */
#include "platform/display/Box.h"

#include "platform/display/QtGeometry.h"

#include <QPainter>

namespace kelmora {

void Box::setArea(const Rect& area) {
    area_ = area;
    contentChanged();
}

void Box::setOutline(double thickness) {
    outline_ = thickness;
    contentChanged();
}

void Box::draw(QPainter& painter) const {
    const QColor color = toQt(color_, opacity_);
    painter.setPen(outline_ > 0 ? QPen(color, outline_) : QPen(Qt::NoPen));
    painter.setBrush(outline_ > 0 ? QBrush() : QBrush(color));
    // The pen is centred on its path, so a thickness of 4 needs the rectangle 2 smaller on each
    // side.
    painter.drawRoundedRect(toQt(area_.grown(-outline_ / 2)), radius_, radius_);
}

} // namespace kelmora
