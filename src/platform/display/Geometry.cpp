/*
 * Computes intersections, unions, bounding boxes and affine products in doubles, with no state
 * beyond the values passed in. A rectangle without area counts as nothing: intersecting yields the
 * default one and uniting skips it. Matrices compose right to left, so a point goes through the
 * inner one first.
 */
#include "platform/display/Geometry.h"

#include <numbers>

namespace kelmora {

Rect Rect::intersected(const Rect& other) const {
    const double left = std::max(x, other.x);
    const double top = std::max(y, other.y);
    // Without overlap the size turns negative, which empty() catches: a right edge at 10 against a
    // left edge at 15 gives a width of -5.
    const Rect common{left, top, std::min(right(), other.right()) - left, std::min(bottom(), other.bottom()) - top};
    return common.empty() ? Rect{} : common;
}

Rect Rect::united(const Rect& other) const {
    if (empty() || other.empty())
        return other.empty() ? *this : other;
    const double left = std::min(x, other.x);
    const double top = std::min(y, other.y);
    return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
}

Point Rect::clamp(Point point) const {
    // A negative width puts right() before x, and std::clamp needs its bounds in order.
    return {std::clamp(point.x, std::min(x, right()), std::max(x, right())),
            std::clamp(point.y, std::min(y, bottom()), std::max(y, bottom()))};
}

Matrix Matrix::rotation(double degrees) {
    if (degrees == 0)
        return {};
    const double radians = degrees * std::numbers::pi / 180;
    // Quarter turns must be exact, or upright pictures would be resampled.
    const auto exact = [](double value) { return std::abs(value) < 1e-12 ? 0.0 : value; };
    const double sine = exact(std::sin(radians));
    const double cosine = exact(std::cos(radians));
    return {cosine, sine, -sine, cosine, 0, 0};
}

Rect Matrix::map(const Rect& rect) const {
    const Point corner = map(rect.topLeft());
    const Point across{a * rect.width, b * rect.width};
    const Point down{c * rect.height, d * rect.height};
    // Negative parts of either edge vector move the corner. A quarter turn of {0, 0, 10, 20} gives
    // across (0, 10) and down (-20, 0), hence {-20, 0, 20, 10}.
    return {corner.x + std::min(across.x, 0.0) + std::min(down.x, 0.0),
            corner.y + std::min(across.y, 0.0) + std::min(down.y, 0.0), std::abs(across.x) + std::abs(down.x),
            std::abs(across.y) + std::abs(down.y)};
}

Matrix Matrix::operator*(const Matrix& inner) const {
    const Point origin = map(Point{inner.tx, inner.ty});
    return {a * inner.a + c * inner.b,
            b * inner.a + d * inner.b,
            a * inner.c + c * inner.d,
            b * inner.c + d * inner.d,
            origin.x,
            origin.y};
}

Matrix Matrix::inverted() const {
    constexpr double FAR_AWAY = -1e7;
    const double determinant = a * d - b * c;
    if (std::abs(determinant) < 1e-12)
        return {0, 0, 0, 0, FAR_AWAY, FAR_AWAY};
    return {d / determinant,
            -b / determinant,
            -c / determinant,
            a / determinant,
            (c * ty - d * tx) / determinant,
            (b * tx - a * ty) / determinant};
}

double normalizedAngle(double degrees) {
    // The remainder lies in [-180, 180], so only the lower end needs moving: 190 gives -170, while
    // 540 gives -180 and becomes 180.
    const double angle = std::remainder(degrees, 360);
    return angle == -180 ? 180 : angle;
}

} // namespace kelmora
