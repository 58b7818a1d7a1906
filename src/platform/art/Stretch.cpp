/*
 * Computes how a sliced symbol's coordinates move when its size changes, as one piecewise linear
 * map for each axis.
 */
#include "platform/art/Stretch.h"

namespace kelmora::art {

Stretch Stretch::between(Size drawn, Size inset, Size wanted) {
    if (drawn == wanted)
        return {};
    // Some middle must be left to stretch, and the corners shrink evenly so that they stay round.
    const double insetX = std::min(inset.width, drawn.width / 2 - 0.5);
    // At least 1 unit of middle remains, so the division below is never by zero: a height of 20
    // with inset 10 gets 9.5.
    const double insetY = std::min(inset.height, drawn.height / 2 - 0.5);
    const auto room = [](double size, double margin) { return margin > 0 ? size / (2 * margin) : 1; };
    // Drawn 100 wide with inset 20 and wanted 30 wide, `ends` is 30 / 40 = 0.75: two corners of 15
    // and no middle.
    const double ends = std::clamp(std::min(room(wanted.width, insetX), room(wanted.height, insetY)), 0.0, 1.0);
    const auto axis = [ends](double from, double margin, double to) {
        return Axis{margin, from - margin, ends, std::max(to - 2 * margin * ends, 0.0) / (from - 2 * margin)};
    };
    return {axis(drawn.width, insetX, wanted.width), axis(drawn.height, insetY, wanted.height)};
}

Rect Stretch::map(const Rect& rect) const {
    if (plain())
        return rect;
    const Point from = map(rect.topLeft());
    const Point to = map(Point{rect.right(), rect.bottom()});
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

Stretch Stretch::seenFrom(Point origin) const {
    if (plain())
        return {};
    // The child maps p to map(origin + p) - map(origin), so its own zero stays put.
    return {{x.low - origin.x, x.high - origin.x, x.ends, x.middle},
            {y.low - origin.y, y.high - origin.y, y.ends, y.middle}};
}

} // namespace kelmora::art
