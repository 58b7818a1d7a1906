#pragma once

#include "platform/core/Signal.h"

namespace kelmora {

class DisplayObject;

/// Translates every text that is a message of the base locale, also what the code has written, except the names of
/// players whose pictures are in the container. For a change of language alone: any other name may spell such a text.
void retranslateTexts(DisplayObject& container);

/// The open screens have followed a change of language. For what is no message, as a number with its separators.
inline Signal<> retranslated;

} // namespace kelmora
