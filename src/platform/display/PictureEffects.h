#pragma once

#include "platform/display/Events.h"
#include "platform/display/Image.h"

namespace kelmora {

/// `from` at 0, `to` at 1.
Color mixColors(Color from, Color to, double share);

Image tinted(const Image& image, Tint tint);

/// The picture's shape in one colour, blurred over about `radius` pixels.
Image blurredSilhouette(const Image& image, Color color, double radius);

} // namespace kelmora
