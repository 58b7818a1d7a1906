#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace kelmora {

/// 0xRRGGBB.
using Color = std::uint32_t;

struct Point {
    double x = 0;
    double y = 0;

    Point operator+(Point other) const { return {x + other.x, y + other.y}; }
    Point operator-(Point other) const { return {x - other.x, y - other.y}; }
    Point operator*(double factor) const { return {x * factor, y * factor}; }
    double length() const { return std::hypot(x, y); }
    bool operator==(const Point&) const = default;
};

struct Size {
    double width = 0;
    double height = 0;

    bool operator==(const Size&) const = default;
};

struct Rect {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    double right() const { return x + width; }
    double bottom() const { return y + height; }
    Point topLeft() const { return {x, y}; }
    Point center() const { return {x + width / 2, y + height / 2}; }
    Size size() const { return {width, height}; }
    bool empty() const { return !(width > 0 && height > 0); }
    bool contains(Point point) const { return point.x >= x && point.x < right() && point.y >= y && point.y < bottom(); }
    bool intersects(const Rect& other) const { return !intersected(other).empty(); }
    Rect grown(double margin) const { return {x - margin, y - margin, width + 2 * margin, height + 2 * margin}; }
    Rect moved(Point by) const { return {x + by.x, y + by.y, width, height}; }
    Rect intersected(const Rect& other) const;

    /// An empty rectangle adds nothing.
    Rect united(const Rect& other) const;

    /// The nearest point inside or on the edge.
    Point clamp(Point point) const;

    bool operator==(const Rect&) const = default;
};

/// An affine map: x' = a x + c y + tx, y' = b x + d y + ty.
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    static Matrix translation(Point by) { return {1, 0, 0, 1, by.x, by.y}; }
    static Matrix scaling(double x, double y) { return {x, 0, 0, y, 0, 0}; }
    static Matrix rotation(double degrees);

    Point map(Point point) const { return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty}; }

    /// The upright box round the mapped rectangle.
    Rect map(const Rect& rect) const;

    /// `inner` first, then this.
    Matrix operator*(const Matrix& inner) const;

    /// A map that flattens the plane has no inverse; everything then goes to a point far outside any drawing.
    Matrix inverted() const;

    bool operator==(const Matrix&) const = default;
};

/// The same angle in (-180, 180].
double normalizedAngle(double degrees);

} // namespace kelmora
