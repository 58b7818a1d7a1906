#pragma once

#include "platform/art/Symbol.h"
#include "platform/art/Xml.h"

namespace kelmora::art {

/// Turns the top-level group `group` of the file `root` into a symbol. Bad art throws std::runtime_error.
Symbol readSymbol(const Element& root, const Element& group);

} // namespace kelmora::art
