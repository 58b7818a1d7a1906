#pragma once

#include "platform/display/Geometry.h"

namespace kelmora {

class DisplayObject;

/// How long `matrix` makes each axis.
Size scaleOf(const Matrix& matrix);

/// Where `object` is painted, given where its parent is. Icons and rigid art (docs/art.md) undo an uneven scale
/// by giving up the extra length, so they never reach outside their bounds.
Matrix paintedMatrix(const Matrix& above, const DisplayObject& object);

/// The scale, 1 on one axis and at most 1 on the other, that undoes the stretch that `object` inherits. Its own scale
/// is taken as meant.
Size evenScale(const DisplayObject& object);

} // namespace kelmora
