#pragma once

#include "platform/core/Bytes.h"

#include <string>

namespace kelmora {

/// An achievement that the server announces at a table.
struct Achievement {
    std::string name;
    std::string desc;
    Bytes img;       ///< the encoded picture; empty for none
    std::string url; ///< the picture's path on the image host, for sharing
};

} // namespace kelmora
