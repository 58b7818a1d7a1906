#include "platform/display/Proportions.h"

#include "platform/art/Instance.h"

namespace kelmora {
namespace {

/// A window's rounding to whole pixels is no stretch.
constexpr double LEAST_STRETCH = 1.01;

/// No screen stretches a layout further than this; beyond it something is being flipped or squashed on purpose.
constexpr double MOST_STRETCH = 1.7;

bool isUpright(const Matrix& m) {
    return m.b == 0 && m.c == 0 && m.a > 0 && m.d > 0;
}

bool isStretched(const Matrix& m) {
    if (!isUpright(m))
        return false;
    const double stretch = std::max(m.a, m.d) / std::min(m.a, m.d);
    return stretch > LEAST_STRETCH && stretch < MOST_STRETCH;
}

std::optional<Point> rigidPivot(const DisplayObject& object) {
    if (const auto* clip = dynamic_cast<const Clip*>(&object))
        return art::Instance::rigidPivot(*clip);
    if (const auto* field = dynamic_cast<const TextField*>(&object); field && field->isIcon())
        return field->localBounds().center();
    return std::nullopt;
}

} // namespace

Matrix paintedMatrix(const Matrix& above, const DisplayObject& object) {
    const Matrix matrix = above * object.matrix();
    // The object's own scale counts too, since it may add to the stretch or already cancel it.
    const Matrix& axes = isUpright(matrix) ? matrix : above;
    const auto pivot = isStretched(axes) ? rigidPivot(object) : std::nullopt;
    if (!pivot)
        return matrix;
    const Point fixed = matrix.map(*pivot);
    const double even = std::min(axes.a, axes.d);
    return Matrix::translation(fixed) * Matrix::scaling(even / axes.a, even / axes.d) *
           Matrix::translation(fixed * -1) * matrix;
}

} // namespace kelmora
