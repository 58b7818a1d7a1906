#pragma once

#include "mobile/serialization/Value.h"
#include "platform/core/Owner.h"

namespace kelmora {

/// Reports an analytics event whose label is the user's nick followed by `deed`.
void trackOffer(const std::string& category, const std::string& action, const std::string& deed, double value = 0);

} // namespace kelmora
