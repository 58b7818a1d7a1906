#pragma once

#include "platform/display/Geometry.h"

namespace kelmora {

class DisplayObject;

/// Where `object` is painted, given where its parent is. Icons and rigid art (docs/art.md) undo an uneven scale
/// by giving up the extra length, so they never reach outside their bounds.
Matrix paintedMatrix(const Matrix& above, const DisplayObject& object);

} // namespace kelmora
