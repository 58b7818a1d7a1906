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

bool isStretched(double across, double down) {
    const double stretch = std::max(across, down) / std::min(across, down);
    return stretch > LEAST_STRETCH && stretch < MOST_STRETCH;
}

std::optional<Point> rigidPivot(const DisplayObject& object) {
    if (const auto* clip = dynamic_cast<const Clip*>(&object))
        return art::Instance::rigidPivot(*clip);
    if (const auto* field = dynamic_cast<const TextField*>(&object); field && field->isIcon())
        return field->localBounds().center();
    return std::nullopt;
}

Matrix keepRigid(const Matrix& above, const Matrix& own, const DisplayObject& object) {
    const Matrix matrix = above * own;
    // The object's own scale counts too, since it may add to the stretch or already cancel it.
    const Matrix& axes = isUpright(matrix) ? matrix : above;
    const auto pivot = isUpright(axes) && isStretched(axes.a, axes.d) ? rigidPivot(object) : std::nullopt;
    if (!pivot)
        return matrix;
    const Point fixed = matrix.map(*pivot);
    const double even = std::min(axes.a, axes.d);
    return Matrix::translation(fixed) * Matrix::scaling(even / axes.a, even / axes.d) *
           Matrix::translation(fixed * -1) * matrix;
}

/// As painted on the stage, but face on: what turns over is foreshortened whole.
Matrix faceOnMatrix(const DisplayObject* object) {
    if (!object)
        return {};
    const Matrix own = Matrix::rotation(object->rotation()) * Matrix::scaling(object->scaleX(), object->scaleY());
    return keepRigid(faceOnMatrix(object->parent()), own, *object);
}

} // namespace

Size scaleOf(const Matrix& m) {
    return {std::hypot(m.a, m.b), std::hypot(m.c, m.d)};
}

Matrix paintedMatrix(const Matrix& above, const DisplayObject& object) {
    return keepRigid(above, object.matrix(), object);
}

Size evenScale(const DisplayObject& object) {
    const auto [across, down] = scaleOf(faceOnMatrix(object.parent()) * Matrix::rotation(object.rotation()));
    if (!isStretched(across, down))
        return {1, 1};
    // Rounded, so that the steps of a zoom all give the same.
    const double even = std::round(std::min(across, down) / std::max(across, down) * 200) / 200;
    return across > down ? Size{even, 1} : Size{1, even};
}

} // namespace kelmora
