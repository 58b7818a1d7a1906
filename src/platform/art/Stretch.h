#pragma once

#include "platform/display/Geometry.h"

namespace kelmora::art {

/// How a sliced symbol's coordinates move at another size: the ends keep their length and the middle takes up the rest.
struct Stretch {
    struct Axis {
        double low = 0; ///< the middle, as drawn
        double high = 0;
        double ends = 1; ///< below 1 only when the new size has no room for the corners
        double middle = 1;

        double map(double value) const { return raw(value) - raw(0); }
        double raw(double value) const {
            return ends * (std::min(value, low) + std::max(value - high, 0.0)) +
                   middle * (std::clamp(value, low, high) - low);
        }
        bool plain() const { return ends == 1 && middle == 1; }
        bool operator==(const Axis&) const = default;
    };

    Axis x;
    Axis y;

    static Stretch between(Size drawn, Size inset, Size wanted);

    Point map(Point point) const { return {x.map(point.x), y.map(point.y)}; }
    Rect map(const Rect& rect) const;

    /// The same stretch for a child whose origin lies at `origin`.
    Stretch seenFrom(Point origin) const;

    bool plain() const { return x.plain() && y.plain(); }
    bool operator==(const Stretch&) const = default;
};

} // namespace kelmora::art
