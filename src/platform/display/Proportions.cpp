#include "platform/display/Proportions.h"

#include "platform/art/Instance.h"

namespace kelmora {
namespace {

/// A window's rounding to whole pixels is no stretch.
constexpr double TOLERANCE = 0.01;

bool isStretched(const Matrix& m) {
    return m.b == 0 && m.c == 0 && m.a > 0 && m.d > 0 && std::abs(m.a / m.d - 1) > TOLERANCE;
}

std::optional<Point> rigidPivot(const DisplayObject& object) {
    if (const auto* clip = dynamic_cast<const Clip*>(&object)) {
        const art::Symbol* symbol = art::Instance::symbolOf(*clip);
        return symbol ? symbol->rigidAbout : std::nullopt;
    }
    if (const auto* field = dynamic_cast<const TextField*>(&object); field && field->isIcon())
        return field->localBounds().center();
    return std::nullopt;
}

} // namespace

Matrix paintedMatrix(const Matrix& above, const DisplayObject& object) {
    const Matrix matrix = above * object.matrix();
    const auto pivot = isStretched(above) ? rigidPivot(object) : std::nullopt;
    if (!pivot)
        return matrix;
    const Point fixed = matrix.map(*pivot);
    const double even = std::min(above.a, above.d);
    return Matrix::translation(fixed) * Matrix::scaling(even / above.a, even / above.d) *
           Matrix::translation(fixed * -1) * matrix;
}

} // namespace kelmora
