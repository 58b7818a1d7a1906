/*
 * Converts points, rectangles, matrices and colours between the platform's types and Qt's, so that
 * painting code can pass them to a QPainter.
 */
#pragma once

// For the platform's own .cpp files.

#include "platform/display/Geometry.h"

#include <QColor>
#include <QRectF>
#include <QTransform>

namespace kelmora {

inline QPointF toQt(Point point) {
    return {point.x, point.y};
}
inline QRectF toQt(const Rect& rect) {
    return {rect.x, rect.y, rect.width, rect.height};
}
inline QTransform toQt(const Matrix& m) {
    return {m.a, m.b, m.c, m.d, m.tx, m.ty};
}

// The colour's own top byte is ignored. Alpha is clamped first, as QColor accepts just 0 to 1.
inline QColor toQt(Color color, double alpha) {
    QColor result = QColor::fromRgb(color);
    result.setAlphaF(static_cast<float>(std::clamp(alpha, 0.0, 1.0)));
    return result;
}

inline Point fromQt(QPointF point) {
    return {point.x(), point.y()};
}
inline Rect fromQt(const QRectF& rect) {
    return {rect.x(), rect.y(), rect.width(), rect.height()};
}

} // namespace kelmora
